#pragma once

#include "features/auction/offers/make_an_offer_popup.h"
#include "features/auction/offers/waiting_room.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

// Hosts the offer popup and its relatives, which no screen uses yet, with a made-up auction. Nothing is paid.
class AuctionOfferSample : public Component {
public:
    static void Open();

    void OnStart() override;
    void OnUpdate() override { waitingRoom->UpdateTimer(); }
    static void Describe(Description& sample);

private:
    void Begin(SpriteLibraryInstance& tokens);
    void Propose(AuctionActionTypes type);
    void Show();

    Ref<MakeAnOfferPopup> popup;
    Ref<BidderInRoomTab> tab;
    Ref<WaitingRoom> waitingRoom;
    Ref<AuctionSlot> slot;
    Ref<AuctionSlotBanner> banner;
    Ref<Button> close;

    PendingAnswers answers{*this};
    std::shared_ptr<IPlayerProxy> player;
    Auction auction;
};

}  // namespace Velmora
