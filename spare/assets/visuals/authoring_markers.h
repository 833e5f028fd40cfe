#pragma once

#include "engine/scene/field_kinds.h"

// Components that scenes and templates may carry for authoring tools. They do nothing in the game.
namespace Velmora {

enum class VisualAssetValidatorMode { Building, Map };

struct VisualAssetValidator : Component {
    VisualAssetValidatorMode validatorMode = VisualAssetValidatorMode::Building;
    static void Describe(Description& validator) { validator.Add<&VisualAssetValidator::validatorMode>(); }
};

struct EditorOnlyHider : Component {};

}  // namespace Velmora
