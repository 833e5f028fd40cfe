#pragma once

#include <memory>
#include <string>
#include <vector>

#include "world/scenery/city_plan.h"

namespace Velmora {

class Mesh;

// A model or a prop at its place.
struct PlacedThing {
    std::string name;
    Vector3 position;
    float turn = 0;
    float scale = 1;
    float reach = 0;  // somebody who walks: so far to both sides
};

// All that stands in a city by itself. A plan always gives the same.
struct Dressing {
    std::vector<std::shared_ptr<Mesh>> districts;  // houses and rare models, merged by where they stand
    std::vector<PlacedThing> copies;               // of the models that there are many of
    std::vector<PlacedThing> citizens;             // they have habits in place of a model
};
Dressing DressCity(const CityPlan& plan, int detail);  // as for MakeModel

// What lives: the props that the text places, and those along the pavement of a lot.
std::vector<PlacedThing> CityProps(const CityPlan& plan);
std::vector<PlacedThing> LotProps(const CityPlan& plan, const CityPlan::Lot& lot);

}  // namespace Velmora
