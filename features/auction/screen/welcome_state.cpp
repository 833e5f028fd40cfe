/*
 * Opens the curtains, introduces the lot and then asks for the auction to start. ShowComponent
 * builds the curtain sequence, whose completion starts MrFendrakeRoutine; that routine speaks,
 * waits and sends the request. The handler's active entity can go in the meantime, so it is
 * checked both before the speech and after the wait.
 */
#include "features/auction/screen/welcome_state.h"

#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

void AuctionHouseWelcomeStateComponent::Describe(Description& welcome) {
    using Self = AuctionHouseWelcomeStateComponent;
    welcome
        .Add<&Self::leftCurtains, &Self::rightCurtains, &Self::introductionLocString, &Self::upgradeLocString,
             &Self::openCurtainSpeed, &Self::leftCurtainDestinationX, &Self::rightCurtainDestinationX,
             &Self::mrFendrakeEntranceTime, &Self::mrFendrakeChatTime, &Self::cardReveal>();
}

void AuctionHouseWelcomeStateComponent::ShowComponent() {
    topHudPanel->SetVisible(false);
    characterController->Object().SetActive(true);
    // An earlier showing leaves the curtains at their destinations, so both are closed again
    // before the sequence is built.
    for (const auto& curtain : {leftCurtains, rightCurtains})
        curtain->GetTransform().SetLocalPosition(Vector3(0));
    // Held in a field so that Clean can kill it. Join moves the second curtain together with the
    // first, after the interval.
    sequence = GetTweens()
                   .NewSequence(this)
                   .AppendInterval(mrFendrakeEntranceTime)
                   .Append(MoveLocallyTo(*leftCurtains, Axis::X, leftCurtainDestinationX, openCurtainSpeed))
                   .Join(MoveLocallyTo(*rightCurtains, Axis::X, rightCurtainDestinationX, openCurtainSpeed))
                   .OnComplete([this] { StartRoutine(*this, MrFendrakeRoutine()); });
    AudioService::Post(cardReveal);
}

Routine AuctionHouseWelcomeStateComponent::MrFendrakeRoutine() {
    const GameEntityPtr lot = handler->ActiveAuctionEntity();
    if (!lot) co_return;  // the view is on its way out
    characterController->PlayPresentation();
    speechBubble->Show();
    speechBubble->SetSpeechText(
        lot->Require<CardModule>().Purchased() ? upgradeLocString : introductionLocString,
        {LocalizationService::GetDynamicValue(lot->Require<InfoModule>().Name())});
    co_await Seconds(mrFendrakeChatTime);
    speechBubble->Hide();
    // The pointer taken before the wait says nothing about the present, so the handler is asked
    // again.
    if (handler->ActiveAuctionEntity()) handler->SendStartAuctionRequest();
}

}  // namespace Velmora
