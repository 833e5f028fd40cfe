/*
 * Runs the two widgets for free packs: the status on the shop's button and the box that hands out
 * the city's card packs. Both gather their state from messages, keep it in fields and redraw from
 * them in OnRegularUpdate, every fifteenth frame and right after some of those messages. The
 * status merges two sources, the shop's timed item and the store's own pack. The box needs two
 * answers before it can give anything: the packs of the city, asked once the session is known, and
 * the player, whose past claims decide when it opens and which pack is next.
 */
#include "screens/hud/free_pack_widgets.h"

#include "core/actions/game_action_message.h"
#include "core/ids/field_kinds.h"
#include "core/save/save_messages.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/dialogs.h"
#include "messages/entities.h"
#include "messages/game_session.h"
#include "messages/local_notifications.h"
#include "messages/player.h"
#include "messages/rewards.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void FreePackStatusComponent::Describe(Description& status) {
    using Self = FreePackStatusComponent;
    status.Add<&Self::freePackUniqueId, &Self::countdown, &Self::countdownTimer, &Self::claimComponent,
               &Self::notificationComponent, &Self::timerHoursMinutesKey, &Self::timerMinutesSecondsKey>();
    status.AddOperation<&Self::SendShopFreePackTimerRequest>();
}

void FreePackStatusComponent::SetupCommunicatorCallback() {
    On<ShopTimedItemStatusBroadcast>([this](const ShopTimedItemStatusBroadcast& item) {
        // A broadcast about another timed item must not overwrite the status of this pack.
        if (item.timedItemUniqueId == freePackUniqueId) SetStatus(item.timedItemStatus, item.timer);
    });
    On<ShopFreePackTimerResponseMessage>(
        [this](const ShopFreePackTimerResponseMessage& item) { SetStatus(item.status, item.timer); });
    // The button opens the game store, so its own free pack goes first.
    On<StoreFreePackResting>([this](const StoreFreePackResting& pack) {
        storePackRest.SetCountdownDuration(static_cast<int>(pack.timeRemaining.TotalSeconds()));
        OnRegularUpdate();
    });
}

void FreePackStatusComponent::OnCreated() {
    Broadcast(AskForStoreFreePack{});
    Send(RegisterForUpdate{.updatableObject = this, .updateFrequency = UpdateFrequency::EveryFifteenthFrame});
}

void FreePackStatusComponent::SetStatus(ShopTimedItemStatus status,
                                        std::shared_ptr<const CountdownTimer> newTimer) {
    currentStatus = status;
    // A message without a timer changes the status alone and leaves the countdown that is already
    // running.
    if (newTimer) timer = std::move(newTimer);
    OnRegularUpdate();
}

// Derives all three objects from the fields, so it can run at any time and in any order with the
// messages. While the store's pack rests, its countdown replaces the shop's, and an Available from
// the shop doesn't count.
void FreePackStatusComponent::OnRegularUpdate() {
    const bool isResting = storePackRest.IsRunning() && !storePackRest.TimeReached();
    const CountdownTimer* const running = isResting ? &storePackRest : timer.get();
    const bool isTimed = running && running->IsRunning();
    // The countdown itself can open the claim, without waiting for a new status: with 0.4 seconds
    // left the pack is claimable although currentStatus is still OnCooldown. That also keeps a
    // countdown of zero from being shown.
    const bool canClaim = (!isResting && currentStatus == ShopTimedItemStatus::Available) ||
                          (isTimed && running->TimeRemaining().TotalSeconds() < 1);
    notificationComponent->SetActive(canClaim);
    claimComponent->SetActive(canClaim);
    countdown->SetActive(isTimed && !canClaim);
    // Past this line running is set, because the countdown is active only if isTimed holds, and
    // that includes the null check.
    if (!countdown->IsActiveSelf()) return;
    const TimeSpan left = running->TimeRemaining();
    // Total hours, so that days aren't lost: 26 hours and 5 minutes give 26 and 5. With 59 minutes
    // and 30 seconds there is no full hour, and the other key gets 59 and 30.
    if (const int hours = static_cast<int>(left.TotalHours()); hours > 0)
        countdownTimer->LocalizeKeyWithParameters(timerHoursMinutesKey,
                                                  {std::to_string(hours), std::to_string(left.Minutes())});
    else
        countdownTimer->LocalizeKeyWithParameters(
            timerMinutesSecondsKey, {std::to_string(left.Minutes()), std::to_string(left.Seconds())});
}

