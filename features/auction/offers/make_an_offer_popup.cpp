/*
 * Turns the steps of a slider into bid prices between a merchandise's minimum bid and its buyout
 * price, and shows who else has bid on it. Setup wires the controls, and Fill stores the auction
 * and resets the choice. After that, slider moves and the plus and minus buttons all end in
 * BidAmountChanged, which keeps price, label and bid button in step. The player reference must be
 * set before Fill and before the bidder icons are filled, as both read the player's id. The
 * confirmation window runs its own fade and leaves the consequence of accepting to a callback.
 */
#include "features/auction/offers/make_an_offer_popup.h"

#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "messages/player.h"
#include "services/audio/audio_service.h"
#include "ui/layout/panels.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void AuctionConfirmationWindow::Describe(Description& window) {
    using Self = AuctionConfirmationWindow;
    window.Add<&Self::confirmationWindow, &Self::acceptButton, &Self::refuseButton, &Self::tweenDuration,
               &Self::tweenScaling, &Self::tweenOutEase, &Self::popUpOpen, &Self::buttonPress>();
}

void AuctionConfirmationWindow::Setup() {
    acceptButton->clicked.Add(this, &AuctionConfirmationWindow::AcceptButtonTriggered);
    refuseButton->clicked.Add(this, &AuctionConfirmationWindow::Close);
}

void AuctionConfirmationWindow::SetVisible(bool isVisible) {
    // Close may have left the window at tweenScaling, so each change of visibility starts again
    // from full size.
    confirmationWindow->GetTransform().SetLocalScale(Vector3(1));
    confirmationWindow->SetVisible(isVisible);
}

void AuctionConfirmationWindow::Opened() {
    AudioService::Post(popUpOpen);
    SetVisible(true);
    // Close switches both buttons off, so each opening has to switch them on again.
    for (const auto& button : {acceptButton, refuseButton}) button->SetInteractable(true);
}

void AuctionConfirmationWindow::AcceptButtonTriggered() {
    // Accepting doesn't close the window by itself; only the refuse button is tied to Close.
    if (onAcceptedCallback) onAcceptedCallback();
    AudioService::Post(buttonPress);
}

void AuctionConfirmationWindow::Close() {
    // Off before the fade begins, so that a click during it can't accept or close once more.
    for (const auto& button : {acceptButton, refuseButton}) button->SetInteractable(false);
    GetTweens()
        .NewSequence(this)
        .Append(GetTweens().To(&confirmationWindow->Owner(), &CanvasGroup::Opacity, &CanvasGroup::SetOpacity,
                               0.0f, tweenDuration))
        .Join(ScaleTo(confirmationWindow->Object(), tweenScaling, tweenDuration).SetEase(tweenOutEase))
        .OnComplete([this] { SetVisible(false); });
}

void MakeAnOfferPopup::Describe(Description& popup) {
    using Self = MakeAnOfferPopup;
    popup.Add<&Self::offerPanel, &Self::bidButton, &Self::buyoutButton, &Self::increaseBidButton,
              &Self::decreaseBidButton, &Self::bidSlider, &Self::bidCostLabel, &Self::buyoutCostLabel,
              &Self::confirmationWindow, &Self::bidderGrid>();
}

void MakeAnOfferPopup::Setup() {
    confirmationWindow->SetVisible(false);
    confirmationWindow->Setup();
    bidSlider->SetWhole(true);
    bidSlider->SetMaxValue(SLIDER_MAX_VALUE);
    bidSlider->changed.Add(this, &MakeAnOfferPopup::BidAmountChanged);
    increaseBidButton->clicked.Add(this, &MakeAnOfferPopup::IncreaseBid);
    decreaseBidButton->clicked.Add(this, &MakeAnOfferPopup::DecreaseBid);
}

