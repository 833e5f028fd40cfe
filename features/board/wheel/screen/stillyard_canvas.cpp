/*
 * Runs the wheel's screen between the player, the controller that knows the game's state, and a
 * state machine that decides what comes next. Button presses and finished transactions become
 * triggers, and each frame advances the machine, which calls back into the operations here. The
 * number of the set on the ring is kept apart from the controller's current one, and comparing the
 * two tells when the ring is out of date. Frame updates do nothing until SetController has run,
 * and stop once closing has begun.
 */
#include "features/board/wheel/screen/stillyard_canvas.h"

#include "core/ids/unique_id.h"
#include "engine/assets/field_kinds.h"
#include "engine/effects/particle_system.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/sprites.h"
#include "features/board/wheel/card_set.h"
#include "features/board/wheel/screen/carousel_controller.h"
#include "features/board/wheel/screen/info_odds_popup.h"
#include "features/board/wheel/screen/stillyard_settings.h"
#include "messages/ceremonies.h"
#include "messages/dialogs.h"
#include "messages/player.h"
#include "screens/cards/button_formatter.h"
#include "screens/currency/currency_hud_widget.h"
#include "simulation/entities/reward_kind.h"
#include "ui/help/help_popups.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

using Element = StillyardCanvasElement;

constexpr int AVERAGE_CARD_COUNT = 12;

UniqueId StillyardAdId() {
    return UniqueId::Create<Tags::Ad, Tags::Stillyard>();
}

}  // namespace

void StillyardCanvas::Describe(Description& canvas) {
    using Self = StillyardCanvas;
    canvas.Add<&Self::titleText, &Self::timerCaption, &Self::timerText, &Self::timerRoot, &Self::cofferRoot,
               &Self::cofferMoneyText, &Self::cofferIcon, &Self::cardCounterText, &Self::cardCounterRoot,
               &Self::currencyWidget, &Self::infoOddsPopup, &Self::cardFactories, &Self::carousel,
               &Self::carouselOverlayLayout, &Self::presentationLayout, &Self::presentationVfxParent,
               &Self::presentationCardParent, &Self::taxNote, &Self::flyingPropController,
               &Self::buildMenuParent, &Self::helpPanel, &Self::helpPanelContent, &Self::claimPaidButton,
               &Self::claimAdButton, &Self::claimRewardButton, &Self::closeButton, &Self::infoButton,
               &Self::helpButton, &Self::costIcon, &Self::settings, &Self::wonCardBlueprint,
               &Self::flyingCardSprite, &Self::windVfx>();
}

void StillyardCanvas::SetupCommunicatorCallback() {
    On<GetCeremonyQueueResponse>([this](const GetCeremonyQueueResponse& response) {
        currencyWidget->SetCeremonyQueue(response.ceremonyQueue);
    });
}

void StillyardCanvas::OnCreated() {
    // The switches are bound before the machine first advances: SetElementStatus walks their list,
    // and on an empty list it would do nothing.
    InitElements();
    carousel->Init(settings, *presentationCardParent, *windVfx);
    stateMachine.Advance();

    titleText->LocalizeKey(settings->localization.title);
    timerCaption->LocalizeKey(settings->localization.daily);
    InitButtons();
    InitCollection();
    helpPanel->Initialize(helpPanelContent);

    Send(GetCeremonyQueueRequest{});
    bgMusic = AudioService::Post(settings->audio.bgMusic);
    adsHandler.emplace("StillyardCanvas");
    adsHandler->UpdateVideoAdStatus(StillyardAdId());
}

void StillyardCanvas::SetController(Ref<IStillyardController> newController) {
    controller = newController;
    // Passing true here is a request, not an order: the switch for ClaimPaid checks the wallet and
    // the remaining cards again, so a balance that fell turns the button off.
    controller->Player()->WalletLocked().balanceUpdated.Add(
        this, [this] { SetElementStatus(Element::ClaimPaid, true); });
    cofferTarget = controller->CofferValue();
    cofferTweener.SetNumber(cofferTarget);
    RefreshClaimCost();
}

