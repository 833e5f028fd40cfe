#include "store/views/widgets/decorations.h"

#include "core/log/debug_tools.h"
#include "engine/animation/animator.h"
#include "engine/maths/random.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/sprites.h"
#include "engine/ui/ui_rect.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"

namespace Velmora {

void TintFromText(Graphic& graphic, const std::string& color) {
    if (const auto parsed = ParseColor(color)) graphic.SetColor(*parsed);
}

void LabelExtensions::SetColorGradient(Label& label, const std::vector<std::string>& colors) {
    if (colors.empty()) return;
    const auto at = [&](std::size_t index) { return ParseColor(colors[index]).value_or(White); };
    if (colors.size() == 1) {
        label.SetGradient({White, White, White, White});
        TintFromText(label, colors[0]);
    } else if (colors.size() < 4) {
        label.SetGradient({at(1), at(0), at(0), at(1)});
    } else {
        label.SetGradient({at(2), at(0), at(1), at(3)});
    }
}

void RaysHelper::Describe(Description& rays) {
    using Self = RaysHelper;
    rays.Add<&Self::image>();
    rays.AddOptional<&Self::glow>();
    rays.Add<&Self::normalRaysAsset, &Self::manyRaysAsset>();
}

void RaysHelper::SetRays(FXRaysType type, const std::string& color) const {
    const bool isShown = type == FXRaysType::Rays || type == FXRaysType::MoreRays;
    if (isShown) image->SetSprite(FindSprite(type == FXRaysType::Rays ? normalRaysAsset : manyRaysAsset));
    image->Object().SetActive(isShown);
    if (glow) glow->SetActive(isShown);
    TintFromText(*image, color);
}

void GameStoreBonusTag::Describe(Description& tag) {
    tag.Add<&GameStoreBonusTag::bonusLabel>();
}

void GameStoreBonusTag::SetMultiplierBonus(const std::string& text) {
    const bool isShare = text.ends_with('%');  // each language writes it in its own way
    bonusLabel->SetText(isShare ? LocalizationService::GetDynamicValue("GAMESTORE_INFO_PERCENT",
                                                                       {text.substr(0, text.size() - 1)})
                                : text);
}

void FontMaterialSwap::Describe(Description& swap) {
    using Self = FontMaterialSwap;
    swap.Add<&Self::textLabel, &Self::regularTextMaterial, &Self::selectedTextMaterial>();
    swap.AddOperation<&Self::SetRegularMaterial, &Self::SetSelectedMaterial>();
}

void FontMaterialSwap::SetRegularMaterial() {
    textLabel->SetStyle(regularTextMaterial);
}

void FontMaterialSwap::SetSelectedMaterial() {
    textLabel->SetStyle(selectedTextMaterial);
}

void PlayAnimationAtRandomStart::Describe(Description& player) {
    using Self = PlayAnimationAtRandomStart;
    player.Add<&Self::animator, &Self::animationStateName>();
}

void PlayAnimationAtRandomStart::OnEnabled() {
    // Not the shared generator: what is on the screen mustn't change what a capsule gives.
    animator->Play(animationStateName, Random(InstanceId()).Range(0.0f, 1.0f));
}

void ScaleFitInViewport::Describe(Description& fit) {
    using Self = ScaleFitInViewport;
    fit.Add<&Self::parentViewport, &Self::fitWidth, &Self::fitHeight>();
}

void ScaleFitInViewport::OnStart() {
    Ref<Canvas> screen;
    for (SceneObject* object = &Object(); object; object = object->Parent()) {
        if (const auto canvas = object->Get<Canvas>()) screen = canvas;
    }
    if (!screen) return DebugTools::LogError("Could not find canvas scaler component.");
    const Vector2 margins = parentViewport->SizeDelta();
    if (margins.x > 0 || margins.y > 0)
        return DebugTools::LogError("The parent viewport's rect transform does not use corner anchors.");

    // On a screen of another shape only one of the two shares is below 1.
    const Vector2 share = parentViewport->Size() / (margins + screen->referenceSize);
    const float scale = std::min({1.0f, fitWidth ? share.x : 1, fitHeight ? share.y : 1});
    GetTransform().SetLocalScale({scale, scale, 1});
}

void SoundCue::Describe(Description& cue) {
    cue.AddOperation<&SoundCue::PostSound>();
}

void SoundCue::PostSound(std::string event) {
    AudioService::Post(event);
}

}  // namespace Velmora
