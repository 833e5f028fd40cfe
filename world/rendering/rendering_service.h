#pragma once

#include <memory>
#include <vector>

#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"
#include "core/util/springs.h"

namespace Velmora {

// How much detail a frame of a certain length can afford.
struct FramerateBias {
    float deltaTime = 1 / 30.0f;  // seconds
    float lodBias = 1;            // above 1 keeps fine levels of detail for longer
    float shadowBias = 1;         // shortens the distance up to which there are shadows

    static void Describe(Description& bias);
};

// The asset "RenderingSettings".
struct RenderingSettings {
    int sampleCount = 8;  // frames
    float sampleHalfLife = 0.6f;
    std::vector<FramerateBias> framerateBias{
        {1 / 30.0f, 2, 1}, {0.04f, 1.8f, 1}, {0.05f, 1.6f, 0.9f}, {1 / 15.0f, 1.2f, 0.7f}, {0.1f, 1, 0.3f}};

    static void Describe(Description& settings);
};

class RenderingService;

// Who changes how things are drawn.
class RenderingServiceProvider
    : public ProviderFor<RenderingService, RenderingServiceProvider, ProviderCommunicatorBehaviour> {
public:
    int Priority() const override { return 0; }

    virtual void OnContextChange() {}  // the player goes to another city
    void UpdateFramerateBias(std::shared_ptr<const FramerateBias> bias) { framerateBias = std::move(bias); }

protected:
    const std::shared_ptr<const FramerateBias>& CurrentFramerateBias() const { return framerateBias; }

private:
    std::shared_ptr<const FramerateBias> framerateBias;
};

// Watches how long frames take and gives up detail for speed when they get long.
class RenderingService : public ServiceCommunicatorBehaviour<RenderingService, RenderingServiceProvider> {
public:
    const FramerateBias& CurrentFramerateBias() const { return *currentFramerateBias; }

    void OnAwake() override;
    void OnLateUpdate() override;

protected:
    void SetupCommunicatorCallback() override;
    void DestroyServicesObject() override {}  // survives restarts

private:
    void AdjustBias();

    RenderingSettings settings;
    std::vector<float> framerateSamples;
    FloatSpring sampleSpring{0.3f, 1000, 1 / 30.0f};  // the smoothed length of a frame
    const std::shared_ptr<FramerateBias> currentFramerateBias = std::make_shared<FramerateBias>();
};

}  // namespace Velmora
