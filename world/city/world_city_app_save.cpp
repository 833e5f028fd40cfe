/*
 * Turns the buildings and waiting rent of a city's plots into save records and puts them back on
 * loading. RetrieveBuildingIds names the buildings whose entities are needed; LoadTo then takes
 * the entities and sets up each plot, or places the default buildings if the record holds no plot.
 * What has no plot or no card today is collected in a second record, which the other AddToSave
 * merges into a save once the city's plots are in it.
 */
#include "world/city/world_city_app_save.h"

#include <algorithm>

#include "core/log/debug_tools.h"
#include "core/time/time_service.h"
#include "data/save/utc_time.h"
#include "engine/base/guard.h"
#include "messages/rewards.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/building/footprint_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/player/wallet.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

using Entities = std::span<const GameEntityPtr>;

bool HasRoom(const WorldProperty& plot, const GameEntity& entity, const Vector3Int& anchor, int rotation) {
    constexpr int FarBeyondAnyPlot = 1 << 20;
    // Tested before FootprintCell calculates with them: an anchor near the limits of int would
    // overflow when an offset is added. An x of 2,000,000 is clamped to 1,048,576, no longer
    // equals the anchor and is refused.
    if (rotation < 0 || rotation >= BuildingPlacementHandle::MAX_ROTATION_ANGLE ||
        rotation % BuildingPlacementHandle::ROTATION_STEP != 0 ||
        anchor != glm::clamp(anchor, -FarBeyondAnyPlot, FarBeyondAnyPlot)) {
        return false;
    }
    return std::ranges::all_of(entity.Require<FootprintModule>().Footprint(), [&](const Vector2Int& offset) {
        return plot.IsFree(FootprintCell(anchor, offset, rotation));
    });
}

// Returns whether the tables have the whole card today. One that is broken costs only itself.
bool Place(WorldProperty& plot, const UniqueId& id, Entities entities, const Vector3Int& cell, int rotation) {
    const auto leaveOut = [&](std::string_view reason) {
        DebugTools::LogError("The building '{0}' on {1} is left out: {2}", id, plot.GetUniqueId(), reason);
    };
    const auto entity = std::ranges::find(entities, id, &GameEntity::ContentId);
    const auto* module = entity == entities.end() ? nullptr : (*entity)->GetModule<BuildingModule>();
    auto* card = module ? (*entity)->GetModule<CardModule>() : nullptr;
    if (!card) {
        leaveOut("there is no such card");
        return false;
    }
    // The early returns inside the lambda end it normally, so a duplicate or a building without
    // room still counts as known to the tables: the caller doesn't add it to the absent record.
    return Guard(
        "placing a building",
        [&] {
            if (!module->CanBuildMoreInstances()) return leaveOut("it stands in the city already");
            if (!HasRoom(plot, **entity, cell, rotation)) {
                // The player finds it in the build menu, also when it came with the lot and is no card yet.
                if (!card->Purchased())
                    Bus().Send(RewardContainerOf<StoreAvailableRewardDirect>(id, {{id, 1}}));
                return leaveOut("there is no room for it");
            }

            card->Interact();  // what stands there is nothing new
            // The copy is made after the checks, so a refused building leaves nothing in the
            // scene. SetupFor has to precede RegisterBuilding, which reads the building's entity,
            // footprint and tile count.
            WorldBuildingInstance& building = plot.GetBuildingInstance();
            building.SetupFor(*entity);
            plot.RegisterBuilding(&building, cell, rotation);
            building.SetPosition(cell, rotation);
            building.JumpToPosition();
            building.StartPlaced();
            building.BroadcastRegistered();
        },
        id.RawValue());
}

// Y in the record is the cell's z, and the height isn't kept: cell (3, 0, 5) is stored as X 3, Y
// 5. The id is entered in the save passed in, so that has to be the one that gets the record.
BuildingSaveContent Store(AppSave& save, const UniqueId& id, const Vector3Int& cell, int rotation) {
    BuildingSaveContent building;
    building.uniqueId = save.SaveUniqueId(id);
    building.X = cell.x;
    building.Y = cell.z;
    building.rotation = rotation;
    return building;
}

void PlaceDefaultBuildings(WorldCity& city, Entities entities, WorldCityAppSave& absent) {
    Ref<WorldProperty> current;
    for (const auto& [buildingId, propertyId, cellPosRot] : city.DefaultBuildings()) {
        const Ref<WorldProperty> plot = city.FindProperty(propertyId);
        if (!plot) {
            DebugTools::LogError("The building '{0}' is left out: there is no plot '{1}'", buildingId,
                                 propertyId);
            continue;
        }
        // Neighbouring entries on one plot share a batch, closed when the plot changes and after
        // the loop. Starting it again for the same plot does nothing.
        if (current && current != plot) current->StopRegisteringBuildings();
        current = plot;
        plot->StartRegisteringBuildings();
        const Vector3Int cell{cellPosRot.x, 0, cellPosRot.y};
        if (Place(*plot, buildingId, entities, cell, cellPosRot.z)) continue;
        // Each missing building gets its own record, so a plot can occur here twice; the merge in
        // AddToSave joins them, since the second finds the first already there.
        PropertySaveContent& left = absent.data.propertyDatas.emplace_back();
        left.uniqueId = absent.SaveUniqueId(propertyId);
        left.buildingDatas.push_back(Store(absent, buildingId, cell, cellPosRot.z));
    }
    if (current) current->StopRegisteringBuildings();
}

