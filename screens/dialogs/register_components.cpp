#include "engine/scene/component_type.h"
#include "screens/dialogs/dialog_service.h"
#include "screens/dialogs/feature_locked_view.h"
#include "screens/dialogs/popup_views.h"
#include "screens/dialogs/simple_views.h"

namespace Velmora {

void RegisterScreensDialogsComponents() {
    RegisterComponents<BackendLoadingView, ConfirmationPopupView, DialogServiceProvider,
                       DisplayMessagePopupView, FeatureLockedView, LoginErrorDialog,
                       MinorConfirmationPopupView, NotificationDialogView, NotImplementedDialog, ProgressBar,
                       StoreView>();
}

}  // namespace Velmora
