#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/maths/vector.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

class Random;
class RobotHost;
class TextNode;

// What a player would point at, looked for anew each time:
//
//   Menu/Shop                        an object, by the end of its path; "(Clone)" may be left out
//   { id: ShopButton }               an object, by an id that the game gives it; also with "in"
//   { text: Buy, in: Shop/Offers }   a text that can be read, anywhere or below another target
//   { menu: Save now }               a text in the developer menu, in full
//   [640, 200]                       a place on the screen, from the bottom left
//
// The game adds kinds of its own: RobotWords::AddTarget.
class Target {
public:
    explicit Target(const TextNode& text);

    // What a player would see of it.
    struct Sight {
        Ref<SceneObject> object;
        Vector2 point{0, 0};  // its middle on the screen
        std::string problem;  // why it can't be seen; empty if it can
        float radius = 0;     // without an object: how many pixels around the point are as good
    };
    Sight Look(const RobotHost& host) const;
    // The same, but also a problem when something else would take the touch.
    Sight Reach(const RobotHost& host) const;
    // Whether there is such a thing at all, seen or not.
    bool Exists(const RobotHost& host) const;
    bool IsPlace() const { return place.has_value(); }

    const std::string& Name() const { return name; }  // for messages

    static Sight LookAtObject(SceneObject& object);
    static Sight ReachObject(SceneObject& object);
    // Where a person puts the finger: by lot, anywhere on what can be seen of it. It's a problem when something that
    // nobody sees would take the touch there.
    static Sight Aim(Sight reached, Random& lot);
    static Ref<SceneObject> FindByPath(std::string_view path);

private:
    Ref<SceneObject> Find(const RobotHost& host, std::string& problem) const;

    std::string path, id, text, menuText;
    std::shared_ptr<const Target> container;
    std::optional<Vector2> place;
    std::function<Sight(bool isForTouch)> findOwnKind;
    std::string name;
};

}  // namespace Velmora
