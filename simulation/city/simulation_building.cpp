/*
 * Works out what a single building contributes: its needs, its decoration bonus and its rent. Init
 * looks up the entity's modules once and keeps pointers to them, and the type of the entity
 * decides how the needs are used. The rebuild then runs in steps, since the rent depends on how
 * full the needs are. Most results fall back to nothing while the building is locked.
 */
#include "simulation/city/simulation_building.h"

#include <algorithm>

#include "core/actions/game_action_cache.h"
#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/building/landmark_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/needs/production_modules.h"

namespace Velmora {

namespace {

NeedUsage UsageOf(const GameEntity& entity) {
    switch (entity.Type()) {
        case GameEntityTypes::Business:
            return NeedUsage::Provide;
        case GameEntityTypes::Residential:
            return NeedUsage::Consume;
        case GameEntityTypes::Decoration:
            return NeedUsage::Bonus;
        default:
            DebugTools::LogError("Entity '{0}' With type '{1}' is does not have need usage.",
                                 entity.ContentId(), entity.Type());
            return NeedUsage::None;
    }
}

}  // namespace

// The entity must not be null. Calling this again with the same entity keeps the needs and updates
// them in place, while another entity starts with an empty list. The card module is required; the
// other modules may be absent and are tested before use.
void SimulationBuilding::Init(GameEntityPtr cardEntity, int tilesCount) {
    if (cardEntity != entity) needs.clear();
    entity = std::move(cardEntity);
    uniqueId = entity->ContentId();
    tilesOccupied = tilesCount;
    needUsage = UsageOf(*entity);
    cardModule = &entity->Require<CardModule>();
    unlockModule = entity->GetModule<UnlockabilityModule>();
    needDependentModule = entity->GetModule<INeedDependent>();
    profitModule = entity->GetModule<ResidentialProfitModule>();
    boostModule = entity->GetModule<ProductionBoostModule>();
    RebuildNeeds();
}

bool SimulationBuilding::IsUnlocked() const {
    return unlockModule && unlockModule->Satisfied();
}

bool SimulationBuilding::IsLandmark() const {
    const LandmarkModule* landmark = entity ? entity->GetModule<LandmarkModule>() : nullptr;
    return landmark && landmark->IsValid();
}

// Weighs the needs by size instead of averaging their percentages. Needs at 6 of 10 and 3 of 20
// give 9 / 30 = 0.3. Without needs the result is 0, although AreNeedsFulfilled is then true.
float SimulationBuilding::GetNeedsFilledPercentage() const {
    float current = 0;
    float max = 0;
    for (const SimulationNeed& need : needs) {
        current += static_cast<float>(need.NeedCurrentValue());
        max += static_cast<float>(need.NeedTotalMaxValue());
    }
    return max > 0 ? current / max : 0;
}

std::uint32_t SimulationBuilding::TotalNeedFulfilled() const {
    std::uint32_t total = 0;
    for (const SimulationNeed& need : needs) total += need.NeedCurrentValue();
    return total;
}

bool SimulationBuilding::AreNeedsFulfilled() const {
    return std::ranges::all_of(needs, &SimulationNeed::IsFilled);
}

std::uint32_t SimulationBuilding::GetDecorationBonus() const {
    return boostModule && IsUnlocked() ? ValueForLevel(boostModule->Data(), cardModule->Level()) : 0;
}

// Needs are matched by name and updated in place, so a level change does not replace them. Adding
// one may move the vector's storage, so references to needs must not be kept across this call.
void SimulationBuilding::RebuildNeeds() {
    if (!needDependentModule || !IsUnlocked()) return;
    for (const NeedDependency& dependency : needDependentModule->GetNeedDependencies()) {
        const std::uint32_t value = ValueForLevel(*dependency.data, cardModule->Level());
        const auto known = std::ranges::find(needs, dependency.info->name, &SimulationNeed::Name);
        if (known != needs.end()) {
            known->UpdateValues(value);
        } else {
            needs.emplace_back(dependency, value);
        }
    }
}

// Runs after RebuildNeeds, because a need added later would miss the bonus. The amount is
// remembered for any building but strengthens only those that provide.
void SimulationBuilding::ApplyDecorationBonus(std::uint32_t bonus) {
    appliedDecorationBonus = bonus;
    if (needUsage != NeedUsage::Provide) return;
    for (SimulationNeed& need : needs) need.ApplyDecorationBonus(bonus);
}

void SimulationBuilding::RebuildCurrencyProduction() {
    if (!profitModule) return;
    if (!IsUnlocked()) {
        rentPerHour = baseRentPerHour = 0;
        return;
    }
    baseRentPerHour = profitModule->GetMinProductionForLevel(cardModule->Level());
    rentPerHour = profitModule->GetRent(cardModule->Level(), GetNeedsFilledPercentage());
    // The reported rent starts at -1, so even a first rent of 0 is sent. Without a property the
    // exchange is not reached, and the rent stays unreported until a later rebuild.
    if (!property || std::exchange(reportedRentPerHour, rentPerHour) == rentPerHour) return;
    property->MessageCache().Cache<Tags::Reach, Tags::HourlyCurrencyProduction>(Bus(), {uniqueId},
                                                                                rentPerHour);
}

}  // namespace Velmora
