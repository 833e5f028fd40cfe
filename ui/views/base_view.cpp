#include "ui/views/base_view.h"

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
    onOutComplete();
}

void BaseView::OnAndroidBackButtonPressed(bool) {}

}  // namespace Velmora
