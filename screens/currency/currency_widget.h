#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/scene/component.h"
#include "messages/currency.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

class IPlayerProxy;
class LocalizedText;

// One counter of a CurrencyWidget.
class CurrencySet {
public:
    CurrencyType::Enum type = CurrencyType::Nothing;
    Ref<LocalizedText> text;
    std::string loopEvent;
    TweeningULong tween;

    std::uint64_t TargetValue() const { return tweenTarget; }
    void JumpTo(std::uint64_t amount);
    void Refresh(std::uint64_t amount);  // jumps with a sound, if it shows something else
    CurrencySet& operator-=(std::uint64_t amount);

private:
    std::uint64_t tweenTarget = 0;
};

// Coins and gems without buttons, for ceremonies: the template Currency/Counters. It shows what its owner tells
// it, and doesn't follow the wallet by itself.
class CurrencyWidget : public Component {
public:
    virtual void SetPlayerProxy(std::shared_ptr<IPlayerProxy> proxy);  // jumps to the wallet's amounts
    void RefreshCurrencies();
    void AnimateCurrencies();
    void SetCurrencyValues(std::uint64_t soft, std::uint64_t hard);

    CurrencySet& Get(CurrencyType::Enum type);  // throws for other kinds of money
    const Ref<LocalizedText>& SoftCurrencyText() const { return softCurrencyText; }
    const Ref<LocalizedText>& HardCurrencyText() const { return hardCurrencyText; }

    void OnLoaded() override;
    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Description& widget);

private:
    std::uint64_t AmountOf(CurrencyType::Enum type) const;

    Ref<LocalizedText> softCurrencyText, hardCurrencyText;
    std::string softCurrencyLoop = "Evt_Count", hardCurrencyLoop = "Evt_Count";
    std::shared_ptr<IPlayerProxy> playerProxy;
    std::array<CurrencySet, 2> currencies;
};

}  // namespace Velmora
