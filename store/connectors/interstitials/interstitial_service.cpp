/*
 * Chooses the moment and the content for offers that appear uninvited. The service turns game
 * messages into calls and flags on its provider, and starts asking for the player only after the
 * kill switches allow it. Each frame the provider measures calm and idleness; at a good moment it
 * enqueues a waiting promotion or, failing that, a batch of due interstitials. The times at which
 * interstitials were enqueued are kept with the player, and both the general rest and the
 * cooldowns are measured from them.
 */
#include "store/connectors/interstitials/interstitial_service.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "core/time/time_service.h"
#include "engine/app/application.h"
#include "engine/input/input.h"
#include "messages/backend.h"
#include "messages/player.h"
#include "messages/tutorial_control.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/states/ux_state_manager.h"
#include "store/core/game_store.h"
#include "store/database/game_store_database.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

// Needs a running shop, which TryTriggerInterstitial checks beforehand. The list stays empty for
// other item types, and for special offers while offers are disabled, so the answer is then no.
bool IsInterstitialOfferAvailableInStore(const InterstitialStaticData& interstitial) {
    ShopItems available;
    // A look at the offers opens the market.
    if (interstitial.gameStoreItemType == GameStoreItemTypeEnum::SpecialOffer &&
        GameStore::Instance()->IsOffersEnabled())
        available = GameStore::RunningShop()->GetAvailableShopItem(SHOPID_OFFERS, true);
    else if (interstitial.gameStoreItemType == GameStoreItemTypeEnum::Endless)
        available = GameStore::RunningShop()->GetAvailableShopItem(SHOPID_ENDLESS, false);
    return std::ranges::find(available, interstitial.offerId, &IShopItem::GetUniqueIDNumber) !=
           available.end();
}

}  // namespace

void InterstitialCeremony::OnStartCeremony() {
    ViewManager::Instance().AddView(View::InterstitialsCeremonyView, interstitialIds);
}

// --- the provider ---

UniqueId InterstitialServiceProvider::ProviderId() {
    return UniqueId::Create<Tags::Interstitials>();
}

// Only notes the wish and restarts the calm; OnUpdate finds the moment.
void InterstitialServiceProvider::AwaitQuietMoment() {
    isTriggerPending = true;
    calmSeconds = 0;
}

// The player's leisure begins when the city HUD closes, and idleness is counted once it is back. A
// touch, a busy player or too little calm ends the leisure until the city is left again. Returning
// with 100 seconds of calm and touching nothing for 3 seconds brings an offer; returning with 80
// ends the leisure in the first frame, as 90 are needed.
void InterstitialServiceProvider::OnUpdate() {
    const Ref<ViewManager> views = ViewManager::ExistingInstance();
    const auto isAnyOpen = [&](const auto... ids) { return views && (views->IsViewActive(ids) || ...); };
    const double passed = Application::Current().GetClock().DeltaTime();
    // Whoever has just heard a citizen out isn't interrupted at once.
    const bool isCalm = CeremonyQueueServiceProvider::IsIdle() && !isLessonRunning &&
                        !isAnyOpen(View::PeepThoughtDialogueView, View::CityProblemView);
    // A single frame that isn't calm throws away all the time gathered so far.
    calmSeconds = isCalm ? calmSeconds + passed : 0;

    const bool isInCity = isAnyOpen(View::CityHudView);
    // The exchange stores this frame's value and yields the last one, so the condition holds only
    // in the frame in which the HUD disappears.
    if (std::exchange(wasInCity, isInCity) && !isInCity) isAtLeisure = true;
    idleSeconds = isInCity ? idleSeconds + passed : 0;
    const bool isTouched =
        std::ranges::any_of(Application::Current().Get<Input>().Touches(),
                            [](const Touch& touch) { return touch.phase == TouchPhase::Began; });
    // Whoever comes out of the market has just seen them all, and whoever builds goes on building.
    if (isAtLeisure && (UxStateManager::IsPlayerBusy() || isAnyOpen(View::GameStoreOffersView) ||
                        (isInCity && (isTouched || calmSeconds < secondsOfCalm))))
        isAtLeisure = false;
    if (isAtLeisure && idleSeconds >= secondsOfIdleness) {
        // Cleared first, so one return to the city gives one chance, even if nothing comes of it.
        isAtLeisure = false;
        OfferSomething();
    }
}

