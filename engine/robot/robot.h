#pragma once

#include <map>
#include <set>

#include "engine/maths/random.h"
#include "engine/robot/robot_host.h"
#include "engine/robot/robot_words.h"
#include "engine/text/text_node.h"

namespace Velmora {

// Plays the game as a person would: it looks at the screen and touches it with fingers. It runs outside of the
// frames and steps the game itself, so it outlives a restart. docs/robot.md lists the steps of its scripts.
//
// Whatever can't be done throws a TextError that names the step's file and line.
class Robot {
public:
    // Checks the whole script first: unknown steps, options, targets and values, and an empty script.
    Robot(RobotHost& host, TextNode script, std::int64_t seed = 1);

    void Run();
    // Whether a step saves a picture, given that those with relative names are wanted or not.
    bool TakesScreenshots() const;
    // Where screenshots with relative names go. Without a folder they are left out, which saves the drawing.
    std::string pictureFolder;

    // --- for steps ---
    RobotHost& Host() const { return host; }
    Random& GetRandom() { return random; }
    void Perform(const TextNode& steps);
    void NextFrame();
    void Wait(double seconds);
    // Seconds that the robot has played, across restarts and without absences.
    double Time() const { return time; }
    void Away(double seconds);
    double TimeAway() const { return timeAway; }
    int Touches() const { return touches; }  // taps and drags so far
    // Asks every frame what is in the way, until nothing is or the step's "within" has passed.
    void Await(const TextNode& step, const std::string& wish,
               const std::function<std::string()>& findProblem);
    // Waits until a target can be touched, and answers where a person would put the finger.
    Vector2 Reach(const TextNode& step, const TextNode& target, const std::string& wish);

    // Unless it is told for how long, it presses as people do: mostly for a moment, at times for half a second.
    void Tap(const Vector2& point, std::optional<double> holdSeconds = {});
    void Tap(const Target::Sight& target);  // anywhere on what can be seen of it
    void Press(const Vector2& point);
    void MoveTo(const Vector2& point, double seconds);
    void Lift();
    bool IsFingerDown() const { return finger.has_value(); }
    const Vector2& FingerPosition() const { return *finger; }
    // Two fingers around a point: their distance grows by the factor while they turn, counterclockwise.
    void MoveTwoFingers(const Vector2& middle, float factor, float degrees, double seconds);
    void PressBack();

    // What "rose by" compares with: the last number that was noted or expected under each name.
    std::map<std::string, long double> notedValues;
    // Whether the target of a "wait until gone" has existed, so that a misspelt one can't pass.
    bool HasExisted(const Target& target) const { return existed.contains(target.Name()); }
    const TextNode& Included(const TextNode& step);

private:
    void Check(const TextNode& steps, int depth);
    void NoteWhatExists();
    void Glide(double seconds, const std::function<void(float share)>& move);

    RobotHost& host;
    const TextNode script;
    Random random;
    std::map<std::string, TextNode> includes;  // by file
    std::vector<std::string> screenshots;
    std::vector<Target> meantToGo;
    std::set<std::string> existed;
    std::optional<Vector2> finger;
    double time = 0, timeAway = 0;
    int touches = 0;
};

// For tests: plays a script in the current application. Returns the failure, or nothing.
std::string PlayScript(const std::string& steps);
std::string PlayScript(const std::string& steps, RobotHost& host);

}  // namespace Velmora
