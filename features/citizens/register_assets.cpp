/*
 * Registers the feature's two kinds of settings records, both read from files that end in
 * .settings.yaml.
 */
#include "engine/assets/records.h"
#include "features/citizens/needs/need_distribution_settings.h"
#include "features/citizens/problems/city_problem_game_configuration.h"

namespace Velmora {

void RegisterFeaturesCitizensAssets(Assets& assets) {
    AddRecordKind<CityProblemGameConfiguration>(assets, ".settings.yaml");
    AddRecordKind<NeedDistributionSettings>(assets, ".settings.yaml");
}

}  // namespace Velmora
