#pragma once

#include <span>

#include "data/save/protocol_app_save.h"
#include "schema/save/city_simulation/city_save.h"
#include "world/city/world_city.h"

namespace Velmora {

// The buildings of one city, and the rent that waits on its plots. A record without any plot is a new city's.
class WorldCityAppSave : public OwnedAppSave<CitySave> {
public:
    using OwnedAppSave::OwnedAppSave;

    void AddToSave(const WorldProperty& plot, const std::optional<WorldCity::LiftedBuilding>& lifted);

    void RetrieveBuildingIds(const WorldCity& city, std::vector<UniqueId>& ids) const;
    // A building that has no card or no room is logged and left out. Returns the plots and buildings that neither the
    // city nor the tables have today: each save is to keep them, since the next tables may bring them back.
    std::shared_ptr<const WorldCityAppSave> LoadTo(
        WorldCity& city, std::span<const std::shared_ptr<GameEntity>> entities) const;
    void AddToSave(const WorldCityAppSave& absent);
};

}  // namespace Velmora
