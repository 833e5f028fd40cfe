/*
 * Turns presses, drags and clicks into changes of state, and tells listeners about them. Control
 * checks its own switch and the groups above, and shrinks a little while pressed; buttons, toggles
 * and sliders build on that. In toggles and sliders a private Set does the work for both the
 * telling and the silent setters, so the rules of groups and ranges hold for either. A toggle and
 * its group refer to each other, and the group lists only toggles that are enabled.
 */
#include "engine/ui/control.h"

#include "engine/animation/movement.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"

namespace Velmora {

void Control::SetInteractable(bool value) {
    if (interactable == value) return;
    interactable = value;
    GetRect().SetGrey(!interactable && greysOut);
}

bool Control::IsInteractable() const {
    return interactable && IsActiveAndEnabled() && CanvasGroup::AllAt(Object(), &CanvasGroup::interactable);
}

void Control::OnEnabled() {
    UiElement::OnEnabled();
    if (!interactable && greysOut) GetRect().SetGrey(true);
}

// Drops a press under way, so a release that comes later does nothing. The tween is stopped before
// the scale is reset, or it could go on changing it.
void Control::OnDisabled() {
    isPressed = false;
    yielding.Kill();
    GetRect().SetDrawScale(1);
    UiElement::OnDisabled();
}

void Control::Yield(float scale, float seconds) {
    yielding.Kill();
    yielding =
        GetTweens().To(&GetRect(), &UiRect::DrawScale, &UiRect::SetDrawScale, scale, seconds).SetUnscaled();
}

void Control::OnPress(PointerEvent& event) {
    if (!IsInteractable()) return;
    isPressed = true;
    Yield(0.94f, 0.06f);
}

void Control::OnRelease(PointerEvent& event) {
    // Asks for the press rather than IsInteractable: a control switched off under the finger still
    // returns to its full size.
    if (!std::exchange(isPressed, false)) return;
    Yield(1, 0.12f);
}

void Control::Describe(Description& control) {
    control.Add<&Control::greysOut>();
    control.Add("interactable", &Control::Interactable, &Control::SetInteractable);
}

// ---------------------------------------------------------------------------------------------------------

void Button::OnClick(PointerEvent& event) {
    if (IsInteractable()) Click();
}

void Button::Describe(Description& button) {
    using Self = Button;
    Control::Describe(button);
    button.Add<&Self::clicked>();
    button.AddOperation<&Self::Click>();
}

// ---------------------------------------------------------------------------------------------------------

void ToggleButton::SetOn(bool value) {
    Set(value, true);
}

void ToggleButton::SetOnSilently(bool value) {
    Set(value, false);
}

void ToggleButton::Set(bool value, bool tells) {
    if (isOn == value) return;
    // Listeners may destroy this toggle or others, so references are kept and checked again before
    // each call.
    const Ref<ToggleButton> self = this;
    std::vector<Ref<ToggleButton>> others;
    if (group && IsActiveAndEnabled()) {
        if (!value && !group->allowsNone) return;  // only another one can take its place
        // A copy, since listeners may enable, disable or regroup toggles and so change the group's
        // list. If A is on and B is set, A goes off and B on, then A's listeners hear false, and
        // last B's hear true.
        if (value) others = group->toggles;
    }
    isOn = value;
    ShowMarks();
    // All stand as they will before anybody hears of it.
    std::erase_if(others,
                  [&](const Ref<ToggleButton>& other) { return !other || other == self || !other->isOn; });
    for (const Ref<ToggleButton>& other : others) {
        other->isOn = false;
        other->ShowMarks();
    }
    if (!tells) return;
    for (const Ref<ToggleButton>& other : others) {
        if (other) other->changed(false);
    }
    if (self) changed(value);
}

void ToggleButton::ShowMarks() {
    if (onMark) onMark->SetActive(isOn);
    if (offMark) offMark->SetActive(!isOn);
}

void ToggleButton::SetGroup(const Ref<ToggleGroup>& value) {
    // OnEnabled passes the group already set, so leaving first keeps the toggle from being listed
    // twice. While disabled it only remembers the group, and joins when enabled.
    if (group) std::erase(group->toggles, Ref(this));
    group = value;
    if (!group || !IsActiveAndEnabled()) return;
    // The one already on in the group wins, and the newcomer goes off without telling anybody.
    if (isOn && group->Current()) {
        isOn = false;
        ShowMarks();
    }
    group->toggles.push_back(this);
}

void ToggleButton::OnEnabled() {
    Control::OnEnabled();
    SetGroup(group);
}

void ToggleButton::OnDisabled() {
    if (group) std::erase(group->toggles, Ref(this));
    Control::OnDisabled();
}

void ToggleButton::OnClick(PointerEvent& event) {
    if (IsInteractable()) Toggle();
}

void ToggleButton::Describe(Description& toggle) {
    using Self = ToggleButton;
    Control::Describe(toggle);
    toggle.AddOptional<&Self::onMark, &Self::offMark>();
    toggle.Add<&Self::isOn>();
    toggle.AddOptional<&Self::group>();
    toggle.Add<&Self::changed>();
    toggle.AddOperation<&Self::SetOn, &Self::Toggle>();
}

Ref<ToggleButton> ToggleGroup::Current() const {
    for (const Ref<ToggleButton>& toggle : toggles) {
        if (toggle && toggle->isOn) return toggle;
    }
    return nullptr;
}

void ToggleGroup::OnUpdate() {
    // The first is the one that has been in the list longest. Its listeners are told, as with any
    // SetOn.
    if (!allowsNone && !toggles.empty() && !Current()) toggles.front()->SetOn(true);
}

void ToggleGroup::Describe(Description& group) {
    group.Add<&ToggleGroup::allowsNone>();
}

// ---------------------------------------------------------------------------------------------------------

bool Slider::Set(float newValue) {
    if (isWhole) newValue = std::nearbyint(newValue);
    // std::clamp needs ends in order. If the maximum lies below the minimum, the minimum is the
    // only value left.
    newValue = std::clamp(newValue, minValue, std::max(minValue, maxValue));
    if (value == newValue) return false;
    value = newValue;
    Show();
    return true;
}

void Slider::SetValue(float newValue) {
    if (Set(newValue)) changed(value);
}

void Slider::SetValueSilently(float newValue) {
    Set(newValue);
}

void Slider::SetRange(float min, float max) {
    minValue = min;
    maxValue = max;
    Set(value);
    // Set shows only a changed value, but the share depends on the ends as well: 5 is half of 0 to
    // 10 and a quarter of 0 to 20. Listeners aren't told, even if the value had to move.
    Show();
}

void Slider::SetWhole(bool newValue) {
    isWhole = newValue;
    Set(value);
}

void Slider::Show() {
    // Ends that coincide or are reversed give 0 instead of a division by zero or a negative range.
    const float share = maxValue > minValue ? (value - minValue) / (maxValue - minValue) : 0;
    if (fill) fill->SetFillAmount(share);
    if (handle) handle->SetAnchors({share, 0.5f}, {share, 0.5f});
}

void Slider::OnPress(PointerEvent& event) {
    Control::OnPress(event);
    Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
    Vector2 local;
    const UiRect& rect = GetRect();
    if (!IsInteractable() || !rect.ScreenToLocal(event.position, event.pressCamera, local)) return;
    // Local x counts from the pivot, so adding the pivot gives the share from the left edge: x 50
    // in a width of 200 with pivot 0.5 is 0.25 + 0.5 = 0.75. Beyond the edges the nearer end
    // holds.
    const float share = std::clamp((local.x / std::max(rect.Width(), 1e-3f)) + rect.Pivot().x, 0.0f, 1.0f);
    SetValue(glm::mix(minValue, maxValue, share));
}

void Slider::Describe(Description& slider) {
    using Self = Slider;
    Control::Describe(slider);
    slider.AddOptional<&Self::fill, &Self::handle>();
    slider.Add("min", &Slider::MinValue, &Slider::SetMinValue);
    slider.Add("max", &Slider::MaxValue, &Slider::SetMaxValue);
    slider.Add("whole", &Slider::IsWhole, &Slider::SetWhole);
    // Set limits the value to the ends in force at that moment, so a value of 5 set ahead of its
    // maximum would be cut to the default of 1.
    slider.Add("value", &Slider::Value, &Slider::SetValueSilently);
    slider.Add<&Self::changed>();
}

}  // namespace Velmora
