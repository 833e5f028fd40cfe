#include "screens/cards/widgets/visibility_groups.h"

#include "core/log/debug_tools.h"
#include "engine/animation/movement.h"
#include "engine/ui/field_kinds.h"
#include "simulation/modules/property/property_module.h"
#include "ui/libraries/sprite_library.h"

namespace Velmora {

namespace {

float ShareOf(float count, int needed) {
    return needed > 0 ? count / static_cast<float>(needed) : 1;
}

}  // namespace

void VisibilityControlGroup::SetVisible(bool isVisible) {
    canvasGroup->SetOpacity(isVisible ? 1 : 0);
    canvasGroup->blocksTouches = isVisible && blocksRaycasts;
    canvasGroup->interactable = isVisible && interactable;
    if (isVisible) Object().SetActive(true);
}

void VisibilityControlGroup::Describe(Description& group) {
    using Self = VisibilityControlGroup;
    group.Add<&Self::canvasGroup, &Self::blocksRaycasts, &Self::interactable>();
}

void CardCounterControlGroup::ShowCount(int count, int needed) {
    cardCounterText->LocalizeKeyWithParameters(cardCounterFractionKey,
                                               {std::to_string(count), std::to_string(needed)});
}

void CardCounterControlGroup::SetCounterValues(int current, int needed) {
    ShowCount(current, needed);
    cardCounterGauge->SetFillAmount(ShareOf(current, needed));
    cardCounterGauge->SetColor(current >= needed ? fullGaugeColor : defaultGaugeColor);
}

void CardCounterControlGroup::LockIt(const std::string& reasonKey) {
    cardCounterText->LocalizeKey(reasonKey);
    cardCounterGauge->SetFillAmount(0);
    cardCounterGauge->SetColor(lockedGaugeColor);
}

void CardCounterControlGroup::AnimateCounterGauge(int start, int end, int needed) {
    filling.Kill();
    target = end;
    nextLevel = needed;
    const auto show = [this, start](float share) {
        progress = share;
        const float count = std::lerp(static_cast<float>(start), static_cast<float>(target), share);
        cardCounterGauge->SetFillAmount(ShareOf(count, nextLevel));
        ShowCount(static_cast<int>(count), nextLevel);
    };
    show(0);
    filling = GetTweens()
                  .To(
                      this, [this] { return progress; }, show, 1.0f, fillingDuration)
                  .SetEase(Ease::Linear)
                  .OnComplete([this] { SetCounterValues(target, nextLevel); });
}

void CardCounterControlGroup::StopAnimation() {
    filling.Kill();
    SetCounterValues(target, nextLevel);
}

void CardCounterControlGroup::Describe(Description& group) {
    using Self = CardCounterControlGroup;
    VisibilityControlGroup::Describe(group);
    group.Add<&Self::cardCounterText, &Self::cardCounterFractionKey, &Self::cardCounterGauge,
              &Self::defaultGaugeColor, &Self::fullGaugeColor, &Self::lockedGaugeColor,
              &Self::fillingDuration>();
}

void CopiesGivenControlGroup::Describe(Description& group) {
    VisibilityControlGroup::Describe(group);
    group.Add<&CopiesGivenControlGroup::copiesMultiplierText>();
}

void LevelUpControlGroup::SetGauge(float share) {
    levelGauge->SetFillAmount(share);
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
    if (bonusValue.empty())
        neighbourhoodBonusText->LocalizeKey(bonusKey);
    else
        neighbourhoodBonusText->LocalizeKeyWithParameters(bonusKey, {bonusValue});
    moneyCapText->LocalizeKey(NOT_IMPLEMENTED_CAP_KEY);
}

void PropertyStatsControlGroup::RefreshNeighbourhoodBonusIcon(const PropertyModule& property) {
    colorGroup = UniqueId(EnumName(property.RetrieveNeighbourhoodType()));
    if (!neighbourhoodBonusIconLibrary) {
        return DebugTools::LogError(
            "Try to refresh propertyCard neighbourhood bonus Icon with library not properly initialized");
    }
    if (neighbourhoodBonusIconLibrary->IsLibraryAvailable()) return ShowBonusIcon();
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
    group.AddOptional<&Self::neighbourhoodBonusIconLibrary>();
}

void UpgradeControlGroup::Describe(Description& group) {
    using Self = UpgradeControlGroup;
    VisibilityControlGroup::Describe(group);
    group.Add<&Self::levelUpPriceText, &Self::upgradeButton>();
}

}  // namespace Velmora
