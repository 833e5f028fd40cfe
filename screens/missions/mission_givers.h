#pragma once

#include <string>
#include <vector>

#include "core/ids/unique_id.h"
#include "engine/scene/description.h"

namespace Velmora {

class GameEntity;

// Who speaks the missions: the asset "MissionGivers".
struct MissionGivers {
    struct CityHost {
        UniqueId city;
        UniqueId citizen;

        static void Describe(Description& host);
    };
    std::vector<CityHost> cityHosts;  // of the cities that have a host of their own

    // Who will hand over the reward, or else the city's host; empty for the game's own host.
    static UniqueId CitizenOf(const GameEntity& mission);
    // The name of the doll that shows the giver.
    static std::string DollOf(const GameEntity& mission);
    static void Describe(Description& givers);
};

}  // namespace Velmora
