#include "ui/tutorials/element_controls.h"

#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "messages/tutorial_control.h"
#include "messages/tutorials.h"
#include "ui/locations/unique_identification_component.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

bool IsMeant(const Component& element, const UniqueId& order) {
    const UIUniqueIdType type = element.Object().Get<UniqueIdentificationComponent>()->GetUIUniqueID();
    return !order.IsEmpty() && ToUniqueId(type).Is(order);
}

}  // namespace

void VisibilityControlComponent::SetupCommunicatorCallback() {
    On<ShowUIComponent>([this](const ShowUIComponent& order) {
        if (IsMeant(*this, order.uiComponentID)) Show(true);
    });
    On<HideUIComponent>([this](const HideUIComponent& order) {
        if (IsMeant(*this, order.uiComponentID)) Show(false);
    });
    On<ShowAllUIComponents>([this] { Show(true); });
}

void VisibilityControlComponent::Show(bool isShown) {
    CanvasGroup& group = Object().GetOrAdd<CanvasGroup>();
    group.SetOpacity(isShown ? 1 : 0);
    group.interactable = isShown;
}

void ButtonControlComponent::Describe(Description& control) {
    control.AddOptional<&ButtonControlComponent::highlightGo>();
}

void ButtonControlComponent::SetupCommunicatorCallback() {
    On<EnableButton>([this](const EnableButton& order) {
        if (IsMeant(*this, order.uiComponentID)) Object().Get<Button>()->SetInteractable(true);
    });
    On<DisableButton>([this](const DisableButton& order) {
        if (IsMeant(*this, order.uiComponentID)) Object().Get<Button>()->SetInteractable(false);
    });
}

void ButtonControlComponent::ShowHighlight(bool isShown) {
    if (highlightGo) highlightGo->SetActive(isShown);
}

void HighlightHandler::Describe(Description& handler) {
    handler.Add<&HighlightHandler::highlightGos>();
}

void HighlightHandler::ShowHighlight(bool showing) {
    for (const Ref<SceneObject>& object : highlightGos) {
        if (object) object->SetActive(showing);
    }
}

// They share a layer, so the second opens when the first has gone.
void ViewsPreactivator::OnUpdate() {
    constexpr int FramesToWait = 5;
    ++frame;
    ViewManager& manager = ViewManager::Instance();
    bool areGone = frame > FramesToWait;
    for (const ViewId view : {View::PropertySelectionView, View::BuildingEditView}) {
        if (frame == FramesToWait) manager.AddView(view);
        areGone = areGone && !manager.IsViewAdded(view);
        if (frame >= 2 * FramesToWait && manager.IsViewActive(view)) manager.RemoveView(view);
    }
    if (areGone) SetEnabled(false);
}

}  // namespace Velmora