void StillyardCanvas::OnUpdate() {
    if (!controller || isClosing) return;
    TimeFormatter::SetTimerToTextCompact(*timerText, controller->TimeLeftUntilReset(),
                                         settings->localization.timerShortDHMS);
    // The test repeats each frame until ResetCarousel forgets the old set number, so a change of
    // set that came during a spin is acted on as soon as hasClaimed is false again.
    if (!hasClaimed && ShouldReset()) stateMachine.Trigger(StillyardTrigger::Reset);
    stateMachine.Advance();
}

void StillyardCanvas::OnDestroyed() {
    AudioService::Stop(bgMusic);
    adsHandler.reset();
    // The ring may have been destroyed before this canvas, so its reference is tested first.
    if (carousel) carousel->DropCards();
}

// --- the cards ---

const CardFactory& StillyardCanvas::FactoryOf(const GameEntity& card) const {
    // The first match wins, so where two ids fit the same card, the earlier entry in the list
    // decides. A card that no entry fits ends in the exception below.
    for (const CardFactory& factory : cardFactories) {
        if (card.ContentId().Is(factory.uniqueId)) return factory;
    }
    throw StateError(Format("The wheel can't show {0}", card.ContentId()));
}

bool StillyardCanvas::ShouldReset() const {
    // An empty ring has nothing to reset and gives false. With set 7 on the ring and the
    // controller at 8, it is true.
    return shownSet && *shownSet != controller->SetNumber();
}

bool StillyardCanvas::InitCards() {
    // The list is taken once and kept while the cards are built over many frames, so a new set
    // arriving midway can't mix its cards into this ring.
    if (!shownSet) {
        shownCards = controller->AvailableCards();
        shownSet = controller->SetNumber();
    }
    // The number of cards built so far is also the index of the next one to build. An empty set is
    // done at once.
    const std::size_t built = carousel->CardInstances().size();
    if (built == shownCards.size()) return true;
    // The exchange flips the flag and returns its old value, so calls build and skip in turn.
    // Starting from false, three cards are built on calls 1, 3 and 5, and call 6 returns true.
    if (!std::exchange(ignoreNextInitFrame, !ignoreNextInitFrame))
        carousel->AddCard(FactoryOf(*shownCards[built]), shownCards[built], controller->CityLevel());
    return false;
}

void StillyardCanvas::InitDone() {
    // Comes first because the coffer value, the price and the won index are read from the
    // controller after it.
    controller->EnsureNextDrawIsValid();
    CountCofferTo(controller->CofferValue());
    RefreshClaimCost();
    RefreshCardStatus();
    RefreshCardCounter();
    carousel->InitDone();
    SetElementStatus(Element::CardCounter | Element::Timer | Element::CofferRoot, true);

    // An index of 0 or more means that a won card still waits to be collected, so the screen goes
    // straight to the reward. Setting hasClaimed then blocks both a new spin and a reset until
    // that is over.
    wonIndex = controller->RewardIndex();
    hasClaimed = wonIndex >= 0;
    stateMachine.Trigger(wonIndex >= 0 ? StillyardTrigger::ToReward : StillyardTrigger::ToSpinning);
}

void StillyardCanvas::ResetCarousel() {
    carousel->DropCards();
    // Without a set number, the next InitCards takes a new list from the controller. The cached
    // gain belonged to the old set, so it goes too.
    shownSet.reset();
    cachedClaimGain = {};
}

void StillyardCanvas::RefreshCardStatus() {
    // The indices on the ring belong to the set it shows. Once the controller has moved to another
    // set, its answers would be about other cards.
    if (ShouldReset()) return;
    for (const auto& card : carousel->CardInstances()) {
        // Won is asked before claimed, so a card that is both gets the won banner. Calling this
        // again is harmless for marked cards, as MarkAsGone keeps the first banner.
        if (controller->IsWon(card->CardIndex()))
            card->MarkAsGone(*wonCardBlueprint, settings->localization.cardWonBanner);
        else if (controller->IsClaimed(card->CardIndex()) || !CanCardBeSelected(*card->Card().Entity()))
            card->MarkAsGone(*wonCardBlueprint, settings->localization.cardClosedBanner);
        else
            card->Card().ConfigureCard();  // its twin may have been won, which makes it no longer new
    }
}

