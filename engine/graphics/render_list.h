#pragma once

#include <vector>

#include "engine/maths/vector.h"

namespace Velmora {

class CanvasBatch;
class Material;
class MaterialValues;
class Mesh;

enum class ShadowCasting { Off, On, Only };

// One thing to draw. What it points at must live until the frame is rendered.
struct DrawItem {
    const Mesh* mesh = nullptr;
    const Material* material = nullptr;      // none is drawn as a missing one
    const MaterialValues* values = nullptr;  // of this renderer alone; they win over the material's
    Matrix4 matrix{1};
    int subMesh = 0;
    int layer = 0;
    int sortingOrder = 0;  // transparent things: higher ones on top, whatever their distance
    ShadowCasting shadows = ShadowCasting::On;
};

// An interface canvas; it is drawn among the transparent things.
struct CanvasItem {
    const CanvasBatch* batch = nullptr;
    Matrix4 matrix{1};
    int layer = 0;
    int sortingOrder = 0;
    float opacity = 1;
    bool testDepth = false;  // things of the world may hide it
    bool onScreen = false;   // one unit is a pixel; over all that cameras show, whatever the layer
};

// All that may be seen in a frame; each camera takes what is on its layers and in its view. The order of
// adding decides between things that are equal in everything else.
struct RenderList {
    std::vector<DrawItem> items;
    std::vector<CanvasItem> canvases;

    void Add(const DrawItem& item) { items.push_back(item); }
    void Add(const CanvasItem& canvas) { canvases.push_back(canvas); }
    void Clear() {
        items.clear();
        canvases.clear();
    }
};

}  // namespace Velmora
