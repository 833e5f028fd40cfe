/*
 * Holds the small decorations that store widgets share: colours and gradients from table text,
 * rays behind an item, the bonus label, loops that start at different points, and sounds posted by
 * clips. The widgets' data come in as plain strings, so each helper decides for itself what an odd
 * or missing value leads to.
 */
#include "store/views/widgets/decorations.h"

#include "engine/animation/animator.h"
#include "engine/maths/random.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/sprites.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"

namespace Velmora {

void TintFromText(Graphic& graphic, const std::string& color) {
    if (const auto parsed = ParseColor(color)) graphic.SetColor(*parsed);
}

void LabelExtensions::SetColorGradient(Label& label, const std::vector<std::string>& colors) {
    if (colors.empty()) return;
    // A corner needs some colour, so one that can't be read becomes white here, while TintFromText
    // leaves the graphic as it was.
    const auto at = [&](std::size_t index) { return ParseColor(colors[index]).value_or(White); };
    if (colors.size() == 1) {
        // Resets the corners, so that a gradient from an earlier call doesn't stay under the
        // single colour.
        label.SetGradient({White, White, White, White});
        TintFromText(label, colors[0]);
    } else if (colors.size() < 4) {
        // The first colour goes to both top corners and the second to both bottom ones. A third is
        // ignored.
        label.SetGradient({at(1), at(0), at(0), at(1)});
    } else {
        // SetGradient takes bottom left, top left, top right, bottom right, while the tables start
        // at the top left; hence the indices 2, 0, 1, 3.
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
    // Other types hide the image and need no sprite, so none is looked up for them.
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
    // "50%" hands "50" to the localized text, which brings its own sign; a text such as "x2" is
    // shown as it is.
    bonusLabel->SetText(isShare ? LocalizationService::GetDynamicValue("GAMESTORE_INFO_PERCENT",
                                                                       {text.substr(0, text.size() - 1)})
                                : text);
}

void PlayAnimationAtRandomStart::Describe(Description& player) {
    using Self = PlayAnimationAtRandomStart;
    player.Add<&Self::animator, &Self::animationStateName>();
}

void PlayAnimationAtRandomStart::OnEnabled() {
    // Not the shared generator: what is on the screen mustn't change what a capsule gives.
    animator->Play(animationStateName, Random(InstanceId()).Range(0.0f, 1.0f));
}

void SoundCue::Describe(Description& cue) {
    cue.AddOperation<&SoundCue::PostSound>();
}

void SoundCue::PostSound(std::string event) {
    AudioService::Post(event);
}

}  // namespace Velmora
