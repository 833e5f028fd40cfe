#pragma once

#include <vector>

#include "engine/ui/canvas.h"

namespace Velmora {

// All canvases that are shown: fits them to the screen and gives them to the renderer. Part of the
// application.
class Canvases {
public:
    Canvases();

    // Those with an order of their own, as they lie above each other.
    std::vector<Ref<Canvas>> FrontToBack() const;

private:
    friend class Canvas;
    void Fit();
    void Collect(RenderList& list);

    std::vector<Ref<Canvas>> shown;
};

}  // namespace Velmora
