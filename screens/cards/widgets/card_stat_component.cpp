/*
 * Fills the stat area of a card from a CardLook. Show switches the area, its background, the
 * upgrade tokens and the copies text, then hands the figure to ShowFigure, which turns on the one
 * widget for its kind and fills it. Each call sets these parts anew, so one component can show one
 * look after another.
 */
#include "screens/cards/widgets/card_stat_component.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void CardStatComponent::Show(const CardLook& look) {
    using enum CardLook::Body;
    using enum CardFeature;
    // A title alone is enough to count as a figure, even where the kind is None.
    const bool hasFigure = look.figure.kind != CardFigure::Kind::None || !look.figure.titleKey.empty();
    // The three calls name different bodies, so at most one passes true to Has, and only when
    // LevelUpgrade holds for the look.
    const auto showToken = [&](SceneObject& token, CardFeature feature, CardLook::Body body) {
        token.SetActive(look.Has(feature, look.body == body && look.Has(LevelUpgrade, look.IsToken())));
    };
    Object().SetActive(look.Has(Stats, look.IsToken() || hasFigure));
    imgBackground->Object().SetActive(look.Has(StatBackground, !look.IsToken()));
    // An opacity given by the look wins over the two defaults for properties and buildings.
    imgBackground->SetOpacity(
        look.statOpacity.value_or(look.IsProperty() ? propertyCardAlpha : buildingCardAlpha));
    showToken(*buildingUpgradeTokenComponent, BuildingToken, Building);
    buildingUpgrade->SetActive(look.BringsUpgrade());
    buildingCopies->Object().SetActive(!look.BringsUpgrade());
    if (!look.BringsUpgrade()) buildingCopies->LocalizeKeyWithParameters(look.copiesKey, look.copies);
    showToken(*propertyUpgradeTokenComponent, PropertyToken, Lot);
    showToken(*railroadUtilityUpgradeTokenComponent, RailroadUtilityToken, Service);
    // Has to come after the building token is switched, since it reads that state back. The empty
    // figure turns off the figure widgets and the title.
    ShowFigure(buildingUpgradeTokenComponent->IsActiveSelf() ? CardFigure{}
                                                             : look.figure);  // there it has no room
}

void CardStatComponent::SetTitle(const std::string& key) {
    // An empty key only hides the title and leaves its old text in place.
    txtInfoComponentTitle->SetEnabled(!key.empty());
    if (!key.empty()) txtInfoComponentTitle->LocalizeKey(key);
}

void CardStatComponent::ShowFigure(const CardFigure& figure) {
    using enum CardFigure::Kind;
    // None is not in the list, so it turns all of these widgets off. A new kind needs an entry
    // both here and in WidgetOf, or its widget would stay on after the figure changes.
    for (const auto kind : {Rent, MaxRent, Wealth, Needs, Boost, RentBonus, FillTime})
        WidgetOf(kind)->Object().SetActive(kind == figure.kind);

    if (figure.kind == FillTime) {
        figure.isGain ? ShowProductionTimeDifferenceComponent(figure.minutes)
                      : ShowProductionTimeComponent(figure.minutes);
    } else if (figure.kind == Needs) {
        figure.isGain ? needsGroup->SetNeedsUpgrade(figure.needs, figure.level)
                      : needsGroup->SetNeeds(figure.needs, figure.level);
    } else if (const Ref<StatFigure> number = WidgetOf(figure.kind).As<StatFigure>()) {
        figure.isGain ? number->ShowUpgrade(figure.amount) : number->ShowAmount(figure.amount);
        // A gain hides the icon, except for Boost: a Rent gain has none, while a plain Rent and
        // any Boost keep theirs.
        figure.isGain&& figure.kind != Boost ? number->HideIcon() : number->ShowIcon();
    }
    // Comes last, so the figure's own title replaces the default one that the production time
    // methods set on their way.
    SetTitle(figure.titleKey);
}

// Sets the default title for fill time, which stays only when the call doesn't come through
// ShowFigure.
void CardStatComponent::ShowProductionTimeLevelComponent() {
    SetTitle(CardFigure::TitleOf(CardFigure::Kind::FillTime));
    productionTimeLevelComponent->Object().SetActive(true);
}

void CardStatComponent::ShowProductionTimeComponent(float minutes) {
    ShowProductionTimeLevelComponent();
    productionTimeLevelComponent->SetProductionTime(minutes);
}

void CardStatComponent::ShowProductionTimeDifferenceComponent(float minutes) {
    ShowProductionTimeLevelComponent();
    productionTimeLevelComponent->SetProductionTimeDifference(minutes);
}

// Returns the common base, as the widgets differ in type; ShowFigure casts to StatFigure for those
// that show a plain number. None gives null, so check the result before using it.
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
              &Self::buildingUpgradeTokenComponent, &Self::buildingUpgrade, &Self::buildingCopies,
              &Self::imgBackground, &Self::buildingCardAlpha, &Self::propertyCardAlpha>();
}

}  // namespace Velmora