void LoadPlot(WorldProperty& plot, const PropertySaveContent& saved, Entities entities,
              std::vector<BuildingSaveContent>& absent) {
    plot.StartRegisteringBuildings();
    for (const BuildingSaveContent& building : saved.buildingDatas) {
        const UniqueId id = AppSave::RetrieveUniqueId(building.uniqueId);
        if (!Place(plot, id, entities, {building.X, 0, building.Y}, building.rotation))
            absent.push_back(building);
    }
    plot.StopRegisteringBuildings();

    SimulationProperty& simulation = *plot.LayerBelow();
    WalletExtensions::TransferTo(saved.wallet, simulation.Wallet());
    // Set after the transfer, so that whatever filling the wallet does to the timestamp, the saved
    // time is the one that stays.
    simulation.SetLastWalletChangeTimestamp(
        ReadUtc(saved.lastTimestampWalletChanged, saved.utcOffset, TimeService::UtcNowTime()));
    simulation.CalculateNeedDistribution();
}

}  // namespace

void WorldCityAppSave::AddToSave(const WorldProperty& plot,
                                 const std::optional<WorldCity::LiftedBuilding>& lifted) {
    PropertySaveContent content;
    const auto add = [&](const UniqueId& id, const Vector3Int& cell, int rotation) {
        content.buildingDatas.push_back(Store(*this, id, cell, rotation));
    };
    for (const Ref<WorldBuildingInstance>& building : plot.Buildings())
        add(building->GetUniqueId(), building->CellPos(), building->PlacementHandle().RotationState());
    if (lifted && lifted->propertyId == plot.GetUniqueId())
        add(lifted->buildingId, lifted->cell, lifted->rotation);

    // The rent of a plot whose last building has gone is still the player's.
    const SimulationProperty& simulation = *plot.LayerBelow();
    WalletExtensions::TransferFrom(content.wallet, simulation.Wallet());
    const bool hasRent = content.wallet && !content.wallet->walletContent.empty();
    // Leaves before the plot's id is entered, so a plot with nothing to keep adds neither a record
    // nor an id.
    if (content.buildingDatas.empty() && !hasRent) return;

    content.uniqueId = SaveUniqueId(plot.GetUniqueId());
    content.lastTimestampWalletChanged = StoreUtc(simulation.LastWalletChangeTimestamp());
    content.utcOffset = CurrentUtcOffset();
    data.propertyDatas.push_back(std::move(content));
}

// Has to choose between record and defaults just as LoadTo does, or the entities wouldn't match
// the buildings to place. Ids are appended, and repeated ones stay repeated.
void WorldCityAppSave::RetrieveBuildingIds(const WorldCity& city, std::vector<UniqueId>& ids) const {
    if (data.propertyDatas.empty()) {
        for (const auto& building : city.DefaultBuildings()) ids.push_back(building.buildingId);
    }
    for (const PropertySaveContent& plot : data.propertyDatas) {
        for (const BuildingSaveContent& building : plot.buildingDatas) {
            if (const UniqueId id = RetrieveUniqueId(building.uniqueId); !id.IsEmpty()) ids.push_back(id);
        }
    }
}

std::shared_ptr<const WorldCityAppSave> WorldCityAppSave::LoadTo(WorldCity& city, Entities entities) const {
    const auto absent = std::make_shared<WorldCityAppSave>(Owner());
    if (data.propertyDatas.empty()) PlaceDefaultBuildings(city, entities, *absent);
    for (const PropertySaveContent& saved : data.propertyDatas) {
        const UniqueId id = RetrieveUniqueId(saved.uniqueId);
        if (const Ref<WorldProperty> plot = city.FindProperty(id)) {
            // Takes the id and the missing buildings but no rent: LoadPlot hands that to the plot,
            // and a copy here could be saved again after the player has collected it.
            PropertySaveContent left;
            left.uniqueId = saved.uniqueId;
            Guard("loading a plot", [&] { LoadPlot(*plot, saved, entities, left.buildingDatas); });
            if (!left.buildingDatas.empty()) absent->data.propertyDatas.push_back(std::move(left));
        } else {
            DebugTools::LogError("The saved plot '{0}' is left out: {1} has no such plot", id, Owner());
            absent->data.propertyDatas.push_back(saved);
        }
    }
    return absent;
}

// Call this after the city's plots have been added: the other overload appends without looking, so
// a plot added later would have two records. Where a record exists, its wallet and timestamps stay
// and the buildings are appended.
void WorldCityAppSave::AddToSave(const WorldCityAppSave& absent) {
    for (const auto& [hash, id] : absent.SaveGlossary()) SaveUniqueId(id);
    for (const PropertySaveContent& left : absent.data.propertyDatas) {
        const auto plot =
            std::ranges::find(data.propertyDatas, left.uniqueId, &PropertySaveContent::uniqueId);
        if (plot == data.propertyDatas.end())
            data.propertyDatas.push_back(left);
        else
            plot->buildingDatas.insert(plot->buildingDatas.end(), left.buildingDatas.begin(),
                                       left.buildingDatas.end());
    }
}

}  // namespace Velmora
