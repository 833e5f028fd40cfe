/*
 * Declares the offer popup and the window that asks for confirmation, both meant to be driven by a
 * host. The host reaches the bid and buyout buttons and the window directly, supplies the callback
 * for accepting and reads the selected price. That price follows from the slider step and the two
 * reference prices that Fill takes from the merchandise.
 */
#pragma once

#include "features/auction/offers/bidder_widgets.h"

namespace Velmora {

class CanvasGroupPanel;
class Slider;

class AuctionConfirmationWindow : public Component {
public:
    // May be empty; accepting then only plays the sound.
    std::function<void()> onAcceptedCallback;

    void Setup();
    void SetVisible(bool isVisible);
    void Opened();
    void Close();  // fades out

    static void Describe(Description& window);

private:
    void AcceptButtonTriggered();

    Ref<CanvasGroupPanel> confirmationWindow;
    Ref<Button> acceptButton, refuseButton;
    float tweenDuration = 0.1f;
    // The scale that Close moves towards; at 1, 1, 1 the window only fades.
    Vector3 tweenScaling{1, 1, 1};
    Ease tweenOutEase = Ease::Linear;
    std::string popUpOpen = "Evt_Open", buttonPress = "Evt_Tap";
};

// Lets the player choose one of ten prices for a merchandise. What its buttons do is up to its host.
class MakeAnOfferPopup : public Component {
public:
    // The highest step, counted from 0, and also the divisor that turns a step into a price.
    static constexpr int SLIDER_MAX_VALUE = 9;

    Ref<Button> bidButton, buyoutButton;
    Ref<AuctionConfirmationWindow> confirmationWindow;

    void Setup();
    void SetSpriteLibrary(SpriteLibraryInstance& library) { bidderGrid->Setup(library); }
    void SetPlayerReference(std::shared_ptr<const IPlayerProxy> proxy) { player = std::move(proxy); }
    void Fill(const Auction& shown, const UniqueId& merchandiseId);
    void SetPlayerIconsThatBidOnMerchandise(const UniqueId& merchandiseId);
    // Empties only the bidder icons; the auction and the selected price stay.
    void Clear() { bidderGrid->Clear(); }
    void ForceQuit();

    void BidAmountChanged(float value);
    void IncreaseBid() { BidAmountChanged(static_cast<float>(progressionSlider + 1)); }
    void DecreaseBid() { BidAmountChanged(static_cast<float>(progressionSlider - 1)); }
    std::uint64_t CurrentBidPriceSelected() const { return currentBidPriceSelected; }

    static void Describe(Description& popup);

private:
    Ref<CanvasGroupPanel> offerPanel;
    Ref<Button> increaseBidButton, decreaseBidButton;
    Ref<Slider> bidSlider;
    Ref<LocalizedText> bidCostLabel, buyoutCostLabel;
    Ref<BidderGrid> bidderGrid;

    std::shared_ptr<const IPlayerProxy> player;
    // A copy, so later changes to the host's auction show only after another Fill.
    Auction auction;
    OfferStatus status = OfferStatus::Available;
    std::uint64_t minBidPriceReference = 0, buyoutPriceReference = 0, currentBidPriceSelected = 0;
    int progressionSlider = 0;
};

}  // namespace Velmora
