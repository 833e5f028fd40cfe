#include "ui/views/view_manager_initialization.h"

#include "core/log/debug_tools.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/canvas.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr float ALMOST_INVISIBLE = 0.01f;  // the frames of views bring their own veils

}  // namespace

void ViewManagerInitialization::Describe(Description& initialization) {
    using Self = ViewManagerInitialization;
    initialization.Add<&Self::registrar, &Self::viewCanvasTemplate>();
}

void ViewManagerInitialization::OnCreated() {
    if (!registrar || !viewCanvasTemplate)
        throw StateError("The view manager needs a registrar and a canvas");
    DEV_LOG(this, "Initializing ViewManager", LogLevel::LowPriority);
    // A second manager would leave the views of the first one on the screen for good.
    if (const Ref<ViewManager> former = ViewManager::ExistingInstance()) former->Object().Destroy();
    Canvas& canvas = *viewCanvasTemplate->Instantiate().Get<Canvas>();
    ViewManager::Instantiate(canvas, *registrar).SetGreyoutAlpha(ALMOST_INVISIBLE);
}

}  // namespace Velmora
