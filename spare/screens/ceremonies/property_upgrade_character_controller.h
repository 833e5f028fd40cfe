#pragma once

#include "ui/characters/character_animation.h"

namespace Velmora {

// The host in the ceremonies of plots.
class PropertyUpgradeCharacterController : public CharacterStateController {};

}  // namespace Velmora
