/*
 * Gathers the shader names in one place, so that code changing a material doesn't repeat them as
 * text.
 */
#pragma once

#include "core/util/system_property.h"

namespace Velmora {

// What the game's materials listen to: properties and keywords of their shaders.
namespace ConstsShader {

inline constexpr float ALPHA_ZERO = 0, ALPHA_ONE = 1;

// Keywords switch shader variants on or off, while the properties below carry values. Both must
// match the shader's spelling exactly.
inline constexpr std::string_view LOCKED_KEYWORD = "_LOCKED_ON", HIGHLIGHT_KEYWORD = "_HIGHLIGHT_ON",
                                  SHADER_PLACEMENT_KEYWORD = "_PLACEMENT_MODE_ON",
                                  SHADER_SELECTION_KEYWORD = "_SELECTION_MODE_ON";

// Being inline, each property is one object shared by the whole program.
inline ShaderProperty COLOR_PROP{"_Color"}, HIGHLIGHT_COLOR{"_HighlightColor"},
    SATURATION_ALPHA{"_Saturation"}, SHADER_PLACEMENT_COLOR{"_PlacementOverlayColor"},
    SHADER_PLACEMENT_ALPHA{"PlacementOverlayAlpha"}, SHADER_SELECTION_ALPHA{"_SelectionAlpha"},
    SHADER_SELECTION_COLOR{"_PropertySelectionColor"}, SHADER_BUILT_ALPHA{"TileBuiltAlpha"};

}  // namespace ConstsShader

}  // namespace Velmora
