#pragma once

#include <vector>

#include "core/ids/unique_id.h"

namespace Velmora {

class Description;

struct CityProblemConfiguration {
    UniqueId minigameName;
    bool isEnabled = false;

    static void Describe(Description& entry);
};

// The mini-games that may raise problems: the asset "Minigames/CityProblemsConfiguration".
struct CityProblemGameConfiguration {
    std::vector<CityProblemConfiguration> configurations;

    // False for a game that isn't listed.
    static bool IsCityProblemEnabled(const UniqueId& minigameId);

    static void Describe(Description& configuration);
};

}  // namespace Velmora
