/*
 * Turns clips into numbers for channels and writes those numbers to objects and components. Sample
 * binds a clip to the root's tree on first use, which gives each property a run of channels and
 * notes its rest, and then adds the curves to a pose. Poses can be added, layered or blended with
 * each other before Apply mixes in the rest and sets the properties. Channel numbers belong to one
 * rig, so a pose makes sense only with the rig that filled it.
 */
#include "engine/animation/rig.h"

#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// Plain sums, so the order of calls doesn't matter. A value of 10 at weight 0.5 and one of 20 at
// 0.25 give a sum of 10 and a weight of 0.75, and Apply takes the last quarter from the rest.
void Pose::Add(const Pose& other, float weight) {
    for (int i = 0; i < other.Size(); ++i) {
        const Value& from = other.values[i];
        Value& to = At(i);
        to.sum += from.sum * weight;
        to.weight += from.weight * weight;
        to.offset += from.offset * weight;
    }
}

void Pose::Cover(const Pose& other, float weight) {
    for (int i = 0; i < other.Size(); ++i) {
        const Value& from = other.values[i];
        Value& to = At(i);
        // What is below keeps the share that the cover leaves free. A full 20 at weight 0.25 over
        // a full 10 gives 10 * 0.75 + 20 * 0.25 = 12.5, still with weight 1. The clamp keeps a
        // cover heavier than 1 from turning the lower value negative, and a channel the cover has
        // no weight in stays whole.
        const float left = 1 - std::clamp(from.weight * weight, 0.0f, 1.0f);
        to.sum = to.sum * left + from.sum * weight;
        to.weight = to.weight * left + from.weight * weight;
        to.offset = to.offset * left + from.offset * weight;
    }
}

void Pose::AddOffset(const Pose& other, float weight) {
    for (int i = 0; i < other.Size(); ++i) At(i).offset += other.values[i].offset * weight;
}

// A share of 0 is the earlier pose and 1 is this one: from 4 to 10 at 0.25 gives 5.5, both at full
// weight. Channels that only this pose has are not faded in but count in full at once.
void Pose::ComeFrom(const Pose& earlier, float share) {
    for (int i = 0; i < earlier.Size(); ++i) {
        const Value& from = earlier.values[i];
        Value& to = At(i);
        if (to.weight == 0 && to.offset == 0) {
            to = from;
        } else if (from.weight != 0 || from.offset != 0) {
            to.sum = from.sum + (to.sum - from.sum) * share;
            to.weight = from.weight + (to.weight - from.weight) * share;
            to.offset = from.offset + (to.offset - from.offset) * share;
        }
    }
}

Rig::Rig(SceneObject& root, bool keepsPlace) : root(&root), keepsPlace(keepsPlace) {}

void Rig::Sample(const std::shared_ptr<const Clip>& clip, float time, float weight, Pose& pose,
                 bool asDifference) {
    const std::vector<int>& channels = Bind(clip);
    time = clip->Wrapped(time);
    for (std::size_t i = 0; i < channels.size(); ++i) {
        if (channels[i] < 0) continue;
        const Curve& curve = clip->channels[i].curve;
        Pose::Value& value = pose.At(channels[i]);
        if (asDifference) {
            // A difference adds no weight, so it doesn't push out the rest or other clips. A curve
            // from 1 to 3 gives an offset of 1 at its middle.
            value.offset += (curve.At(time) - curve.At(0)) * weight;
        } else {
            value.sum += curve.At(time) * weight;
            value.weight += weight;
        }
    }
}

