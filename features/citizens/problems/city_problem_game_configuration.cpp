#include "features/citizens/problems/city_problem_game_configuration.h"

#include "core/ids/field_kinds.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void CityProblemConfiguration::Describe(Description& entry) {
    entry.Add("minigameName", &CityProblemConfiguration::minigameName);
    entry.Add("isEnabled", &CityProblemConfiguration::isEnabled);
}

bool CityProblemGameConfiguration::IsCityProblemEnabled(const UniqueId& minigameId) {
    const auto loaded = Application::Current().Get<Assets>().Get<CityProblemGameConfiguration>(
        "Minigames/CityProblemsConfiguration");
    for (const CityProblemConfiguration& entry : loaded->configurations) {
        if (entry.minigameName.Match(minigameId).MatchFully()) return entry.isEnabled;
    }
    return false;
}

void CityProblemGameConfiguration::Describe(Description& configuration) {
    configuration.Add("configurations", &CityProblemGameConfiguration::configurations);
}

}  // namespace Velmora
