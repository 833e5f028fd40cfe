#pragma once

#include <limits>

#include "engine/scene/scene_object.h"

namespace Velmora {

class Label;

enum class DeviceOrientation { Portrait, LandscapeLeft, LandscapeRight };

// Frame rate and memory over a scene. The key P shows and hides it.
class SimplePerformanceWidget : public Component {
public:
    void ToggleDisplay();
    void ToggleDisplayOnKeyPress();
    void ToggleDisplayOnDeviceRotation(DeviceOrientation orientation);  // for a device without keys

    void OnStart() override { rootObject->SetActive(false); }
    void OnUpdate() override;
    static void Describe(Description& widget);

private:
    static constexpr double UPDATE_INTERVAL = 0.5;  // seconds

    struct Samples {
        float lowestFps = std::numeric_limits<float>::max();
        float maxFps = std::numeric_limits<float>::lowest();
        float cumulativeFps = 0;
        float ticksSinceLastRefresh = 0;
    };

    void GatherFrameData();
    void Refresh();

    Ref<SceneObject> rootObject;
    Ref<Label> minFpsAmount, maxFpsAmount, avgFpsAmount;
    Ref<Label> memoryAllocatedAmount, memoryReservedAmount;
    double nextUpdate = 0;
    Samples samples;
};

}  // namespace Velmora
