#include "screens/cards/widgets/card_stat_component.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void CardStatComponent::Show(const CardLook& look) {
    using enum CardLook::Body;
    Object().SetActive(look.IsToken() || look.figure.kind != CardFigure::Kind::None);
    imgBackground->Object().SetActive(!look.IsToken());
    imgBackground->SetOpacity(look.IsProperty() ? propertyCardAlpha : buildingCardAlpha);
    buildingUpgradeTokenComponent->SetActive(look.IsToken() && look.body == Building);
    propertyUpgradeTokenComponent->SetActive(look.IsToken() && look.body == Lot);
    railroadUtilityUpgradeTokenComponent->SetActive(look.IsToken() && look.body == Service);
    ShowFigure(look.figure);
}

void CardStatComponent::ShowFigure(const CardFigure& figure) {
    using enum CardFigure::Kind;
    txtInfoComponentTitle->SetEnabled(!figure.titleKey.empty());
    if (!figure.titleKey.empty()) txtInfoComponentTitle->LocalizeKey(figure.titleKey);
    for (const auto kind : {Rent, MaxRent, Wealth, Needs, Boost, RentBonus, FillTime})
        WidgetOf(kind)->Object().SetActive(kind == figure.kind);

    if (figure.kind == FillTime)
        figure.isGain ? productionTimeLevelComponent->SetProductionTimeDifference(figure.minutes)
                      : productionTimeLevelComponent->SetProductionTime(figure.minutes);
    else if (figure.kind == Needs)
        figure.isGain ? needsGroup->SetNeedsUpgrade(figure.needs, figure.level)
                      : needsGroup->SetNeeds(figure.needs, figure.level);
    else if (const Ref<StatFigure> number = WidgetOf(figure.kind).As<StatFigure>())
        number->Show(figure.amount, figure.isGain, !figure.isGain || figure.kind == Boost);
}

Ref<Component> CardStatComponent::WidgetOf(CardFigure::Kind kind) const {
    using enum CardFigure::Kind;
    switch (kind) {
        case Rent:
            return rentComponent;
        case MaxRent:
            return propertyRentComponent;
        case Wealth:
            return wealthComponent;
        case Needs:
            return needsGroup;
        case Boost:
            return boostComponent;
        case RentBonus:
            return propertyRentBonusComponent;
        case FillTime:
            return productionTimeLevelComponent;
        case None:
            return nullptr;
    }
}

void CardStatComponent::Describe(Description& stats) {
    using Self = CardStatComponent;
    stats.Add<&Self::txtInfoComponentTitle, &Self::needsGroup, &Self::rentComponent,
              &Self::propertyRentComponent, &Self::wealthComponent, &Self::boostComponent,
              &Self::propertyRentBonusComponent, &Self::productionTimeLevelComponent,
              &Self::propertyUpgradeTokenComponent, &Self::railroadUtilityUpgradeTokenComponent,
              &Self::buildingUpgradeTokenComponent, &Self::imgBackground, &Self::buildingCardAlpha,
              &Self::propertyCardAlpha>();
}

}  // namespace Velmora
