#include "world/placement/use_on_lot.h"

#include <algorithm>

#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/needs/need_module.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

constexpr float UseForLaterHomes = 0.5f;

// What the lot's shops supply of one need, and the homes that want it.
const SimulationPropertyNeed* FindPool(const SimulationProperty& lot, const UniqueId& need) {
    const auto pool = lot.GetNeedPools().find(need);
    return pool == lot.GetNeedPools().end() ? nullptr : &pool->second;
}

bool IsWanted(const SimulationPropertyNeed& pool) {
    return std::ranges::any_of(pool.NeedEntryResidences(), [&](const auto& home) {
        return home.Need().NeedTotalMaxValue() > pool.NeedProvided();
    });
}

float UseOfPark(const SimulationProperty& lot) {
    bool hasShop = false;
    for (const auto& [id, pool] : lot.GetNeedPools()) {
        if (pool.NeedProvided() == 0) continue;
        if (IsWanted(pool)) return 1;
        hasShop = true;
    }
    return hasShop ? UseForLaterHomes : 0;
}

float UseOfShop(const std::vector<NeedDependency>& needs, const SimulationProperty& lot) {
    const bool isWanted = std::ranges::any_of(needs, [&](const NeedDependency& need) {
        const auto* pool = FindPool(lot, need.data->NeedUniqueIdT());
        return pool && IsWanted(*pool);
    });
    if (isWanted) return 1;
    const bool hasHomes = std::ranges::any_of(lot.Buildings(), [](const auto& building) {
        return building->BuildingNeedUsage() == NeedUsage::Consume;
    });
    return hasHomes ? UseForLaterHomes : 0;
}

// The share of what it needs that the shops there supply.
float UseOfHome(const std::vector<NeedDependency>& needs, int level, const SimulationProperty& lot) {
    float wanted = 0, supplied = 0;
    for (const NeedDependency& need : needs) {
        const auto value = static_cast<float>(ValueForLevel(*need.data, level));
        wanted += value;
        if (const auto* pool = FindPool(lot, need.data->NeedUniqueIdT()))
            supplied += std::min(value, static_cast<float>(pool->NeedProvided()));
    }
    return wanted > 0 ? supplied / wanted : 1;
}

}  // namespace

float UseOnLot(const GameEntity& card, const WorldProperty& lot) {
    const Ref<SimulationProperty> simulated = lot.LayerBelow();
    if (!simulated) return 1;
    if (card.Type() == GameEntityTypes::Decoration) return UseOfPark(*simulated);
    const auto* module = card.GetModule<INeedDependent>();
    if (!module) return 1;
    const auto& needs = module->GetNeedDependencies();
    if (card.Type() == GameEntityTypes::Business) return UseOfShop(needs, *simulated);
    return UseOfHome(needs, card.Require<CardModule>().Level(), *simulated);
}

}  // namespace Velmora
