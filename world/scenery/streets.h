#pragma once

#include <memory>
#include <vector>

#include "engine/maths/shapes.h"

namespace Velmora {

class Mesh;
class ModelBuilder;
struct CityPlan;

// All that lies flat on the land: streets with their markings, pavements, lawns, rails, bridges and fields.
std::shared_ptr<Mesh> MakeStreetMesh(const CityPlan& plan, int detail);

// The middles of equal stretches of about a step.
std::vector<float> Spread(float from, float to, float step);
// A plate with round corners. It has sides only when the bottom lies below the top.
void AddSlab(ModelBuilder& model, const Rect& area, float radius, float top, float thickness = 0);

}  // namespace Velmora
