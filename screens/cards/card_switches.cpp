/*
 * Changes single parts of the kept look and then calls Draw(), which a derived class supplies.
 * Forced features go into a map that overrules the state, while the other setters write the look's
 * own fields. The figure is one shared slot, so its setters replace parts of whatever stood there
 * before. Fields that belong together are written before the one Draw() call, so that no
 * half-changed card is drawn.
 */
#include "screens/cards/card_switches.h"

#include "core/ids/consts_filter.h"

namespace Velmora {

void CardSwitches::Force(CardFeature feature, bool isShown) {
    look.forced[feature] = isShown;
    Draw();
}

void CardSwitches::Force(CardFeature feature, OptionToggle option) {
    if (option != OptionToggle::Auto) return Force(feature, option == OptionToggle::ON);
    // Auto removes the entry instead of storing a value, so that CardLook::Has() falls back to
    // what is usual.
    look.forced.erase(feature);
    Draw();
}

void CardSwitches::SetVisualState(CardVisualState state) {
    if (look.state == state) return;
    // The medal follows the state, so a colour set by SetCardLevelBanner before a change of state
    // is lost.
    look.state = look.medal = state;
    if (state == CardVisualState::LockedLandmark) look.isNew = look.showsLocator = false;
    Draw();
}

void CardSwitches::SetLockedCardDescriptionText(const std::string& key, int cityLevelRequirement) {
    // The whole reason is replaced, which also clears its mission. Otherwise Items() would name
    // the mission and not this level.
    look.lockReason = {key, cityLevelRequirement};
    Draw();
}

bool CardSwitches::SetCardId(const UniqueId& id) {
    if (look.id == id) return false;
    look.id = id;
    ApplyCardType(id);
    return true;
}

void CardSwitches::ApplyCardType(const UniqueId& type) {
    const auto arrange = [this](CardLook::Body body, Kind kind) {
        look.body = body;
        look.figure.kind = kind;
        look.figure.titleKey = CardFigure::TitleOf(kind);
    };
    // The first match wins, so services are tested before Property: a type that matches both
    // becomes a Service, not a Lot. A type without a match keeps its body and figure.
    if (type.Is(Tags::Residential))
        arrange(CardLook::Body::Building, Kind::Wealth);
    else if (type.Is(Tags::Decoration))
        arrange(CardLook::Body::Building, Kind::Boost);
    else if (type.Is(Tags::Business))
        arrange(CardLook::Body::Building, Kind::Needs);
    else if (ConstsFilter::IsUtilityOrRailroad(type))
        arrange(CardLook::Body::Service, Kind::RentBonus);
    else if (type.Is(Tags::Property))
        arrange(CardLook::Body::Lot, Kind::FillTime);
    Draw();
}

void CardSwitches::SetCardVisualMode(VisualMode mode) {
    if (mode == VisualMode::Building) look.body = CardLook::Body::Building;
    // A Service is a property already and mustn't be turned into a Lot.
    if (mode == VisualMode::Property && !look.IsProperty()) look.body = CardLook::Body::Lot;
    Force(CardFeature::Visual, mode == VisualMode::None ? OptionToggle::OFF : OptionToggle::Auto);
}

void CardSwitches::SetColors(const UniqueId& id) {
    if (!id.IsEmpty()) Change(look.colors, id);
}

bool CardSwitches::IsBannerAllowedOn() const {
    // False only if both features are forced off; a feature without an entry doesn't count as off.
    return !IsOff(CardFeature::LevelUpgrade) || !IsOff(CardFeature::Level);
}

bool CardSwitches::IsBannerAllowedOff() const {
    return !IsOn(CardFeature::LevelUpgrade) || !IsOn(CardFeature::Level);
}

void CardSwitches::SetBackgroundOpacity(float opacity) {
    look.statOpacity = opacity;
    // This also draws, so the opacity has to be set first.
    ShowCardStatComponentBackground();
}

void CardSwitches::ShowFigure(CardFigure figure) {
    look.figure = std::move(figure);
    Draw();
}

void CardSwitches::ShowAmount(Kind kind, std::string amount) {
    look.figure.kind = kind;
    look.figure.amount = std::move(amount);
    // The title stays as it was, unlike in ShowGain.
    look.figure.isGain = false;
    Draw();
}

void CardSwitches::ShowGain(Kind kind, std::string amount) {
    look.figure.titleKey = CardFigure::TitleOf(kind, true);
    look.figure.kind = kind;
    look.figure.amount = std::move(amount);
    look.figure.isGain = true;
    Draw();
}

void CardSwitches::ShowTime(float minutes, bool isGain) {
    look.figure.titleKey = CardFigure::TitleOf(Kind::FillTime, isGain);
    look.figure.kind = Kind::FillTime;
    look.figure.minutes = minutes;
    look.figure.isGain = isGain;
    Draw();
}

void CardSwitches::SetNeeds(std::vector<NeedDependency> needs, int level) {
    look.figure.needs = std::move(needs);
    look.figure.level = level;
    look.figure.isGain = false;
    Draw();
}

void CardSwitches::SetNeedsUpgrade(std::vector<NeedDependency> needs, int level) {
    look.figure.titleKey = CardFigure::TitleOf(Kind::Needs, true);
    look.figure.needs = std::move(needs);
    look.figure.level = level;
    look.figure.isGain = true;
    Draw();
}

void CardSwitches::SwapWealthForNeed() {
    look.figure.titleKey = "CARDSTAT_NEEDS";
    look.figure.kind = Kind::Needs;
    Draw();
}

void CardSwitches::SwapNeedForWealth() {
    // The amount isn't touched, so a wealth shown before the swap to needs comes back with its
    // number.
    look.figure.titleKey = CardFigure::TitleOf(Kind::Wealth);
    look.figure.kind = Kind::Wealth;
    Draw();
}

void CardSwitches::Hide(Kind kind) {
    // Hiding a kind that isn't shown must not remove the figure that has taken its place.
    if (look.figure.kind == kind) Change(look.figure.kind, Kind::None);
}

void CardSwitches::HideGain(Kind kind) {
    if (look.figure.isGain) Hide(kind);
}

void CardSwitches::BecomeToken(CardLook::Body body) {
    look.body = body;
    look.state = look.medal = CardVisualState::UpgradeToken;
    Draw();
}

}  // namespace Velmora
