#pragma once

#include <vector>

#include "engine/graphics/canvas_batch.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

struct RenderList;

enum class CanvasSpace {
    Screen,  // over everything that cameras show
    Camera,  // filling the view of a camera
    World,   // standing in the world, with the size of its rectangle
};

// What interface elements are drawn on. A canvas is kept as it was drawn until something in it changes.
//
// The size of the first two kinds follows from the screen: the scale lies between those at which the
// reference size would fill its width and its height.
//
// A camera below its canvas is placed by it, so that one unit of the world is one unit of the canvas. Any
// other camera has the canvas put in front of it.
//
// A canvas below another one is drawn in its place there, or with an order of its own. It pays where a part
// changes all the time beside much that rests.
class Canvas : public Component {
public:
    CanvasSpace space = CanvasSpace::Screen;
    Ref<Camera> camera;  // when empty: the first one below, or for the world the main one
    float distance = 100;
    Vector2 referenceSize{1280, 720};
    float matchHeight = 0.5f;  // 0: the scale follows the width; 1: the height

    bool hasOwnOrder = false;  // of a canvas below another; the outermost always has one
    int order = 0;             // higher ones lie above

    float Scale() const { return scale; }  // pixels for a unit
    Canvas* Around() const;                // the next one above this object; nullptr for the outermost
    bool IsOutermost() const { return !Around(); }
    Ref<Camera> EventCamera() const;  // for UiRect::ScreenToLocal
    // Where a point of the world, seen by a camera, lies in this canvas.
    Vector2 WorldToCanvas(const Vector3& point, const Ref<Camera>& seenBy) const;

    void Redraw();
    // What it looks like now, for tests: its own parts, without canvases below.
    std::vector<const CanvasBatch*> Batches();
    int TimesDrawn() const { return timesDrawn; }

    void OnCreated() override { Fit(); }
    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Description& canvas);

private:
    friend class Canvases;

    // Canvases below this one lie between its parts.
    struct Part {
        CanvasBatch batch;
        Ref<Canvas> next;
    };
    // How it lies in the outermost canvas.
    struct Surroundings {
        Matrix4 matrix{1};
        std::vector<std::array<Vector3, 4>> clips;
        bool operator==(const Surroundings&) const = default;
    };

    void Fit();
    void FitCamera(const Vector2& size);
    const Surroundings& FindSurroundings();  // holds until the next call
    void Descend(const SceneObject& object);
    void AddPart(const Surroundings& around);
    void Refresh();
    struct Look {
        float opacity = 1;
        bool isGrey = false;
        bool isMasked = false;
    };
    void Paint(const SceneObject& object, Matrix4 matrix, Look look);
    void Collect(RenderList& list, const Canvas& outermost, int drawOrder);

    Ref<Canvas> drawnBy;  // the canvas that it has become a part of, within the shape of a picture
    std::vector<Part> parts;
    std::vector<CanvasBatch> spareBatches;  // emptied, for their memory
    Surroundings surroundings;              // when it was drawn
    Surroundings found;
    bool isStale = true;
    int timesDrawn = 0;
    float scale = 1;
};

}  // namespace Velmora
