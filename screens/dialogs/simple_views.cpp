#include "screens/dialogs/simple_views.h"

#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/ui_rect.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/frames/view_frame.h"
#include "ui/views/view_manager.h"

namespace Velmora {

void NotificationDialogView::Describe(Description& toast) {
    using Self = NotificationDialogView;
    toast.Add<&Self::notificationMessageText, &Self::notificationSubtext, &Self::group,
              &Self::messageDisplayDuration, &Self::messageFadeTweenDuration>();
}

// At its usual place it would lie on the title of a board, so it goes to the lower edge there. The board may open
// later.
void NotificationDialogView::MakeWayForTitles() {
    if (hasMadeWay || std::exchange(framesShown, ViewFrame::TimesShown()) == ViewFrame::TimesShown()) return;
    const SceneObject* root = &Object();
    while (root->Parent()) root = root->Parent();
    const auto hasTitle = [](const Ref<ViewFrame>& frame) { return frame->title && frame->IsShown(); };
    if (std::ranges::none_of(root->GetAllBelow<ViewFrame>(), hasTitle)) return;
    hasMadeWay = true;
    constexpr float AboveAndBelow = 168;  // what is left free at the two edges, and its own height
    UiRect& rect = *Object().GetRect();
    rect.SetAnchoredPosition({0, AboveAndBelow - rect.Height()});
}

void NotificationDialogView::SetViewData(const NotificationDialogViewData& data) {
    MakeWayForTitles();
    notificationMessageText->SetText(data.notificationMessage);
    notificationSubtext->SetText(data.notificationSubtext);
    notificationSubtext->Object().SetActive(!data.notificationSubtext.empty());
    if (!data.notificationSubtext.empty()) messageDisplayDuration *= 1.75f;  // there is more to read
}

void NotificationDialogView::OnUpdate() {
    // It belongs to the screen that is being left, and would lie on the title of the next.
    if (ViewManager::Instance().GetViewIdOnLayer(Layer::Loading) != NoView) return Close();
    MakeWayForTitles();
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
