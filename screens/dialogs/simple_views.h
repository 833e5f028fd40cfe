#pragma once

#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "messages/dialogs.h"
#include "ui/views/base_view.h"

namespace Velmora {

// The toast: it stays a while, fades and closes itself.
class NotificationDialogView : public BaseView, public IViewDataReceiver<NotificationDialogViewData> {
public:
    void SetViewData(const NotificationDialogViewData& data) override;
    bool CanReactToAndroidBackButton() const override { return false; }
    void OnUpdate() override;

    static void Describe(Description& toast);

private:
    void MakeWayForTitles();

    Ref<Label> notificationMessageText, notificationSubtext;
    Ref<CanvasGroup> group;
    float messageDisplayDuration = 2;  // seconds
    float messageFadeTweenDuration = 0.3f;
    double age = 0;
    bool hasMadeWay = false;
    int framesShown = -1;  // when it last looked for titles, since that takes a search of all screens
};

// Covers the screen while a purchase waits for the backend.
class BackendLoadingView : public BaseView {
public:
    bool CanReactToAndroidBackButton() const override { return false; }
};

// Empty: the game store shows its own screens.
class StoreView : public BaseView {
public:
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
};

}  // namespace Velmora
