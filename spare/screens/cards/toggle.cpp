/*
 * Flips a stored state by call or by click and lets the subclass show it through OnToggled.
 */
#include "spare/screens/cards/toggle.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void Toggle::SetToggle(bool value) {
    // The old value comes back from exchange, so an unchanged value redraws nothing.
    if (std::exchange(isOn, value) != value) OnToggled(value);
}

void Toggle::OnClick(PointerEvent&) {
    if (!IsActiveAndEnabled() || !IsInteractable()) return;
    isOn = !isOn;
    onToggled(isOn);
    // Reads isOn again, as a listener may have called SetToggle.
    OnToggled(isOn);
}

void Toggle::Describe(Description& toggle) {
    using Self = Toggle;
    Control::Describe(toggle);
    toggle.Add<&Self::onToggled, &Self::startingPosition>();
}

void DoubleObjectToggle::OnEnabled() {
    Toggle::OnEnabled();
    // Brings both objects in line with the state, even if it has not changed.
    OnToggled(IsOn());
}

void DoubleObjectToggle::OnToggled(bool value) {
    activeSceneObject->SetActive(value);
    inactiveSceneObject->SetActive(!value);
}

void DoubleObjectToggle::Describe(Description& toggle) {
    using Self = DoubleObjectToggle;
    Toggle::Describe(toggle);
    toggle.Add<&Self::activeSceneObject, &Self::inactiveSceneObject>();
}

}  // namespace Velmora
