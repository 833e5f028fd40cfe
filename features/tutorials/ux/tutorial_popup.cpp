/*
 * Shows the lesson's host with a speech bubble, and handles taps on him, on his buttons and on the
 * veil. The view's Setup anchors the popup, fills it and then hides the parts of the interface
 * that it covers; OnDestroyed gives them back. Continuing and skipping only send messages, and
 * whoever hears them decides what follows. On closing, the exit callback goes from the view
 * through the popup to the animator, which runs it when the host has left.
 */
#include "features/tutorials/ux/tutorial_popup.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/maths/random.h"
#include "engine/rendering/display.h"
#include "engine/ui/control.h"
#include "engine/ui/layout.h"
#include "engine/ui/stage_image.h"
#include "features/tutorials/tutorial_service.h"
#include "features/tutorials/ux/tutorial_pointers.h"
#include "features/tutorials/ux/tutorial_ux_manager.h"
#include "messages/building_selection.h"
#include "messages/camera.h"
#include "messages/tutorial_control.h"
#include "messages/tutorials.h"
#include "messages/ui_unique_id_type.h"
#include "services/input/input_service.h"
#include "ui/text/localized_text.h"
#include "ui/views/view_manager.h"
#include "world/city/world_building_instance.h"
#include "world/gameplay/building_input_layer.h"

