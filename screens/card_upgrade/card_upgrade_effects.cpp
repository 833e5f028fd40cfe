/*
 * Animates the glow behind an upgraded card and posts the level-up sound. Enabling the glow
 * restarts its clock; each update then writes three material values from it, and when all three
 * have run their course the component disables itself.
 */
#include "screens/card_upgrade/card_upgrade_effects.h"

#include "engine/animation/ease.h"
#include "engine/app/application.h"
#include "engine/graphics/material.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"
#include "services/audio/audio_service.h"

namespace Velmora {

void CardUpgradeBackgroundGlowEffect::Property::Describe(Description& property) {
    using Self = Property;
    property.Add<&Self::startValue, &Self::endValue, &Self::duration, &Self::startTime>();
}

void CardUpgradeBackgroundGlowEffect::Describe(Description& effect) {
    using Self = CardUpgradeBackgroundGlowEffect;
    effect.Add<&Self::ringSize, &Self::ringOpacity, &Self::swipeOpacity>();
}

void CardUpgradeBackgroundGlowEffect::OnEnabled() {
    Image& image = *Object().Get<Image>();
    // An own instance, made once, keeps the shared material unchanged.
    if (!material) image.SetMaterial(material = image.GetMaterial()->MakeInstance());
    elapsed = 0;
    ShowAll();
}

void CardUpgradeBackgroundGlowEffect::OnUpdate() {
    elapsed += static_cast<float>(Application::Current().GetClock().DeltaTime());
    ShowAll();
}

void CardUpgradeBackgroundGlowEffect::ShowAll() {
    const bool hasRingGrown = Show("_Ring_Size", ringSize), hasRingFaded = Show("_Ring_Opacity", ringOpacity);
    // Show comes first in the condition, because after the other two tests it would be left out
    // while the ring still runs.
    if (Show("_Swipe_Opacity", swipeOpacity) && hasRingGrown && hasRingFaded) SetEnabled(false);
}

bool CardUpgradeBackgroundGlowEffect::Show(const char* name, const Property& property) const {
    // With a start of 0.5 and a duration of 2, the share is 0.5 at 1.5 seconds and reaches 1 at
    // 2.5. The floor of 0.001 avoids a division by zero.
    const float share = (elapsed - property.startTime) / std::max(property.duration, 0.001f);
    material->SetFloat(name, std::lerp(property.startValue, property.endValue, Eased(DefaultEase, share)));
    return share >= 1;
}

void CardUpgradeAudioController::Describe(Description& controller) {
    using Self = CardUpgradeAudioController;
    controller.Add<&Self::levelUp>();
    controller.AddOperation<&Self::LevelUp>();
}

void CardUpgradeAudioController::LevelUp() {
    AudioService::Post(levelUp);
}

}  // namespace Velmora
