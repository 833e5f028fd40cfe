/*
 * Turns measured frame times into a level of detail. OnAwake takes over the settings and sorts
 * their table by frame length; AdjustBias then averages the latest frame times in each late
 * update, smooths the average with a spring and blends the two table points around it. The result
 * overwrites one shared FramerateBias whose pointer goes to the providers, so its holders see the
 * new values.
 */
#include "world/rendering/rendering_service.h"

#include <numeric>

#include "engine/assets/assets.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void RenderingService::OnAwake() {
    Assets& assets = Application::Current().Get<Assets>();
    if (assets.Has<RenderingSettings>("RenderingSettings"))
        settings = *assets.Get<RenderingSettings>("RenderingSettings");
    // The search in AdjustBias needs rising frame lengths. The first point, that of the shortest
    // frame, holds until enough samples are in.
    std::ranges::stable_sort(settings.framerateBias, {}, &FramerateBias::deltaTime);
    if (!settings.framerateBias.empty()) *currentFramerateBias = settings.framerateBias.front();
}

void RenderingService::SetupCommunicatorCallback() {
    On<GameLoadingChangeContextNotice>([this] {
        for (auto& provider : GetAllValidProviders()) provider.OnContextChange();
    });
}

void RenderingService::OnLateUpdate() {
    AdjustBias();
    Application::Current().Get<Display>().GetRenderer().settings.lodBias = currentFramerateBias->lodBias;
    for (auto& provider : GetAllValidProviders()) provider.UpdateFramerateBias(currentFramerateBias);
}

void RenderingService::AdjustBias() {
    const auto frame = static_cast<float>(Application::Current().GetClock().DeltaTime());
    framerateSamples.push_back(frame);
    // With a sampleCount of 8 the first seven frames end here; from the ninth on the oldest sample
    // makes room for the new one.
    if (static_cast<int>(framerateSamples.size()) < settings.sampleCount) return;
    if (static_cast<int>(framerateSamples.size()) > settings.sampleCount)
        framerateSamples.erase(framerateSamples.begin());
    const float average = std::accumulate(framerateSamples.begin(), framerateSamples.end(), 0.0f) /
                          static_cast<float>(framerateSamples.size());
    sampleSpring.halfLife = settings.sampleHalfLife;
    sampleSpring.Update(average, frame);

    const std::vector<FramerateBias>& points = settings.framerateBias;
    if (points.empty()) return;
    const float position = sampleSpring.Position();
    auto upper = std::ranges::upper_bound(points, position, {}, &FramerateBias::deltaTime);
    // Past the last point share stops at 1. Before the first, or with a single point, lower equals
    // upper and nothing is blended.
    if (upper == points.end()) --upper;
    const auto lower = upper == points.begin() ? upper : upper - 1;
    if (lower == upper) {
        *currentFramerateBias = *lower;
        return;
    }
    // At 0.045 between points at 0.04 and 0.05 share is 0.5, so lodBias values of 1.8 and 1.6 give
    // 1.7.
    const float share =
        std::clamp((position - lower->deltaTime) / (upper->deltaTime - lower->deltaTime), 0.0f, 1.0f);
    *currentFramerateBias = {.deltaTime = position,
                             .lodBias = std::lerp(lower->lodBias, upper->lodBias, share),
                             .shadowBias = std::lerp(lower->shadowBias, upper->shadowBias, share)};
}

void FramerateBias::Describe(Description& bias) {
    using Self = FramerateBias;
    bias.Add<&Self::deltaTime, &Self::lodBias, &Self::shadowBias>();
}

void RenderingSettings::Describe(Description& settings) {
    using Self = RenderingSettings;
    settings.Add<&Self::sampleCount, &Self::sampleHalfLife, &Self::framerateBias>();
}

}  // namespace Velmora
