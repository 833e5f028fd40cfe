/*
 * Picks the properties to offer in a room and prices them. ChooseProperties narrows the inventory
 * to unlocked, selectable cards, sorts them and runs a list of rules that look for unpurchased
 * ones, then fills up at random. CalculateProperties turns the choice into contents with prices.
 * The rules share one signature and return null when nothing fits, which passes the turn to the
 * next rule.
 */
#include "features/auction/merchandise_selection.h"

#include <algorithm>
#include <deque>

#include "engine/maths/random.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/auction/auction_price_modules.h"
#include "simulation/modules/auction/auction_settings_modules.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/property/property_module.h"
#include "world/properties/properties_comparer.h"

namespace Velmora::MerchandiseSelection {
namespace {

using Property = Properties::value_type;
using RuleAction = Property (*)(const Properties& candidates);

enum class Kind { Colour, RailroadOrUtility };

Kind KindOf(const GameEntity& property) {
    const auto type = property.Require<PropertyModule>().RetrieveNeighbourhoodType();
    const bool isRented = type == NeighbourhoodType::Railroad || type == NeighbourhoodType::Utility;
    // Whatever is neither railroad nor utility counts as Colour.
    return isRented ? Kind::RailroadOrUtility : Kind::Colour;
}

// Works on a copy, so a rule leaves the caller's candidates as they are.
Properties Unpurchased(Properties candidates, Kind kind) {
    std::erase_if(candidates, [kind](const Property& property) {
        return property->Require<CardModule>().Purchased() || KindOf(*property) != kind;
    });
    return candidates;
}

Property FindFirstProperty(const Properties& properties) {
    // Takes the first in the order of the list, hence the sort in ChooseProperties.
    return properties.empty() ? nullptr : properties.front();
}

Property FindRandomProperty(const Properties& properties) {
    if (properties.empty()) return nullptr;
    return properties[SharedRandom().Range(0, static_cast<int>(properties.size()))];
}

Property TryFindUnpurchasedProperty(const Properties& candidates) {
    return FindFirstProperty(Unpurchased(candidates, Kind::Colour));
}

Property TryFindUnpurchasedRailroadOrUtility(const Properties& candidates) {
    return FindFirstProperty(Unpurchased(candidates, Kind::RailroadOrUtility));
}

Property TryFindRandomUnpurchasedProperty(const Properties& candidates) {
    return FindRandomProperty(Unpurchased(candidates, Kind::Colour));
}

Property TryFindRandomUnpurchasedRailroadOrUtility(const Properties& candidates) {
    return FindRandomProperty(Unpurchased(candidates, Kind::RailroadOrUtility));
}

Properties ExtractUnlockedProperties(Properties properties) {
    std::erase_if(properties, [](const Property& property) {
        // Locked cards and cards at their top level are not offered.
        return !property->Require<UnlockabilityModule>().Satisfied() ||
               property->Require<CardModule>().HasReachedMaxLevel();
    });
    return properties;
}

void FilterSelectableProperties(Properties& candidates, int bracket) {
    std::erase_if(candidates, [bracket](const Property& property) {
        const auto& weights = property->Require<AuctionWeightsModule>();
        // A property without weights stays in, one with a weight below 1 for the bracket goes out.
        // The weight is a threshold here and doesn't affect the random draws.
        return weights.HasWeight() && weights.GetWeightByBracket(bracket) < 1;
    });
}

}  // namespace

Properties ChooseProperties(const Properties& inventory, const RoomContentParameterModule& roomContent,
                            int cityLevel, int wanted) {
    Properties candidates = ExtractUnlockedProperties(inventory);
    FilterSelectableProperties(candidates, roomContent.GetCityLevelBracketIndex(cityLevel));
    PropertiesComparer::Sort(candidates);

    // A rule is used up whether it finds something or not.
    std::deque<RuleAction> rules{TryFindUnpurchasedProperty, TryFindUnpurchasedRailroadOrUtility,
                                 TryFindRandomUnpurchasedProperty, TryFindRandomUnpurchasedRailroadOrUtility};
    Properties chosen;
    // Too few candidates give a shorter result, and a wanted of 0 or less an empty one.
    while (std::ssize(chosen) < wanted && !candidates.empty()) {
        Property property;
        // pop_front also runs after a rule that found something. If the first rule fails and the
        // second finds a property, the next place starts with the third.
        for (; !property && !rules.empty(); rules.pop_front()) property = rules.front()(candidates);
        // With the rules used up, purchased properties can come in as well. The loop condition
        // guarantees a candidate, so the result is not null.
        if (!property) property = FindRandomProperty(candidates);
        // Erasing keeps a property from being chosen twice. It has to come before the move, which
        // leaves the pointer empty.
        std::erase(candidates, property);
        chosen.push_back(std::move(property));
    }
    return chosen;
}

std::vector<AuctionContent> CalculateProperties(const Properties& chosen) {
    std::vector<AuctionContent> merchandises;
    for (const Property& property : chosen) {
        const auto& card = property->Require<CardModule>();
        const auto& price = property->Require<AuctionPriceModule>();
        // A purchased card at level 2 with 3 copies gives 6; an unpurchased one without copies
        // gives 1, its own level being ignored.
        const int level = card.CopiesCount() + (card.Purchased() ? card.Level() : 0) + 1;
        merchandises.push_back({.id = card.GetUniqueId(),
                                .quantity = 1,
                                .minimumPrice = price.CalculateMinimumPrice(1, level),
                                .contentPrice = price.CalculateContentPrice(1, level),
                                .buyoutPrice = price.CalculateBuyoutPrice(1, level)});
    }
    return merchandises;
}

}  // namespace Velmora::MerchandiseSelection
