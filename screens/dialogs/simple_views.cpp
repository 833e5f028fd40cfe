#include "screens/dialogs/simple_views.h"

#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "ui/back_button/ui_message_utils.h"

namespace Velmora {

void NotificationDialogView::Describe(Description& toast) {
    using Self = NotificationDialogView;
    toast.Add<&Self::notificationMessageText, &Self::notificationSubtext, &Self::group,
              &Self::messageDisplayDuration, &Self::messageFadeTweenDuration>();
}

void NotificationDialogView::SetViewData(const NotificationDialogViewData& data) {
    notificationMessageText->SetText(data.notificationMessage);
    notificationSubtext->SetText(data.notificationSubtext);
    notificationSubtext->Object().SetActive(!data.notificationSubtext.empty());
}

void NotificationDialogView::OnUpdate() {
    age += Application::Current().GetClock().DeltaTime();
    const float fading = static_cast<float>(age) - messageDisplayDuration;
    if (fading <= 0) return;
    const bool isGone = fading >= messageFadeTweenDuration;
    group->SetOpacity(isGone ? 0 : 1 - fading / messageFadeTweenDuration);
    if (isGone) Close();
}

void StoreView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    if (isTutorialRunning) UIMessageUtils::SendCloseAppRequest();
}

}  // namespace Velmora
