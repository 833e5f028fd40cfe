#include "screens/cards/widgets/card_stat_component.h"

#include "core/ids/consts_filter.h"
#include "core/ids/unique_id.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void CardStatComponent::ApplyCardType(const UniqueId& type) {
    const auto arrange = [this](const std::string& title, const Component& widget, float opacity) {
        SetTitle(title);
        ShowOnlyWidget(&widget);
        ShowOnlyToken(nullptr);
        SetBackgroundOpacity(opacity);
    };
    if (type.Is(Tags::Residential))
        arrange(locWealth, *wealthComponent, buildingCardAlpha);
    else if (type.Is(Tags::Decoration))
        arrange(locBoost, *boostComponent, buildingCardAlpha);
    else if (type.Is(Tags::Business))
        arrange(locSupplies, *needsGroup, buildingCardAlpha);
    else if (ConstsFilter::IsUtilityOrRailroad(type))
        arrange(locRentBonus, *propertyRentBonusComponent, propertyCardAlpha);
    else if (type.Is(Tags::Property))
        arrange(locProductionTime, *productionTimeLevelComponent, propertyCardAlpha);
}

void CardStatComponent::ShowOnlyWidget(const Component* widget) {
    for (const Component* each : std::initializer_list<const Component*>{
             &*needsGroup, &*rentComponent, &*propertyRentComponent, &*wealthComponent, &*boostComponent,
             &*propertyRentBonusComponent, &*productionTimeLevelComponent})
        each->Object().SetActive(each == widget);
}

void CardStatComponent::ShowOnlyToken(const Ref<SceneObject>& token) {
    for (const auto& each :
         {propertyUpgradeTokenComponent, railroadUtilityUpgradeTokenComponent, buildingUpgradeTokenComponent})
        each->SetActive(each == token);
    RefreshPropertyCardUpgradeToken();
}

void CardStatComponent::Refresh(SceneObject& token) const {
    if (showCardLevelUpgradeFeature != OptionToggle::Auto)
        token.SetActive(showCardLevelUpgradeFeature == OptionToggle::ON);
}

void CardStatComponent::SetTitle(const std::string& key) {
    txtInfoComponentTitle->SetEnabled(true);
    txtInfoComponentTitle->LocalizeKey(key);
}

void CardStatComponent::SetBackgroundOpacity(float opacity) {
    ShowBackground();
    imgBackground->SetOpacity(opacity);
}

void CardStatComponent::ShowAmount(StatFigure& figure, std::uint64_t amount) {
    figure.Object().SetActive(true);
    figure.ShowAmount(std::to_string(amount));
    figure.ShowIcon();
}

void CardStatComponent::ShowGain(StatFigure& figure, const std::string& titleKey, std::uint64_t gain) {
    SetTitle(titleKey);
    figure.Object().SetActive(true);
    figure.ShowUpgrade(std::to_string(gain));
    figure.HideIcon();
}

void CardStatComponent::SetNeedsUpgrade(const std::vector<NeedDependency>& needs, int level) {
    SetTitle(locNeedsUpgrade);
    needsGroup->SetNeedsUpgrade(needs, level);
}

void CardStatComponent::SwapNeedForWealth() {
    SetTitle(locWealth);
    ShowOnlyWidget(&*wealthComponent);
}

void CardStatComponent::SwapWealthForNeed() {
    SetTitle(locNeeds);
    ShowOnlyWidget(&*needsGroup);
}

void CardStatComponent::ShowBoostUpgrade(int boost) {
    SetTitle(locBoostUpgrade);
    boostComponent->ShowUpgrade(std::to_string(boost));
}

void CardStatComponent::SetRentBonusAmount(float share) {
    propertyRentBonusComponent->ShowRentBonusAmount(share);
    propertyRentBonusComponent->ShowIcon();
}

void CardStatComponent::ShowRentBonusUpgrade(float share) {
    SetTitle(locRentBonus);
    propertyRentBonusComponent->ShowRentBonusUpgrade(share);
    propertyRentBonusComponent->HideIcon();
}

void CardStatComponent::ShowProductionTimeLevelComponent(const std::string& titleKey) {
    SetTitle(titleKey);
    productionTimeLevelComponent->Object().SetActive(true);
}

void CardStatComponent::ShowProductionTimeComponent(float minutes) {
    ShowProductionTimeLevelComponent(locProductionTime);
    productionTimeLevelComponent->SetProductionTime(minutes);
}

void CardStatComponent::ShowProductionTimeDifferenceComponent(float minutes) {
    ShowProductionTimeLevelComponent(locProductionTimeGain);
    productionTimeLevelComponent->SetProductionTimeDifference(minutes);
}

void CardStatComponent::BecomeToken(const Ref<SceneObject>& token, const Component* widget) {
    HideTitle();
    HideBackground();
    ShowOnlyWidget(widget);
    ShowOnlyToken(token);
}

void CardStatComponent::SetAsCardPropertyUpgradeToken() {
    BecomeToken(propertyUpgradeTokenComponent, &*productionTimeLevelComponent);
    SetTitle(locProductionTimeGain);
}

void CardStatComponent::SetAsCardRailroadUtilityUpgradeToken() {
    BecomeToken(railroadUtilityUpgradeTokenComponent, &*propertyRentBonusComponent);
}

void CardStatComponent::SetAsCardBuildingUpgradeToken() {
    BecomeToken(buildingUpgradeTokenComponent, nullptr);
}

void CardStatComponent::Describe(Description& stats) {
    using Self = CardStatComponent;
    stats
        .Add<&Self::txtInfoComponentTitle, &Self::needsGroup, &Self::rentComponent,
             &Self::propertyRentComponent, &Self::wealthComponent, &Self::boostComponent,
             &Self::propertyRentBonusComponent, &Self::productionTimeLevelComponent,
             &Self::propertyUpgradeTokenComponent, &Self::railroadUtilityUpgradeTokenComponent,
             &Self::buildingUpgradeTokenComponent, &Self::imgBackground, &Self::locNeeds, &Self::locSupplies,
             &Self::locWealth, &Self::locBoost, &Self::locRentBonus, &Self::locNeedsUpgrade,
             &Self::locRentUpgrade, &Self::locWealthUpgrade, &Self::locBoostUpgrade, &Self::locProductionTime,
             &Self::locProductionTimeGain, &Self::buildingCardAlpha, &Self::propertyCardAlpha>();
}

}  // namespace Velmora
