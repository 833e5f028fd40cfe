/*
 * Boots the shop module, loads its tables and the player's record, and tells which shops may open.
 * CoreItemInitializeTask creates the module that RegisterCallbacks then ties its subscriptions to.
 * LoadDatabase fetches the tables, and TryFinishLoading goes on once they and the record are
 * there, setting configReady after a new snapshot. The three enabled checks rest on IsReady and so
 * on that flag. New data, balances and city levels all lead to SignalStoreUpdate, which gathers
 * them into one event. CoreItemDestroy resets the loading state for the next boot.
 */
#include "store/core/game_store.h"

#include "core/analytics/analytics_message.h"
#include "messages/analytics_events.h"
#include "store/bridges/communication_bridge.h"
#include "store/core/content_overrider.h"
#include "store/core/game_store_connector.h"
#include "store/core/shop_analytics_handler.h"
#include "store/database/game_store_database.h"
#include "store/shop/cooldowns.h"
#include "store/shop/rewards_content.h"

namespace Velmora {
namespace {

// Kept by the application and not by the store, so that a teardown doesn't take the subscriptions
// with it.
struct StoreListeners {
    Event<> onStoreUpdated;
};

Routine After(double seconds, std::function<void()> action) {
    co_await RealSeconds(seconds);
    action();
}

}  // namespace

// Defined here because the header only declares GameStoreItemContentOverrider, and a unique_ptr
// needs the complete type to delete it.
GameStore::GameStore() = default;
GameStore::~GameStore() = default;

ShopModule* GameStore::RunningShop() {
    return ShopModule::Running();
}

GameStoreDatabase& GameStore::GetGameStoreDatabase() {
    return GameStoreDatabase::Current();
}

void GameStore::SetupCommunicatorCallback() {
    On<DispatchShopBackendConnectionMessage>(
        [this](const auto& state) { isShopConnected = state.isShopConnected; });
}

// --- boot and teardown ---

// The shop module lives for one boot. Subscriptions and callbacks are tied to it, and so end with that boot.
void GameStore::CoreItemInitializeTask(ScenarioTask task) {
    // The order follows the dependencies: the connector is built on the overrider, and the endless
    // shop on the shop module. CoreItemDestroy releases them in reverse.
    contentOverrider = std::make_unique<GameStoreItemContentOverrider>();
    contentOverrider->InitMissions();
    shop = std::make_unique<ShopModule>(std::make_unique<GameStoreConnector>(*contentOverrider));
    shop->BecomeRunning();
    shop->SetShopAnalyticsHandler(std::make_shared<ShopAnalyticsHandler>());
    shop->playerShopDataLoaded.Add(this, &GameStore::TryFinishLoading);
    endlessShop = std::make_unique<EndlessShopHandler>(*shop);
    task.Resolve();
}

// Needs the shop from CoreItemInitializeTask, as it is the owner named in each subscription here.
void GameStore::RegisterCallbacks() {
    CommunicationBridge& game = CommunicationBridge::Instance();
    game.onGameStoreConnectionRequest.Add(shop.get(), [&game] { game.SendGameStoreConnectionStatus(true); });
    game.onFreePackRequest.Add(shop.get(), [this] { AnnounceFreePack(); });
    game.onOpenGameStoreCommand.Add(shop.get(), [this](const OpenShopView& open) { OnOpenGameStore(open); });
    game.onCityLevelUp.Add(shop.get(), [this](const std::string&, int) { ResyncPlayerData(); });
    game.onGameUnloading.Add(shop.get(), [this] { Close(); });
    WalletBridge::Instance().onCurrencyBalanceUpdated.Add(shop.get(), [this] { SignalStoreUpdate(); });
    game.SendGameStoreConnectionStatus(true);  // for those who asked before the store listened
}

// Reached when the game unloads and again from CoreItemDestroy, so it has to cope with a shop that
// is no longer there.
void GameStore::Close() {
    EndOpening();
    isShopShown = false;
    if (shop) shop->Close();
}

void GameStore::CoreItemDestroy() {
    Close();
    endlessShop = nullptr;
    shop = nullptr;
    contentOverrider = nullptr;
    // Forgetting the time makes the next boot fetch at once, however recent the last fetch was.
    // Callbacks still waiting are dropped without being called.
    lastDBReloadTime.reset();
    waitingForLoad.clear();
    // The old boot's reply returns before it would clear this flag, so without the reset the next
    // boot would wait for a fetch that never ends.
    isFetching = false;
    configReady = false;
}

void GameStore::OnUpdate() {
    // Not real time: the hours that the game spends in the background are nobody's failure to answer.
    if (shop) shop->Update(Application::Current().GetClock().UnscaledDeltaTime());
}

// --- data ---

double GameStore::RefetchPeriod() const {
    try {
        // Minutes become seconds: 10 gives 600. If the config can't be read, the default of 300
        // seconds applies.
        return GetGameStoreDatabase().GetGameStoreConfig()->refetchStoreFromCloudInMinutes * 60.0;
    } catch (const Error& error) {
        DEV_LOG_WARNING(this,
                        Format("GameStore cannot get RefetchStoreFromCloudInMinutes: {0}", error.what()));
        return DEFAULT_RELOAD_MIN_INTERVAL_IN_SECONDS;
    }
}

void GameStore::LoadDatabase(std::function<void()> onLoadComplete) {
    if (!shop) return;
    // Queued before the choice below, since both ways end in TryFinishLoading, which empties the
    // list.
    if (onLoadComplete) waitingForLoad.push_back(std::move(onLoadComplete));
    const double now = Application::Current().GetClock().RealTime();
    // With a period of 600 and a fetch begun at 1000, a call at 1600 still uses the tables at hand
    // and one at 1601 fetches anew.
    if (isFetching || (lastDBReloadTime && now - *lastDBReloadTime <= RefetchPeriod()))
        return TryFinishLoading();

    // Taken at the start and kept on failure, so a failed fetch isn't repeated before the period
    // is over.
    lastDBReloadTime = now;
    isFetching = true;
    const auto fetched = [this, boot = Ref(shop.get())](const BackendTexts& tables) {
        if (!boot) return;
        GetGameStoreDatabase().OverwriteDBFromCloud(tables);
        isFetching = false;
        TryFinishLoading();
    };
    // Failure takes the same path with no tables, which clears isFetching and lets the waiting
    // callbacks run.
    BackendConfigLoader::LoadConfigFromCloud(GetGameStoreDatabase().GetDBNames(), true, true, fetched,
                                             [fetched] { fetched({}); });
}

// Tables and the player's record arrive in either order.
void GameStore::TryFinishLoading() {
    // Whichever of the two arrives first returns here, and the later one calls again and gets
    // through. The waiting callbacks stay queued meanwhile.
    if (!lastDBReloadTime || isFetching || !shop->GetPlayerShopData()) return;
    contentOverrider->LoadDataFromPlayerSave(shop->GetPlayerShopData());
    contentOverrider->RefreshMissions();
    // The latest snapshot may still be that of the city before.
    PlayerDataBridge::Instance().GetPlayerDataSnapshot([this, boot = Ref(shop.get())](const auto&) {
        if (!boot) return;
        // Set before anyone is told, so that a waiting callback can rely on IsReady's first
        // condition. The list is swapped out before the loop, which lets a callback call
        // LoadDatabase and queue another.
        configReady = true;
        SignalStoreUpdate();
        for (const auto& waiting : std::exchange(waitingForLoad, {}))
            Guard("using the store's data", waiting);
    });
}

void GameStore::ResyncPlayerData() {
    // Signals only when the snapshot is there, so that listeners who check unlock levels see the
    // new one.
    PlayerDataBridge::Instance().GetPlayerDataSnapshot([self = Ref(this)](const auto&) {
        if (self) self->SignalStoreUpdate();
    });
}

// --- what may open ---

bool GameStore::IsReady() const {
    // configReady has to come first: it is false from teardown until the next load is finished,
    // and so keeps the null shop from being used.
    return configReady && !shop->IsClosed() && GetGameStoreDatabase().TryGetGameStoreConfig();
}

bool GameStore::HasAtlanticCityLevel(int level) const {
    const auto& levels = PlayerDataBridge::LatestPlayerDataSnapshot().cityLevels;
    // A city missing from the snapshot counts as not reached; at() alone would throw. For level 5,
    // a city at 4 fails and one at 5 passes.
    return levels.contains(CityType::AtlanticCity) && levels.at(CityType::AtlanticCity) >= level;
}

// enableOffers outranks the rest: when it is off, even a player who has already begun the offers
// shop is refused.
bool GameStore::IsOffersEnabled() const {
    if (!IsReady()) return false;
    const auto config = GetGameStoreDatabase().GetGameStoreConfig();
    // Whoever had it at a lower level keeps it.
    return config->enableOffers && (HasAtlanticCityLevel(config->currencyStoreUnlockLevel) ||
                                    shop->GetPlayerShopData()->HasBegun(SHOPID_OFFERS));
}

bool GameStore::IsCardPacksEnabled() const {
    if (!IsReady()) return false;
    const auto config = GetGameStoreDatabase().GetGameStoreConfig();
    return config->enableCardPacks && HasAtlanticCityLevel(config->cardPackStoreUnlockLevel);
}

bool GameStore::IsEndlessEnabled() const {
    return IsReady() && GetGameStoreDatabase().GetGameStoreConfig()->enableEndless;
}

// --- telling others ---

Event<>& GameStore::OnStoreUpdated() {
    return Application::Current().Get<StoreListeners>().onStoreUpdated;
}

void GameStore::SignalStoreUpdate() {
    // The first signal starts the timer and later ones return here. Signals at 0, 0.2 and 0.4
    // seconds give a single event at 0.5.
    if (std::exchange(isSignalPending, true)) return;
    StartRoutine(*this, After(SIGNAL_STORE_UPDATE_HYSTERESIS_INTERVAL_SECONDS, [this] {
        // Cleared before the listeners run, so that a change made by one of them starts a new
        // round instead of being lost.
        isSignalPending = false;
        OnStoreUpdated()();
        AnnounceFreePack();
    }));
}

// A pack that has been taken is no longer offered, so this looks among all of them.
void GameStore::AnnounceFreePack() {
    if (!IsCardPacksEnabled()) return;
    const CityType city = PlayerDataBridge::LatestPlayerDataSnapshot().currentCity;
    for (const auto& pack :
         RowsAs<GameStoreCardPackStaticData>(GetGameStoreDatabase().GetAllCardPackItems())) {
        if (pack->city != city || pack->GetCooldownMode() != CooldownMode::FreeClaim) continue;
        // Reports the first free pack of the current city that is still cooling down and stops. If
        // none is, nothing is sent.
        if (const TimeSpan rest = RemainingCooldown(*pack); rest > TimeSpan())
            return CommunicationBridge::Instance().SendFreePackResting(rest);
    }
}

void GameStore::SendAnalyticsCardPackAwarded(const std::string& cardPackId, const std::string& source,
                                             const RewardsPtr& rewards) {
    // The cast yields null both for missing rewards and for another kind of reward; either way an
    // error is logged and no event is sent.
    const auto* content = dynamic_cast<const RewardsContent*>(rewards.get());
    if (!content) {
        return DebugTools::LogError(
            "SendAnalyticsCardPackAwarded rewardContent is null for {0} with source {1}", cardPackId, source);
    }
    std::array<int, CardSet::MaxStars> cardsByStars{};
    for (const StoreCardData& card : content->rewardedCards) {
        // Stars count from 1 and slots from 0, so a card of rarity 1 goes to slot 0 and one of
        // MaxStars to the last. Rarities outside that range are left out, as they would index past
        // the array.
        if (card.rarity >= 1 && card.rarity <= CardSet::MaxStars) ++cardsByStars[card.rarity - 1];
    }
    AnalyticsMessage::Send(std::make_shared<AnalyticsCardPackAwarded>(
        cardPackId, source, content->AmountOf(StoreCurrencyType::Hard),
        content->AmountOf(StoreCurrencyType::Soft), cardsByStars));
}

void GameStoreProxy::Describe(Description& proxy) {
    using Self = GameStoreProxy;
    proxy.AddOperation<&Self::ShowSpecialOffersStore, &Self::ShowCurrencyStore, &Self::ShowCardPackStore,
                       &Self::ShowEndlessStore>();
}

}  // namespace Velmora
