/*
 * Both widgets do what their authored fields say: one hands a label one of two styles, the other
 * works out a scale in OnStart and doesn't follow later changes of size.
 */
#include "spare/store/views/widgets/decorations.h"

#include "core/log/debug_tools.h"
#include "engine/ui/canvas.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/label.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

void FontMaterialSwap::Describe(Description& swap) {
    using Self = FontMaterialSwap;
    swap.Add<&Self::textLabel, &Self::regularTextMaterial, &Self::selectedTextMaterial>();
    swap.AddOperation<&Self::SetRegularMaterial, &Self::SetSelectedMaterial>();
}

void FontMaterialSwap::SetRegularMaterial() {
    textLabel->SetStyle(regularTextMaterial);
}

void FontMaterialSwap::SetSelectedMaterial() {
    textLabel->SetStyle(selectedTextMaterial);
}

void ScaleFitInViewport::Describe(Description& fit) {
    using Self = ScaleFitInViewport;
    fit.Add<&Self::parentViewport, &Self::fitWidth, &Self::fitHeight>();
}

void ScaleFitInViewport::OnStart() {
    Ref<Canvas> screen;
    // The walk goes on to the root, so the outermost canvas wins.
    for (SceneObject* object = &Object(); object; object = object->Parent()) {
        if (const auto canvas = object->Get<Canvas>()) screen = canvas;
    }
    if (!screen) return DebugTools::LogError("Could not find canvas scaler component.");
    // Stretched margins are 0 or negative. With -40 on a reference width of 1280 the viewport
    // would be 1240 wide, so a present width of 620 gives a share of 0.5.
    const Vector2 margins = parentViewport->SizeDelta();
    if (margins.x > 0 || margins.y > 0)
        return DebugTools::LogError("The parent viewport's rect transform does not use corner anchors.");

    // On a screen of another shape only one of the two shares is below 1.
    const Vector2 share = parentViewport->Size() / (margins + screen->referenceSize);
    // A side that isn't asked for counts as 1.
    const float scale = std::min({1.0f, fitWidth ? share.x : 1, fitHeight ? share.y : 1});
    GetTransform().SetLocalScale({scale, scale, 1});
}

}  // namespace Velmora
