#pragma once

namespace Velmora {

class PlayerHands;
class SceneObject;

// Does what a tutorial says and points at. With the step's option "contrary" it first tries everything else.
class LessonFollower {
public:
    explicit LessonFollower(PlayerHands& hands) : hands(hands) {}

    static bool IsTalking();  // a popup waits for a tap
    // False when no tutorial runs, or when it leaves the way to the player.
    bool Follow();

private:
    bool Touch(SceneObject& object, bool drags);
    void Stray(SceneObject& meant);

    PlayerHands& hands;
    bool strays = false;
};

}  // namespace Velmora
