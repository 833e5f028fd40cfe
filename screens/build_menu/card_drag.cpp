/*
 * Decides whether a finger on a building card scrolls the strip of cards or pulls the card out of
 * the menu. A CardDragHandler reports its drag to the shared BuildMenuDragController, which
 * remembers one current handler and where the drag began. Small vertical pulls go on to the strip;
 * beyond the minimum distance the card's face is lifted and follows the finger, and farther out
 * the controller hands the card's entity to onCardPulledOut. Each way out runs through
 * ResetControllerChanges, which frees the controller first and then lets the handler put its face
 * back.
 */
#include "screens/build_menu/card_drag.h"

#include "core/messaging/message_service.h"
#include "engine/app/application.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui_rect.h"
#include "messages/currency.h"
#include "messages/dialogs.h"
#include "messages/player.h"
#include "screens/cards/build_menu_card.h"
#include "screens/cards/card_locked_direct_notification_helper.h"
#include "screens/cards/card_ui.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/layout/scrolling.h"

namespace Velmora {

void DragSettings::Describe(Description& settings) {
    using Self = DragSettings;
    settings.Add<&Self::dragMinDistanceThreshold, &Self::dragMaxDistanceThreshold, &Self::damping>();
}

void CardDragHandler::Initialize(Ref<BuildMenuDragController> dragController, Ref<ScrollView> strip) {
    controller = dragController;
    scrollRect = strip;
    // Without a controller the component is disabled, which is also how Release leaves it.
    SetEnabled(static_cast<bool>(controller));
}

void CardDragHandler::Release() {
    // Has to come before Initialize clears the references: ResetHandler still needs scrollRect to
    // end the strip's drag.
    if (IsCurrent()) controller->ResetControllerChanges();
    Initialize(nullptr, nullptr);
}

bool CardDragHandler::IsCurrent() const {
    return controller && controller->CurrentDragHandler().TryGet() == this;
}

void CardDragHandler::OnTouched(PointerEvent& event) {
    scrollRect->OnTouched(event);
}

void CardDragHandler::OnBeginDrag(PointerEvent& event) {
    // A second finger is ignored while another card is being dragged, since the controller has
    // room for one handler.
    if (!controller || controller->CurrentDragHandler()) return;
    // The event is kept beyond this call because OnUpdate reads its position between drag events,
    // and ResetHandler ends the drag with it.
    drag = event.Keep();
    scrollRect->OnBeginDrag(event);
    if (const auto audio = scrollRect->Object().Get<ScrollRectAudio>()) audio->OnBeginDrag(event);
    controller->OnBeginDragHandler(*this, event);
}

void CardDragHandler::OnDrag(PointerEvent& event) {
    if (!IsCurrent()) return;
    if (!liftedFace) {
        // Applies until the face is lifted. With a threshold of 50, a pull of exactly 50 still
        // scrolls and 51 lifts; moving back afterwards does not return the face to its slot.
        if (controller->PullOf(event) <= controller->GetDragSettings().dragMinDistanceThreshold)
            return scrollRect->OnDrag(event);
        SceneObject& face = Object().Get<BuildMenuCard>()->GetCardUI().Object();
        liftedFace = face.GetRect();
        faceHome = face.Parent();
        // FingerPosition measures in the controller's rectangle, so the face must be a child of
        // that object for OnUpdate's local positions to mean the same place.
        face.SetParent(&controller->Object());
        face.GetTransform().SetLocalScale({1, 1, 1});  // it may still have been growing
    }
    controller->OnDragHandler(event);
}

// In every frame, so that the face also catches up with a finger that rests.
void CardDragHandler::OnUpdate() {
    if (!liftedFace || !drag) return;
    Transform& face = liftedFace->GetTransform();
    const auto seconds = static_cast<float>(Application::Current().GetClock().DeltaTime());
    // The part of the remaining way covered in this frame. With damping 5 and a frame of 0.02
    // seconds it is 0.1; from 0.2 seconds on it is capped at 1, so a slow frame cannot throw the
    // face past the finger.
    const float share = std::min(controller->GetDragSettings().damping * seconds, 1.0f);
    face.SetLocalPosition(
        glm::mix(face.LocalPosition(), Vector3(controller->FingerPosition(*drag), 0), share));
}

void CardDragHandler::OnEndDrag(PointerEvent& event) {
    if (IsCurrent() && liftedFace)
        controller->OnDragHandler(event);  // a quick finger lifts where it never rested
    // Asked again because OnDragHandler above may already have pulled the card out and reset
    // everything.
    if (IsCurrent()) controller->ResetControllerChanges();
}

void CardDragHandler::ResetHandler() {
    // Both exchanges clear the member before acting on it, so a repeated call finds nothing left
    // to do. A drag that never lifted the face skips this block but still ends the strip's drag
    // below.
    if (const Ref<UiRect> face = std::exchange(liftedFace, nullptr)) {
        face->Object().SetParent(&*faceHome, false);
        face->SetAnchoredPosition({0, 0});
    }
    const auto event = std::exchange(drag, nullptr);
    if (!event) return;
    if (scrollRect) scrollRect->OnEndDrag(*event);
    // Clearing the event's drag state and targets detaches the finger, so that lifting it later
    // does not count as a drag or click on this card.
    event->isDragging = false;
    event->draggedObject = event->clickTarget = nullptr;
}

Vector2 BuildMenuDragController::FingerPosition(const PointerEvent& event) const {
    Vector2 local{0, 0};
    Object().GetRect()->ScreenToLocal(event.position, event.pressCamera, local);
    return local;
}

float BuildMenuDragController::PullOf(const PointerEvent& event) const {
    // Uses the distance without its sign, so pulling down counts as much as pulling up: from y
    // 100, both 160 and 40 give 60.
    return std::abs(FingerPosition(event).y - startDragLocalPosition.y);
}

void BuildMenuDragController::OnBeginDragHandler(CardDragHandler& handler, const PointerEvent& event) {
    Object().Get<CanvasGroup>()->blocksTouches = false;
    currentDragHandler = &handler;
    startDragLocalPosition = FingerPosition(event);
}

void BuildMenuDragController::OnDragHandler(const PointerEvent& event) {
    const bool isInMenu = menu->Contains(event.position, event.pressCamera);
    // Either condition is enough to pull the card out: leaving the menu's rectangle, or exceeding
    // the maximum distance inside it.
    if (isInMenu && PullOf(event) <= dragSettings.dragMaxDistanceThreshold) return;
    // Read before the reset, which empties currentDragHandler. The callback comes last, so it
    // finds the controller already free, and it must have been assigned, because calling an empty
    // std::function throws.
    const auto card = currentDragHandler->Object().Get<BuildMenuCard>()->Entity();
    ResetControllerChanges();
    onCardPulledOut(card);
}

bool BuildMenuDragController::CanCardBeDraggedOut(const GameEntity& card, const IPlayerProxy& player,
                                                  const char* menuName) const {
    // Reasons are tried in order and the first one is reported. A locked card returns here without
    // the refusal sound; the two reasons below fall through to it. A card already paid for skips
    // the wallet test.
    if (Object().Get<CardLockedDirectNotificationHelper>()->TryShowCardLockedReasonDirectNotification(card))
        return false;
    const auto& owned = card.Require<CardModule>();
    if (!card.Require<BuildingModule>().CanBuildMoreInstances())
        DirectNotification::SendDefault(maxInstancesReachedKey);
    else if (!owned.WasPaidFor() && !owned.MeetsResourceRequirement(player.WalletLocked()))
        Bus().Send(
            NotEnoughCurrencyPopupRequest{.currencyType = owned.PurchasePrice().type,
                                          .missing = player.WalletLocked().MissingFor(owned.PurchasePrice()),
                                          .visitedFrom = menuName});
    else
        return true;
    AudioService::Post(cannotDropCard);
    return false;
}

void BuildMenuDragController::ResetControllerChanges() {
    const Ref<CardDragHandler> handler = std::exchange(currentDragHandler, nullptr);
    if (!handler) return;
    Object().Get<CanvasGroup>()->blocksTouches = true;
    handler->ResetHandler();
}

void BuildMenuDragController::Describe(Description& controller) {
    using Self = BuildMenuDragController;
    controller.Add<&Self::dragSettings, &Self::menu, &Self::maxInstancesReachedKey, &Self::cannotDropCard>();
}

}  // namespace Velmora
