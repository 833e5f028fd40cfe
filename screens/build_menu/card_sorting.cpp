/*
 * Puts cards in order for the menus. BuildingCardComparer turns a card's state into a number,
 * where the position of its group in the configured parameters sets the weight, and lower numbers
 * come first; names break ties. The selected property and the city, when set, influence whether a
 * card counts as buildable, moveable or neither. CardSorting has a simpler order for property
 * cards, based on two yes-or-no facts.
 */
#include "screens/build_menu/card_sorting.h"

#include "core/ids/consts_filter.h"
#include "engine/scene/field_kinds.h"
#include "messages/cards.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/free_spot.h"

namespace Velmora {

void CardSortingSettings::Describe(Description& settings) {
    settings.Add<&CardSortingSettings::sortingParameters>();
}

void BuildingCardComparer::SetSortingParameters(std::vector<SortingParameter> parameters,
                                                std::shared_ptr<const IInventory> inventory) {
    sortingParameters = std::move(parameters);
    cardInventory = std::move(inventory);
}

int BuildingCardComparer::Compare(const GameEntity& a, const GameEntity& b) const {
    const std::uint32_t first = GetCardPriorityValue(a), second = GetCardPriorityValue(b);
    if (first != second) return first < second ? -1 : 1;
    return CompareNames(LocalizationService::GetDynamicValue(a.Require<InfoModule>().Name()),
                        LocalizationService::GetDynamicValue(b.Require<InfoModule>().Name()));
}

std::uint32_t BuildingCardComparer::GetCardPriorityValue(const GameEntity& card) const {
    using enum SortingParameter;
    // Without parameters all cards tie, which leaves them in order of name.
    if (sortingParameters.empty()) return 0;
    const auto& unlockability = card.Require<UnlockabilityModule>();
    // The tests run from locked to upgradable and the first match decides, so a locked card is
    // never examined for copies or room.
    if (!unlockability.Satisfied()) return Priority(Locked, AwaitedCityLevel(unlockability));
    const auto& owned = card.Require<CardModule>();
    if (!owned.Purchased()) return Priority(FindMe);
    // A card with no room on the selected property drops to the NonUpgradable group. Without a
    // selection it keeps its own.
    const auto ifItFits = [&](SortingParameter group) {
        return Priority(
            !selectedBuildingProperty || HasRoomFor(*selectedBuildingProperty, card) ? group : NonUpgradable);
    };
    if (card.Require<BuildingModule>().BuildingInstanceCount() < 1)
        return owned.CopiesCount() >= MINIMAL_CARD_AMOUNT_TO_BUY ? ifItFits(Buildable) : 0;
    // StandsOn is false without a selected property, so with a city set, every card already built
    // then counts as moveable.
    if (worldCity && !CardSorting::StandsOn(*worldCity, card, selectedBuildingProperty))
        return ifItFits(Moveable);
    return Priority(card.Require<UpgradeModule>().HasEnoughCardsToUpgrade(owned) ? Upgradable
                                                                                 : NonUpgradable);
}

std::uint32_t BuildingCardComparer::Priority(SortingParameter group, std::uint32_t value) const {
    const auto found = std::ranges::find(sortingParameters, group);
    // Later groups get larger numbers: a value of 1 gives 4 at index 2 and 8 at index 3. For
    // locked cards the level is shifted, so at index 4 level 3 gives 48 and level 5 gives 80. The
    // remainder keeps the shift below 32, the width of the type, where shifting would be
    // undefined.
    return found == sortingParameters.end() ? value : value << (found - sortingParameters.begin()) % 32;
}

std::uint32_t BuildingCardComparer::AwaitedCityLevel(const UnlockabilityModule& unlockability) const {
    float level = unlockability.GetTargetValue<Tags::Reach>(ConstsFilter::CityLevel);
    // A card that waits for another card waits for that one's level.
    UniqueId goal;
    // Follows one step only: if the awaited card waits for yet another, its own level of 0 stands.
    // The contains test comes first because at throws for an unknown id.
    if (level == 0 && cardInventory && unlockability.TryGetFirstUnsatisfiedConditionGoal(goal) &&
        cardInventory->AllCards().contains(goal)) {
        const auto& awaited = cardInventory->AllCards().at(goal)->Require<UnlockabilityModule>();
        level = awaited.GetTargetValue<Tags::Reach>(ConstsFilter::CityLevel);
    }
    // Going through a signed integer keeps a negative level defined, which a direct cast from
    // float to unsigned would not be. Fractions are cut, so 7.9 becomes 7.
    return static_cast<std::uint32_t>(static_cast<std::int64_t>(level));
}

unsigned CardSorting::GetPropertyCardSortIndex(const UnlockabilityModule& unlockability,
                                               const CardModule& card) {
    // Being purchased weighs more than being unlocked: both give 3, purchased alone 2, unlocked
    // alone 1 and neither 0.
    return (unlockability.Satisfied() ? 1 : 0) | (card.Purchased() ? 2 : 0);
}

int CardSorting::SortPropertyCards(const GameEntity& a, const GameEntity& b) {
    const auto index = [](const GameEntity& card) {
        // Made signed before subtracting, since 1 - 3 in unsigned arithmetic would wrap to a huge
        // number.
        return static_cast<int>(
            GetPropertyCardSortIndex(card.Require<UnlockabilityModule>(), card.Require<CardModule>()));
    };
    // Higher indexes come first: for a with 3 and b with 1 the result is -2, which places a ahead.
    return index(b) - index(a);
}

bool CardSorting::StandsOn(const WorldCity& city, const GameEntity& card,
                           const Ref<WorldProperty>& property) {
    const auto building = city.TryGetBuilding(card);
    return building && property && building->PlacementWorldProperty() == property;
}

}  // namespace Velmora
