#pragma once

#include <memory>

#include "engine/scene/component.h"

namespace Velmora {

class Label;
class UiRect;
struct LabelStyle;

// Two text styles for authored calls to choose from.
class FontMaterialSwap : public Component {
public:
    void SetRegularMaterial();
    void SetSelectedMaterial();
    static void Describe(Description& swap);

private:
    Ref<Label> textLabel;
    std::shared_ptr<const LabelStyle> regularTextMaterial, selectedTextMaterial;
};

// Shrinks its object by as much as a stretched viewport is smaller than on the canvas's reference screen.
class ScaleFitInViewport : public Component {
public:
    void OnStart() override;
    static void Describe(Description& fit);

private:
    Ref<UiRect> parentViewport;
    bool fitWidth = false, fitHeight = false;
};

}  // namespace Velmora
