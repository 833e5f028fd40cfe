#pragma once

#include "engine/text/text_node.h"

namespace Velmora {

struct CityPlan;

// A city's three scenes. What is the same in every city stands in the templates in "City/".
TextNode WriteGameplayScene(const CityPlan& plan);
TextNode WriteVisualScene(const CityPlan& plan);
TextNode WriteLightingScene(const CityPlan& plan);

}  // namespace Velmora
