#pragma once

#include <memory>

#include "engine/graphics/canvas_batch.h"
#include "engine/ui/ui_element.h"

namespace Velmora {

// Something to see: images and texts. Also what fingers meet, if it is a touch target.
class Graphic : public UiElement {
public:
    const Color& GetColor() const { return color; }
    void SetColor(const Color& value) { Change(color, value); }
    // Of this element alone; a CanvasGroup fades what lies below as well.
    float Opacity() const { return color.a; }
    void SetOpacity(float value) { Change(color, color.WithAlpha(value)); }

    // Of its own, or none. A copy that this element alone changes is made with Material::MakeInstance.
    const std::shared_ptr<Material>& GetMaterial() const { return material; }
    void SetMaterial(std::shared_ptr<Material> value) { Change(material, std::move(value)); }

    bool IsTouchTarget() const { return isTouchTarget; }
    void SetTouchTarget(bool value) { isTouchTarget = value; }
    // Whether a touch would meet it, if it were a touch target and nothing lay above: its rectangle, then the
    // hit filters of its object.
    bool IsHit(const Vector2& screenPoint, const Ref<Camera>& camera) const;

    void Draw(CanvasBatch& batch) final;
    bool CatchesTouch(const Vector2& screenPoint, const Ref<Camera>& camera) const final {
        return isTouchTarget && IsHit(screenPoint, camera);
    }

    static void Describe(Description& graphic);

protected:
    explicit Graphic(bool isTouchTarget, const Color& color = White)
        : color(color), isTouchTarget(isTouchTarget) {}

    virtual void Paint(CanvasBatch& batch, const Color& color) = 0;
    // All that Paint can reach: what lies outside of a mask isn't painted at all.
    virtual Rect PaintedArea() const { return GetRect().LocalRect(); }

    // Sets a value and has it drawn, if it is a new one.
    template <class T>
    void Change(T& value, std::type_identity_t<T> newValue) {
        if (value == newValue) return;
        value = std::move(newValue);
        Redraw();
    }

private:
    Color color;
    std::shared_ptr<Material> material;
    bool isTouchTarget;
};

}  // namespace Velmora