void InterstitialServiceProvider::OfferSomething() {
    // The absolute value keeps a clock that was set back from blocking offers for long: a last
    // offer 60 minutes in the future counts as 60 minutes of rest, more than the 15 required.
    if (lastOffer && std::abs((TimeService::UtcNowTime() - *lastOffer).TotalMinutes()) < minutesOfRest)
        return;
    // Promotions go first, and a pending trigger stays pending for a later moment if one was
    // shown.
    if (!TryShowPromotion() && isTriggerPending) TryTriggerInterstitial();
}

bool InterstitialServiceProvider::TryShowPromotion() {
    std::shared_ptr<ICeremony> promotion;
    // Each entry makes its ceremony only now, and may return null if there is nothing left to
    // show. Entries are removed once called, so null ones are dropped until one yields a ceremony
    // or the queue is empty.
    for (; !promotion && !promotions.empty(); promotions.pop_front()) promotion = promotions.front()();
    if (!promotion) return false;
    // Noted before the message is sent, because the ceremony may start at once and
    // OnPromotionStarted compares against it.
    announced = promotion;
    lastOffer = TimeService::UtcNowTime();
    Bus().Send(EnqueueCeremony{.ceremony = promotion});
    return true;
}

// Whoever opens one from the HUD knows where they are.
void InterstitialServiceProvider::OnPromotionStarted(const ICeremony& promotion) {
    // A promotion that was not announced here was opened in some other way, so those still waiting
    // are dropped. If the announced one is gone, the lock gives null, which matches no ceremony.
    if (announced.lock().get() != &promotion) ForgetPromotions();
}

// If the store isn't ready or the rest isn't over, the trigger stays pending and is tried again at
// the next quiet moment. Otherwise it is used up, even if no interstitial turns out to be due.
void InterstitialServiceProvider::TryTriggerInterstitial() {
    isTriggerPending = !GameStore::RunningShop() || !GameStore::Instance()->IsReady() || !HasRested();
    if (isTriggerPending) return;

    // What was left over last time is found again if it is still due.
    interstitialQueue.clear();
    const InterstitialDatabase& table = InterstitialDatabase::Current();
    for (const int uid : table.GetAllInterstitialIds()) {
        if (IsDue(*table.GetInterstitialStaticData(uid))) QueueInterstitial(uid);
    }
    // Lower numbers come first, and equal ones keep the table's order: priorities 2, 1, 2 put the
    // second entry in front, then the first and the third.
    std::ranges::stable_sort(interstitialQueue, {},
                             [&](int uid) { return table.GetInterstitialStaticData(uid)->priority; });
    TriggerQueuedInterstitials();
}

// False without a player, which also protects IsDue, where the proxy is used without a test. One
// interstitial shown 11 hours ago is enough to hold back all of them, as 12 are required.
bool InterstitialServiceProvider::HasRested() const {
    return playerProxy &&
           std::ranges::none_of(playerProxy->InterstitialTimeStamps(), [this](const auto& shown) {
               return std::abs((TimeService::UtcNowTime() - shown.second).TotalHours()) < hoursOfRest;
           });
}

// Applies the interstitial's own cooldown on top of the general rest: with a cooldown of 48 hours,
// one shown 30 hours ago passes HasRested but isn't due.
bool InterstitialServiceProvider::IsDue(const InterstitialStaticData& interstitial) const {
    if (!IsInterstitialOfferAvailableInStore(interstitial)) return false;
    const auto& shown = playerProxy->InterstitialTimeStamps();
    if (!shown.contains(interstitial.uid)) return true;
    // A time to come was noted by a clock that ran ahead.
    const TimeSpan passed = TimeService::UtcNowTime() - shown.at(interstitial.uid);
    return std::abs(passed.TotalHours()) >= interstitial.cooldownDuration;
}

