#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/base/ref.h"

namespace Velmora {

// Numbers for the channels of a rig on their way to it. Weights needn't add up to 1: what is missing comes
// from the rig's rest, offsets go on top.
class Pose {
public:
    struct Value {
        float sum = 0;  // of values times their weights
        float weight = 0;
        float offset = 0;
    };

    void Clear() { values.clear(); }
    Value& At(int channel) {
        if (channel >= Size()) values.resize(channel + 1);
        return values[channel];
    }
    Value Get(int channel) const { return channel < Size() ? values[channel] : Value(); }
    int Size() const { return static_cast<int>(values.size()); }

    void Add(const Pose& other, float weight);        // beside what is there
    void Cover(const Pose& other, float weight);      // over what is there
    void AddOffset(const Pose& other, float weight);  // on top, as a difference
    // Changes over from an earlier pose. Channels that this one doesn't have keep the earlier value.
    void ComeFrom(const Pose& earlier, float share);

private:
    std::vector<Value> values;
};

// The properties below one object that clips move. Each is looked up once and remembers its value of that
// moment as its rest.
class Rig {
public:
    // The root's own place and rotation can be left out.
    explicit Rig(SceneObject& root, bool keepsPlace = false);

    // Adds a clip's values at a time to a pose. As a difference, they count from the clip's beginning.
    void Sample(const std::shared_ptr<const Clip>& clip, float time, float weight, Pose& pose,
                bool asDifference = false);
    // Writes a pose. Channels without weight stay as they are, or go back to their rest.
    void Apply(const Pose& pose, bool restOthers = false);
    void Rest();  // puts everything back
    // Takes what a pose lacks, of the channels that another one has, from the objects as they are now.
    void Complete(Pose& pose, const Pose& other) const;

    // The first channel of an object's own placement, for those who make poses themselves. -1: left out.
    int ChannelOf(SceneObject& object, AnimatedProperty::Own property);

private:
    struct Part {
        Ref<SceneObject> object;
        Ref<Component> component;
        AnimatedProperty property;
        int firstChannel = 0;
        float rest[4] = {};
    };
    struct Bound {
        std::shared_ptr<const Clip> clip;  // kept, so that its address stays its own
        std::vector<int> channels;         // -1 where there is nothing to move
    };

    const std::vector<int>& Bind(const std::shared_ptr<const Clip>& clip);
    int Find(SceneObject& object, Component* component, const AnimatedProperty& property);

    Ref<SceneObject> root;
    bool keepsPlace;
    std::vector<Part> parts;
    int channelCount = 0;
    std::unordered_map<const Clip*, Bound> bound;
};

}  // namespace Velmora