void StillyardCanvas::RefreshCardCounter() {
    if (ShouldReset()) return;
    cardCounterText->Localize(
        {std::to_string(controller->TotalAvailableCardsCount()), std::to_string(AVERAGE_CARD_COUNT)});
}

// --- buttons ---

void StillyardCanvas::InitButtons() {
    const auto& keys = settings->localization;
    const auto& sounds = settings->audio;
    claimAdButton->SetMultiLineText(keys.claimAdTitle, keys.claimAdText);

    claimPaidButton->AttachListener([this] { PressPaidSpin(); }, [this] { ExplainPaidSpin(); });
    // The captured references lead into the settings, which this canvas holds, so they stay valid
    // after this method has returned.
    claimAdButton->AttachListener([&] { PressSpin(StillyardTrigger::ClaimAd, sounds.bonusSpinTheWheel); },
                                  [this] { ExplainAdSpin(); });
    claimRewardButton->AttachListener([&] {
        stateMachine.Trigger(StillyardTrigger::ClaimReward);
        AudioService::Post(sounds.bonus);
    });
    closeButton->clicked.Add(this, &StillyardCanvas::CloseView);
    infoButton->clicked.Add(this, [&] {
        infoOddsPopup->Object().SetActive(true);
        // The odds are fetched at each opening, since cards won in the meantime may have changed
        // them.
        infoOddsPopup->Init(controller->InfoPopupData());
        AudioService::Post(sounds.stillyardIcon);
    });
    helpButton->clicked.Add(this, [&] {
        infoOddsPopup->Object().SetActive(false);
        helpPanel->Object().SetActive(true);
        AudioService::Post(sounds.stillyardIcon);
    });
}

bool StillyardCanvas::CanAffordSpin() const {
    return controller->Player()->WalletLocked().MissingFor(controller->NextDrawCost()) == 0;
}

void StillyardCanvas::RefreshClaimCost() {
    const Currency cost = controller->NextDrawCost();
    // A price of 0 is a free turn: the button then gets a plain text with no cost.
    if (cost.amount > 0) {
        claimPaidButton->SetCostText(settings->localization.claimPaid, cost);
        costIcon->SetSprite(FindSprite(RewardKindOf(cost.type).LargePicture()));
    } else {
        claimPaidButton->SetSingleLineText(settings->localization.claimFree);
    }
    currencyWidget->IncrementDisplayedCurrencies();
}

// A second trigger would stay armed, and start another spin after this one.
void StillyardCanvas::PressSpin(StillyardTrigger trigger, const std::string& sound) {
    // Sets and tests the flag in one step, so of two quick presses only the first gets through.
    // MakeClaimAvailable opens it again.
    if (std::exchange(hasClaimed, true)) return;
    stateMachine.Trigger(trigger);
    AudioService::Post(sound);
}

// Always asks first: the price grows, and the button appears where "Claim" has just been.
void StillyardCanvas::PressPaidSpin() {
    const auto spin = [this] { PressSpin(StillyardTrigger::ClaimPaid, settings->audio.spinTheWheel); };
    const Currency cost = controller->NextDrawCost();
    // A free turn skips the question and spins at once.
    if (cost.amount == 0) return spin();
    // No dialog opens while a spin is under way. PressSpin tests the flag again on acceptance,
    // because another spin may have started while the dialog was open.
    if (hasClaimed) return;
    const std::uint64_t owned = controller->Player()->WalletLocked().GetCurrencyAmount(cost.type);
    Send(MinorConfirmationPopupRequest{
        .icon = "Diamonds",
        .descriptionKey = "GAMESTORE_SPEND_GEMS",
        .descriptionLocArgs = {std::to_string(cost.amount), std::to_string(owned)},
        .onAcceptCallback = [self = Ref(this), spin, cost] {
            // Midnight may have brought a new set, with a free turn.
            if (self && !self->isClosing && self->controller->NextDrawCost() == cost) spin();
        }});
}