void InterstitialServiceProvider::QueueInterstitial(int uid) {
    if (std::ranges::find(interstitialQueue, uid) == interstitialQueue.end())
        interstitialQueue.push_back(uid);
}

void InterstitialServiceProvider::TriggerQueuedInterstitials() {
    // The maximum is zero until the setup message arrives, so nothing is taken before that. With a
    // maximum of 2 and 5 in the queue, 2 are taken and 3 stay.
    const auto count =
        std::min<std::ptrdiff_t>(maxConsecutiveInterstitialCount, std::ssize(interstitialQueue));
    if (count <= 0 || !playerProxy) return;
    const std::vector<int> taken(interstitialQueue.begin(), interstitialQueue.begin() + count);
    interstitialQueue.erase(interstitialQueue.begin(), interstitialQueue.begin() + count);
    lastOffer = TimeService::UtcNowTime();
    // The time is noted when the ceremony is enqueued, not when an offer is seen, so one that the
    // view skips later starts its cooldown too.
    for (const int uid : taken) playerProxy->InterstitialTimeStamps()[uid] = *lastOffer;
    Bus().Send(Synchronous(EnqueueCeremony{.ceremony = std::make_shared<InterstitialCeremony>(taken)}));
}

// --- the service ---

void InterstitialService::SetupCommunicatorCallback() {
    On<InterstitialsMaxConsecutiveCountDataSetup>(
        [this](const InterstitialsMaxConsecutiveCountDataSetup& setup) {
            Provider().maxConsecutiveInterstitialCount = setup.maxConsecutiveInterstitialCount;
        });
    On(&InterstitialService::OnKillSwitches);
    On<TutorialStarted>([this] { Provider().isLessonRunning = true; });
    OnAny<TutorialSkipped, DisableTutorialUX>([this] { Provider().isLessonRunning = false; });
    On<OfferWhenQuiet>(
        [this](const OfferWhenQuiet& offer) { Provider().AwaitQuietMomentFor(offer.makeCeremony); });
    On<ActiveCeremonyStarted>([this](const ActiveCeremonyStarted& started) {
        const CeremonyType::Enum type = started.ceremony->GetCeremonyType();
        if (type == CeremonyType::TimedPromo || type == CeremonyType::CascadePromo)
            Provider().OnPromotionStarted(*started.ceremony);
    });
    On<GameLoadingChangeContextNotice>([this] { Provider().ForgetPromotions(); });
    // A mission that has just been completed has the player's attention.
    On<GameActionMessage>([this](const GameActionMessage& action) {
        if (action.Verb().Is(Tags::ObjectiveComplete)) Provider().RestartCalm();
    });
}

// The feature counts as on if the broadcast doesn't mention it. While it is off, the handler stays
// registered and waits for the next broadcast.
void InterstitialService::OnKillSwitches(const KillSwitchStatusesBroadcast& statuses) {
    bool isOn = true;
    for (const KillSwitch& killSwitch : statuses.killSwitches) {
        if (killSwitch.feature == InterstitialServiceProvider::ProviderId().RawValue())
            isOn = killSwitch.active;
    }
    if (!isOn) return;
    // Unsubscribing makes sure that the handlers below are added once. From here on the maximum
    // count keeps the value it has.
    Off<KillSwitchStatusesBroadcast>();
    Off<InterstitialsMaxConsecutiveCountDataSetup>();
    OnAny<GameLoadingFinishedNotice, PlayerLevelUp>(&InterstitialService::RequestPlayer);
    // Each response renews the proxy and starts a new wait, so loading and each level lead to
    // another check.
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) {
        Provider().playerProxy = response.playerProxy;
        Provider().AwaitQuietMoment();
    });
}

void InterstitialService::RequestPlayer() {
    Send(PlayerProxyRequest{});
}

}  // namespace Velmora
