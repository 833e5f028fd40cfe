/*
 * Small effects around a flying reward: a counter that bounces, a sound that lasts as long as its
 * object, and a label that fades. Each component keeps its own state and shares none with the
 * others. The bounce waits for a call to InitiateBounce, while the sound and the label run from
 * creation.
 */
#include "ui/flights/flight_effects.h"

#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

float FrameSeconds() {
    return static_cast<float>(Application::Current().GetClock().DeltaTime());
}

}  // namespace

void BouncingImage::InitiateBounce() {
    bounceTimer = BOUNCE_DURATION;
    bouncing = expanding = true;
    currentBounce = currentBounce == BounceType::Vertical ? BounceType::Horizontal : BounceType::Vertical;
}

void BouncingImage::OnUpdate() {
    if (!bouncing) return;
    Vector3 scale = GetTransform().LocalScale();
    if (expanding) {
        bounceTimer -= FrameSeconds();
        expanding = bounceTimer > 0;
        float& along = currentBounce == BounceType::Horizontal ? scale.x : scale.y;
        // Grows with the time spent: after 0.05 s the scale is 1 + 0.05 * 2 = 1.1, and it stays
        // under 1.25.
        if (expanding) along = BASE_SIZE + (BOUNCE_DURATION - bounceTimer) * SIZE_INFLATION;
    } else {
        // A new bounce may begin before the old axis is back. Then x shrinks to the base first and
        // y after it, so neither stays stretched.
        float& along = scale.x > BASE_SIZE ? scale.x : scale.y;
        bouncing = along > BASE_SIZE;
        along = std::max(BASE_SIZE, along - CONTRACTION_RATE);
    }
    GetTransform().SetLocalScale(scale);
}

void FlyingPropSound::Describe(Description& sound) {
    using Self = FlyingPropSound;
    sound.Add<&Self::flyingSoundLoop, &Self::flyingObjectDestroyed>();
}

void FlyingPropSound::OnDestroyed() {
    AudioService::Stop(flyingSoundLoopEvent);
    AudioService::Post(flyingObjectDestroyed);
}

void EvaporatingTextImage::Describe(Description& label) {
    using Self = EvaporatingTextImage;
    label.Add<&Self::text, &Self::canvasGroup, &Self::fadeDuration, &Self::gracePeriod, &Self::baseSpeed,
              &Self::maxScaleIncrease>();
}

void EvaporatingTextImage::SetText(const std::string& value) {
    text->Localize({value});
}

void EvaporatingTextImage::OnCreated() {
    originalScale = GetTransform().LocalScale();
}

void EvaporatingTextImage::OnLateUpdate() {
    const float seconds = FrameSeconds(), life = gracePeriod + fadeDuration;
    elapsedTime += seconds;
    if (elapsedTime >= life) return Object().Destroy();
    Transform& transform = GetTransform();
    transform.SetLocalPosition(transform.LocalPosition() + Vector3(0, baseSpeed * seconds, 0));
    transform.SetLocalScale(originalScale * (originalScale.x + maxScaleIncrease * elapsedTime / life));
    // With the defaults the life is 3 s, so at 2 s the opacity is (3 - 2) / 2 = 0.5. A fade of
    // zero never divides, because the life then ends with the grace period.
    canvasGroup->SetOpacity(elapsedTime <= gracePeriod ? 1 : (life - elapsedTime) / fadeDuration);
}

}  // namespace Velmora