void FreePackButton::Describe(Description& box) {
    using Self = FreePackButton;
    box.Add<&Self::freePackIcon, &Self::freePackIconUnavailable, &Self::timeRemainingKey,
            &Self::packNotReadyKey, &Self::freePackKey, &Self::freePackCooldownInSeconds,
            &Self::boxCloseDelay, &Self::button, &Self::timerLabel, &Self::boxImage, &Self::freePackOpened,
            &Self::freePackOpenWide>();
}

void FreePackButton::SetupCommunicatorCallback() {
    On<GameEntityByIdResponse>([this](const GameEntityByIdResponse& response) {
        // The order of the response is the order in which OnTap hands the packs out.
        for (const auto& pack : response.content) cardPackIds.push_back(pack->ContentId());
    });
    On<GetSessionGameDataResponse>([this](const GetSessionGameDataResponse& session) {
        const UniqueId packs = UniqueId(session.lastCityOpened).AddTag(Tags::Pack).AddTag(Tags::FreePack);
        Send(RequestEntities({packs}, TagMatchResultType::MatchFull));
    });
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) {
        player = response.playerProxy;
        // Draws at once, since the regular updates did nothing while the player was unknown.
        OnRegularUpdate();
    });
}

void FreePackButton::OnCreated() {
    button->clicked.Add(this, &FreePackButton::OnTap);
    // The look until the player arrives: a shut box that says it isn't ready.
    timerLabel->LocalizeKey(packNotReadyKey);
    ShowBox(boxImage);
    Send(RegisterForUpdate{.updatableObject = this, .updateFrequency = UpdateFrequency::EveryFifteenthFrame});
    Send(GetSessionGameDataRequest{});
    Send(PlayerProxyRequest{});
}

// Uses player unchecked, as does IsReady through it, so both callers test player first.
TimeSpan FreePackButton::TimeSinceClaim() const {
    return TimeService::UtcNowTime() - player->LastTimeFreePackClaimed();
}

void FreePackButton::OnRegularUpdate() {
    if (!player) return;
    if (IsReady()) {
        timerLabel->LocalizeKey(freePackKey);
        return ShowBox(freePackOpened);
    }
    const TimeSpan left = TimeSpan::FromSeconds(freePackCooldownInSeconds) - TimeSinceClaim();
    timerLabel->LocalizeKeyWithParameters(
        timeRemainingKey,
        {std::to_string(left.Hours()), std::to_string(left.Minutes()), std::to_string(left.Seconds())});
    // Leaves the wide open look of OnTap alone for boxCloseDelay seconds: with a delay of 3, a
    // claim at 10:00:00 is shut by the first update from 10:00:03 on.
    if (TimeSinceClaim().TotalSeconds() >= boxCloseDelay) ShowBox(boxImage);
}

void FreePackButton::ShowBox(const Ref<SceneObject>& look) {
    // Turns the other two looks off in the same pass, so look has to be one of these three, or
    // none stays active.
    for (const auto& each : {boxImage, freePackOpened, freePackOpenWide}) each->SetActive(each == look);
}

void FreePackButton::OnTap() {
    // An empty list would also make the modulo below divide by zero.
    if (!player || cardPackIds.empty()) return;
    if (!IsReady()) {
        AudioService::Post(freePackIconUnavailable);
        return DirectNotification::SendDefault(packNotReadyKey);
    }
    // The number of earlier claims picks the pack: with two packs, 0, 1, 2 and 3 claims give the
    // indices 0, 1, 0 and 1. It is read before NoteFreePackClaim records this one.
    const UniqueId pack = cardPackIds[player->FreePacksClaimed() % cardPackIds.size()];
    Send(Synchronous(RewardContainerOf<StoreAvailableRewardDirect>(UniqueId("FreePack"), {{pack, 1}})));
    GameActionMessage::Broadcast<Tags::Open>(Communicator(), {pack});
    // TimeSinceClaim counts from here, so a further tap is refused until the cooldown has passed.
    player->NoteFreePackClaim(TimeService::UtcNowTime());
    Broadcast(MandatorySaveMessage{});  // or closing the game would bring the pack back
    ShowBox(freePackOpenWide);
    AudioService::Post(freePackIcon);
}

}  // namespace Velmora
