#pragma once

#include <memory>
#include <vector>

#include "core/messaging/communicator_behaviour.h"
#include "features/tutorials/tutorial_messages.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;
class CanvasGroup;
struct HighlightUIElementMessage;
class Template;
class TutorialArrowController;
class TutorialGestureController;
class TutorialPopupView;

// Open for as long as the game runs.
class TutorialView : public BaseView {
public:
    // While a lesson speaks or points, the key doesn't close what it is about.
    bool CanReactToAndroidBackButton() const override;
    void OnAndroidBackButtonPressed(bool) override;
};

// Carries out what the steps want to be seen: the popup, arrows, gestures and highlights.
class TutorialUxManager : public CommunicatorBehaviour {
public:
    bool IsShown() const { return isShown && !isAside; }
    bool HasSomethingToShow() const;
    const Ref<TutorialPopupView>& CurrentPopupView() const { return currentPopupView; }
    TutorialArrowController& Arrows() const { return *tutorialArrowController; }
    TutorialGestureController& Gestures() const { return *tutorialGestureController; }

    void OnLateUpdate() override;
    static void Describe(Description& manager);

private:
    void SetupCommunicatorCallback() override;
    void OnOpenTutorialPopupView(const OpenTutorialPopupViewRequest& request);
    void OnCloseTutorialPopupView(const CloseTutorialPopupViewRequest& request);
    void AnswerWhenWindowsAreOpen();
    void DestroyTutorialPopup();
    void Highlight(const HighlightUIElementMessage& order);
    void RemoveHighlights(const UniqueId& id);  // an empty one stands for all
    void RemoveEverything();
    Routine RepeatTapOnceAskedFor(Vector2 place);
    bool AsksForTapAt(const Vector2& place, const Ref<Button>& meant) const;
    void Show(bool shows);
    void Refresh();
    void OnViewOpened(ViewId view);
    void MoveBelowPopup(SceneObject& notice) const;

    Ref<SceneObject> tutorialPanel;
    Ref<CanvasGroup> tutorialPanelCanvasGroup;
    std::shared_ptr<Template> tutorialPopupBlueprint;
    Ref<TutorialArrowController> tutorialArrowController;
    Ref<TutorialGestureController> tutorialGestureController;

    Ref<TutorialPopupView> currentPopupView;
    std::shared_ptr<const OpenTutorialPopupViewRequest> currentOpenTutorialPopupRequest;
    int awaitedInputWindows = 0;
    std::vector<std::pair<UniqueId, Ref<SceneObject>>> highlighted;
    RoutineHandle earlyTap;
    bool isShown = true;
    int framesAside = 0;
    bool isAside = false;  // the player is on another screen than the one that the lesson speaks about
};

}  // namespace Velmora
