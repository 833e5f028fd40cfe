/*
 * Offers the OpenGL renderer through one function, keeping its class hidden.
 */
#pragma once

#include "engine/graphics/renderer.h"

namespace Velmora {

std::unique_ptr<Renderer> MakeGlRenderer(Window& window);

}  // namespace Velmora
