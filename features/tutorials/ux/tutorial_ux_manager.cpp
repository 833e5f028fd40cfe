/*
 * Carries out the messages with which a lesson shows and hides its popup, arrows, gestures and
 * highlights. SetupCommunicatorCallback connects them to their handlers. Opening a popup is
 * answered only when the input windows for its buttons are open, and closing one only after its
 * exit. Refresh applies the current visibility to the panel, the gestures and the host, and
 * OnLateUpdate calls it when the lesson steps aside or comes back. A blocked tap is remembered for
 * a short while and repeated if the lesson comes to ask for it.
 */
#include "features/tutorials/ux/tutorial_ux_manager.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "features/tutorials/tutorial_service.h"
#include "features/tutorials/ux/input_blocker_data.h"
#include "features/tutorials/ux/tutorial_pointers.h"
#include "features/tutorials/ux/tutorial_popup.h"
#include "messages/input_blocking.h"
#include "messages/tutorial_control.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/blocking/input_blocker.h"
#include "ui/locations/tutorial_highlight.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

// What a tap would press if nothing lay there only to catch it.
Ref<Button> ButtonBelowBlockers(const Vector2& place) {
    for (const UiHit& hit : Application::Current().Get<PointerEvents>().HitsAt(place)) {
        // Only the first hit that isn't a mere blocker counts: if it leads to no button the result
        // is null, even with a button further back.
        if (!hit.object->Get<CatchesTouches>()) return hit.object->GetAbove<Button>();
    }
    return nullptr;
}

}  // namespace

bool TutorialView::CanReactToAndroidBackButton() const {
    const Ref<TutorialUxManager> lesson = Object().Get<TutorialUxManager>();
    return lesson->IsShown() && lesson->HasSomethingToShow();
}

void TutorialView::OnAndroidBackButtonPressed(bool) {
    UIMessageUtils::SendCloseAppRequest();
}

void TutorialUxManager::Describe(Description& manager) {
    using Self = TutorialUxManager;
    manager.Add<&Self::tutorialPanel, &Self::tutorialPanelCanvasGroup, &Self::tutorialPopupBlueprint,
                &Self::tutorialArrowController, &Self::tutorialGestureController>();
}

bool TutorialUxManager::HasSomethingToShow() const {
    return currentPopupView || !Arrows().ActiveArrows().empty() || !Gestures().ActiveGestures().empty();
}

void TutorialUxManager::SetupCommunicatorCallback() {
    if (const Ref<ViewManager> views = ViewManager::ExistingInstance()) {
        views->onViewOpened.Add(this, &TutorialUxManager::OnViewOpened);
    }
    On<EnableTutorialUX>(&TutorialUxManager::Refresh);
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
        if (show.targetElement)
            Arrows().CreateArrow(*show.targetElement, show.targetId, show.tutorialArrowOrientation);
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
    // Whoever taps something else sees anew where the lesson goes on.
    On<TapWasBlocked>([this](const TapWasBlocked& tap) {
        // Only the latest blocked tap is waited for; an older one is given up.
        earlyTap.Stop();
        earlyTap = StartRoutine(*this, RepeatTapOnceAskedFor(tap.place));
        for (const SceneObject* pointers : {&Arrows().Object(), &Gestures().Object()}) {
            for (const Ref<PointerMotion>& pointer : pointers->GetAllBelow<PointerMotion>())
                pointer->Beckon();
        }
    });
    On(&TutorialUxManager::Highlight);
    On<RemoveHighlightUIElementMessage>([this](const auto& order) { RemoveHighlights(order.uniqueId); });
}

