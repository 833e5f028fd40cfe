/*
 * Declares the building blocks of a property card as separate components, each holding references
 * to the texts, images or buttons it drives. The setters write straight through to those widgets
 * and keep no copy of the value, so there is nothing to read back. Groups derived from
 * VisibilityControlGroup take their showing and hiding from that base.
 */
#pragma once

#include "core/ids/unique_id.h"
#include "engine/ui/control.h"
#include "screens/cards/widgets/visibility_groups.h"
#include "simulation/city/property_lock_state.h"

namespace Velmora {

class PropertyModule;
class SpriteLibraryInstance;

// Two padlocks, of which the public methods show one or none; Show is private, so callers cannot
// ask for both.
class LockIconGroup : public Component {
public:
    void SetLocked() { Show(true, false); }
    void SetLockedByCardCount() { Show(false, true); }
    void Hide() { Show(false, false); }
    static void Describe(Description& group);

private:
    void Show(bool colored, bool grey);

    Ref<Image> lockedPadlock, lockedGreyscalePadlock;
};

// Reaches the padlocks through the nested group and offers only the hiding.
class LockGroup : public Component {
public:
    void Hide() { lockIconGroup->Hide(); }
    static void Describe(Description& group);

private:
    Ref<LockIconGroup> lockIconGroup;
};

class LockReasonText : public Component {
public:
    void SetText(const std::string& key) { text->LocalizeKey(key); }
    static void Describe(Description& reason);

private:
    Ref<LocalizedText> text;
};

class CopiesGivenControlGroup : public VisibilityControlGroup {
public:
    void SetCopiesGiven(int amount) { copiesMultiplierText->Localize({std::to_string(amount)}); }
    static void Describe(Description& group);

private:
    Ref<LocalizedText> copiesMultiplierText;
};

// The level and the gauge are set apart; neither setter touches the other.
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
    // Pairs one lock state with the image that stands for it. It is a plain value inside the list,
    // not a component.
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

// SetStats fills the texts and RefreshNeighbourhoodBonusIcon the icon, so a full update takes both
// calls.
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
    // May be null, and may be there before its sprites are.
    Ref<SpriteLibraryInstance> neighbourhoodBonusIconLibrary;
    // The neighbourhood type's name as an id. It outlives the call, for ShowBonusIcon to look up
    // once the library is ready.
    UniqueId colorGroup;
};

class UpgradeControlGroup : public VisibilityControlGroup {
public:
    void SetPrice(std::uint64_t price) { levelUpPriceText->Localize({std::to_string(price)}); }
    void AddButtonCallback(std::function<void()> action) {
        // Registered with this group as the owner of the action.
        upgradeButton->clicked.Add(this, std::move(action));
    }
    // Names no owner, so it is not limited to actions added through AddButtonCallback.
    void ClearButtonCallbacks() { upgradeButton->clicked.Clear(); }
    static void Describe(Description& group);

private:
    Ref<LocalizedText> levelUpPriceText;
    Ref<Button> upgradeButton;
};

// An amount that shows only once it is set.
class RewardTag : public Component {
public:
    void SetRewardAmount(std::uint64_t amount);

    // Hides the text at each enabling, so a reused tag does not show its former amount.
    void OnEnabled() override { rewardText->SetEnabled(false); }
    static void Describe(Description& tag);

private:
    Ref<LocalizedText> rewardText;
};

}  // namespace Velmora
