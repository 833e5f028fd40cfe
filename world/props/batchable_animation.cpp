/*
 * Reads an animation from text, turns it into a table of poses and plays that over many objects.
 * Read fills a clip or curve animation and calls BuildSamples, which poses a scratch object
 * through DoSample and stores the results. A BatchablePlayback then takes objects with
 * TrackTransform, and ApplyTransforms lays the sampled pose over the resting one. The table has to
 * be built before a playback is made, since its duration and poses come from there.
 */
#include "world/props/batchable_animation.h"

#include "engine/animation/animation_assets.h"
#include "engine/animation/clip.h"
#include "engine/animation/curve_text.h"
#include "engine/maths/random.h"

namespace Velmora {

std::shared_ptr<BatchableAnimation> BatchableAnimation::Read(const TextNode& text, const std::string& name) {
    text.AllowEntries(
        {"clip", "positions", "rotations", "scales", "isLooping", "sampleRate", "minDelay", "maxDelay"});
    std::shared_ptr<BatchableAnimation> animation;
    // A clip wins: curves given beside it are not read.
    if (const TextNode* clip = text.Find("clip")) {
        const auto ofClip = std::make_shared<BatchableAnimationClip>();
        ofClip->clip = ReadClip(*clip);
        animation = ofClip;
    } else {
        const auto ofCurves = std::make_shared<BatchableAnimationCurve>();
        if (const TextNode* curves = text.Find("positions")) ofCurves->positions = ReadCurves(*curves, 3);
        if (const TextNode* curves = text.Find("rotations")) ofCurves->rotations = ReadCurves(*curves, 3);
        if (const TextNode* curves = text.Find("scales")) ofCurves->scales = ReadCurves(*curves, 3);
        animation = ofCurves;
    }
    const auto read = [&]<class T>(std::string_view entry, T& value) {
        FieldContext context;
        if (const TextNode* found = text.Find(entry)) FieldKind<T>::Read(value, *found, context);
    };
    read("isLooping", animation->isLooping);
    read("sampleRate", animation->sampleRate);
    read("minDelay", animation->minDelay);
    read("maxDelay", animation->maxDelay);
    // Checked before the samples are built, which divides by the rate.
    if (animation->sampleRate < 1) text.Fail("the sample rate has to be at least 1");
    animation->name = name;
    animation->uniqueId = UniqueId(name);
    animation->BuildSamples();
    return animation;
}

void BatchableAnimation::BuildSamples() {
    SceneObject scratch("Sample");
    sampleDuration = Duration();
    // The extra sample covers time 0, so even an animation of no length has one. 0.45 s at 30 a
    // second gives 13 + 1 = 14.
    samples.resize(static_cast<std::size_t>(sampleDuration * static_cast<float>(sampleRate)) + 1);
    for (std::size_t i = 0; i < samples.size(); ++i) {
        // The last sample is the very end, whatever the rounding: objects keep that pose.
        const bool isEnd = i + 1 == samples.size() && !isLooping;
        // With those 14 samples the last would fall at 13 / 30 = 0.433 s, and is taken at 0.45 s
        // instead.
        DoSample(scratch, isEnd ? sampleDuration : static_cast<float>(i) / static_cast<float>(sampleRate));
        samples[i].TakeSnapshot(scratch.GetTransform());
    }
}

const TransformLocalSnapshot& BatchableAnimation::SampleAt(float time) const {
    // With a duration of 0.5 s, 1.25 s becomes 0.25 s. A time before the start wraps too: -0.1 s
    // becomes 0.4 s.
    if (isLooping && sampleDuration > 0) time -= std::floor(time / sampleDuration) * sampleDuration;
    const auto index = static_cast<std::size_t>(std::max(time, 0.0f) * static_cast<float>(sampleRate));
    // Without looping, times before the start take the first pose and those past the end the last.
    return samples[std::min(index, samples.size() - 1)];
}

float BatchableAnimationClip::Duration() const {
    return clip->length;
}

void BatchableAnimationClip::DoSample(SceneObject& object, float time) const {
    ApplyClip(object, clip, time);
}

float BatchableAnimationCurve::Duration() const {
    float duration = 0;
    for (const auto* curves : {&positions, &rotations, &scales}) {
        for (const Curve& curve : *curves) duration = std::max(duration, curve.Duration());
    }
    return duration;
}

void BatchableAnimationCurve::DoSample(SceneObject& object, float time) const {
    const auto at = [time](const std::vector<Curve>& curves) {
        return Vector3(curves[0].At(time), curves[1].At(time), curves[2].At(time));
    };
    object.GetTransform().SetLocalPosition(at(positions));
    object.GetTransform().SetLocalAngles(at(rotations));
    object.GetTransform().SetLocalScale(at(scales));
}

void BatchablePlayback::TrackTransform(SceneObject& object, const TransformLocalSnapshot& rest,
                                       float baseDelay) {
    // The limits may come in either order: a minDelay of 0.2 with maxDelay left at 0 gives 0 to
    // 0.2.
    const auto [least, most] = std::minmax(animation->minDelay, animation->maxDelay);
    const float delay = std::max(baseDelay, 0.0f) + SharedRandom().Range(least, most);
    trackingDuration = std::max(trackingDuration, animation->SampleDuration() + delay);
    tracked.push_back({&object, rest, delay});
}

void BatchablePlayback::ApplyTransforms(float time) const {
    for (const auto& [object, rest, delay] : tracked) {
        if (!object) continue;
        const TransformLocalSnapshot& pose = animation->SampleAt(time - delay);
        Transform& transform = object->GetTransform();
        // Movement is added along the parent's axes, not the object's own turned ones. Zero
        // positions and rotations with a scale of 1 leave the resting pose as it is.
        transform.SetLocalPosition(rest.position + pose.position);
        transform.SetLocalRotation(rest.rotation * pose.rotation);
        transform.SetLocalScale(rest.scale * pose.scale);
    }
}

}  // namespace Velmora
