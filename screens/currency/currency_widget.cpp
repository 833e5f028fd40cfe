/*
 * Shows soft and hard currency as two figures that either jump or count to an amount. OnLoaded
 * ties each set to its kind, text and sound, which the lookups by kind rely on. Amounts are read
 * from the player's wallet or passed in by the caller, and reach the text through the tween's
 * update event while the widget is enabled.
 */
#include "screens/currency/currency_widget.h"

#include "engine/base/enum.h"
#include "engine/base/error.h"
#include "engine/scene/field_kinds.h"
#include "messages/player.h"
#include "services/audio/audio_service.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void CurrencySet::JumpTo(std::uint64_t amount) {
    tweenTarget = amount;
    tween.SetNumber(amount);
}

void CurrencySet::Refresh(std::uint64_t amount) {
    // An unchanged amount makes no sound. JumpTo, by contrast, is silent in every case.
    if (amount == tween.Value()) return;
    JumpTo(amount);
    AudioService::Post(loopEvent);
}

CurrencySet& CurrencySet::operator-=(std::uint64_t amount) {
    // Subtracts from the stored target, not from the figure on screen, and stops at zero: 100 less
    // 30 gives 70, 30 less 50 gives 0.
    Refresh(tweenTarget - std::min(amount, tweenTarget));
    return *this;
}

void CurrencyWidget::Describe(Description& widget) {
    using Self = CurrencyWidget;
    widget.Add<&Self::softCurrencyText, &Self::hardCurrencyText, &Self::softCurrencyLoop,
               &Self::hardCurrencyLoop>();
}

void CurrencyWidget::OnLoaded() {
    // The names follow the order of the array: hard currency first, soft second.
    auto& [hard, soft] = currencies;
    hard.type = CurrencyType::HardCurrency;
    hard.text = hardCurrencyText;
    hard.loopEvent = hardCurrencyLoop;
    soft.type = CurrencyType::SoftCurrency;
    soft.text = softCurrencyText;
    soft.loopEvent = softCurrencyLoop;
}

void CurrencyWidget::OnEnabled() {
    for (CurrencySet& set : currencies) {
        const auto show = [text = set.text](std::uint64_t value) { text->Localize({std::to_string(value)}); };
        set.tween.onValueUpdated.Add(this, show);
        // Drawn once by hand, since changes made while the widget was disabled had no handler to
        // show them.
        show(set.tween.Value());
    }
}

void CurrencyWidget::OnDisabled() {
    // Pairs with OnEnabled, which would otherwise add a second handler at the next enabling.
    for (CurrencySet& set : currencies) set.tween.onValueUpdated.RemoveAll(this);
}

void CurrencyWidget::SetPlayerProxy(std::shared_ptr<IPlayerProxy> proxy) {
    playerProxy = std::move(proxy);
    // Jumps without a sound, and to 0 for a null player.
    for (CurrencySet& set : currencies) set.JumpTo(AmountOf(set.type));
}

void CurrencyWidget::RefreshCurrencies() {
    for (CurrencySet& set : currencies) set.Refresh(AmountOf(set.type));
}

void CurrencyWidget::AnimateCurrencies() {
    // Counts to the wallet's amount step by step, where RefreshCurrencies sets it at once.
    for (CurrencySet& set : currencies) set.tween.TweenNumber(AmountOf(set.type));
}

void CurrencyWidget::SetCurrencyValues(std::uint64_t soft, std::uint64_t hard) {
    // These amounts needn't match the wallet; the next refresh replaces them with what it holds.
    Get(CurrencyType::HardCurrency).JumpTo(hard);
    Get(CurrencyType::SoftCurrency).JumpTo(soft);
}

CurrencySet& CurrencyWidget::Get(CurrencyType::Enum type) {
    for (CurrencySet& set : currencies) {
        if (set.type == type) return set;
    }
    throw ArgumentError("Using an invalid Currency: '" + EnumName(type) + "'");
}

std::uint64_t CurrencyWidget::AmountOf(CurrencyType::Enum type) const {
    return playerProxy ? playerProxy->WalletLocked().GetCurrencyAmount(type) : 0;
}

}  // namespace Velmora