void StillyardCanvas::ExplainPaidSpin() {
    AudioService::Post(settings->audio.buttonUnavailable);
    if (hasClaimed) return;
    // Missing cards are named before missing money, since buying currency would not help when
    // nothing is left to win.
    if (!controller->HasCardsToClaim())
        Send(DirectNotification{
            .requestMessage = TimeFormatter::GetTimerToTextCompact(
                controller->TimeLeftUntilReset(), settings->localization.claimPaidUnavailable)});
    else if (!CanAffordSpin())
        Send(NotEnoughCurrencyPopupRequest{
            .currencyType = controller->NextDrawCost().type,
            .missing = controller->Player()->WalletLocked().MissingFor(controller->NextDrawCost()),
            .visitedFrom = "Stillyard"});
}

void StillyardCanvas::ExplainAdSpin() {
    AudioService::Post(settings->audio.buttonUnavailable);
    if (hasClaimed || (controller->HasAdClaimAvailable() && controller->HasCardsToClaim())) return;
    Send(
        DirectNotification{.requestMessage = TimeFormatter::GetTimerToTextCompact(
                               controller->TimeLeftUntilReset(), settings->localization.claimAdUnavailable)});
}

void StillyardCanvas::Claim(ClaimAction action) {
    // A transaction can outlast the screen, so its answer goes through a reference that is tested
    // first.
    const auto finishSpin = [self = Ref(this)](TransactionStatus status) {
        if (self) self->OnSpinFinished(status);
    };
    switch (action) {
        case ClaimAction::Paid:
            return controller->TryPaidClaiming(finishSpin);
        case ClaimAction::Ad:
            return adsHandler->SendPlayVideoAdRequest(StillyardAdId(), [this, finishSpin](bool isWatched) {
                // The result is passed on even when the ad was not watched, which leaves the
                // decision and the answer to the controller.
                if (controller) controller->ClaimWithAd(isWatched, finishSpin);
            });
        case ClaimAction::Reward:
            // The end of the day has given the card already.
            if (ShouldReset()) return stateMachine.Trigger(StillyardTrigger::OperationSuccess);
            return controller->ClaimReward([this](TransactionStatus status) {
                stateMachine.Trigger(status == TransactionStatus::Succeeded
                                         ? StillyardTrigger::OperationSuccess
                                         : StillyardTrigger::OperationFailure);
            });
    }
}

void StillyardCanvas::OnSpinFinished(TransactionStatus status) {
    // A failure leaves before the index is read, so wonIndex keeps its former value.
    if (status == TransactionStatus::Failed) return stateMachine.Trigger(StillyardTrigger::OperationFailure);
    wonIndex = controller->RewardIndex();
    // If the set changed while the transaction ran, the index no longer refers to the cards on the
    // ring, so the ring is rebuilt in place of spinning to it.
    stateMachine.Trigger(ShouldReset() ? StillyardTrigger::Reset : StillyardTrigger::OperationSuccess);
}

// --- leaving ---

void StillyardCanvas::OnBackButton() {
    // Back closes the popup or panel that is open before it leaves the screen. While a reward can
    // be claimed, it claims the card instead of leaving.
    if (infoOddsPopup->Object().IsActive())
        infoOddsPopup->CloseButton().Click();
    else if (helpPanel->Object().IsActive())
        helpPanel->GetCloseButton()->Click();
    else if (claimRewardButton->Object().IsActive())
        claimRewardButton->GetButton().Click();
    else
        CloseView();
}

void StillyardCanvas::CloseView() {
    if (std::exchange(isClosing, true)) return;
    AudioService::Post(settings->audio.exit);
    stateMachine.Restart();
    // EnabledAll leaves out the two spin buttons, so they are added here to switch every element
    // off.
    SetElementStatus(Element::EnabledAll | Element::SpinClaimButtons, false);
    Send(ExitStillyard{});
}

}  // namespace Velmora
