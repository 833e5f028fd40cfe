/*
 * Decides whether a card the player owns could bring a lot a given amount of a need, by an
 * upgrade, a new building or a move from another lot. CanBring goes through the cards of one type
 * and lets Helps judge them, and Helps asks IsNeededThere before it counts on a building from
 * elsewhere.
 */
#include "features/citizens/wishes/helpful_cards.h"

#include "messages/cards.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/needs/need_module.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/free_spot.h"

namespace Velmora {

namespace {

// What one lot wants isn't taken from another: neither a shop without which a home there would have less, nor a home
// that the shops there serve.
bool IsNeededThere(const WorldBuildingInstance& building) {
    const auto& pools = building.Property()->LayerBelow()->GetNeedPools();
    return std::ranges::any_of(building.LayerBelow()->Needs(), [&](const SimulationNeed& need) {
        if (need.NeedData().usage == NeedUsage::Consume) return need.NeedCurrentValue() > 0;
        // A shop is needed if some home would fall short without it. A home that wants 10 and a
        // shop that gives 10 make 20: more than 10 provided, so the shop stays, but not more than
        // 20, so it may go.
        const auto pool = pools.find(need.GetUniqueId());
        return pool != pools.end() &&
               std::ranges::any_of(pool->second.NeedEntryResidences(), [&](const auto& home) {
                   return home.Need().NeedTotalMaxValue() + need.NeedTotalMaxValue() >
                          pool->second.NeedProvided();
               });
    });
}

}  // namespace

bool HelpfulCards::CanBring(float amount, const UniqueId& need, const UniqueId& lot,
                            GameEntityTypes type) const {
    const Ref<WorldProperty> plot = city ? city->FindProperty(lot) : nullptr;
    // False without a city, without cards or when the lot isn't found.
    return plot && cards && std::ranges::any_of(cards->CardPerTypes().at(type), [&](const auto& card) {
               return Helps(*card, amount, need, *plot);
           });
}

bool HelpfulCards::Helps(const GameEntity& card, float amount, const UniqueId& need,
                         const WorldProperty& lot) const {
    const auto& owned = card.Require<CardModule>();
    const NeedDependency* served = FindNeed(card, need);
    if (!served || owned.CopiesCount() < 1 || !card.Require<UnlockabilityModule>().Satisfied()) return false;

    const Ref<WorldBuildingInstance> building = city->TryGetBuilding(card);
    // On the same lot only the gain of the next level counts: going from 10 to 15 brings 5, which
    // is enough for 5 but not for 6.
    if (building && &*building->Property() == &lot)
        return card.Require<UpgradeModule>().HasEnoughCardsToUpgrade(owned) &&
               static_cast<float>(GainForNextLevel(*served->data, owned.Level())) >= amount;
    if (building && (!building->Property()->IsPropertyOwned() ||  // it comes with that lot
                     IsNeededThere(*building)))
        return false;
    return static_cast<float>(ValueForLevel(*served->data, owned.Level())) >= amount && HasRoomFor(lot, card);
}

}  // namespace Velmora