void Rig::Apply(const Pose& pose, bool restOthers) {
    for (std::size_t p = 0; p < parts.size(); ++p) {  // hooks of what is switched on may add to the list
        // A copy, since a setter that leads to a new part can move the list's storage during the
        // loop.
        const Part part = parts[p];
        if (!part.object || (part.property.component && !part.component)) continue;
        float numbers[4], before[4];
        const int count = part.property.Count();
        part.property.Get(*part.object, part.component.TryGet(), before);
        std::copy_n(before, count, numbers);
        for (int i = 0; i < count; ++i) {
            const Pose::Value value = pose.Get(part.firstChannel + i);
            if (value.weight == 0 && value.offset == 0 && !restOthers) continue;
            // With a sum of 5, a weight of 0.25, a rest of 2 and an offset of 1 this is 5 + 1.5 +
            // 1 = 7.5. Weights above 1 take nothing from the rest, as its share stops at 0.
            numbers[i] = value.sum + part.rest[i] * std::max(0.0f, 1 - value.weight) + value.offset;
        }
        // Setters run only on a real change, so an animation that stands still doesn't set its
        // values again in each frame.
        if (std::equal(numbers, numbers + count, before)) continue;
        Guard(
            "an animated value", [&] { part.property.Set(*part.object, part.component.TryGet(), numbers); },
            part.object->Name());
    }
}

// An empty pose has no weight in any channel, so each number comes out as its rest.
void Rig::Rest() {
    Apply({}, true);
}

// Fills only channels that the other pose has weight in and this one hasn't, at full weight, so
// that a blend between the two starts from what is there now.
void Rig::Complete(Pose& pose, const Pose& other) const {
    for (const Part& part : parts) {
        if (!part.object || (part.property.component && !part.component)) continue;
        float numbers[4];
        part.property.Get(*part.object, part.component.TryGet(), numbers);
        for (int i = 0; i < part.property.Count(); ++i) {
            const int channel = part.firstChannel + i;
            if (other.Get(channel).weight != 0 && pose.Get(channel).weight == 0)
                pose.At(channel) = {numbers[i], 1, 0};
        }
    }
}

int Rig::ChannelOf(SceneObject& object, AnimatedProperty::Own property) {
    return Find(object, nullptr, {.own = property});
}

const std::vector<int>& Rig::Bind(const std::shared_ptr<const Clip>& clip) {
    const auto [entry, isNew] = bound.try_emplace(clip.get());
    std::vector<int>& channels = entry->second.channels;
    // The outcome of the first lookup stays for as long as the rig does: a missing object is
    // warned of once, and its channels stay out even if it turns up later.
    if (!isNew) return channels;
    entry->second.clip = clip;
    for (const Clip::Channel& channel : clip->channels) {
        const ComponentType* type = channel.property.component;
        const Ref<SceneObject> object = root ? root->Find(channel.path) : nullptr;
        Component* component = nullptr;
        if (object && type) {
            // Takes the first component of exactly this class; one of a derived class doesn't
            // count.
            for (const Ref<Component>& candidate : object->Components()) {
                if (&candidate->ClassType() == type && !component) component = candidate.TryGet();
            }
        }
        if (object && (component || !type)) {
            const int first = Find(*object, component, channel.property);
            channels.push_back(first < 0 ? first : first + channel.part);
            continue;
        }
        // Keeps this list in step with the clip's channels, which Sample walks by the same index.
        channels.push_back(-1);
        WriteLog(LogSeverity::Warning, "Clip '" + clip->name + "' moves '" + channel.path + "'" +
                                           (type ? " with its " + std::string(type->Name()) : "") +
                                           ", which '" + (root ? root->Path() : "") + "' doesn't have");
    }
    return channels;
}

int Rig::Find(SceneObject& object, Component* component, const AnimatedProperty& property) {
    for (const Part& part : parts) {
        if (part.object.InstanceId() == object.InstanceId() && part.property == property &&
            part.component == Ref<Component>(component)) {
            return part.firstChannel;
        }
    }
    if (keepsPlace && &object == root.TryGet() && !property.component &&
        (property.own == AnimatedProperty::Own::Position ||
         property.own == AnimatedProperty::Own::Rotation)) {
        return -1;
    }
    // The rest is read here, before this rig has written the property, so whatever else has moved
    // it by now becomes part of it. A property of three numbers that starts at channel 4 takes 4
    // to 6, and the next one starts at 7.
    Part part{&object, component, property, channelCount};
    property.Get(object, component, part.rest);
    channelCount += property.Count();
    parts.push_back(part);
    return part.firstChannel;
}

}  // namespace Velmora
