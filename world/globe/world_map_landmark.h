#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "messages/city.h"
#include "messages/world_map.h"

namespace Velmora {

class CanvasGroup;
class Label;
class UiRect;
class WorldMapGlobe;

// The city's arms over its landmark, on a canvas in the world. It always faces the camera.
class WorldMapLandmarkBubble : public Component {
public:
    void SetAsLocked() { SetLocked(true); }
    void SetAsUnlocked() { SetLocked(false); }
    void FlipBubbleLeft() { Flip(-1); }
    void FlipBubbleRight() { Flip(1); }
    void HideDotNotificationIcon();
    void DisplayDotNotificationIcon(int number = 0);  // 0: news that can't be counted
    void ApplyAlphaFade(float ratio);
    void ApplyScaleResize(float ratio);
    SceneObject& BubbleImage() const { return *bubbleImage; }

    void OnLateUpdate() override;
    static void Describe(Description& bubble);

private:
    void SetLocked(bool isLocked);
    void Flip(float side);

    Ref<CanvasGroup> canvasGroup;
    Ref<SceneObject> dotNotificationGroup, bubbleImage, lockIcon;
    Ref<UiRect> logoTransform;
    Ref<Label> numberLabel;
    std::optional<Vector3> baseScale;
};

// A city on the globe. Its bubble shows once it is known how the city stands.
class WorldMapLandmark : public CommunicatorBehaviour {
public:
    void OnTapLandmark();
    const UniqueId& City() const { return cityUniqueId; }
    WorldMapLandmarkBubble& GetLandmarkBubble() const { return *landmarkBubble; }
    void ShowLandmarkBubble();
    void HideLandmarkBubble();

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;
    static void Describe(Description& landmark);

private:
    void SetupCommunicatorCallback() override;
    void Refresh();

    UniqueId cityUniqueId;
    Ref<WorldMapLandmarkBubble> landmarkBubble;

    UniqueId locationUniqueId;
    Ref<SceneObject> location;
    Ref<WorldMapGlobe> worldMapGlobe;
    std::optional<CityAvailability> availability;
    std::optional<OrderedMap<UniqueId, CityMetricsData>> allCityMetrics;
};

// Fades and shrinks the bubbles below it as they turn away, and keeps the closer ones on top.
class WorldMapLandmarkSorter : public Component {
public:
    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& sorter);

private:
    float globeRadius = 1;
    std::vector<Ref<WorldMapLandmark>> landmarks;
    std::optional<float> lastRotationY;
};

}  // namespace Velmora
