/*
 * Paints a picture as one quad in the plane of its object, sized by its pixels, and skips it when
 * there is no picture or it is fully transparent.
 */
#include "engine/effects/sprite_renderer.h"

#include "engine/effects/flat_painter.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void SpriteRenderer::Paint(FlatPainter& painter) {
    if (!sprite || color.a <= 0) return;
    const Vector2 size = sprite.size / sprite.pixelsPerUnit / UnitsPerWorldUnit;
    const Transform& transform = GetTransform();
    // The pivot lies on the object's place: a pivot of 0 with size 2 puts the middle at 1.
    const Vector2 middle = (0.5f - sprite.pivot) * size;
    painter.AddQuad(transform.PointToWorld({middle, 0}), transform.VectorToWorld({size.x / 2, 0, 0}),
                    transform.VectorToWorld({0, size.y / 2, 0}), color);
}

void SpriteRenderer::Describe(Description& renderer) {
    FlatShape::Describe(renderer);
    renderer.Add<&SpriteRenderer::color>();
}

}  // namespace Velmora