void MakeAnOfferPopup::Fill(const Auction& shown, const UniqueId& merchandiseId) {
    // The merchandise reference below points into this copy, so the copy has to be made first. An
    // id that the auction doesn't hold makes at throw.
    auction = shown;
    const AuctionMerchandise& merchandise = auction.merchandises.at(merchandiseId);
    status = merchandise.status;
    minBidPriceReference = merchandise.content.minimumPrice.amount;
    buyoutPriceReference = merchandise.content.buyoutPrice.amount;
    buyoutCostLabel->SetNumber(static_cast<std::int64_t>(buyoutPriceReference));
    // Back to the lowest price. It reads the status and both reference prices, so these must be
    // set by now.
    BidAmountChanged(0);

    for (Control* control :
         std::initializer_list<Control*>{&*decreaseBidButton, &*increaseBidButton, &*bidSlider, &*bidButton})
        control->SetInteractable(status == OfferStatus::Available);
    // WasBoughtBySomeone is the one status that rules out a buyout; a player who has already bid
    // can still buy.
    buyoutButton->SetInteractable(status != OfferStatus::WasBoughtBySomeone);

    const AuctionAction* bid = auction.HasPlayerBidOnMerchandise(merchandiseId, player->PlayerId());
    if (status != OfferStatus::PlayerBidOnIt || !bid) return;
    bidCostLabel->SetNumber(static_cast<std::int64_t>(bid->currency.amount));
    // Equal prices would divide by zero below, and a smaller buyout would wrap around in the
    // unsigned subtraction.
    if (buyoutPriceReference <= minBidPriceReference) return;
    // The inverse of the price formula, rounded down: with a minimum of 100, a buyout of 1000 and
    // a bid of 400, 300 * 9 / 900 puts the slider on 3.
    const std::uint64_t position = (bid->currency.amount - minBidPriceReference) * SLIDER_MAX_VALUE /
                                   (buyoutPriceReference - minBidPriceReference);
    bidSlider->SetValueSilently(static_cast<float>(position));
}

void MakeAnOfferPopup::BidAmountChanged(float value) {
    // The plus and minus buttons ask for one step beyond the present one, so 10 and -1 can arrive
    // here and become 9 and 0.
    progressionSlider = std::clamp(static_cast<int>(value), 0, SLIDER_MAX_VALUE);
    // A buyout in gems may be a smaller number than the first bid in coins.
    const std::uint64_t span = std::max(buyoutPriceReference, minBidPriceReference) - minBidPriceReference;
    // Multiplying before dividing keeps the precision: from 100 to 1000, step 4 gives 100 + 900 *
    // 4 / 9 = 500. With a span of 0, each step gives the minimum.
    currentBidPriceSelected = minBidPriceReference + span * progressionSlider / SLIDER_MAX_VALUE;
    bidSlider->SetValueSilently(static_cast<float>(progressionSlider));
    bidCostLabel->SetNumber(static_cast<std::int64_t>(currentBidPriceSelected));
    // The last step reaches the buyout price itself, which is left to the buyout button.
    bidButton->SetInteractable(status == OfferStatus::Available &&
                               currentBidPriceSelected != buyoutPriceReference);
}

// Works on the auction stored by Fill, which must have an entry in actions for this merchandise,
// even if an empty one.
void MakeAnOfferPopup::SetPlayerIconsThatBidOnMerchandise(const UniqueId& merchandiseId) {
    std::vector<AuctionParticipant> bidders;
    for (const AuctionAction& action : auction.actions.at(merchandiseId)) {
        if (action.type != AuctionActionTypes::Bid || action.playerId == player->PlayerId()) continue;
        const auto bidder = std::ranges::find(auction.participants, action.playerId, &AuctionParticipant::id);
        // Somebody who bid several times gets one icon, at the place of the first bid. A bidder
        // who isn't among the participants gets none.
        if (bidder != auction.participants.end() && std::ranges::count(bidders, *bidder) == 0)
            bidders.push_back(*bidder);
    }
    bidderGrid->Fill(bidders, player->PlayerId());
}

// Hides both at once, without the fade that Close plays.
void MakeAnOfferPopup::ForceQuit() {
    offerPanel->SetVisible(false);
    confirmationWindow->SetVisible(false);
}

}  // namespace Velmora
