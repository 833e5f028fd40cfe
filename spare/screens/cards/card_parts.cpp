/*
 * Fills the small parts of a property card: padlocks, gauge, lock backgrounds, stats and reward
 * amounts. Callers push plain values in, and the parts pass them on to texts and images at once.
 * The neighbourhood icon is the exception: its sprites come from a library that may arrive later,
 * so the wanted group is stored and drawn on arrival. The Describe methods list the fields, with
 * those of the base first where the base has its own.
 */
#include "spare/screens/cards/card_parts.h"

#include "core/log/debug_tools.h"
#include "engine/ui/field_kinds.h"
#include "simulation/modules/property/property_module.h"
#include "ui/libraries/sprite_library.h"

namespace Velmora {

void LockIconGroup::Show(bool colored, bool grey) {
    // The group's own object is on only while one of the padlocks is, so Show(false, false) hides
    // everything.
    Object().SetActive(colored || grey);
    lockedPadlock->Object().SetActive(colored);
    lockedGreyscalePadlock->Object().SetActive(grey);
}

void LockIconGroup::Describe(Description& group) {
    using Self = LockIconGroup;
    group.Add<&Self::lockedPadlock, &Self::lockedGreyscalePadlock>();
}

void LockGroup::Describe(Description& group) {
    group.Add<&LockGroup::lockIconGroup>();
}

void LockReasonText::Describe(Description& reason) {
    reason.Add<&LockReasonText::text>();
}

void CopiesGivenControlGroup::Describe(Description& group) {
    VisibilityControlGroup::Describe(group);
    group.Add<&CopiesGivenControlGroup::copiesMultiplierText>();
}

void LevelUpControlGroup::SetGauge(float share) {
    levelGauge->SetFillAmount(share);
    // A share of 1 or more counts as full: 0.99 keeps the default colour, 1.2 gets the full one.
    // The share itself is passed on without a clamp.
    levelGauge->SetColor(share >= 1 ? fullGaugeColor : defaultGaugeColor);
}

void LevelUpControlGroup::Describe(Description& group) {
    using Self = LevelUpControlGroup;
    VisibilityControlGroup::Describe(group);
    group.Add<&Self::levelText, &Self::levelGauge, &Self::defaultGaugeColor, &Self::fullGaugeColor>();
}

void LockedControlGroup::StateElement::Describe(Description& element) {
    using Self = LockedControlGroup::StateElement;
    element.Add<&Self::state, &Self::background>();
}

void LockedControlGroup::SetCardState(PropertyLockState state) {
    // Goes through all elements, so the old background goes off as the new one comes on. A state
    // without an element leaves them all off.
    for (const StateElement& element : stateElements) element.background->SetEnabled(element.state == state);
}

void LockedControlGroup::Describe(Description& group) {
    VisibilityControlGroup::Describe(group);
    group.Add<&LockedControlGroup::stateElements>();
}

void PropertyStatsControlGroup::SetStats(std::uint64_t wealth, float efficiency, int population,
                                         float hourlyProduction, const std::string& bonusKey,
                                         const std::string& bonusValue) {
    moneyGenerationText->Localize({Format("{0}", hourlyProduction)});
    satisfactionText->Localize({Format("{0}", efficiency)});
    wealthText->Localize({std::to_string(wealth)});
    populationText->Localize({std::to_string(population)});
    // A bonus without a value uses its key alone, with no parameter to fill in.
    if (bonusValue.empty())
        neighbourhoodBonusText->LocalizeKey(bonusKey);
    else
        neighbourhoodBonusText->LocalizeKeyWithParameters(bonusKey, {bonusValue});
    moneyCapText->LocalizeKey(NOT_IMPLEMENTED_CAP_KEY);
}

void PropertyStatsControlGroup::RefreshNeighbourhoodBonusIcon(const PropertyModule& property) {
    // Stored before the library is checked, because ShowBonusIcon may run much later. If another
    // property is set meanwhile, the last one wins.
    colorGroup = UniqueId(EnumName(property.RetrieveNeighbourhoodType()));
    if (!neighbourhoodBonusIconLibrary) {
        return DebugTools::LogError(
            "Try to refresh propertyCard neighbourhood bonus Icon with library not properly initialized");
    }
    if (neighbourhoodBonusIconLibrary->IsLibraryAvailable()) return ShowBonusIcon();
    // Set before SetUniqueId asks for the library, so an asset assigned during that call is not
    // missed. The Ref is tested because the group may be gone by then.
    neighbourhoodBonusIconLibrary->onAssetAssigned = [group = Ref(this)] {
        if (group) group->ShowBonusIcon();
    };
    neighbourhoodBonusIconLibrary->SetUniqueId(UniqueId(SpriteLibraryConsts::NeighbourhoodBonusIcon));
}

void PropertyStatsControlGroup::ShowBonusIcon() {
    neighbourhoodBonusIcon->SetSprite(neighbourhoodBonusIconLibrary->GetLibraryElement(colorGroup));
}

void PropertyStatsControlGroup::Describe(Description& group) {
    using Self = PropertyStatsControlGroup;
    VisibilityControlGroup::Describe(group);
    group.Add<&Self::moneyGenerationText, &Self::satisfactionText, &Self::wealthText, &Self::populationText,
              &Self::neighbourhoodBonusText, &Self::moneyCapText, &Self::neighbourhoodBonusIcon>();
    // Optional, which is why RefreshNeighbourhoodBonusIcon has to test it for null.
    group.AddOptional<&Self::neighbourhoodBonusIconLibrary>();
}

void UpgradeControlGroup::Describe(Description& group) {
    using Self = UpgradeControlGroup;
    VisibilityControlGroup::Describe(group);
    group.Add<&Self::levelUpPriceText, &Self::upgradeButton>();
}

void RewardTag::Describe(Description& tag) {
    tag.Add<&RewardTag::rewardText>();
}

void RewardTag::SetRewardAmount(std::uint64_t amount) {
    // OnEnabled turns the text off, so an amount must be set again after the tag is enabled anew.
    rewardText->SetEnabled(true);
    rewardText->Localize({std::to_string(amount)});
}

}  // namespace Velmora
