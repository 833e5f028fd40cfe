/*
 * Tells whether a mini-game is switched on for city problems, by looking its id up in a
 * configuration asset. The Describe functions name the fields that make up the asset's entries.
 */
#include "features/citizens/problems/city_problem_game_configuration.h"

#include "core/ids/field_kinds.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void CityProblemConfiguration::Describe(Description& entry) {
    using Self = CityProblemConfiguration;
    entry.Add<&Self::minigameName, &Self::isEnabled>();
}

bool CityProblemGameConfiguration::IsCityProblemEnabled(const UniqueId& minigameId) {
    const auto loaded = Application::Current().Get<Assets>().Get<CityProblemGameConfiguration>(
        "Minigames/CityProblemsConfiguration");
    for (const CityProblemConfiguration& entry : loaded->configurations) {
        // The first match decides: if a game is listed twice, first off and then on, the answer is
        // false.
        if (minigameId.Is(entry.minigameName)) return entry.isEnabled;
    }
    return false;
}

void CityProblemGameConfiguration::Describe(Description& configuration) {
    configuration.Add<&CityProblemGameConfiguration::configurations>();
}

}  // namespace Velmora
