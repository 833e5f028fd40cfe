#pragma once

#include <memory>

namespace Velmora {

class Mesh;
struct CityPlan;

// Both reach much further than the camera sees.
std::shared_ptr<Mesh> MakeLandMesh(const CityPlan& plan);   // meadows and banks
std::shared_ptr<Mesh> MakeWaterMesh(const CityPlan& plan);  // for the shader "Water"

}  // namespace Velmora
