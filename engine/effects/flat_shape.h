#pragma once

#include "engine/graphics/texture.h"
#include "engine/ui/ui_element.h"

namespace Velmora {

class FlatPainter;
class Material;

// Base of what consists of flat pieces: particles, lines, trails, pictures in the world. Below a canvas it is
// a part of the interface, at its place among the elements and in the canvas's units. It may move from one to
// the other at any time.
//
// What moves by itself has its canvas drawn anew in every frame: beside much that rests it pays to give it a
// canvas of its own.
class FlatShape : public UiElement {
public:
    Sprite sprite;  // none: plain colour, or the picture of the material
    // The material of the world; none is "Sprite". The interface takes its picture and its colour.
    std::shared_ptr<Material> material;
    int order = 0;  // in the world: higher ones lie above, whatever the distance

    bool IsInInterface() const;

    void OnEnabled() override;
    void OnDisabled() override;
    void Draw(CanvasBatch& batch) final;
    bool IgnoresLayout() const final { return true; }

    static void Describe(Description& shape);

protected:
    friend class FlatShapes;
    virtual void Paint(FlatPainter& painter) = 0;
    virtual bool IsMoving() const { return false; }  // looks different in the next frame
    // In every frame, once all has its place: also what layouts have placed just now.
    virtual void Advance(double seconds) {}

private:
    void Follow();  // wherever its object has gone

    bool isElement = false;
    bool wasMoving = false;
};

}  // namespace Velmora
