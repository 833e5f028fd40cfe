/*
 * Runs a short reward celebration as one timed coroutine. Setup puts the counters at their amounts
 * from before the purchase, fills one container with money lines and one with token lines, and
 * asks for the cards. The coroutine starts from the callback of the card build, so the cards are
 * settled before any step looks at them. It then reveals, waits, flies the rewards off, reports
 * them received and closes the view. The lines gathered in rewardItems during setup are what the
 * later triggers and flights act on.
 */
#include "store/views/ceremonies/simple_rewards_ceremony.h"

#include "engine/animation/animator.h"
#include "engine/animation/movement.h"
#include "engine/effects/particle_system.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/graphic.h"
#include "services/audio/audio_service.h"
#include "store/views/hud/cards_home_widget.h"
#include "store/views/widgets/currency_counters.h"
#include "store/views/widgets/rewards.h"

namespace Velmora {

namespace {

using Self = GameStoreSimpleRewardsCeremonyViewController;

// Together with IsTokenType this splits the rewarded currencies between two sets of containers. A
// type that neither test accepts gets no line.
bool IsMoney(StoreCurrencyType type) {
    return type == StoreCurrencyType::Soft || type == StoreCurrencyType::Hard;
}

void Fade(const Ref<Graphic>& graphic, float opacity, float duration) {
    GetTweens().To(graphic, &Graphic::Opacity, &Graphic::SetOpacity, opacity, duration);
}

}  // namespace

void Self::Describe(Description& view) {
    view.Add<&Self::backgroundImage, &Self::tapToContinueLabel, &Self::tapToContinueButton,
             &Self::raysAnimators, &Self::rewardsLayoutGroup, &Self::cardsLayoutGroup,
             &Self::currencyContainers, &Self::tokenContainers, &Self::particleExplosions,
             &Self::currencyWidgets, &Self::cardsHomeWidget, &Self::cards, &Self::flyPatterns,
             &Self::cardFlyPattern, &Self::backgroundVisibleAlpha, &Self::backgroundFadeDuration,
             &Self::revealRewardsDuration, &Self::particlesExplosionDuration, &Self::rewardsBounceDuration,
             &Self::rewardFlyDuration, &Self::widgetsUpdateBuffer, &Self::cardWidgetBounceBuffer,
             &Self::tapToContinueFadeDuration>();
}

void Self::OnViewInitialize() {
    const RewardsContent& rewards = *RequireViewData().rewards;
    // The tap only sets a flag, which the waiting coroutine checks. Nothing resets it, so one tap
    // is enough for the whole ceremony.
    tapToContinueButton->clicked.Add(this, [this] { hasTappedToContinue = true; });
    ShowCounters();
    ShowRewards(currencyContainers, IsMoney);
    ShowRewards(tokenContainers, IsTokenType);
    cardsLayoutGroup->SetActive(!rewards.rewardedCards.empty());
    // Reveal, WaitForTapOrSeconds and FlyCards all branch on the cards, so the coroutine mustn't
    // start before the build has called back.
    cards.Build(rewards, *cardsLayoutGroup, [this] { StartRoutine(*this, PlayCeremony()); });
}

void Self::OnDestroyView() {
    // Covers a view that is taken away before the ceremony gets to its own report. The data may be
    // gone by then, hence the check instead of RequireViewData.
    if (GetViewData()) GetViewData()->ReportClosed();
}

void Self::OnAndroidBackButtonPressed() {
    // The back button counts as a tap only while the continue button is shown, not during the
    // fades and flights.
    if (tapToContinueButton->IsActiveAndEnabled()) hasTappedToContinue = true;
}

void Self::ShowCounters() {
    const GameStoreSimpleRewardsCeremonyViewData& data = RequireViewData();
    for (const auto& counter : currencyWidgets) {
        // Every counter starts invisible, and those whose currency isn't rewarded stay so.
        counter->SetAlpha(0);
        if (!data.rewards->rewardedCurrencies.contains(counter->GetCurrencyType())) continue;
        // Starting from the old amount keeps the reward out of the number while its line still has
        // to fly.
        counter->Init(data.AmountBeforeBuy(counter->GetCurrencyType()));
        counter->SetAlphaAnimated(1, backgroundFadeDuration);
    }
}

void Self::ShowRewards(const std::vector<Ref<SceneObject>>& containers, bool (*belongs)(StoreCurrencyType)) {
    std::vector<std::pair<StoreCurrencyType, std::uint64_t>> group;
    for (const auto& [type, amount] : RequireViewData().rewards->rewardedCurrencies) {
        if (belongs(type)) group.emplace_back(type, amount);
    }
    // The container is chosen by the number of types: two kinds of money use the one made for two.
    // The loop below follows the returned lines, so a type without a line is left out.
    const auto lines = ShowRewardContainer(containers, group.size());
    for (std::size_t i = 0; i < lines.size(); ++i) lines[i]->SetInfo(group.at(i).first, group.at(i).second);
    // Appends, because this runs once for money and once for tokens, and both belong to the same
    // later animations.
    rewardItems.insert(rewardItems.end(), lines.begin(), lines.end());
}

Routine Self::PlayCeremony() {
    Fade(backgroundImage, backgroundVisibleAlpha, backgroundFadeDuration);
    co_await Seconds(backgroundFadeDuration);

    Reveal();
    co_await Seconds(revealRewardsDuration);

    for (const auto& explosion : particleExplosions) explosion->Play();
    co_await WaitForTapOrSeconds(particlesExplosionDuration);

    for (const auto& rays : raysAnimators) rays->SetTrigger("DisappearRays");
    TriggerRewards("Bounce");
    FlyCards();
    co_await Seconds(rewardsBounceDuration);

    FlyRewards();
    co_await Seconds(rewardFlyDuration);

    // The rewards have landed now. A ceremony with nothing but cards makes no coin sound.
    if (!rewardItems.empty()) AudioService::Post("Evt_Coin");
    RequireViewData().ReportRewardsReceived();
    for (const auto& counter : currencyWidgets) counter->SetLocked(false);
    co_await Seconds(widgetsUpdateBuffer);

    Fade(backgroundImage, 0, backgroundFadeDuration);
    for (const auto& counter : currencyWidgets) counter->SetAlphaAnimated(0, backgroundFadeDuration);
    if (!cards.Items().empty()) cardsHomeWidget->PlayDisappearAnimation();
    co_await Seconds(backgroundFadeDuration);

    RequireViewData().ReportClosed();
    CloseView();
}

void Self::Reveal() {
    AudioService::Post("Evt_Reveal");
    for (const auto& rays : raysAnimators) rays->SetTrigger("AppearRays");
    TriggerRewards("Appear");
    for (const auto& card : cards.Items()) {
        // The items were built hidden, so each must be active before its reveal plays.
        card->Object().SetActive(true);
        card->PlayCardSimpleReveal();
    }
    FitRowOnScreen(*rewardsLayoutGroup);
}

Routine Self::WaitForTapOrSeconds(float seconds) {
    // Without cards the given time passes and the button never shows. With cards the time is
    // ignored and the wait has no limit.
    if (cards.Items().empty()) {
        co_await Seconds(seconds);
        co_return;
    }
    tapToContinueButton->Object().SetActive(true);
    Fade(tapToContinueLabel, 1, tapToContinueFadeDuration);
    co_await Until([this] { return hasTappedToContinue; });
    tapToContinueButton->Object().SetActive(false);
    Fade(tapToContinueLabel, 0, tapToContinueFadeDuration);
}

void Self::FlyCards() {
    if (cards.Items().empty()) return;
    cardsHomeWidget->PlayAppearAnimation();
    const Sequence flight = GetTweens().NewSequence(this);
    for (const auto& card : cards.Items()) {
        card->PlayCardFlightAnimation(0);
        cardFlyPattern.InsertInto(flight, 0, card->Object());
    }
    // By default the bounce comes 0.7 seconds after the cards set off, which is when the other
    // rewards land too: 0.25 for their bounce and 0.45 for their flight.
    flight.InsertCallback(cardWidgetBounceBuffer, [this] {
        cardsHomeWidget->PlayBounceAnimation();
        cards.ShowIncrementCardTotal();
    });
}

void Self::FlyRewards() {
    TriggerRewards("Disappear");
    const Sequence flight = GetTweens().NewSequence(this);
    for (const auto& item : rewardItems) {
        const auto pattern =
            std::ranges::find(flyPatterns, item->Currency(), &RewardTweenPattern::currencyType);
        // A currency without a pattern still plays its "Disappear" animation, but stays in its
        // place.
        if (pattern != flyPatterns.end()) pattern->InsertInto(flight, 0, item->Object());
    }
}

void Self::TriggerRewards(const char* trigger) {
    for (const auto& item : rewardItems) item->animator->SetTrigger(trigger);
}

}  // namespace Velmora
