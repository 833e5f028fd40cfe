/*
 * Keeps a currency label in step with the wallet by counting towards it instead of jumping. Init
 * sets the first number and, once, subscribes to the shared signals; from then on OnUpdate aims at
 * the wallet in each frame unless the counter is locked. Signals and updates alike move the number
 * through CountTo, which takes its duration from the distance, and the tween hands each new value
 * to the label.
 */
#include "store/views/widgets/currency_counters.h"

#include "engine/animation/movement.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "store/bridges/wallet_bridge.h"
#include "ui/text/localized_text.h"

namespace Velmora {

// With the defaults a difference of 2 takes 2 * 0.1 * 0.1 = 0.02 seconds and one of 30 takes 0.3,
// which is just the full duration, so there is no jump at the threshold. A difference of 0 counts
// as a step of one.
float TweeningULongHelper::GetDurationFromDifference(std::uint64_t difference, float oneDuration,
                                                     float smallDuration, float fullDuration,
                                                     std::uint64_t smallThreshold) {
    constexpr std::uint64_t ONE_DURATION_THRESHOLD = 1;
    constexpr float SMALL_DURATION_TRESHOLD_MULTIPLIER = 0.1f;
    if (difference <= ONE_DURATION_THRESHOLD) return oneDuration;
    if (difference > smallThreshold) return fullDuration;
    return static_cast<float>(difference) * SMALL_DURATION_TRESHOLD_MULTIPLIER * smallDuration;
}

CurrencyWidgetsEventSignal& CurrencyWidgetsEventSignal::Instance() {
    return Application::Current().Get<CurrencyWidgetsEventSignal>();
}

void GameStoreCurrencyWidget::Describe(Description& widget) {
    using Self = GameStoreCurrencyWidget;
    widget.Add<&Self::currencyType, &Self::valueLabel, &Self::canvasGroup, &Self::isLocked,
               &Self::startsLockedToOldValue, &Self::updateDuration, &Self::updateSmallDuration,
               &Self::updateOneDuration, &Self::smallDurationThreshold>();
}

void GameStoreCurrencyWidget::OnCreated() {
    // A counter that starts locked to an old value hears no signal and ignores the wallet until
    // its owner calls Init, since the subscription is made there.
    if (!startsLockedToOldValue) Init(WalletAmount());
}

void GameStoreCurrencyWidget::Init(std::uint64_t amount) {
    // Init may be called again to set another number; the exchange keeps the handlers from being
    // added twice. Subscribing comes first, so that a value reported by SetNumber already reaches
    // the label.
    if (!std::exchange(isInitialized, true)) Subscribe();
    currencyTween.SetNumber(amount);
}

void GameStoreCurrencyWidget::Subscribe() {
    currencyTween.onValueUpdated.Add(
        this, [this](std::uint64_t value) { valueLabel->Localize({std::to_string(value)}); });

    CurrencyWidgetsEventSignal& signals = CurrencyWidgetsEventSignal::Instance();
    // Builds the handlers for both signals. A counter whose currency isn't in the list keeps its
    // state.
    const auto locking = [this](bool locks) {
        return [this, locks](const CurrencyWidgetsEventSignal::Currencies& currencies) {
            if (std::ranges::find(currencies, currencyType) != currencies.end()) isLocked = locks;
        };
    };
    signals.lockWidgets.Add(this, locking(true));
    // This only clears the flag; the next OnUpdate starts the counting.
    signals.updateWidgets.Add(this, locking(false));
    signals.refreshAllWidgets.Add(this, [this] { CountTo(WalletAmount()); });
    signals.refreshSingleWidget.Add(this,
                                    [this](StoreCurrencyType type, std::optional<std::uint64_t> amount) {
                                        if (type == currencyType) CountTo(amount.value_or(WalletAmount()));
                                    });
}

void GameStoreCurrencyWidget::OnUpdate() {
    if (isInitialized && !isLocked) CountTo(WalletAmount());
}

std::uint64_t GameStoreCurrencyWidget::WalletAmount() const {
    return WalletBridge::Instance().GetCurrencyAmount(currencyType);
}

void GameStoreCurrencyWidget::CountTo(std::uint64_t amount) {
    // The amounts are unsigned, so the smaller is taken from the larger: from 70 down to 50 gives
    // 20, where 50 - 70 would wrap to a huge number.
    const std::uint64_t difference = std::max(amount, CurrentValue()) - std::min(amount, CurrentValue());
    currencyTween.TweenNumber(amount, TweeningULongHelper::GetDurationFromDifference(
                                          difference, updateOneDuration, updateSmallDuration, updateDuration,
                                          smallDurationThreshold));
}

void GameStoreCurrencyWidget::SetAlpha(float alpha) {
    canvasGroup->SetOpacity(alpha);
}

void GameStoreCurrencyWidget::SetAlphaAnimated(float alpha, float duration) {
    GetTweens().To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, alpha, duration);
}

}  // namespace Velmora
