#include "features/tutorials/ux/tutorial_ux_manager.h"

#include "core/log/debug_tools.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/canvas_group.h"
#include "features/tutorials/ux/input_blocker_data.h"
#include "features/tutorials/ux/tutorial_pointers.h"
#include "features/tutorials/ux/tutorial_popup.h"
#include "messages/tutorial_control.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/locations/tutorial_highlight.h"

namespace Velmora {

bool TutorialView::CanReactToAndroidBackButton() const {
    const Ref<TutorialUxManager> lesson = Object().Get<TutorialUxManager>();
    return lesson->IsShown() && (lesson->CurrentPopupView() || !lesson->Arrows().ActiveArrows().empty() ||
                                 !lesson->Gestures().ActiveGestures().empty());
}

void TutorialView::OnAndroidBackButtonPressed(bool) {
    UIMessageUtils::SendCloseAppRequest();
}

void TutorialUxManager::Describe(Description& manager) {
    using Self = TutorialUxManager;
    manager.Add<&Self::tutorialPanel, &Self::tutorialPanelCanvasGroup, &Self::tutorialPopupBlueprint,
                &Self::tutorialArrowController, &Self::tutorialGestureController>();
}

void TutorialUxManager::SetupCommunicatorCallback() {
    On<EnableTutorialUX>([this] { Show(isShown); });
    On<DisableTutorialUX>(&TutorialUxManager::RemoveEverything);
    On<HideTutorialUX>([this] { Show(false); });
    On<ShowTutorialUX>([this] { Show(true); });

    On(&TutorialUxManager::OnOpenTutorialPopupView);
    On(&TutorialUxManager::OnCloseTutorialPopupView);
    On<CreateInputWindowResponse>([this] {
        --awaitedInputWindows;
        AnswerWhenWindowsAreOpen();
    });
    On<PlayTutorialCharacterAnimation>([this](const PlayTutorialCharacterAnimation& play) {
        if (currentPopupView && play.characterAnimationTrigger.RawValue() == "Speak")
            currentPopupView->Popup().Character().PlaySpeakAnimation();
    });

    On<ShowTutorialArrow>([this](const ShowTutorialArrow& show) {
        if (show.targetElement) Arrows().CreateArrow(*show.targetElement, show.tutorialArrowOrientation);
    });
    On<HideTutorialArrows>([this] { Arrows().RemoveArrows(); });
    On<ShowTargetedTutorialGesture>([this](const ShowTargetedTutorialGesture& show) {
        if (show.targetElement)
            Gestures().CreateGesture(show.tutorialGestureType, *show.targetElement, show.targetId,
                                     show.eulerAngle);
    });
    On<ShowAnchoredTutorialGesture>([this](const ShowAnchoredTutorialGesture& show) {
        Gestures().CreateGesture(show.tutorialGestureType, show.anchor);
    });
    On<HideTutorialGestures>([this] { Gestures().RemoveAllGestures(); });
    On<HighlightUIElementMessage>(
        [this](const auto& order) { SetHighlight(order.uniqueId, order.targetElement, true); });
    On<RemoveHighlightUIElementMessage>(
        [this](const auto& order) { SetHighlight(order.uniqueId, order.targetElement, false); });
}

void TutorialUxManager::OnOpenTutorialPopupView(const OpenTutorialPopupViewRequest& request) {
    if (!currentPopupView)
        currentPopupView = tutorialPopupBlueprint->Instantiate(&*tutorialPanel).Get<TutorialPopupView>();
    const TutorialLayoutComponents& layout = request.tutorialLayoutComponents;
    currentPopupView->Setup(layout);
    TutorialPopupUI& popup = currentPopupView->Popup();
    popup.Character().Show(isShown);

    currentOpenTutorialPopupRequest = Keep(request);
    if (layout.showContinueButton) Send(InputBlockerData::WindowOn(popup.ContinueButton()));
    if (layout.showSkipButton) Send(InputBlockerData::WindowOn(popup.SkipButton()));
    awaitedInputWindows += layout.showContinueButton + layout.showSkipButton;
    AnswerWhenWindowsAreOpen();
}

void TutorialUxManager::AnswerWhenWindowsAreOpen() {
    if (currentOpenTutorialPopupRequest && awaitedInputWindows == 0)
        Reply(*std::exchange(currentOpenTutorialPopupRequest, nullptr));
}

void TutorialUxManager::OnCloseTutorialPopupView(const CloseTutorialPopupViewRequest& request) {
    if (!currentPopupView) return Reply(request);
    // A popup that opens meanwhile is a new one.
    const Ref<TutorialPopupView> closing = std::exchange(currentPopupView, nullptr);
    closing->ClosePopup(request.closeInstant, [this, closing, kept = Keep(request)] {
        closing->Object().Destroy();
        Reply(*kept);
    });
}

void TutorialUxManager::DestroyTutorialPopup() {
    for (const Ref<SceneObject>& popup : tutorialPanel->Children()) popup->Destroy();
    currentOpenTutorialPopupRequest = nullptr;
}

void TutorialUxManager::SetHighlight(const UniqueId& id, const Ref<SceneObject>& element, bool isOn) {
    if (!element) return;
    const Ref<ITutorialHighlight> highlight = element->Get<ITutorialHighlight>();
    if (!highlight)
        return DebugTools::LogError(
            "ITutorialHighlight is missing for element with id : {0} for gameobject {1}", id,
            element->Name());
    std::erase(highlighted, element);
    if (!isOn) return highlight->RemoveHighlight();
    highlight->Highlight();
    highlighted.push_back(element);
}

void TutorialUxManager::RemoveEverything() {
    DestroyTutorialPopup();
    Arrows().RemoveArrows();
    Gestures().RemoveAllGestures();
    for (const Ref<SceneObject>& element : std::exchange(highlighted, {})) SetHighlight({}, element, false);
}

void TutorialUxManager::Show(bool shows) {
    isShown = shows;
    tutorialPanelCanvasGroup->SetOpacity(shows ? 1 : 0);
    tutorialPanelCanvasGroup->interactable = tutorialPanelCanvasGroup->blocksTouches = shows;
    Gestures().SetGesturesVisible(shows);
    if (currentPopupView) currentPopupView->Popup().Character().Show(shows);
}

}  // namespace Velmora
