#pragma once

#include <functional>
#include <string>

#include "core/ids/unique_id.h"
#include "engine/robot/robot.h"

namespace Velmora {

class ScrollView;

// The automatic player's fingers. What can't be touched is no failure: the call returns false, and the player
// looks at the screen again. Every wait throws TimeIsUp once the step's time has passed.
class PlayerHands {
public:
    struct TimeIsUp {};

    PlayerHands(Robot& robot, const TextNode& step, double seconds);

    Robot& robot;
    const TextNode& step;

    void Wait(double seconds);
    bool WaitUntil(const std::function<bool()>& condition, double seconds);

    // These wait a moment for the target to come, to rest and to be uncovered.
    bool Tap(Ref<SceneObject> object);
    bool Tap(const std::string& target);  // as written in a script
    bool TapId(const UniqueId& location);
    void TapGround(const Vector3& place);
    // The finger rests before it lifts, so that nothing glides on.
    void Drag(const Vector2& from, const Vector2& to, double seconds = 0.25);

    // From the middle of the screen to a place of the city, in pixels; roughly, but also far beyond the screen.
    static Vector2 WayTo(const Vector3& place);
    // Drags the city until the place is near the middle of the screen, or the camera goes no further.
    void PanTo(Vector3 place);  // a copy: what stands there may go meanwhile
    // Moves the content of a sideways list by so many pixels, or as far as one drag goes.
    void Scroll(ScrollView& list, float pixels);

    void TakePicture();  // if the step asks for pictures

private:
    bool TapWhenResting(const std::function<Target::Sight()>& look);

    const double end;
};

}  // namespace Velmora
