#pragma once

#include <deque>

#include "core/messaging/communicator_behaviour.h"
#include "core/messaging/display_message_popup_request.h"
#include "engine/ui/control.h"
#include "engine/ui/label.h"

namespace Velmora {

// Shows what services have to tell the player, one message after the other. It stands in the first scene,
// above the loading screen, since most of it is about loading and saving.
class MessagePopup : public CommunicatorBehaviour {
public:
    void OnCreated() override;
    static void Describe(Description& popup);

private:
    void SetupCommunicatorCallback() override;
    void Add(const DisplayMessagePopupRequest& request);
    void ShowFirst();
    void CloseFirst();

    Ref<SceneObject> panel;
    Ref<Label> title, text;
    Ref<Button> button;
    std::deque<std::shared_ptr<const DisplayMessagePopupRequest>> waiting;  // the first one is on the screen
};

}  // namespace Velmora
