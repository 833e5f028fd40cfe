#pragma once

#include "core/ids/unique_id.h"
#include "engine/animation/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "simulation/city/property_lock_state.h"
#include "ui/text/localized_text.h"

namespace Velmora {

class PropertyModule;
class SpriteLibraryInstance;

// One block of a card, which is shown and hidden as a whole. Hiding leaves its object active.
class VisibilityControlGroup : public Component {
public:
    void SetVisible(bool isVisible);
    static void Describe(Description& group);

private:
    Ref<CanvasGroup> canvasGroup;
    bool blocksRaycasts = false, interactable = false;
};

// "2 of 3" copies, on a gauge.
class CardCounterControlGroup : public VisibilityControlGroup {
public:
    void SetCounterValues(int current, int needed);
    void LockIt(const std::string& reasonKey);
    void AnimateCounterGauge(int start, int target, int needed);
    void StopAnimation();  // jumps to the target
    static void Describe(Description& group);

private:
    void ShowCount(int count, int needed);

    Ref<LocalizedText> cardCounterText;
    std::string cardCounterFractionKey;
    Ref<Image> cardCounterGauge;
    Color defaultGaugeColor = Color::FromHex(0xFFC928), fullGaugeColor = Color::FromHex(0x8BF874),
          lockedGaugeColor = Color::FromHex(0x858585);
    float fillingDuration = 3;

    float progress = 0;
    int target = 0, nextLevel = 0;
    Tween filling;
};

class CopiesGivenControlGroup : public VisibilityControlGroup {
public:
    void SetCopiesGiven(int amount) { copiesMultiplierText->Localize({std::to_string(amount)}); }
    static void Describe(Description& group);

private:
    Ref<LocalizedText> copiesMultiplierText;
};

class LevelUpControlGroup : public VisibilityControlGroup {
public:
    void SetLevel(int level) { levelText->Localize({std::to_string(level)}); }
    void SetGauge(float share);
    static void Describe(Description& group);

private:
    Ref<LocalizedText> levelText;
    Ref<Image> levelGauge;
    Color defaultGaugeColor = Color::FromHex(0xFFC928), fullGaugeColor = Color::FromHex(0x8BF874);
};

// A background for each lock state.
class LockedControlGroup : public VisibilityControlGroup {
public:
    struct StateElement {
        PropertyLockState state = PropertyLockState::None;
        Ref<Image> background;

        static void Describe(Description& element);
    };

    void SetCardState(PropertyLockState state);
    static void Describe(Description& group);

private:
    std::vector<StateElement> stateElements;
};

class PropertyStatsControlGroup : public VisibilityControlGroup {
public:
    static constexpr const char* NOT_IMPLEMENTED_CAP_KEY = "GENERIC_NOT_IMPLEMENTED";

    void SetStats(std::uint64_t wealth, float efficiency, int population, float hourlyProduction,
                  const std::string& bonusKey, const std::string& bonusValue);
    void RefreshNeighbourhoodBonusIcon(const PropertyModule& property);
    static void Describe(Description& group);

private:
    void ShowBonusIcon();

    Ref<LocalizedText> moneyGenerationText, satisfactionText, wealthText, populationText,
        neighbourhoodBonusText, moneyCapText;
    Ref<Image> neighbourhoodBonusIcon;
    Ref<SpriteLibraryInstance> neighbourhoodBonusIconLibrary;
    UniqueId colorGroup;
};

class UpgradeControlGroup : public VisibilityControlGroup {
public:
    void SetPrice(std::uint64_t price) { levelUpPriceText->Localize({std::to_string(price)}); }
    void AddButtonCallback(std::function<void()> action) {
        upgradeButton->clicked.Add(this, std::move(action));
    }
    void ClearButtonCallbacks() { upgradeButton->clicked.Clear(); }
    static void Describe(Description& group);

private:
    Ref<LocalizedText> levelUpPriceText;
    Ref<Button> upgradeButton;
};

}  // namespace Velmora
