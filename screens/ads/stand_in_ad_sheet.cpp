/*
 * Shows a timed sheet in place of a rewarded ad and reports whether it was watched to the end. The
 * sheetWanted signal of the local ads starts Show, OnUpdate counts down, and both running out and
 * leaving go through End.
 */
#include "screens/ads/stand_in_ad_sheet.h"

#include <cmath>

#include "engine/device/rewarded_ads.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {
namespace {

constexpr double Duration = 5;

// Null when the current ads are of another kind; the sheet then connects to nothing.
LocalRewardedAds* LocalAds() {
    return dynamic_cast<LocalRewardedAds*>(&RewardedAds::Current());
}

}  // namespace

void StandInAdSheet::Describe(Description& description) {
    using Self = StandInAdSheet;
    description.Add<&Self::sheet, &Self::spots, &Self::countdown, &Self::bar, &Self::leave>();
}

void StandInAdSheet::OnCreated() {
    if (LocalRewardedAds* ads = LocalAds()) ads->sheetWanted.Add(this, &StandInAdSheet::Show);
    leave->clicked.Add(this, [this] { End(false); });
}

void StandInAdSheet::Show(const std::string& newPlacement) {
    placement = newPlacement;
    secondsLeft = Duration;
    const auto all = spots->Children();
    // Takes turns through the children: with three of them, the fourth showing is back at index 0.
    for (std::size_t i = 0; i < all.size(); ++i) all[i]->SetActive(i == timesShown % all.size());
    ++timesShown;
    sheet->SetActive(true);
}

void StandInAdSheet::OnUpdate() {
    if (!placement) return;
    secondsLeft -= Application::Current().GetClock().UnscaledDeltaTime();
    if (secondsLeft <= 0) return End(true);
    // Rounded up, so 4.2 seconds read as 5 and 0 is never displayed.
    countdown->SetText(ToText(std::ceil(secondsLeft), "0"));
    bar->SetFillAmount(static_cast<float>(1 - secondsLeft / Duration));
}

void StandInAdSheet::End(bool wasWatched) {
    // Emptied before reporting, so a second End has no placement left to report.
    const std::optional<std::string> ended = std::exchange(placement, std::nullopt);
    sheet->SetActive(false);
    if (LocalRewardedAds* ads = LocalAds(); ads && ended) ads->EndSheet(*ended, wasWatched);
}

}  // namespace Velmora
