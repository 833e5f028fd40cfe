/*
 * Enters an element in its rectangle's list while it is enabled, and passes its changes on to
 * drawing and layout.
 */
#include "engine/ui/ui_element.h"

#include "engine/ui/layout.h"

namespace Velmora {

UiRect& UiElement::GetRect() const {
    UiRect* rect = Object().GetRect();
    return rect ? *rect : Object().Add<UiRect>();
}

void UiElement::OnEnabled() {
    auto& elements = GetRect().elements;
    const auto older = [this](const UiElement* other) { return other->InstanceId() < InstanceId(); };
    // Sorted by instance, so an element switched off and on again returns to its old place in the
    // order.
    elements.insert(std::ranges::find_if_not(elements, older), this);
    Redraw();
    Relayout();
}

void UiElement::OnDisabled() {
    std::erase(GetRect().elements, this);
    Redraw();
    Relayout();
}

void UiElement::Redraw() const {
    if (const UiRect* rect = Object().GetRect()) rect->Redraw();
}

void UiElement::Relayout() const {
    if (UiRect* rect = Object().GetRect()) Layouts::Mark(*rect);
}

}  // namespace Velmora
