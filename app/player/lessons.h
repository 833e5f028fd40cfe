#pragma once

namespace Velmora {

class PlayerHands;
class SceneObject;

// Does what a tutorial says and points at. With the step's option "contrary" it first tries everything else.
class LessonFollower {
public:
    explicit LessonFollower(PlayerHands& hands) : hands(hands) {}

    static bool IsTalking();  // a popup waits for a tap
    // No tutorial runs, or it waits for something that the player may have to earn first.
    static bool LeavesWayToPlayer();
    // False when there is nothing to follow, or it can't be reached.
    bool Follow();

private:
    bool Touch(SceneObject& object, bool drags);
    void Stray(SceneObject& meant);

    PlayerHands& hands;
    bool strays = false;
};

}  // namespace Velmora
