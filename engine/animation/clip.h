#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/text/text_node.h"

namespace Velmora {

class Component;
class ComponentType;
class Field;
class SceneObject;

// What a clip can move: the placement and the activity of an object, or a described field of a component that
// consists of numbers.
struct AnimatedProperty {
    enum class Own { Position, Rotation, Scale, Active };

    Own own = Own::Position;
    const ComponentType* component = nullptr;  // whose field it is; without one it is the object's own
    const Field* field = nullptr;

    int Count() const;  // of its numbers; rotation is three angles in degrees
    void Get(SceneObject& object, Component* component, float* numbers) const;
    void Set(SceneObject& object, Component* component, const float* numbers) const;
    bool operator==(const AnimatedProperty&) const = default;
};

// A movement of an object and what lies below it, made of one curve per number.
//
//   length: 0.5                    # else up to the last key or event
//   loop: true
//   moves:
//     .: { active: true }          # the object itself
//     Panel/Title:                 # a child by its path
//       position.y: { smooth: { 0: -50, 0.4: 0 } }
//       scale: { 0: 0, 0.5: [1, 1, 1] }
//       CanvasGroup.opacity: { 0: 0, 0.3: 1 }
//   events:
//     - { at: 0.5, call: ShowText, with: 3 }
struct Clip {
    struct Channel {
        std::string path;
        AnimatedProperty property;
        int part = 0;  // which of its numbers
        Curve curve;
    };
    // Calls an operation of that name on the components of the object that plays the clip.
    struct Event {
        float time = 0;
        std::string operation;
        TextNode text;  // where it stands, with its argument
    };

    std::string name;
    float length = 0;
    bool loop = false;
    std::vector<Channel> channels;
    std::vector<Event> events;  // by time

    static Clip Read(const TextNode& text, std::string_view name);
    float Wrapped(float time) const;  // inside the clip: repeating, or stopping at its ends
};

// Poses an object as a clip has it at a moment, outside of any animator.
void ApplyClip(SceneObject& object, const std::shared_ptr<const Clip>& clip, float time);

// Calls what an event names. An operation that no component has is an error in the log.
void CallEvent(SceneObject& object, const Clip& clip, const Clip::Event& event);

}  // namespace Velmora
