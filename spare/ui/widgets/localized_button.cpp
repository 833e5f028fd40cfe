/*
 * Connects a callback to the Button on the same object. Init clears the listeners first, so a
 * second call replaces the callback instead of adding one.
 */
#include "spare/ui/widgets/localized_button.h"

#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"

namespace Velmora {

void LocalizedButton::Init(std::function<void()> listenerCallback) {
    Button& button = *Object().Get<Button>();
    button.clicked.Clear();
    button.clicked.Add(this, std::move(listenerCallback));
}

void LocalizedButton::Describe(Description& button) {
    button.Add<&LocalizedButton::buttontext>();
}

}  // namespace Velmora
