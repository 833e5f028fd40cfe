/*
 * Registers the components for making offers, showing bidders, waiting for an auction and
 * displaying its slots.
 */
#include "features/auction/offers/make_an_offer_popup.h"
#include "features/auction/offers/waiting_room.h"

namespace Velmora {

void RegisterFeaturesAuctionOffersComponents() {
    RegisterComponents<MakeAnOfferPopup, AuctionConfirmationWindow, AuctionPlayerIcon, BidderGrid,
                       BidderInRoomTab, WaitingRoom, AuctionSlot, AuctionSlotBanner>();
}

}  // namespace Velmora
