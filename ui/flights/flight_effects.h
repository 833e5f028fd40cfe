#pragma once

#include <string>

#include "engine/maths/vector.h"
#include "engine/scene/component.h"
#include "services/audio/audio_service.h"

namespace Velmora {

class CanvasGroup;
class LocalizedText;

// The icon of a counter, which gives way when something lands on it: sideways and upwards in turn.
class BouncingImage : public Component {
public:
    static constexpr float BASE_SIZE = 1;
    static constexpr float SIZE_INFLATION = 2;
    static constexpr float BOUNCE_DURATION = 0.125f;
    static constexpr float CONTRACTION_RATE = 0.03f;  // a frame

    void InitiateBounce();

    void OnUpdate() override;

private:
    enum class BounceType { Vertical, Horizontal };

    BounceType currentBounce = BounceType::Vertical;
    float bounceTimer = 0;
    bool bouncing = false;
    bool expanding = false;
};

// Sounds while its object exists, and once when it goes.
class FlyingPropSound : public Component {
public:
    void OnCreated() override { flyingSoundLoopEvent = AudioService::Post(flyingSoundLoop); }
    void OnDestroyed() override;
    static void Describe(Description& sound);

private:
    std::string flyingSoundLoop = "Evt_Whoosh", flyingObjectDestroyed = "Evt_Pop";
    AudioEventReference flyingSoundLoopEvent;
};

// An amount that rises from where it was earned, grows, fades and is gone.
class EvaporatingTextImage : public Component {
public:
    void SetText(const std::string& value);

    void OnCreated() override;
    void OnLateUpdate() override;
    static void Describe(Description& label);

private:
    Ref<LocalizedText> text;
    Ref<CanvasGroup> canvasGroup;  // of icon and text
    float fadeDuration = 2;
    float gracePeriod = 1;   // seconds before the fade
    float baseSpeed = 0.7f;  // units a second
    float maxScaleIncrease = 0.3f;

    float elapsedTime = 0;
    Vector3 originalScale{1, 1, 1};
};

}  // namespace Velmora
