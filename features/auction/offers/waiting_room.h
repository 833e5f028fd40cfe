#pragma once

#include <functional>

#include "core/ids/unique_id.h"
#include "engine/scene/component.h"

namespace Velmora {

class Button;
class CanvasGroupPanel;
class Graphic;
class LocalizedText;
class MenuCard;

// Counts down to the next auction, and then offers to search for it.
class WaitingRoom : public Component {
public:
    void Setup(std::function<void()> search);
    void Enter(std::int64_t nextAuction);  // Unix seconds
    bool UpdateTimer();                    // false once the time has passed

    static void Describe(Description& room);

private:
    void SearchRoomTriggered();

    Ref<CanvasGroupPanel> waitingRoomPanel, waitingRoomTimerGroup, searchRoomTimerGroup;
    Ref<Button> searchAuctionButton;
    Ref<LocalizedText> waitingRoomTimerLabel;
    std::int64_t nextAuctionAvailableTimestamp = 0;
    std::function<void()> sendSearch;
};

// A card that is only there to be looked at.
class AuctionSlot : public Component {
public:
    Ref<MenuCard> card;
    UniqueId auctionSlotUniqueId;  // its location for tutorials; may be empty

    bool HasAuctionSlotUniqueId() const { return !auctionSlotUniqueId.IsEmpty(); }
    bool TrySendUnregisterUniqueIdLocationMessage();

    void OnStart() override;
    void OnDestroyed() override { TrySendUnregisterUniqueIdLocationMessage(); }
    static void Describe(Description& slot);
};

class AuctionSlotBanner : public Component {
public:
    void SetVisible(bool isVisible);
    void SetBoughtVisibility(bool isVisible);
    void SetWonVisibility(bool isVisible);

    static void Describe(Description& banner);

private:
    Ref<CanvasGroupPanel> bannerPanel;
    Ref<Graphic> boughtLabel, wonLabel, boughtIcon, wonIcon;
};

}  // namespace Velmora
