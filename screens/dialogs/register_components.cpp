/*
 * Registers the components of the dialog screens and gives the robot a value named "way to stay".
 * That value is worked out by WayToStay from the popup on screen when it is asked for.
 */
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "engine/ui/control.h"
#include "screens/dialogs/dialog_service.h"
#include "screens/dialogs/feature_locked_view.h"
#include "screens/dialogs/popup_views.h"
#include "screens/dialogs/simple_views.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

// The path of the button that declines, while the game asks whether to quit or to restart in another language.
RobotValue WayToStay() {
    // There may be no view manager yet; the result is then empty, as it is when the popup is
    // missing.
    const Ref<ViewManager> views = ViewManager::ExistingInstance();
    const auto popup =
        views ? views->GetView(View::ConfirmationPopupView).As<ConfirmationPopupView>() : nullptr;
    // Other confirmations share this view class, so the title key has to tell them apart.
    if (!popup || (popup->TitleKey() != "QUIT_POPOUP_TITLE" && popup->TitleKey() != "SETTINGS_LANGUAGE"))
        return {};
    return popup->DeclineButton().Object().Path();
}

}  // namespace

void RegisterScreensDialogsComponents() {
    RegisterComponents<BackendLoadingView, ConfirmationPopupView, DialogServiceProvider,
                       DisplayMessagePopupView, FeatureLockedView, LoginErrorDialog,
                       MinorConfirmationPopupView, NotificationDialogView, NotImplementedDialog, ProgressBar,
                       StoreView>();
    RobotWords::AddValue("way to stay", WayToStay);
}

}  // namespace Velmora
