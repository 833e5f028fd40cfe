/*
 * Runs one rent pickup: it shows one of two visuals over a lot, keeps that visual's state in step
 * with the displayable, and turns a press of the button into a payment. Init stores the lot's data
 * before it builds the first visual, because ChangeVisual hands that data on and registers the new
 * button under the stored id. After that the regular update polls the displayable, and SetState
 * passes changes to the visual.
 */
#include "screens/doobers/money_collect_doober_controller.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/doobers.h"
#include "messages/local_notifications.h"
#include "messages/locations.h"
#include "messages/player_action.h"
#include "simulation/city/doober_displayable.h"
#include "ui/widgets/stick_world_position_on_ui.h"

namespace Velmora {

void MoneyCollectDooberController::Describe(Description& controller) {
    using Self = MoneyCollectDooberController;
    controller.Add<&Self::simpleDooberVisualBlueprint, &Self::detailedDooberVisualBlueprint,
                   &Self::dooberParentObject, &Self::stickWorldPositionOnUIComponent>();
}

void MoneyCollectDooberController::Init(const RegisterMoneyCollectDoober& pickup) {
    dooberDisplayable = pickup.dooberDisplayable;
    referencePosition = pickup.position;
    lot = pickup.lot;
    // Must be set before the first visual is made below, since ChangeVisual registers the collect
    // button under this id, and OnDestroyed takes it off again by the same one.
    currentUniqueIdLocation = dooberDisplayable->GetUniqueId().AddTag(Tags::WorldDoober);
    stickWorldPositionOnUIComponent->Initialize(referencePosition);
    ChangeToSimpleDooberType();
    Bus().Send(
        RegisterForUpdate{.updatableObject = this, .updateFrequency = UpdateFrequency::EveryFifteenthFrame});
}

void MoneyCollectDooberController::OnDestroyed() {
    if (!dooberVisual.IsReadable()) return;
    UnregisterUniqueIdLocationMessage::Send(currentUniqueIdLocation,
                                            &dooberVisual->GetCollectButton().Object());
}

void MoneyCollectDooberController::ChangeVisual(const Template& blueprint) {
    // Blueprints are compared by address, and the new one is noted in the same step. Asking for
    // the visual already shown therefore keeps its state and its registration.
    if (std::exchange(shownBlueprint, &blueprint) == &blueprint) return;
    if (dooberVisual) dooberVisual->Object().Destroy();
    dooberVisual = blueprint.Instantiate(&*dooberParentObject).Get<DooberVisual>();
    dooberVisual->Init(dooberDisplayable);
    dooberVisual->GetCollectButton().clicked.Add(this, &MoneyCollectDooberController::OnCollect);
    RegisterUniqueIdLocationMessage::Send(currentUniqueIdLocation,
                                          &dooberVisual->GetCollectButton().Object());
    // Forgets the old visual's state, so that the update below passes one to the new visual.
    // Otherwise a swap while Collectable would find Collectable again, and SetState would tell the
    // new visual nothing.
    currentDooberState = DooberState::None;
    OnRegularUpdate();
}

void MoneyCollectDooberController::OnRegularUpdate() {
    // Full goes before collectable, so a lot that reports both shows as MaxCapacity. A displayable
    // that has gone ends in NotCollectable.
    if (dooberDisplayable && dooberDisplayable->IsMaxRentCapacity())
        SetState(DooberState::MaxCapacity);
    else if (dooberDisplayable && dooberDisplayable->IsRentCollectable())
        SetState(DooberState::Collectable);
    else
        SetState(DooberState::NotCollectable);
}

void MoneyCollectDooberController::SetState(DooberState state) {
    if (std::exchange(currentDooberState, state) != state) dooberVisual->SetState(state);
    // Most pickups are hidden most of the time, and needn't follow the camera then.
    stickWorldPositionOnUIComponent->SetEnabled(dooberVisual->Object().IsActiveSelf());
}

void MoneyCollectDooberController::OnCollect() {
    if (!dooberDisplayable) return;
    MessageCommunicator& communicator = Bus();
    // The message takes its amount before CollectMoney runs, so that it tells what is about to be
    // paid.
    communicator.Broadcast(MoneyCollected{.elementPosition = referencePosition,
                                          .moneyAmount = dooberDisplayable->RentCurrentlyCollectable(),
                                          .currencyType = CurrencyType::SoftCurrency,
                                          .isRent = true,
                                          .lot = lot});
    GameActionMessage::Broadcast<Tags::WorldDoober>(communicator);
    dooberDisplayable->CollectMoney();
    // Without this the pickup would keep its old state until the next regular update, which can be
    // up to fifteen frames away.
    SetState(DooberState::NotCollectable);
    communicator.Send(UpdateLocalNotificationMessage{.notificationId = NotificationId::ALL_PROPERTIES_FULL});
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::RentDooberTapped);
}

}  // namespace Velmora
