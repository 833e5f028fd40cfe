#pragma once

#include "engine/robot/target.h"
#include "engine/routine/routine.h"
#include "engine/text/text_node.h"

namespace Velmora {

// Plays the game as a person would: it sees what is on the screen, and touches it with a finger. It follows a
// list of steps; engine/robot/target.h shows how they name things.
//
//   - wait for: Menu/Shop            # until it can be seen
//   - tap: Menu/Shop
//   - tap: { text: Cottage }
//     hold: 1                        # seconds
//   - drag: Cards/First
//     to: [640, 300]                 # another target, or by: [0, 200]
//     seconds: 0.5
//   - wait for: { text: Daily offer }
//     within: 20                     # seconds, of every step that waits; 10 otherwise
//   - wait for: Menu/Volume:Slider.value
//     is: 0.5
//   - wait until gone: Loading
//   - wait: 1.5                      # seconds
//   - frames: 3
//   - type: Mia
//   - key: F1                        # F1 to F12; F1 opens the developer menu
//   - back:                          # the device's back key
//   - screenshot: shop.png
//
// It ends with the last step, or with the first that can't be done.
class Robot : public Tracked {
public:
    // Throws a TextError for steps that it doesn't know.
    explicit Robot(TextNode script);
    ~Robot() override { running.Stop(); }

    Target::IdFinder findById;

    void Start();
    bool IsDone() const { return isDone; }
    const std::string& Failure() const { return failure; }  // in plain words; empty if all went well
    bool TakesScreenshots() const;

private:
    struct Command;
    static const Command& CommandOf(const TextNode& step);

    Routine Run();
    Routine Tap(TextNode step);
    Routine Drag(TextNode step);
    Routine WaitFor(TextNode step);
    Routine WaitUntilGone(TextNode step);
    Routine WaitSeconds(TextNode step);
    Routine WaitFrames(TextNode step);
    Routine Type(TextNode step);
    Routine PressKey(TextNode step);
    Routine GoBack(TextNode step);
    Routine TakeScreenshot(TextNode step);

    // Asks every frame what is in the way, until nothing is.
    Routine Await(TextNode step, std::string wish, std::function<std::string()> findProblem);
    Routine FingerIsGone();
    Routine Reach(TextNode step, TextNode target, std::string wish);  // sets `reached`

    const TextNode script;
    RoutineHandle running;
    bool isDone = false;
    std::string failure;
    Vector2 reached{0, 0};
    std::string screenshot;  // to be taken once this frame is drawn
};

// For tests: plays a script from beginning to end. Answers the failure, or nothing.
std::string PlayScript(const std::string& steps, const Target::IdFinder& findById = {});

}  // namespace Velmora
