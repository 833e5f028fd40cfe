/*
 * Declares the popups and dialogs that show a title, a message or a question. Each one takes its
 * own data type through IViewDataReceiver and keeps the callbacks from it until a button is
 * tapped. PopupView supplies the shared way to answer once, and its subclasses differ in their
 * texts, buttons and what the back button does.
 */
#pragma once

#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "messages/dialogs.h"
#include "ui/text/localized_text.h"
#include "ui/views/base_view.h"

namespace Velmora {

// A popup that takes one answer. Further taps, while it leaves, do nothing.
class PopupView : public BaseView {
public:
    // Subclasses call this from their own Describe, or the two sound fields would be left out.
    static void Describe(Description& popup);

protected:
    // Closes the popup first, so that the callback can ask the next question with the same view.
    void Answer(std::function<void()> callback, const std::string& sound);

    std::string popupConfirm, popupCancel;  // sounds, beside those of the frame and its buttons
};

// The full yes-or-no question, with a special look for deletions. As an IConfirmationPopupTarget
// it can also be closed by whoever asked, and then neither callback runs.
class ConfirmationPopupView : public PopupView,
                              public IViewDataReceiver<ConfirmationPopupViewData>,
                              public IConfirmationPopupTarget {
public:
    void SetViewData(const ConfirmationPopupViewData& data) override;
    void ClosePopup() override { Close(); }
    void OnAndroidBackButtonPressed(bool) override;
    void OnCreated() override;
    // Tells which question is being asked; WayToStay uses it to recognise the popups it cares
    // about.
    const std::string& TitleKey() const { return viewData.titleKey; }
    Button& DeclineButton() const { return *declineButton; }

    static void Describe(Description& popup);

private:
    void WarnOfDeletion();

    Ref<LocalizedText> titleText, descriptionText;
    Ref<Button> acceptButton, declineButton;
    Ref<Image> icon, ribbon;
    // A copy of the whole data, since the callbacks are needed long after SetViewData has
    // returned.
    ConfirmationPopupViewData viewData;
};

// A smaller question with an icon and no title. Its two answers work as in ConfirmationPopupView.
class MinorConfirmationPopupView : public PopupView,
                                   public IViewDataReceiver<MinorConfirmationPopupViewData> {
public:
    void SetViewData(const MinorConfirmationPopupViewData& data) override;
    // Goes through the button, so that back plays the cancel sound and runs the decline callback
    // like a tap.
    void OnAndroidBackButtonPressed(bool) override { cancelButton->Click(); }
    void OnCreated() override;

    static void Describe(Description& popup);

private:
    Ref<Image> icon;
    Ref<LocalizedText> descriptionText;
    Ref<Button> acceptButton, cancelButton;
    MinorConfirmationPopupViewData viewData;
};

// A message with nothing to decide: closing it by either button or by back runs the same callback.
class DisplayMessagePopupView : public PopupView, public IViewDataReceiver<DisplayMessagePopupViewData> {
public:
    void SetViewData(const DisplayMessagePopupViewData& data) override;
    void OnAndroidBackButtonPressed(bool) override { closeButton->Click(); }
    void OnCreated() override;

    static void Describe(Description& popup);

private:
    Ref<LocalizedText> titleText, descriptionText;
    Ref<Button> closeButton, backgroundButton;
    // May be empty; the popup then only closes.
    std::function<void()> onCompleteCallback;
};

// Says why a place of the city is closed.
class NotImplementedDialog : public BaseView, public IViewDataReceiver<NotImplementedDialogData> {
public:
    void SetViewData(const NotImplementedDialogData& data) override;
    void OnAndroidBackButtonPressed(bool) override { closeButton->Click(); }
    void OnCreated() override;

    static void Describe(Description& dialog);

private:
    Ref<Label> featureNameText, reasonText, milestoneText;
    Ref<Button> closeButton;
    // Localization keys of the place names. The key of the reason is the same with "_WHY" added,
    // so both texts must exist.
    std::string utilitiesKey, railroadsKey, jailKey, parkingKey, landmarksKey;
};

// Says why the game can't go on. The player can't close it.
class LoginErrorDialog : public BaseView, public IViewDataReceiver<LoginErrorData> {
public:
    void SetViewData(const LoginErrorData& data) override;
    bool CanReactToAndroidBackButton() const override { return false; }
    void OnCreated() override;

    static void Describe(Description& dialog);

private:
    Ref<Label> errorTitleText, errorMessageText, errorButtonMessageText;
    Ref<Button> errorButton;
    Ref<SceneObject> buttonRow;
    // May be empty, in which case a tap on the button does nothing.
    std::function<void()> errorCallback;
};

}  // namespace Velmora
