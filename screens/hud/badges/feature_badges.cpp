/*
 * Runs two badges that ask for their state whenever they are enabled. The one for city problems
 * copies the answer straight to its icon, and asks again after loading and whenever a refresh is
 * announced. The one for auctions needs two answers, an end time and a clock, and compares them at
 * regular updates until the end has passed.
 */
#include "screens/hud/badges/feature_badges.h"

#include "core/loading/loading_messages.h"
#include "engine/scene/field_kinds.h"
#include "messages/city_problems.h"

namespace Velmora {

void CityProblemsPopupEventServiceProvider::Describe(Description& provider) {
    HighlightablePopupEventServiceProvider::Describe(provider);
    provider.Add<&CityProblemsPopupEventServiceProvider::notificationIcon>();
}

void CityProblemsPopupEventServiceProvider::Init() {
    // Hidden until the first answer says otherwise.
    notificationIcon->SetActive(false);
    On<HasActiveCityProblemResponse>([this](const HasActiveCityProblemResponse& response) {
        notificationIcon->SetActive(response.cityHasProblem);
    });
    OnAny<RefreshCityProblemNotification, GameLoadingFinishedNotice>(
        &CityProblemsPopupEventServiceProvider::Ask);
}

void CityProblemsPopupEventServiceProvider::Ask() {
    Send(HasActiveCityProblemRequest{});
}

void AuctionHousePopupEventServiceProvider::Describe(Description& provider) {
    HighlightablePopupEventServiceProvider::Describe(provider);
    provider.Add<&AuctionHousePopupEventServiceProvider::auctionHouseRefreshedIcon>();
}

void AuctionHousePopupEventServiceProvider::Init() {
    On<GetAuctionSessionDataResponse>([this](const GetAuctionSessionDataResponse& response) {
        auctionExpirationTimestamp = response.auctionExpirationTimestamp;
        // Registration has to come before the check below, which unregisters at once if the
        // auctions are already over. The other way round, the updates would go on after that.
        Send(RegisterForUpdate{.updatableObject = this,
                               .updateFrequency = UpdateFrequency::EveryThirtiethFrame});
        OnRegularUpdate();
    });
    On<AuctionTimeManagerResponse>(
        [this](const AuctionTimeManagerResponse& response) { timeTracker = response.timeTracker; });
}

void AuctionHousePopupEventServiceProvider::OnEnabled() {
    // Drops what an earlier session left showing; the answers decide anew.
    auctionHouseRefreshedIcon->SetActive(false);
    Send(GetAuctionSessionDataRequest{});
    Send(AuctionTimeManagerRequest{});
}

void AuctionHousePopupEventServiceProvider::OnRegularUpdate() {
    // The clock may come later than the end time. Until then each update asks for it again, and
    // the auctions don't count as over.
    if (!timeTracker) Send(AuctionTimeManagerRequest{});
    // The end itself doesn't count: with an end at 500 the icon appears from 501 on.
    const bool isOver = timeTracker && timeTracker->GetCurrentTimestamp() > auctionExpirationTimestamp;
    auctionHouseRefreshedIcon->SetActive(isOver);
    // Once over, the result stays until another session's data arrives and registers again.
    if (isOver) Send(UnregisterForUpdate{.updatableObject = this});
}

}  // namespace Velmora
