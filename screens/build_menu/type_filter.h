#pragma once

#include <span>

#include "core/ids/unique_id.h"
#include "engine/ui/control.h"
#include "messages/player_action.h"
#include "ui/locations/tutorial_highlight.h"

namespace Velmora {

class LocalizedText;

// A button that chooses what a list shows. Tutorials find it by its id, and hear of its taps.
class FilterButton : public Component {
public:
    static constexpr int COUNT_UPPER_LIMIT = 99;

    void BeforeCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void SetFilter(const UniqueId& id, PlayerAction tapAction, std::function<void()> action);
    static void ShowCount(LocalizedText& text, int count);

private:
    void OnClicked();

    UniqueId filterId;
    PlayerAction playerAction = PlayerAction::None;
    std::function<void()> onClick;
};

// A tab with a badge, which it hides while it is the selected one. It stands on "Interface/Tab".
class TypeFilterButtonItem : public FilterButton, public ITutorialHighlight {
public:
    void Init(const UniqueId& id, std::function<void()> action);
    void SetSelected(bool isSelected);
    void SetNotificationStatus(bool enable, int number);  // 0 keeps the number that it has

    void Highlight() override;
    void RemoveHighlight() override;
    void OnDisabled() override;
    static void Describe(Description& item);

private:
    void RefreshNotification();

    Ref<SceneObject> highlightGo, selectedMark, notificationIcon;
    Ref<LocalizedText> quantity;
    bool displayNotification = false, selected = false;
};

class BuildMenuBuildingTypeFilter : public Component {
public:
    void InitFilters(std::span<const UniqueId> types, const std::function<void(const UniqueId&)>& onClick);
    void SelectFilter(const UniqueId& type);
    void SetNotificationStatus(const UniqueId& type, bool enable, int number);
    static void Describe(Description& filter);

private:
    std::vector<Ref<TypeFilterButtonItem>> typeFilterButtonItems;
    std::vector<UniqueId> buttonTypes;
};

}  // namespace Velmora
