#include "ui/views/base_view.h"

#include "engine/ui/control.h"
#include "ui/frames/view_frame.h"
#include "ui/views/view_manager.h"

namespace Velmora {

bool BaseView::IsOpen() const {
    const Ref<ViewManager> manager = ViewManager::ExistingInstance();
    return manager && manager->GetView(ViewID()).TryGet() == this;
}

void BaseView::Close() {
    // Once it is leaving, the id may already stand for a newer instance.
    if (IsOpen()) ViewManager::Instance().RemoveView(ViewID());
}

void BaseView::TransitionOut(ViewActionComplete onOutComplete) {
    const Ref<ViewFrame> frame = Object().Get<ViewFrame>();
    if (frame && frame->IsActiveAndEnabled())
        frame->PlayOut(std::move(onOutComplete));
    else
        onOutComplete();
}

void BaseView::OnAndroidBackButtonPressed(bool) {
    const Ref<ViewFrame> frame = Object().Get<ViewFrame>();
    const Ref<Button> close = frame ? frame->closeButton : nullptr;
    if (close && close->IsActiveAndEnabled() && close->IsInteractable()) close->Click();
}

}  // namespace Velmora