void TutorialUxManager::OnOpenTutorialPopupView(const OpenTutorialPopupViewRequest& request) {
    // A popup that is still open is filled anew instead of being replaced, so steps that follow
    // each other keep the same host.
    if (!currentPopupView)
        currentPopupView = tutorialPopupBlueprint->Instantiate(&*tutorialPanel).Get<TutorialPopupView>();
    const TutorialLayoutComponents& layout = request.tutorialLayoutComponents;
    currentPopupView->Setup(layout);
    TutorialPopupUI& popup = currentPopupView->Popup();
    popup.Character().Show(IsShown());

    currentOpenTutorialPopupRequest = Keep(request);
    if (layout.showContinueButton) Send(InputBlockerData::WindowOn(popup.ContinueButton()));
    if (layout.showSkipButton) Send(InputBlockerData::WindowOn(popup.SkipButton()));
    // The sum is right whether the responses come during Send or later. Starting from 0 with two
    // buttons, early ones take the count to -2 and this line brings it back to 0, so the next call
    // replies; late ones take it from 2 to 0, and the last of them replies. Without buttons the
    // reply goes out at once.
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
    // The callback may run many frames later, when the exit animation ends, so it holds both the
    // request and the popup that it belongs to.
    closing->ClosePopup(request.closeInstant, [this, closing, kept = Keep(request)] {
        closing->Object().Destroy();
        Reply(*kept);
    });
}

void TutorialUxManager::DestroyTutorialPopup() {
    // Goes over the panel's children, because a popup that is still leaving is no longer in
    // currentPopupView.
    for (const Ref<SceneObject>& popup : tutorialPanel->Children()) popup->Destroy();
    // An open request that still waits is dropped without a reply. The count of awaited windows
    // keeps its value, since responses to windows already asked for may still come and lower it.
    currentOpenTutorialPopupRequest = nullptr;
}

void TutorialUxManager::Highlight(const HighlightUIElementMessage& order) {
    if (!order.targetElement) return;
    const Ref<ITutorialHighlight> highlight = order.targetElement->Get<ITutorialHighlight>();
    if (!highlight)
        return DebugTools::LogError(
            "ITutorialHighlight is missing for element with id : {0} for gameobject {1}", order.uniqueId,
            order.targetElement->Name());
    highlight->Highlight();
    highlighted.emplace_back(order.uniqueId, order.targetElement);
}

void TutorialUxManager::RemoveHighlights(const UniqueId& id) {
    std::erase_if(highlighted, [&](const auto& entry) {
        const auto& [highlightedId, element] = entry;
        // An empty id matches every entry, which RemoveEverything relies on. For entries A, B, A
        // the id A removes both A's and leaves B.
        if (!id.IsEmpty() && highlightedId != id) return false;
        if (element) element->template Get<ITutorialHighlight>()->RemoveHighlight();
        return true;
    });
}

void TutorialUxManager::RemoveEverything() {
    DestroyTutorialPopup();
    Arrows().RemoveArrows();
    Gestures().RemoveAllGestures();
    RemoveHighlights({});
}

// Touches are blocked while a lesson takes its next step. Whoever taps just then what it is about to ask for is heard.
// What only comes to lie under the finger later wasn't meant: the second tap of a hasty double would press it.
Routine TutorialUxManager::RepeatTapOnceAskedFor(Vector2 place) {
    // Looked up once, at the moment of the tap, and compared with what lies there in later frames.
    // The place is a copy, since the routine goes on after the message has been handled.
    const Ref<Button> meant = ButtonBelowBlockers(place);
    constexpr int Finger = 90;
    constexpr double Patience = 1.5;
    const Clock& clock = Application::Current().GetClock();
    // Unscaled time keeps the wait at 1.5 real seconds even while the game's time is slowed or
    // stopped.
    const double start = clock.UnscaledTime();
    while (!AsksForTapAt(place, meant)) {
        if (!meant || clock.UnscaledTime() - start > Patience) co_return;
        co_await NextFrame();
    }
    Input& input = Application::Current().Get<Input>();
    input.Press(Finger, place);
    input.Lift(Finger);
}

