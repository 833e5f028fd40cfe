#pragma once

#include "engine/ui/ui_element.h"

namespace Velmora {

// Shows its children only inside: inside the rectangle, or where the picture on the same object is. That
// picture itself can be switched off and still cuts.
class Mask : public UiElement {
public:
    bool ByPicture() const { return byPicture; }
    void SetByPicture(bool value);

    bool ClipsChildren() const override { return !byPicture; }
    bool MasksChildren() const override { return byPicture; }
    void Draw(CanvasBatch& batch) override;
    void EndDraw(CanvasBatch& batch) override;

    static void Describe(Description& mask);

private:
    bool byPicture = false;
};

}  // namespace Velmora
