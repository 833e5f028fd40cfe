/*
 * Turns the state of the cities into short notices that slide into view. Two messages and two
 * libraries are needed, in whatever order they arrive; each arrival calls Rebuild, which waits
 * until all four are there. Rebuild then collects the notices afresh, and Schedule plays them one
 * after another, calling itself at the end of each turn. List, index and sequence belong together,
 * so Rebuild replaces all three at once.
 */
#include "screens/world_map/world_map_banner.h"

#include "engine/animation/movement.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"
#include "screens/world_map/world_map_panel.h"
#include "services/audio/audio_service.h"
#include "ui/libraries/color_library.h"
#include "ui/libraries/sprite_library.h"
#include "ui/text/localized_text.h"
#include "world/globe/city_status.h"

namespace Velmora {

void WorldMapBanner::Describe(Description& banner) {
    using Self = WorldMapBanner;
    banner.Add<&Self::bannerGroupTransform, &Self::cityNameLabel, &Self::notificationLabel,
               &Self::notificationStroke, &Self::cityArms, &Self::bannerFullyDisplayedXAxis,
               &Self::tweeningDuration, &Self::notificationDelay, &Self::durationPerNotification,
               &Self::stepInEaseMethod, &Self::stepOutEaseMethod, &Self::cityUnvisitedKey,
               &Self::propertyCapacityFulledKey, &Self::notification>();
}

void WorldMapBanner::SetupCommunicatorCallback() {
    On<DispatchCityAvailabilityStatus>([this](const DispatchCityAvailabilityStatus& status) {
        // The banner doesn't ask for this; WorldMapHudView broadcasts it once it has the answer
        // about the cities.
        availability = status.cityAvailabilityStatusDict;
        Rebuild();
    });
    On<GetAllCityMetricsResponse>([this](const GetAllCityMetricsResponse& response) {
        allCityMetrics = response.cityMetricsData;
        Rebuild();
    });
}

void WorldMapBanner::OnStart() {
    Send(GetAllCityMetricsRequest{});
    colors = &Object().Add<ColorLibraryInstance>();
    // Set before the id, so that a library which is at hand at once isn't missed.
    colors->onAssetAssigned = [this] { Rebuild(); };
    colors->SetUniqueId(UniqueId(ColorLibraryConsts::City));
    arms = &SpriteLibraryInstanceExtensions::LoadSpriteLibrary(*this, UniqueId(SpriteLibraryConsts::CityLogo),
                                                               [this](SpriteLibraryInstance&) { Rebuild(); });
}

void WorldMapBanner::Rebuild() {
    if (!availability || !allCityMetrics || !colors || !colors->IsLibraryAvailable() || !arms ||
        !arms->IsLibraryAvailable())
        return;
    notificationsToDisplay.clear();
    UniqueId fullest;
    int mostFull = 0;
    for (const auto& [city, metrics] : *allCityMetrics) {
        if (CityStatus::IsUnvisited(*availability, city, metrics))
            notificationsToDisplay.push_back({NotificationTypes::CityUnvisited, city});
        // Only a higher count takes the lead, so the first of equals keeps it: counts of 2, 5 and
        // 5 choose the second city. Cities without a full property never get past the 0 at the
        // start.
        if (const int full = CityStatus::CountFullProperties(metrics); full > mostFull) {
            mostFull = full;
            fullest = city;
        }
    }
    if (mostFull > 0) notificationsToDisplay.push_back({NotificationTypes::PropertyCapacityFulled, fullest});

    currentNotificationIndex = 0;
    // The old sequence has to go, as its callbacks would read the new list and run beside the new
    // turn.
    notificationSequence.Kill();
    // A sequence may have been stopped halfway, so the banner is put back to its starting place;
    // its height stays.
    bannerGroupTransform->SetAnchoredPosition({0, bannerGroupTransform->AnchoredPosition().y});
    if (!notificationsToDisplay.empty()) Schedule();
}

// A single notification stays; several take turns.
void WorldMapBanner::Schedule() {
    const bool isAlone = notificationsToDisplay.size() == 1;
    // The label is changed after the pause and before the slide, while the banner is still at its
    // starting place. With the default times a turn among several takes 1 + 1 + 3 + 1 = 6; a
    // single notice skips the first pause.
    notificationSequence = GetTweens()
                               .NewSequence(this)
                               .AppendInterval(isAlone ? 0 : notificationDelay)
                               .AppendCallback([this] { UpdateLabel(); })
                               .Append(SlideTo(bannerFullyDisplayedXAxis, stepInEaseMethod));
    if (isAlone) return;
    notificationSequence.AppendInterval(durationPerNotification)
        .Append(SlideTo(0, stepOutEaseMethod))
        .OnComplete([this] {
            // Wraps round to the start: of three notices, index 2 is followed by 0. The list can't
            // be empty here, since Rebuild doesn't call Schedule without a notice.
            currentNotificationIndex = (currentNotificationIndex + 1) % notificationsToDisplay.size();
            Schedule();
        });
}

Tween WorldMapBanner::SlideTo(float x, Ease ease) {
    const auto get = [](UiRect& rect) { return rect.AnchoredPosition().x; };
    const auto set = [](UiRect& rect, float value) {
        // Rounding keeps the banner on whole positions during the slide, and the height is read
        // afresh at each step.
        rect.SetAnchoredPosition({std::round(value), rect.AnchoredPosition().y});
    };
    return GetTweens().To(bannerGroupTransform, get, set, x, tweeningDuration).SetEase(ease);
}

// Relies on Rebuild having found both libraries available. The sound is posted here too, so it's
// heard at each appearance, including repeats.
void WorldMapBanner::UpdateLabel() {
    const auto& [type, city] = notificationsToDisplay[currentNotificationIndex];
    notificationLabel->LocalizeKey(type == NotificationTypes::CityUnvisited ? cityUnvisitedKey
                                                                            : propertyCapacityFulledKey);
    cityNameLabel->LocalizeKey(CityPresentation::NameKey(city));
    notificationStroke->SetColor(colors->GetLibraryElement(city));
    cityArms->SetSprite(arms->GetLibraryElement(city));
    AudioService::Post(notification);
}

}  // namespace Velmora