bool TutorialUxManager::AsksForTapAt(const Vector2& place, const Ref<Button>& meant) const {
    if (!meant || !IsShown() || Arrows().ActiveArrows().empty()) return false;
    const Ref<SceneObject> hit = Application::Current().Get<PointerEvents>().TopHitAt(place).object;
    const Ref<Button> button = hit ? hit->GetAbove<Button>() : nullptr;
    // The topmost hit has to lead to the meant button, so a blocker that still lies over it keeps
    // the routine waiting. The arrow's target has to be the button's own object: an arrow on a
    // part of it, or on the menu that hides it, doesn't count.
    return button == meant && std::ranges::any_of(Arrows().ActiveArrows(), [&](const TutorialPointer& arrow) {
               return arrow.target.TryGet() == &meant->Object();
           });
}

void TutorialUxManager::Show(bool shows) {
    isShown = shows;
    Refresh();
}

void TutorialUxManager::OnLateUpdate() {
    const auto service = TutorialService::ExistingInstance();
    const TutorialServiceProvider* const lessons = service ? service->GetFirstValidProvider() : nullptr;
    // Counts frames in a row: after 3 nothing has changed yet, the 4th makes the lesson step
    // aside, and a single frame that isn't aside sets the count to 0 and brings it back at once.
    framesAside = lessons && lessons->IsAside() ? framesAside + 1 : 0;
    // It may be about to hear that it has led there.
    const bool stepsAside = framesAside > 3;
    // Goes on only when the state has changed, so that MakeRoom doesn't send its broadcasts in
    // each frame.
    if (std::exchange(isAside, stepsAside) == stepsAside) return;
    Refresh();
    if (currentPopupView) currentPopupView->MakeRoom(!isAside);
}

void TutorialUxManager::Refresh() {
    const bool shows = IsShown();
    tutorialPanelCanvasGroup->SetOpacity(shows ? 1 : 0);
    // Opacity alone would leave an invisible panel that still catches taps.
    tutorialPanelCanvasGroup->interactable = tutorialPanelCanvasGroup->blocksTouches = shows;
    Gestures().SetGesturesVisible(shows);
    if (currentPopupView) currentPopupView->Popup().Character().Show(shows);
}

// --- beside other views ---

void TutorialUxManager::OnViewOpened(ViewId id) {
    const Ref<BaseView> view = ViewManager::Instance().GetView(id);
    if (!view || !HasSomethingToShow()) return;
    if (id == View::NotificationDialogView) MoveBelowPopup(view->Object());
}

// At its usual place a notice would lie on what the popup says.
void TutorialUxManager::MoveBelowPopup(SceneObject& notice) const {
    if (!currentPopupView || !IsShown()) return;
    const UiRect& bubble = *currentPopupView->Popup().SkipButton().Parent()->GetRect();
    UiRect& screen = *notice.GetRect();
    const Rect area = bubble.LocalRect(), whole = screen.LocalRect();
    // How far below the screen's upper edge.
    const auto depthOf = [&](const Vector2& corner) {
        Vector2 point{0, 0};
        screen.ScreenToLocal(bubble.LocalToScreen(corner, bubble.EventCamera()), screen.EventCamera(), point);
        // Local y grows upwards, so the depth is the upper edge minus the point, and a larger
        // depth lies lower.
        return whole.position.y + whole.size.y - point.y;
    };
    constexpr float UsualTop = 88, UsualBottom = 144, Gap = 16;
    const float top = depthOf(area.position + area.size), bottom = depthOf(area.position);
    // Moves the notice only if the bubble overlaps the strip from 88 to 144. For a bubble from 24
    // to 200 the offset is 88 - 16 - 200 = -128, which takes the notice's top from 88 to 216, that
    // is 16 below the bubble.
    if (top < UsualBottom && bottom > UsualTop) screen.SetAnchoredPosition({0, UsualTop - Gap - bottom});
}

}  // namespace Velmora