namespace Velmora {

namespace {

// The end of the missions' banner, with the host's own portrait; or the city's figures.
std::vector<UIUniqueIdType> CoveredAt(const UniqueId& position) {
    using enum UIUniqueIdType;
    if (position.RawValue() == "BottomCenter") return {MissionMenuButtonBanner};
    if (position.RawValue() == "TopLeftCorner")
        return {CityLevelWidget, PopulationValueWidget, RentPerHourWidget};
    return {};
}

// None behind the card of a lot.
Ref<WorldBuildingInstance> BuildingSeenAt(const Vector2& point) {
    InputRaycastHits rays;
    RaycastInfo& hits = rays[InputRaycast::MainCursor];
    InputService::RefreshRaycast(hits, point);
    const RaycastHit& body = hits[LayerUtils::LAYER_BUILDING];
    const RaycastHit& card = hits[LayerUtils::LAYER_PROPERTYCARD];
    const Ref<WorldBuildingInstance> building = body ? BuildingAt(body) : nullptr;
    // A building counts only if it is unlocked and nearer than a card hit by the same ray: at
    // distance 10 it loses to a card at 8.
    const bool isSeen = building && building->IsUnlocked() && (!card || body.distance < card.distance);
    return isSeen ? building : nullptr;
}

}  // namespace

void TutorialCharacterAnimator::Describe(Description& animator) {
    using Self = TutorialCharacterAnimator;
    CharacterStateController::Describe(animator);
    animator.Add<&Self::image, &Self::speakAnimationCount>();
}

void TutorialCharacterAnimator::Show(bool isShown) {
    image->Object().SetActive(isShown);
    // A hidden host may not get to the end of his exit animation, so a waiting callback runs now;
    // otherwise whoever closes the popup could wait for it without end.
    if (!isShown) FinishExit();
}

void TutorialCharacterAnimator::OnUpdate() {
    // The stage may appear some frames after the popup. Until then there is no animator and the
    // base class isn't updated. Registering as the controller comes before the Enter trigger, so
    // that the end of that state is heard.
    if (!characterAnimator && image->Stage()) {
        characterAnimator = image->Stage()->GetBelow<Animator>();
        image->Stage()->GetBelow<CharacterStateReceiver>()->SetCharacterStateController(this);
        characterAnimator->SetTrigger("Enter");
    }
    if (characterAnimator) CharacterStateController::OnUpdate();
}

void TutorialCharacterAnimator::PlaySpeakAnimation() {
    hasIdleBreakers = false;
    // Speech asked for before the host exists isn't lost, since leaving the Enter state calls this
    // again.
    if (!characterAnimator) return;
    characterAnimator->SetInt("Speech", SharedRandom().Range(1, speakAnimationCount + 1));
    characterAnimator->SetTrigger("Speak");
}

void TutorialCharacterAnimator::PlayExitAnimation(std::function<void()> finished) {
    if (!characterAnimator) return finished();
    hasIdleBreakers = false;
    onExitAnimationFinished = std::move(finished);
    characterAnimator->SetTrigger("Exit");
}

void TutorialCharacterAnimator::OnStateExit(CharacterStates state) {
    if (state == CharacterStates::Exit) FinishExit();
    // While an exit is pending, leaving Enter or Speak must not start speech or idle breakers
    // again.
    if (onExitAnimationFinished) return;
    if (state == CharacterStates::Enter) PlaySpeakAnimation();
    if (state == CharacterStates::Speak) hasIdleBreakers = true;
}

void TutorialCharacterAnimator::FinishExit() {
    // Taking the callback out first makes it run only once, whether the Exit state ends or the
    // host is hidden before that.
    if (const auto finished = std::exchange(onExitAnimationFinished, {})) finished();
}

void TutorialPopupUI::Describe(Description& popup) {
    using Self = TutorialPopupUI;
    popup.Add<&Self::txtTutorial, &Self::btnContinue, &Self::btnClose, &Self::btnSkip, &Self::nameTag,
              &Self::tail, &Self::tailBelow, &Self::tutorialCharacterAnimator, &Self::verticalPadding,
              &Self::minimumWindowHeight, &Self::maximumWindowHeight>();
}

void TutorialPopupUI::OnCreated() {
    btnContinue->clicked.Add(this, &TutorialPopupUI::Continue);
    btnSkip->clicked.Add(this, &TutorialPopupUI::Skip);
}

// Beside a window there is only a narrow strip for the two. Above the lots of the auction house the bubble has the whole width.
void TutorialPopupUI::PutBubble(const UniqueId& position) {
    const bool isAboveLots = position.RawValue() == "TopLeft";
    const bool isAbove = isAboveLots || position.RawValue() == "MiddleLeft";
    // The bubble is whatever directly holds the skip button. CoveredShare and the manager's
    // MoveBelowPopup measure the same object, so the button must stay its child.
    UiRect& bubble = *btnSkip->Object().Parent()->GetRect();
    bubble.SetAnchoredPosition(isAbove ? Vector2(isAboveLots ? 40 : 0, 236) : Vector2(184, 24));
    bubble.SetWidth(isAboveLots ? 650 : isAbove ? 330 : 520);
    nameTag->SetActive(!isAbove);
    tail->SetActive(!isAbove);
    tailBelow->SetActive(isAbove);
}

void TutorialPopupUI::Configure(const TutorialLayoutComponents& layout) {
    // Comes first, because the bubble's width decides how the text wraps. LayoutNow then has to
    // run before the text's width is read, or the height would be worked out for the old one.
    PutBubble(layout.tutorialPopupPosition);
    txtTutorial->LocalizeKey(layout.tutorialTextLocString);
    UiRect& text = *txtTutorial->Object().GetRect();
    LayoutNow();
    // With the default limits, a text that needs 100 gets 164 + 20 = 184, and one that needs 400
    // gets 350 + 20 = 370.
    text.Parent()->SetHeight(
        std::clamp(txtTutorial->HeightFor(text.Width()), minimumWindowHeight, maximumWindowHeight) +
        verticalPadding);
    btnContinue->Object().SetActive(layout.showContinueButton);
    btnClose->Object().SetActive(layout.showCloseButton);
    btnSkip->Object().SetActive(layout.showSkipButton);
    Character().PlaySpeakAnimation();
}

void TutorialPopupUI::PlayExitAnimation(std::function<void()> finished) {
    txtTutorial->Object().Parent()->SetActive(false);
    Character().PlayExitAnimation(std::move(finished));
}

SceneObject& TutorialPopupUI::ContinueButton() const {
    return btnContinue->Object();
}

SceneObject& TutorialPopupUI::SkipButton() const {
    return btnSkip->Object();
}

void TutorialPopupUI::Continue() {
    GameActionMessage::Broadcast<Tags::Tap, Tags::TutorialPopup>(Bus());
}

void TutorialPopupUI::OnClick(PointerEvent&) {
    if (btnContinue->Object().IsActive()) Continue();
}

void TutorialPopupUI::Skip() {
    Bus().Send(SkipCurrentTutorialMessage{});
}

void TutorialVeil::OnClick(PointerEvent& event) {
    for (const TutorialPointer& arrow : Object().GetAbove<TutorialUxManager>()->Arrows().ActiveArrows()) {
        // A target without a rect, such as a thing in the city, is passed over. The first arrow
        // whose target lies under the tap and leads to a button takes the tap, and nothing behind
        // is pressed then.
        const UiRect* rect = arrow.target && arrow.target->IsActive() ? arrow.target->GetRect() : nullptr;
        if (!rect || !rect->Contains(event.position, rect->EventCamera())) continue;
        if (const Ref<Button> button = arrow.target->GetAbove<Button>()) return button->OnClick(event);
    }
    TapWhatLiesBehind(event);
}

// Coins can be taken in at any time. What opens a screen waits for the lesson's last words, since the rest needs the HUD. A lesson
// that wants all of the player has closed the input blocker, which lies below the veil then.
void TutorialVeil::TapWhatLiesBehind(PointerEvent& event) const {
    const ViewManager& views = ViewManager::Instance();
    if (!views.IsViewActive(View::CityHudView) && !views.IsViewActive(View::AuctionHouseView)) return;
    const TutorialServiceProvider* const lessons = TutorialService::Instance()->GetFirstValidProvider();
    const bool isOver = lessons && lessons->CurrentTutorial() && lessons->CurrentTutorial()->IsAtLastWords();
    // Hits on the tutorial's own view are skipped. The first other hit decides alone: its button
    // is pressed if the view is reachable, and either way the search ends. A building is looked
    // for only if there is no such hit, so a tap doesn't go through a window.
    for (const UiHit& hit : Application::Current().Get<PointerEvents>().HitsAt(event.position)) {
        const Ref<BaseView> view = hit.object->GetAbove<BaseView>();
        const ViewId id = view ? view->ViewID() : NoView;
        if (id == View::Tutorial) continue;
        const bool isReachable =
            id == View::DooberView ||
            (isOver && (id == View::CityHudView || id == View::TopBarView || id == View::AuctionHouseView));
        const Ref<Button> button = isReachable ? hit.object->GetAbove<Button>() : nullptr;
        if (button) button->OnClick(event);
        return;
    }
    const Ref<WorldBuildingInstance> building = isOver ? BuildingSeenAt(event.position) : nullptr;
    if (building)
        Bus().Broadcast(BuildingSelectionEnter{.buildingEntity = building->Entity(),
                                               .buildingSceneObject = &building->Object()});
}

void TutorialPopupView::Describe(Description& view) {
    using Self = TutorialPopupView;
    view.Add<&Self::tutorialPopupBlueprint, &Self::veil, &Self::tutorialAnchorController>();
}

void TutorialPopupView::OnCreated() {
    tutorialPopupInstance = tutorialPopupBlueprint->Instantiate(&Object()).Get<TutorialPopupUI>();
    veil->clicked.Add(&*tutorialPopupInstance, &TutorialPopupUI::Continue);
}

void TutorialPopupView::Setup(const TutorialLayoutComponents& layout) {
    // Has to be stored before MakeRoom, which picks the elements to hide by it. The popup also has
    // to be anchored and filled by then, since MakeRoom measures the bubble.
    position = layout.tutorialPopupPosition;
    tutorialAnchorController->AnchorElement(*Popup().Object().GetRect(), position);
    Popup().Configure(layout);
    MakeRoom(true);
    veil->Object().SetActive(layout.showContinueButton);
}

void TutorialPopupView::OnDestroyed() {
    MakeRoom(false);
}

float TutorialPopupView::CoveredShare() const {
    LayoutNow();
    const UiRect& bubble = *Popup().SkipButton().Parent()->GetRect();
    const Rect area = bubble.LocalRect();
    const float height = Application::Current().Get<Display>().Size().y;
    const auto shareAbove = [&](float y) {
        // Screen y grows upwards, hence the subtraction from 1. On a screen 1000 high, a bubble
        // with its middle at 800 and its lower edge at 700 gives 0.2 and 0.3; as 0.2 is below 0.5,
        // the result is 0.3. A bubble in the lower half gives 0.
        return 1 - bubble.LocalToScreen({area.Center().x, y}, bubble.EventCamera()).y / height;
    };
    return shareAbove(area.Center().y) < 0.5f ? shareAbove(area.position.y) : 0;
}

void TutorialPopupView::MakeRoom(bool isShown) {
    MessageCommunicator& bus = Bus();
    bus.Broadcast(CoverCityView{.share = isShown ? CoveredShare() : 0});
    // Shows what was hidden before, then hides what the current position covers. An element in
    // both lists is shown and hidden again, so it ends hidden, and a change of position leaves
    // none behind.
    for (const UIUniqueIdType element : std::exchange(hidden, CoveredAt(isShown ? position : UniqueId())))
        bus.Broadcast(ShowUIComponent{.uiComponentID = ToUniqueId(element)});
    for (const UIUniqueIdType element : hidden)
        bus.Broadcast(HideUIComponent{.uiComponentID = ToUniqueId(element)});
}

void TutorialPopupView::ClosePopup(bool closeInstant, std::function<void()> onPopupClose) {
    if (closeInstant) return onPopupClose();
    // With the veil off, a tap beside the host no longer continues the lesson during his exit.
    veil->Object().SetActive(false);
    Popup().PlayExitAnimation(std::move(onPopupClose));
}

}  // namespace Velmora
