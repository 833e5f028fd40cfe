/*
 * Finds who hands over a mission: the citizen named by its peep story, else the host listed for
 * its city in the asset, else nobody, which DollOf turns into the doll "Host".
 */
#include "screens/missions/mission_givers.h"

#include "core/ids/field_kinds.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/missions/narrative_peep_story_module.h"

namespace Velmora {

void MissionGivers::CityHost::Describe(Description& host) {
    host.Add<&CityHost::city, &CityHost::citizen>();
}

void MissionGivers::Describe(Description& givers) {
    givers.Add<&MissionGivers::cityHosts>();
}

UniqueId MissionGivers::CitizenOf(const GameEntity& mission) {
    const auto* story = mission.GetModule<NarrativePeepStoryModule>();
    if (const MissionRewardPeepInfo* citizen = story ? story->TryGetMissionRewardPeepInfo() : nullptr)
        return UniqueId(citizen->characterId);
    const auto givers = Application::Current().Get<Assets>().Get<MissionGivers>("MissionGivers");
    // The first entry that matches the mission's content id wins.
    for (const CityHost& host : givers->cityHosts) {
        if (mission.ContentId().Is(host.city)) return host.citizen;
    }
    return {};
}

std::string MissionGivers::DollOf(const GameEntity& mission) {
    const UniqueId citizen = CitizenOf(mission);
    // MissionView puts "Dolls/" in front, so an empty id loads "Dolls/Host".
    return citizen.IsEmpty() ? "Host" : citizen.Name();
}

}  // namespace Velmora
