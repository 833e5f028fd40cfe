/*
 * Replaces the alpha of the graphic's current colour and keeps the rest.
 */
#pragma once

#include "engine/ui/graphic.h"

namespace Velmora::ImageExtensions {

inline void SetTransparency(Graphic& image, float alpha) {
    image.SetColor(image.GetColor().WithAlpha(alpha));
}

}  // namespace Velmora::ImageExtensions
