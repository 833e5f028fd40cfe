/*
 * Moves a won reward across the screen with flights and a running coffer count, then sends the
 * state machine on. ConsumeClaimGain begins: the spin's gain flies to the coffer, the count that
 * follows ends in InitAwardingReward, and the reward's own flight ends in ProgressToNextState.
 * Without a gain the first flight is skipped. The steps share isRewardDue, which lets a finished
 * count start the reward once, and cofferTarget, the amount that the coffer is counting towards.
 * InitCollection has to run first, since it registers the flights' destinations and the count's
 * handlers.
 */
#include "core/ids/consts_filter.h"
#include "engine/animation/object_tweens.h"
#include "engine/ui/ui_rect.h"
#include "features/board/wheel/screen/carousel_controller.h"
#include "features/board/wheel/screen/stillyard_canvas.h"
#include "features/board/wheel/screen/stillyard_settings.h"
#include "features/board/wheel/stillyard_modules.h"
#include "screens/cards/button_formatter.h"
#include "screens/currency/currency_hud_widget.h"
#include "simulation/entities/game_entity.h"
#include "ui/text/localized_text.h"

namespace Velmora {

// Only a show: the controller has handed everything out before it begins. First the spin's gain flies into the coffer, then the card to where it belongs.

namespace {

using Element = StillyardCanvasElement;

constexpr float REWARD_SCALE_DURATION = 0.4f;
constexpr float CountDuration = 0.6f;  // a count lasts twice as long

UniqueId CofferId() {
    return UniqueId("Stillyard_Coffer");
}

}  // namespace

// The ids registered here are the ones that ConsumeClaimGain and InitAwardingReward pass as
// targets, so a new kind of flight needs its destination added here too.
void StillyardCanvas::InitCollection() {
    FlyingPropAnimationController& flights = *flyingPropController;
    flights.InitializeAnimation(settings->flyingPropSettings);
    flights.rawAnchoredPositionCanvas = Object().GetRect();
    const UniqueId& coin = ConstsFilter::ResourceSoftCurrency;
    flights.RegisterDestination(
        {.uniqueId = CofferId(), .rectTransform = cofferIcon, .optionalResourceId = coin});
    flights.RegisterDestination({.uniqueId = ConstsFilter::TaxPayout,
                                 .rectTransform = currencyWidget->SoftCurrencyAnchor(),
                                 .optionalResourceId = coin});
    flights.RegisterDestination({.uniqueId = ConstsFilter::Building,
                                 .rectTransform = buildMenuParent,
                                 .optionalImageSource = flyingCardSprite});

    // The completion handler runs for counts that have nothing to do with a reward as well, such
    // as the one in ProgressToNextState. InitAwardingReward tells them apart by isRewardDue.
    cofferTweener.onValueUpdated.Add(this, &StillyardCanvas::ShowCoffer);
    cofferTweener.onTweenCompleted.Add(this, &StillyardCanvas::InitAwardingReward);
}

// An empty coffer tells what the next turn puts in: the Tax Payout is never worth nothing.
void StillyardCanvas::ShowCoffer(std::uint64_t amount) {
    const auto& keys = settings->localization;
    const std::uint64_t gain = amount == 0 && controller ? controller->NextCofferGain().amount : 0;
    if (gain > 0)
        cofferMoneyText->LocalizeKeyWithParameters(keys.cofferGain, {std::to_string(gain)});
    else
        cofferMoneyText->LocalizeKeyWithParameters(keys.coffer, {std::to_string(amount)});
}

// cofferTarget changes at once while the shown number lags behind, so further gains are added to
// the target. With a target of 500 and 430 on show, a gain of 100 counts to 600, not 530. Asking
// for the current target again starts no count.
void StillyardCanvas::CountCofferTo(std::uint64_t amount) {
    if (std::exchange(cofferTarget, amount) != amount) cofferTweener.TweenNumber(amount, CountDuration);
}

// The payout promises what the coffer shows, so this turn's gain has to be in it before the claim.
void StillyardCanvas::CountGainOfPayout() {
    // For other cards the cached gain stays where it is, and ConsumeClaimGain flies it in after
    // the claim.
    if (cachedClaimGain.amount == 0 || !shownCards.at(wonIndex)->ContentId().Is(ConstsFilter::TaxPayout))
        return;
    SetElementStatus(Element::CofferVfx, true);
    AudioService::Post(settings->audio.cashIncrement);
    // Taking the gain out of the cache keeps it from being added twice. With 500 in the coffer and
    // a gain of 50 the count goes to 550, and ConsumeClaimGain later finds 0.
    CountCofferTo(cofferTarget + std::exchange(cachedClaimGain, {}).amount);
}

void StillyardCanvas::ConsumeClaimGain() {
    taxNote->Object().SetActive(false);
    SetElementStatus(Element::ClaimPaidVfx | Element::CofferVfx, true);
    const std::uint64_t gain = std::exchange(cachedClaimGain, {}).amount;
    // With no gain there is no count whose end could start the reward, so it is started directly.
    if (gain == 0) {
        isRewardDue = true;
        return InitAwardingReward();
    }
    flyingPropController->ExecuteAnimation(*claimRewardButton->Object().GetRect(), CofferId(), gain,
                                           [this, gain] {
                                               AudioService::Post(settings->audio.cashIncrement);
                                               // Raised before the count begins, so that the
                                               // count's end finds it set.
                                               isRewardDue = true;
                                               CountCofferTo(cofferTarget + gain);
                                           });
    currencyWidget->IncrementDisplayedCurrencies();
}

// Sends the won card, or the coffer's content for a Tax Payout, to its destination. The flight's
// end calls ProgressToNextState, without which the screen would stay in the collecting state.
void StillyardCanvas::InitAwardingReward() {
    const CardProxy* reward = carousel->RewardProxy();
    // The exchange stands first, so the flag is spent even when there is no reward or controller,
    // and a later count can't start the same reward again.
    if (!std::exchange(isRewardDue, false) || !reward || !controller) return;
    ScaleTo(presentationCardParent->Object(), Vector3(0), REWARD_SCALE_DURATION);
    const auto fly = [this](const UiRect& from, const UniqueId& to, std::uint64_t amount) {
        flyingPropController->ExecuteAnimation(from, to, amount, [this] { ProgressToNextState(); });
    };

    const GameEntity& card = *reward->Card().Entity();
    const auto* tax = card.GetModule<StillyardCardModule>();
    // A card without the tax module goes to the build menu, which takes the coffer's place for the
    // flight. It carries no money, hence the amount of 0.
    if (!tax) {
        AudioService::Post(settings->audio.cardGiven);
        SetElementStatus(Element::CofferRoot, false);
        SetElementStatus(Element::BuildMenuVfx | Element::BuildMenuCanvas, true);
        return fly(reward->Rect(), ConstsFilter::Building, 0);
    }
    SetElementStatus(Element::CofferVfx, true);
    // The payout leaves from the coffer's icon towards the player's currency, while other taxes
    // fly from the card into the coffer.
    if (card.ContentId().Is(ConstsFilter::TaxPayout))
        fly(*cofferIcon, ConstsFilter::TaxPayout, controller->CofferValue());
    else
        fly(reward->Rect(), CofferId(), tax->GetRewardCurrency(controller->CityLevel()).amount);
}

void StillyardCanvas::ProgressToNextState() {
    // A flight may land after the screen has begun to close, and must not move the state machine
    // then.
    if (!controller || isClosing) return;
    SetElementStatus(Element::CofferRoot, true);
    SetElementStatus(Element::BuildMenuCanvas, false);
    // Brings the display to the controller's own figure. isRewardDue is already spent, so the end
    // of this count awards nothing.
    CountCofferTo(controller->CofferValue());
    currencyWidget->IncrementDisplayedCurrencies();
    stateMachine.Trigger(ShouldReset() ? StillyardTrigger::Reset : StillyardTrigger::Next);
}

// Returns true for a tax that goes into the coffer, and sets the claim button and the note to
// match. The note gives the coffer as it will be with the card: 300 inside and a card worth 50
// read as 350.
bool StillyardCanvas::ExplainTax() {
    const GameEntity& card = *shownCards.at(wonIndex);
    const auto* tax = card.GetModule<StillyardCardModule>();
    const bool fillsCoffer = tax && !card.ContentId().Is(ConstsFilter::TaxPayout);
    const auto& keys = settings->localization;
    claimRewardButton->SetSingleLineText(fillsCoffer ? keys.claimTax : keys.claimReward);
    taxNote->Object().SetActive(fillsCoffer);
    if (fillsCoffer)
        taxNote->Localize({std::to_string(controller->CofferValue() +
                                          tax->GetRewardCurrency(controller->CityLevel()).amount)});
    return fillsCoffer;
}

void StillyardCanvas::ClearReward() {
    carousel->ClearReward();
    // Undoes the shrinking to zero in InitAwardingReward, or the next card would be presented at
    // no size.
    presentationCardParent->GetTransform().SetLocalScale(Vector3(1));
    RefreshCardStatus();  // the card may have been the last copy that its twins could give
}

}  // namespace Velmora
