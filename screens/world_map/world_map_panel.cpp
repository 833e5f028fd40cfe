/*
 * Shows, hides and fades the pages over the globe, and turns a city id into the name, logo and
 * condition text that those pages display. Visibility is the active state of the scene object,
 * while opacity serves the fade alone.
 */
#include "screens/world_map/world_map_panel.h"

#include "core/text/upper_case.h"
#include "engine/animation/movement.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "services/localization/localization_service.h"
#include "simulation/conditions/condition.h"
#include "ui/libraries/feature_unlock_asset_library.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void WorldMapPanel::Describe(Description& panel) {
    using Self = WorldMapPanel;
    panel.Add<&Self::canvasGroup, &Self::fadeInDuration>();
}

// Resets the opacity as well, since a fade that Hide stopped halfway leaves the canvas group
// partly transparent.
void WorldMapPanel::Show() {
    canvasGroup->SetOpacity(1);
    Object().SetActive(true);
}

void WorldMapPanel::Hide() {
    // Stops the tween first, so it does not go on changing the opacity of a hidden page.
    fade.Kill();
    Object().SetActive(false);
}

void WorldMapPanel::FadeIn() {
    Show();
    // Must come after Show, which sets the opacity to 1; the tween then climbs from 0.
    canvasGroup->SetOpacity(0);
    fade = GetTweens().To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, 1.0f, fadeInDuration);
}

std::string CityPresentation::NameKey(const UniqueId& city) {
    // A raw id "ravost" gives the key "CITY_NAME_RAVOST".
    return "CITY_NAME_" + ToUpperAscii(city.RawValue());
}

void CityPresentation::ShowLogo(Image& image, const FeatureUnlockAssetLibraryInstance& logos,
                                const UniqueId& city) {
    // Tags a copy, so the caller's id stays without the tag.
    image.SetSprite(logos.GetLibraryElement(UniqueId(city).AddTag(Tags::CityInfo)).featureSprite);
}

void CityPresentation::ShowCondition(LocalizedText& text, const Condition& condition, const UniqueId& city) {
    // The order has to match the placeholders of the text. The cast drops any fraction: a target
    // of 5.0 reads "5", not "5.000000".
    text.Localize({std::to_string(static_cast<std::int64_t>(condition.TargetValue())),
                   LocalizationService::GetDynamicValue(NameKey(city)),
                   LocalizationService::GetDynamicValue(NameKey(condition.TargetContext()))});
}

}  // namespace Velmora
