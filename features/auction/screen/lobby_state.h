/*
 * Declares the lobby of the auction house, the slots it is made of and the empty state shown while
 * loading. The lobby owns a pool of slots and keeps a list of those now on screen. Each slot holds
 * the card, auction id and lowest bid it was filled with, and hands them back through its callback
 * when tapped.
 */
#pragma once

#include "core/pool/pool.h"
#include "features/auction/screen/auction_house_state_component.h"
#include "features/auction/screen/follow_up_price.h"
#include "ui/text/time_formatter.h"

namespace Velmora {

class BasicHelpPopup;

// The view shows it before it has anything to share.
class AuctionHouseLoadingStateComponent : public AuctionHouseStateComponent {
public:
    // Overridden to do nothing, as there is no auction data to show yet.
    void ShowComponent() override {}
};

// One offer of the lobby.
class AuctionHouseLobbySlot : public AuctionHouseRewardSlot, public IPoolable {
public:
    // Called with the slot's own card, auction and lowest bid, and only while the slot is open.
    std::function<void(const GameEntityPtr& card, const std::string& auctionId, std::uint64_t minBid)>
        onSelectAuction;

    void InitializeCard(const GameEntityPtr& entity, const Auction& auction);
    AuctionHouseFollowUpPrice& FollowUpPrice() const { return *followUpPrice; }
    const GameEntityPtr& Card() const { return cardEntity; }
    // False for an auction that is over for the player and for a slot back in the pool.
    bool IsOpen() const { return isActive; }
    std::uint64_t MinBid() const { return minBid; }
    void ActivateButton() { SetButtonActive(true); }
    void DeactivateButton() { SetButtonActive(false); }

    // New slots start hidden and appear only when taken from the pool.
    void Init(AbstractPool&) override { Object().SetActive(false); }
    void OnAllocate() override { Object().SetActive(true); }
    void OnDeallocate() override;
    void OnCreated() override;
    static void Describe(Description& slot);

private:
    // Sets the flag and the grey look together, so the two can't disagree.
    void SetButtonActive(bool active);
    void OnTap();

    Ref<Button> button;
    Ref<LocalizedText> txtStartingPrice;
    Ref<AuctionHouseFollowUpPrice> followUpPrice;
    GameEntityPtr cardEntity;
    std::string auctionId;
    std::uint64_t minBid = 0;
    // Registered when the slot is filled and unregistered under the same values when it is
    // recycled.
    UniqueId buttonUniqueIdLocation, priceUniqueIdLocation;
    bool isActive = false;
};

class AuctionHouseLobbyStateComponent : public AuctionHouseStateComponent {
public:
    // The number handed to the pool as it is built, not a limit the lobby puts on its offers.
    static constexpr int POOL_SLOT_INSTANCES = 1;

    void ShowComponent() override;
    void OnAndroidBackButton() override;
    void OnUpdate() override;

    static void Describe(Description& lobby);

private:
    void RegisterDelegates() override;
    void Clean() override;
    void SelectAuction(const GameEntityPtr& entity, const std::string& auctionId, std::uint64_t minBid);
    void CloseView();

    Ref<SceneObject> lobbySlotBlueprint, cardPanel, emptyNote;
    Ref<Button> closeButton;
    Ref<BasicHelpPopup> help;
    Ref<LocalizedText> txtExpirationTime;
    std::string locStringInsufficientSoftCurrency = "ERROR_POPUP_TITLE_NOMONEY";
    std::string leaveConfirm, refreshAuction;

    // Empty until RegisterDelegates builds it, so ShowComponent must not run before that.
    std::optional<Pool<AuctionHouseLobbySlot>> lobbySlotsPool;
    // The slots on screen, in the order of the handler's entities; Clean empties it.
    std::vector<Ref<AuctionHouseLobbySlot>> currentLobbySlots;
};

// The keys of the auction house's countdowns.
inline const TimeFormatter::Keys AuctionTimeKeys = {"AUCTIONHOUSE_TIME_DAYS", "AUCTIONHOUSE_TIME_HOURS",
                                                    "AUCTIONHOUSE_TIME_MINUTES", "AUCTIONHOUSE_TIME_SECONDS"};

}  // namespace Velmora
