#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "engine/ui/control.h"
#include "engine/ui/label.h"
#include "messages/backend.h"

namespace Velmora {

// Tells the player, on the loading screen, why the game can't go on without the backend.
class LoginRefusal : public CommunicatorBehaviour {
public:
    void OnCreated() override;
    static void Describe(Description& refusal);

private:
    void SetupCommunicatorCallback() override;
    void Show(const LoginFailed& failed);

    Ref<SceneObject> panel;
    Ref<Label> title, text, buttonText;
    Ref<Button> button;  // for those who can do something about it
    std::function<void()> callback;
};

}  // namespace Velmora
