/*
 * Reads clips from text and brings their values and events to an object. Reading splits each
 * animated property into channels of one number with one curve each, after ReadTarget has found
 * the property by name. AnimatedProperty hides whether the numbers belong to a component's field
 * or to the object itself, so the rest works with plain floats. Events keep their text, and
 * CallEvent finds the operation and its argument when the event is due.
 */
#include "engine/animation/clip.h"

#include <cmath>

#include "engine/animation/curve_text.h"
#include "engine/animation/rig.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/scene/bound_event.h"

namespace Velmora {

int AnimatedProperty::Count() const {
    if (field) return field->NumberCount();
    return own == Own::Active ? 1 : 3;
}

// There must be room for Count() numbers. The owner matters for fields only; position, rotation
// and scale are the local ones.
void AnimatedProperty::Get(SceneObject& object, Component* owner, float* numbers) const {
    if (field) return field->GetNumbers(owner, numbers);
    const Transform& transform = object.GetTransform();
    switch (own) {
        case Own::Position:
            return Numbers<Vector3>::Get(transform.LocalPosition(), numbers);
        case Own::Rotation:
            return Numbers<Vector3>::Get(transform.LocalAngles(), numbers);
        case Own::Scale:
            return Numbers<Vector3>::Get(transform.LocalScale(), numbers);
        case Own::Active:
            return Numbers<bool>::Get(object.IsActiveSelf(), numbers);
    }
}

// Writes the whole property, so the numbers that no channel moves must be filled in beforehand.
void AnimatedProperty::Set(SceneObject& object, Component* owner, const float* numbers) const {
    if (field) return field->SetNumbers(owner, numbers);
    Transform& transform = object.GetTransform();
    // Wrapped in a function because "active" has a single number, and reading three would go past
    // its end.
    const auto vector = [numbers] { return Vector3(numbers[0], numbers[1], numbers[2]); };
    switch (own) {
        case Own::Position:
            return transform.SetLocalPosition(vector());
        case Own::Rotation:
            return transform.SetLocalAngles(vector());
        case Own::Scale:
            return transform.SetLocalScale(vector());
        case Own::Active:
            // A mixed value can lie between off and on; from one half it counts as on.
            return object.SetActive(numbers[0] >= 0.5f);
    }
}

namespace {

struct Target {
    AnimatedProperty property;
    int part = -1;  // all of them
};

// "position.x" is a property of the object with part 0. In "Image.color.a" the first word is a
// component class, the second its field, and part 3 is what remains.
Target ReadTarget(const std::string& word, const TextNode& text) {
    // The position in this list becomes the Own value, so the two orders must agree.
    constexpr std::string_view own[] = {"position", "rotation", "scale", "active"};
    const auto dot = word.find('.');
    const std::string first = word.substr(0, dot);
    std::string rest = dot == std::string::npos ? "" : word.substr(dot + 1);

    Target target;
    const auto found = std::find(std::begin(own), std::end(own), first);
    if (found != std::end(own)) {
        target.property.own = static_cast<AnimatedProperty::Own>(found - std::begin(own));
    } else {
        const auto next = rest.find('.');
        const std::string field = rest.substr(0, next);
        rest = next == std::string::npos ? "" : rest.substr(next + 1);
        target.property.component = FindComponentType(first);
        if (!target.property.component) text.Fail("there is no component class '" + first + "'");
        target.property.field = target.property.component->GetDescription().FindField(field);
        if (!target.property.field) text.Fail(first + " has no field '" + field + "'");
        if (target.property.Count() == 0) text.Fail(first + "." + field + " doesn't consist of numbers");
    }
    if (!rest.empty()) {
        // Both sets of letters share the numbers 0 to 3, so "y" and "g" are 1. Any other ending
        // becomes 4. The check against the count then also refuses "position.w", as a position has
        // three numbers.
        const auto letter = std::string_view("xyzwrgba").find(rest);
        target.part = rest.size() == 1 && letter != std::string_view::npos ? static_cast<int>(letter % 4) : 4;
        if (target.part >= target.property.Count()) text.Fail("'" + word + "' has no part '" + rest + "'");
    }
    return target;
}

}  // namespace

Clip Clip::Read(const TextNode& text, std::string_view givenName) {
    Clip clip;
    clip.name = text.WordOr("name", givenName);
    for (const auto& [name, value] : text.Entries()) {
        if (name == "length") {
            clip.length = static_cast<float>(value.AsNumber());
        } else if (name == "loop") {
            clip.loop = value.AsBool();
        } else if (name == "moves") {
            for (const auto& [path, properties] : value.Entries()) {
                for (const auto& [property, curves] : properties.Entries()) {
                    const Target target = ReadTarget(property, curves);
                    // A named part takes one curve, a whole property one for each of its numbers:
                    // "position.y" fills number 1, "position" fills 0, 1 and 2.
                    const int count = target.part < 0 ? target.property.Count() : 1;
                    const std::vector<Curve> read = ReadCurves(curves, count);
                    for (int i = 0; i < count; ++i) {
                        clip.channels.push_back(
                            {path, target.property, std::max(target.part, 0) + i, read[i]});
                    }
                }
            }
        } else if (name == "events") {
            for (const TextNode& event : value.Items()) {
                const auto time = static_cast<float>(event.Require("at").AsNumber());
                clip.events.push_back({time, event.Require("call").Word(), event});
            }
        } else if (name != "name") {
            value.Fail("a clip has no entry '" + name + "'");
        }
    }
    // The machine goes through the events by a rising index, so they must be in order of time.
    // Those at the same time keep the order of the text.
    std::stable_sort(clip.events.begin(), clip.events.end(),
                     [](const Event& a, const Event& b) { return a.time < b.time; });
    // A written length counts as it stands. Otherwise the clip lasts until its last curve or event
    // is over: a curve up to 0.5 and an event at 0.8 give 0.8.
    if (!text.Find("length")) {
        for (const Channel& channel : clip.channels)
            clip.length = std::max(clip.length, channel.curve.Duration());
        if (!clip.events.empty()) clip.length = std::max(clip.length, clip.events.back().time);
    }
    // Sorted by now, so the first and last speak for the rest. The machine goes to events before
    // it looks at the end, so a later one would stretch the movement.
    if (!clip.events.empty() && (clip.events.front().time < 0 || clip.events.back().time > clip.length)) {
        text.Fail("clip '" + clip.name + "' has an event outside of its length");
    }
    return clip;
}

// Clips that don't loop hold their first or last moment. In a loop of length 1, -0.25 becomes
// 0.75, because fmod keeps the sign, and exactly 1 becomes 0.
float Clip::Wrapped(float time) const {
    if (!loop || length <= 0) return std::clamp(time, 0.0f, length);
    const float rest = std::fmod(time, length);
    return rest < 0 ? rest + length : rest;
}

// Builds a rig for this one moment and calls no events.
void ApplyClip(SceneObject& object, const std::shared_ptr<const Clip>& clip, float time) {
    Rig rig(object);
    Pose pose;
    rig.Sample(clip, time, 1, pose);
    rig.Apply(pose);
}

// Calls the operation on each component that has it, not just on the first.
void CallEvent(SceneObject& object, const Clip& clip, const Clip::Event& event) {
    bool found = false;
    for (const Ref<Component>& component : object.Components()) {
        const Operation* operation =
            component ? component->ClassType().GetDescription().FindOperation(event.operation) : nullptr;
        if (!operation) continue;
        // Noted before the call, so that an operation that goes wrong isn't reported as missing
        // too.
        found = true;
        Guard("event '" + event.operation + "' of clip '" + clip.name + "'", [&] {
            FieldContext context{&object};
            // The argument is read anew for each component, because operations of the same name
            // may take different ones.
            operation->call(*component,
                            ReadConstant(event.text.Find("with"), *operation, event.text, context));
        });
    }
    if (!found) {
        WriteLog(LogSeverity::Error, "Clip '" + clip.name + "' calls '" + event.operation +
                                         "', but no component of '" + object.Path() + "' has that operation");
    }
}

}  // namespace Velmora
