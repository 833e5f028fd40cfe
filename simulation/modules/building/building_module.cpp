/*
 * Looks up the numbers of a building, most of them by level. Join binds the building's own row and
 * the per-level lists it refers to, and Start fetches the card, whose level GetWealth needs.
 */
#include "simulation/modules/building/building_module.h"

#include "engine/maths/rounding.h"
#include "schema/database/base_population_per_level.h"
#include "schema/database/building_infos.h"
#include "schema/database/building_rating_upgrade_per_level.h"
#include "schema/database/instance_count_per_level.h"
#include "schema/rows/lookup.h"
#include "simulation/city/level.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

void BuildingModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(building);
    // These rows are found by ids stored in BuildingInfos, so buildings that name the same id can
    // share a list.
    identifier.JoinBy<BuildingInfos>(maxInstanceCountPerLevel, &BuildingInfos::MaxInstanceUniqueIdT);
    identifier.JoinBy<BuildingInfos>(ratingUpgradePerLevel, &BuildingInfos::WealthUniqueIdT);
    identifier.JoinBy<BuildingInfos>(basePopulationPerLevel, &BuildingInfos::PopulationUniqueIdT);
}

void BuildingModule::Start() {
    // If this leaves card null, GetWealth counts from level 0.
    card = Owner().GetModule<ILevel>();
}

int BuildingModule::MaxLevel() const {
    return building->maxLevel;
}

const std::string& BuildingModule::GetSubCategory() const {
    return building->BuildingSubCategoryId;
}

int BuildingModule::GetRating(int level) const {
    return Truncate<int>(AtLevel(ratingUpgradePerLevel->ratingList, level));
}

int BuildingModule::GetBasePopulation(int level) const {
    return static_cast<int>(AtLevel(basePopulationPerLevel->populationList, level));
}

int BuildingModule::GetBaseWealth() const {
    return building->baseWealth;
}

std::uint64_t BuildingModule::GetWealth(int offset) const {
    const std::int64_t level = (card ? card->Level() : 0) + offset;
    // The product is signed so that a negative offset can be caught. A base wealth of 100 at level
    // 3 gives 400 with an offset of 1; with -5 it would be -200, and 0 is returned instead of a
    // huge unsigned number.
    return std::max<std::int64_t>(building->baseWealth * level, 0);
}

}  // namespace Velmora
