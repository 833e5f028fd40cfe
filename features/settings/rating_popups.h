#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;

// After certain city levels, once their ceremonies are over, has the player asked whether the game pleases.
class PopupTriggerHandler : public CommunicatorBehaviour {
protected:
    void SetupCommunicatorCallback() override;

private:
    bool shouldDisplayPopup = false;
};

// A yes leads to the game's page in the store, a no to the next popup.
class UserSatisfactionPopupView : public BaseView {
public:
    void OnCreated() override;
    static void Describe(Description& view);

private:
    bool Answer(const char* response);  // false for a second one

    Ref<Button> positiveButton, negativeButton, closeButton;
};

// Offers to write to the support desk.
class SendFeedbackPopupView : public BaseView {
public:
    void OnCreated() override;
    void OnAndroidBackButtonPressed(bool) override { Decline(); }
    static void Describe(Description& view);

private:
    void Decline();

    Ref<Button> contactUsButton, closeButton;
};

}  // namespace Velmora
