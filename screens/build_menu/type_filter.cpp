/*
 * Gives each filter tab an id under which it can be located, reports its taps, and keeps its
 * badge, selection mark and highlight in step. The menu component pairs building types with
 * buttons by index, so InitFilters has to run before selection or badge calls have any effect. A
 * tap runs the stored action first, then goes out as a game action and to analytics.
 */
#include "screens/build_menu/type_filter.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "engine/ui/field_kinds.h"
#include "messages/locations.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void FilterButton::BeforeCreated() {
    Object().Get<Button>()->clicked.Add(this, &FilterButton::OnClicked);
}

void FilterButton::OnEnabled() {
    RegisterUniqueIdLocationMessage::Send(filterId, &Object());
}

void FilterButton::OnDisabled() {
    if (!filterId.IsEmpty()) UnregisterUniqueIdLocationMessage::Send(filterId, &Object());
}

// The action and the tap kind are replaced even when the id stays the same. A new id is swapped
// between an unregister and a register, so an enabled button is never left registered under its
// old id. The calls are qualified to bypass the override in TypeFilterButtonItem, which would also
// remove the highlight.
void FilterButton::SetFilter(const UniqueId& id, PlayerAction tapAction, std::function<void()> action) {
    playerAction = tapAction;
    onClick = std::move(action);
    if (id == filterId) return;
    if (IsActiveAndEnabled()) FilterButton::OnDisabled();
    filterId = id;
    if (IsActiveAndEnabled()) FilterButton::OnEnabled();
}

void FilterButton::OnClicked() {
    // The action is copied before it runs, because it may call SetFilter and replace onClick while
    // it is still executing.
    if (const auto action = onClick) action();
    GameActionMessage::Broadcast<Tags::Tap>(Bus(), {filterId});
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(playerAction);
}

void FilterButton::ShowCount(LocalizedText& text, int count) {
    // A count of 150 shows as 99, while 7 stays 7.
    text.SetNumber(std::min(count, COUNT_UPPER_LIMIT));
}

void TypeFilterButtonItem::Init(const UniqueId& id, std::function<void()> action) {
    // The tag goes onto a copy, so the registered id differs from the plain type that the menu
    // compares.
    SetFilter(UniqueId(id).AddTag(Tags::MenuFilter), PlayerAction::BuildMenuCategoryChanged,
              std::move(action));
}

void TypeFilterButtonItem::SetSelected(bool isSelected) {
    selected = isSelected;
    if (selectedMark) selectedMark->SetActive(selected);
    RefreshNotification();
}

void TypeFilterButtonItem::SetNotificationStatus(bool enable, int number) {
    displayNotification = enable;
    if (number != 0 && quantity) ShowCount(*quantity, number);
    RefreshNotification();
}

void TypeFilterButtonItem::RefreshNotification() {
    // The wish to notify is kept while the tab is selected, so the icon returns on deselection if
    // it is still wanted.
    if (notificationIcon) notificationIcon->SetActive(displayNotification && !selected);
}

void TypeFilterButtonItem::Highlight() {
    if (highlightGo) highlightGo->SetActive(true);
}

void TypeFilterButtonItem::RemoveHighlight() {
    if (highlightGo) highlightGo->SetActive(false);
}

void TypeFilterButtonItem::OnDisabled() {
    FilterButton::OnDisabled();
    RemoveHighlight();
}

void TypeFilterButtonItem::Describe(Description& item) {
    using Self = TypeFilterButtonItem;
    item.AddOptional<&Self::highlightGo, &Self::selectedMark, &Self::notificationIcon, &Self::quantity>();
}

void BuildMenuBuildingTypeFilter::InitFilters(std::span<const UniqueId> types,
                                              const std::function<void(const UniqueId&)>& onClick) {
    // Surplus types are dropped: five types on three buttons keep the first three. With fewer
    // types than buttons, the remaining buttons are left as they were.
    buttonTypes.assign(types.begin(), types.begin() + std::min(types.size(), typeFilterButtonItems.size()));
    for (std::size_t i = 0; i < buttonTypes.size(); ++i)
        typeFilterButtonItems[i]->Init(types[i], [onClick, type = types[i]] { onClick(type); });
}

void BuildMenuBuildingTypeFilter::SelectFilter(const UniqueId& type) {
    // A type without a button deselects every tab in use.
    for (std::size_t i = 0; i < buttonTypes.size(); ++i)
        typeFilterButtonItems[i]->SetSelected(buttonTypes[i] == type);
}

void BuildMenuBuildingTypeFilter::SetNotificationStatus(const UniqueId& type, bool enable, int number) {
    for (std::size_t i = 0; i < buttonTypes.size(); ++i) {
        if (buttonTypes[i] == type) typeFilterButtonItems[i]->SetNotificationStatus(enable, number);
    }
}

void BuildMenuBuildingTypeFilter::Describe(Description& filter) {
    filter.Add<&BuildMenuBuildingTypeFilter::typeFilterButtonItems>();
}

}  // namespace Velmora
