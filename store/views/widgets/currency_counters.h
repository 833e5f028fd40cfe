#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "store/database/store_enums.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

class CanvasGroup;
class LocalizedText;

namespace TweeningULongHelper {
// A step of one is shown at once, small differences take their time by their size, all larger ones the same.
float GetDurationFromDifference(std::uint64_t difference, float oneDuration = 0.01f,
                                float smallDuration = 0.1f, float fullDuration = 0.3f,
                                std::uint64_t smallThreshold = 30);
}  // namespace TweeningULongHelper

// The wallet changes before the player has seen what was bought. So a purchase locks the counters that it
// concerns, and releases them when its rewards have landed.
struct CurrencyWidgetsEventSignal {
    using Currencies = std::vector<StoreCurrencyType>;
    static CurrencyWidgetsEventSignal& Instance();

    Event<const Currencies&> lockWidgets;
    Event<const Currencies&> updateWidgets;  // unlocks
    // These two also move a counter that is locked: to the wallet's amount, or to the given one.
    Event<> refreshAllWidgets;
    Event<StoreCurrencyType, std::optional<std::uint64_t>> refreshSingleWidget;
};

// A counter of the store, which follows the wallet unless it is locked.
class GameStoreCurrencyWidget : public Component {
public:
    void Init(std::uint64_t amount);
    StoreCurrencyType GetCurrencyType() const { return currencyType; }
    std::uint64_t CurrentValue() const { return currencyTween.Value(); }
    bool IsUpdating() const { return CurrentValue() != WalletAmount(); }
    void SetLocked(bool value) { isLocked = value; }
    void SetAlpha(float alpha);
    void SetAlphaAnimated(float alpha, float duration);

    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& widget);

private:
    void Subscribe();
    std::uint64_t WalletAmount() const;
    void CountTo(std::uint64_t amount);

    StoreCurrencyType currencyType = StoreCurrencyType::Soft;
    Ref<LocalizedText> valueLabel;
    Ref<CanvasGroup> canvasGroup;
    bool isLocked = false;
    bool startsLockedToOldValue = false;  // it waits for its owner's Init
    float updateDuration = 0.3f, updateSmallDuration = 0.1f, updateOneDuration = 0.01f;
    int smallDurationThreshold = 30;

    bool isInitialized = false;
    TweeningULong currencyTween;
};

}  // namespace Velmora
