#pragma once

#include <vector>

#include "core/messaging/communicator_behaviour.h"
#include "engine/base/ordered_map.h"
#include "messages/ui_unique_id_type.h"

namespace Velmora {

class Button;
class LocalizedText;
class NotificationIconHandler;

struct IncludedButton {
    static void Describe(Description& button);

    UIUniqueIdType id = UIUniqueIdType::None;
    Ref<NotificationIconHandler> notificationIconDisplay;
    Ref<SceneObject> sign;  // on the folded button, while this one is in it
};

// Folds the squares of the board into one button, whose badge counts those that have something to give. A drawer that
// holds a single thing isn't worth a tap, so the button then opens that at once; lessons show the way in two steps.
class BurgerMenuButton : public CommunicatorBehaviour {
public:
    static constexpr const char* LOG_CHANNEL = "[BurgerMenuButton] ";

    void UpdateAllNotifications();

    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDestroyed() override;
    static void Describe(Description& menu);

private:
    void SetupCommunicatorCallback() override;
    void Press();
    void SetOpen(bool isOpen);
    void UpdateCount();

    Ref<Button> burgerMenuButton;
    Ref<SceneObject> notificationIcon;
    Ref<LocalizedText> notificationCountText;
    Ref<SceneObject> buttonContainer;
    std::vector<IncludedButton> buttons;

    OrderedMap<UIUniqueIdType, Ref<NotificationIconHandler>> buttonMap;
};

}  // namespace Velmora
