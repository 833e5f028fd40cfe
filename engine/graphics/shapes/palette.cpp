#include "engine/graphics/shapes/palette.h"

namespace Velmora {

Color Shaded(const Color& color, float amount) {
    const Color shade = color * Color{0.55f, 0.45f, 0.65f, 1};
    return Lerp(color, shade, amount * 1.6f);
}

Color Lightened(const Color& color, float amount) {
    return Lerp(color, Color{1, 0.99f, 0.94f, color.a}, amount);
}

}  // namespace Velmora
