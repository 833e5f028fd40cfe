#pragma once

#include "core/update/update_messages.h"
#include "messages/auction_time.h"
#include "screens/hud/badges/popup_event_service.h"

namespace Velmora {

// A railroad or a utility is out of order.
class CityProblemsPopupEventServiceProvider : public HighlightablePopupEventServiceProvider {
public:
    bool HasOngoingCityProblem() const { return notificationIcon->IsActiveSelf(); }

    void OnEnabled() override { Ask(); }
    static void Describe(Description& provider);

private:
    void Init() override;
    void Ask();

    Ref<SceneObject> notificationIcon;
};

// The auctions that the player has seen are over, so there are new ones.
class AuctionHousePopupEventServiceProvider : public HighlightablePopupEventServiceProvider,
                                              public IUpdatable {
public:
    void OnEnabled() override;
    void OnRegularUpdate() override;
    static void Describe(Description& provider);

private:
    void Init() override;

    Ref<SceneObject> auctionHouseRefreshedIcon;
    std::uint64_t auctionExpirationTimestamp = 0;
    std::shared_ptr<const IAuctionHouseTimeTracker> timeTracker;
};

}  // namespace Velmora
