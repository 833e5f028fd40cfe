/*
 * Sets up the blockers, pauses input for short times, opens the loading screen and passes on
 * purchases of plots. A pause shows a clear image over the whole screen and starts a countdown,
 * and OnUpdate hides the image when that runs out. A purchase first asks for the player, then
 * checks the wallet against the card's requirement, and only then sends the request; the unlock
 * ceremony waits for the response.
 */
#include "screens/front_end/ui_front_end_service.h"

#include "engine/ui/image.h"
#include "messages/cards.h"
#include "messages/dialogs.h"
#include "messages/player.h"
#include "messages/properties.h"
#include "messages/view_data.h"
#include "screens/ceremonies/unlock_ceremonies.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/blocking/input_blocker.h"
#include "ui/views/rect_extensions.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

// Only Custom reads customTime, and a negative one counts as no pause. Any duration not named here
// gives a quarter of a second.
float SecondsOf(const ScheduleUiInputPause& pause) {
    switch (pause.duration) {
        case UiInputPauseDuration::HalfSecond:
            return 0.5f;
        case UiInputPauseDuration::OneSecond:
            return 1;
        case UiInputPauseDuration::ThreeSeconds:
            return 3;
        case UiInputPauseDuration::Custom:
            return std::max(0.0f, pause.customTime);
        default:
            return 0.25f;
    }
}

}  // namespace

void UiFrontEndService::SetupCommunicatorCallback() {
    On(&UiFrontEndService::OnScheduleUiInputPause);
    On(&UiFrontEndService::OnOpenLoadingScreenWindow);
    On(&UiFrontEndService::OnTryToUnlockProperty);
    On<PurchasePropertyResponse>(
        [](const auto& bought) { PropertyUnlockCeremony::SendPropertyUnlock(bought.propertyEntity, false); });
}

void UiFrontEndService::OnCreated() {
    ViewManager& manager = ViewManager::Instance();
    AddBlockerViews();
    inputBlocker = &InputBlocker::CreateIn(manager.LayerObject(Layer::Tutorial)).Object();
    // First among its siblings means drawn beneath them, so the rest of the Tutorial layer stays
    // above this blocker.
    inputBlocker->SetFirstSibling();

    blocker = &CreateStretched("UiFrontEndServiceBlocker", manager.Object());
    // Fully clear, as the image is there only to stop touches and should not be seen.
    blocker->Add<Image>().SetOpacity(0);
    blocker->Add<CatchesTouches>();
    // Starts hidden; otherwise it would block input before any pause was asked for, with no
    // countdown running to end it.
    blocker->SetActive(false);
    ScheduleUiInputPause::CurrentOwner() = this;
}

// The canvas outlives a restart of the game; this service doesn't.
void UiFrontEndService::OnDestroyed() {
    // Both objects hang in the ViewManager's canvas, so they would stay behind if they weren't
    // destroyed here.
    if (blocker) blocker->Destroy();
    if (inputBlocker) inputBlocker->Destroy();
}

void UiFrontEndService::AddBlockerViews() {
    ViewManager& manager = ViewManager::Instance();
    for (const ViewId id : {View::CeremonyBlockerView, View::GameplayBlockerView}) {
        // The views may still be there from before a restart, and must not be added twice.
        if (!manager.IsViewAdded(id)) manager.AddView(id);
    }
}

void UiFrontEndService::OnScheduleUiInputPause(const ScheduleUiInputPause& pause) {
    // A pause can lengthen the current one but never shorten it. With 1 second left, HalfSecond
    // leaves 1; with 0.3 left, ThreeSeconds makes it 3.
    countdown.Start(std::max(countdown.RemainingTime(), SecondsOf(pause)));
    if (blocker) blocker->SetActive(true);
}

void UiFrontEndService::OnUpdate() {
    if (!countdown.IsRunning()) return;
    countdown.Run();
    // Reached only in the update in which the countdown ends, because the check above returns
    // early once it has stopped.
    if (!countdown.IsRunning() && blocker) blocker->SetActive(false);
}

void UiFrontEndService::OnOpenLoadingScreenWindow(const OpenLoadingScreenWindow& open) {
    // One that is open hears the same broadcast, and stays for the new load.
    ViewManager& manager = ViewManager::Instance();
    // A message that names no view, with an id of 0, gets the ordinary loading view.
    const ViewId id = open.viewID != 0 ? open.viewID : View::LoadingView;
    if (!manager.IsViewAdded(id))
        manager.AddView(id,
                        std::make_shared<LoadingViewData>(LoadingViewData{.lastSessionId = open.loadedFrom}));
}

void UiFrontEndService::OnTryToUnlockProperty(const TryToUnlockPropertyFromWorld& purchase) {
    // The purchase is copied into the callback, since the answer may arrive after the message has
    // gone.
    answers.Ask(PlayerProxyRequest{}, [this, purchase](const PlayerProxyResponse& answer) {
        Purchase(purchase, answer.playerProxy);
    });
}

void UiFrontEndService::Purchase(const TryToUnlockPropertyFromWorld& purchase,
                                 const std::shared_ptr<IPlayerProxy>& player) {
    // Checked before anything is sent. If the wallet falls short, the player gets the failure
    // notice, or nothing at all when the message carries no key for one.
    if (purchase.cardEntity->Require<CardModule>().MeetsResourceRequirement(player->WalletLocked())) {
        Send(PurchasePropertyRequest{.cardEntity = purchase.cardEntity,
                                     .playerProxy = player,
                                     .cardAmount = static_cast<std::int32_t>(purchase.cardAmountPrice)});
    } else if (!purchase.failureKey.empty()) {
        DirectNotification::SendDefault(purchase.failureKey);
    }
}

}  // namespace Velmora
