#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/scene/transform_extensions.h"
#include "engine/animation/curve.h"

namespace Velmora {

class TextNode;
struct Clip;

// A short movement that hundreds of objects play at once, on top of their resting pose. It is sampled into a
// table, so playing costs one look-up an object. Texts of it end in ".batch.yaml"; the file's name is its id.
//
//   maxDelay: 0.05                         # also minDelay, sampleRate, isLooping
//   scales: { 0: 1, 0.2: [1, 1.3, 1], 0.4: 1 }   # curves: positions, rotations, scales. Or: clip: Props/Hop
class BatchableAnimation {
public:
    virtual ~BatchableAnimation() = default;
    static std::shared_ptr<BatchableAnimation> Read(const TextNode& text, const std::string& name);

    std::string name;
    UniqueId uniqueId;
    bool isLooping = false;
    int sampleRate = 30;               // a second
    float minDelay = 0, maxDelay = 0;  // each object begins at a random time between them

    virtual float Duration() const = 0;
    void BuildSamples();
    float SampleDuration() const { return sampleDuration; }
    const TransformLocalSnapshot& SampleAt(float time) const;

protected:
    virtual void DoSample(SceneObject& object, float time) const = 0;

private:
    float sampleDuration = 0;
    std::vector<TransformLocalSnapshot> samples;
};

class BatchableAnimationClip : public BatchableAnimation {
public:
    std::shared_ptr<const Clip> clip;
    float Duration() const override;

private:
    void DoSample(SceneObject& object, float time) const override;
};

class BatchableAnimationCurve : public BatchableAnimation {
public:
    std::vector<Curve> positions{3}, rotations{3}, scales{3, Curve::Constant(1)};  // x, y and z
    float Duration() const override;

private:
    void DoSample(SceneObject& object, float time) const override;
};

// One run of an animation over many objects. Each controller has its own, so several can run at a time.
class BatchablePlayback {
public:
    explicit BatchablePlayback(std::shared_ptr<const BatchableAnimation> animation)
        : animation(std::move(animation)), trackingDuration(this->animation->SampleDuration()) {}

    void TrackTransform(SceneObject& object, const TransformLocalSnapshot& rest, float baseDelay);
    float TrackingDuration() const { return trackingDuration; }  // until the last object is done
    void ApplyTransforms(float time) const;

private:
    struct Tracked {
        Ref<SceneObject> object;
        TransformLocalSnapshot rest;
        float delay;
    };

    std::shared_ptr<const BatchableAnimation> animation;
    std::vector<Tracked> tracked;
    float trackingDuration;
};

}  // namespace Velmora
