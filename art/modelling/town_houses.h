#pragma once

#include "engine/graphics/shapes/model_builder.h"

namespace Velmora {

class Random;

enum class Architecture { Seaside, Brick, Mansard };

// The houses around the player's lots. There are hundreds and no two alike, so they are plainer than the
// buildings of the game, and paler, which lets those stand out. Each stands on the builder's origin.
namespace TownHouses {

// Stands free in a garden.
void Detached(ModelBuilder& model, Architecture style, const Vector2& size, Random& random);
// Stands wall to wall with its neighbours, with a shop on the ground floor.
void Terraced(ModelBuilder& model, Architecture style, const Vector2& size, Random& random);

}  // namespace TownHouses

}  // namespace Velmora
