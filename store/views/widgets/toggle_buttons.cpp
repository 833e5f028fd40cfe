/*
 * Drives the animator of a tab from its toggle. Whatever changes the toggle, the IsSelected
 * parameter follows only when ApplyToggleStatusToAnimParameter runs: on enabling, as the
 * ValueChanged operation, or through the group.
 */
#include "store/views/widgets/toggle_buttons.h"

#include "engine/animation/animator.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void GameStoreToggleButton::Describe(Description& button) {
    using Self = GameStoreToggleButton;
    button.Add<&Self::label, &Self::animator, &Self::toggle>();
    button.AddOperation("ValueChanged", &GameStoreToggleButton::ApplyToggleStatusToAnimParameter);
}

bool GameStoreToggleButton::IsOn() const {
    return toggle->IsOn();
}

void GameStoreToggleButton::SetOn() {
    toggle->SetOn(true);
}

void GameStoreToggleButton::SetOnWithoutNotify() {
    toggle->SetOnSilently(true);
    // Listeners hear nothing of a silent switch, so the animator is sent to its state directly;
    // IsSelected isn't touched here.
    animator->Play("Selected");
}

void GameStoreToggleButton::SetLocalizedStringKey(const std::string& key) {
    if (!key.empty()) label->LocalizeKey(key);
}

void GameStoreToggleButton::SetGroup(const Ref<ToggleGroup>& group) {
    toggle->SetGroup(group);
}

void GameStoreToggleButton::SetSelectionCallback(std::function<void()> onSelected) {
    toggle->changed.Add(this, [onSelected](bool isOn) {
        // Only the switch to on is passed along. onSelected must hold a function, as calling an
        // empty one throws.
        if (isOn) onSelected();
    });
}

void GameStoreToggleButton::ApplyToggleStatusToAnimParameter() {
    animator->SetBool("IsSelected", IsOn());
}

void GameStoreToggleGroup::Describe(Description& group) {
    group.Add<&GameStoreToggleGroup::toggleButtons>();
}

void GameStoreToggleGroup::ApplyAnimationParameters() {
    for (const auto& button : toggleButtons) button->ApplyToggleStatusToAnimParameter();
}

}  // namespace Velmora
