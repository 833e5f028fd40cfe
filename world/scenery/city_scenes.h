#pragma once

#include <string>

namespace Velmora {

struct CityPlan;

// The texts of a city's three scenes. What is the same in every city stands in the templates in "City/".
std::string WriteGameplayScene(const CityPlan& plan);
std::string WriteVisualScene(const CityPlan& plan);
std::string WriteLightingScene(const CityPlan& plan);

}  // namespace Velmora
