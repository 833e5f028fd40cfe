/*
 * Decides when a visible element is painted and whether a point meets it. Draw wraps the Paint of
 * the derived class, and IsHit combines the rectangle with the object's hit filters.
 */
#include "engine/ui/graphic.h"

#include "engine/graphics/material.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/hit_filter.h"

namespace Velmora {

bool Graphic::IsHit(const Vector2& screenPoint, const Ref<Camera>& camera) const {
    if (!GetRect().Contains(screenPoint, camera)) return false;
    for (const Ref<HitFilter>& filter : Object().GetAll<HitFilter>()) {
        const Ref<Component> component = filter.As<Component>();
        // One enabled filter that refuses is enough; disabled ones have no say.
        if (component->IsActiveAndEnabled() && !filter->IsHit(screenPoint, camera)) return false;
    }
    return true;
}

void Graphic::Draw(CanvasBatch& batch) {
    if (color.a <= 0 || batch.IsCutOff(PaintedArea())) return;
    batch.SetMaterial(material);
    Paint(batch, color);
    // Elements share the batch, so the next one would otherwise be painted with this material.
    if (material) batch.SetMaterial(nullptr);
}

void Graphic::Describe(Description& graphic) {
    graphic.Add("color", &Graphic::GetColor, &Graphic::SetColor);
    graphic.Add("opacity", &Graphic::Opacity, &Graphic::SetOpacity);
    graphic.Add("material", &Graphic::GetMaterial, &Graphic::SetMaterial);
    graphic.Add("touchTarget", &Graphic::IsTouchTarget, &Graphic::SetTouchTarget);
}

}  // namespace Velmora
