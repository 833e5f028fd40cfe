#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "core/services/service_singleton.h"
#include "store/boot/core_item.h"
#include "store/core/store_view_data.h"

namespace Velmora {

class GameStoreDatabase;
class GameStoreItemContentOverrider;

// The heart of the store: owns the shop module, keeps the tables fresh and opens the three shops. It is booted
// anew with every city; see docs/store.md.
class GameStore : public WithCommunicator<AbstractSingleton<GameStore>>, public ICoreItem {
public:
    using Sections = GameStoreOffersViewData::Sections;
    using Request = std::optional<OpenShopView>;
    template <class Data>
    using OnData = std::function<void(std::shared_ptr<Data>)>;

    static constexpr double DEFAULT_RELOAD_MIN_INTERVAL_IN_SECONDS = 300;
    static constexpr double SIGNAL_STORE_UPDATE_HYSTERESIS_INTERVAL_SECONDS = 0.5;

    GameStore();
    ~GameStore() override;

    // nullptr between a teardown and the next boot, so don't keep them. Both are there while IsReady.
    ShopModule* Shop() const { return shop.get(); }
    EndlessShopHandler* EndlessShop() const { return endlessShop.get(); }
    static ShopModule* RunningShop();  // without creating the store
    static GameStoreDatabase& GetGameStoreDatabase();

    bool IsReady() const;  // tables, the player's record and a snapshot have arrived
    bool IsOffersEnabled() const;
    bool IsCardPacksEnabled() const;
    bool IsEndlessEnabled() const;

    void ShowCurrencyStore(Sections startingSection, Request request = {});
    void ShowSpecialOffersStore() { ShowCurrencyStore(Sections::SpecialOffers); }
    void ShowCardPackStore(Request request = {});
    void ShowEndlessStore(Request request = {});
    int CurrentOpenShop() const { return currentVisit.shopId; }  // the one that was opened last
    void SetShopShown(bool isShown);
    // For who has left one shop for another, to get the money that was missing there.
    void ReturnToPreviousShop();

    // Answered some frames later, unless the store is torn down first. Without an endless tab, with nullptr.
    void GetCurrencyStoreData(OnData<GameStoreOffersViewData> done, Request request = {});
    void GetCardPackStoreData(OnData<GameStoreCardShopViewData> done, Request request = {});
    void GetEndlessStoreData(OnData<GameStoreEndlessShopViewData> done, Request request = {});

    // Raised half a second after the first of any number of changes. Subscriptions outlast the store's boots.
    static Event<>& OnStoreUpdated();
    void SignalStoreUpdate();

    void SendAnalyticsCardPackAwarded(const std::string& cardPackId, const std::string& source,
                                      const RewardsPtr& rewards);

    // --- for the boot ---
    void CoreItemInitializeTask(ScenarioTask task) override;
    void CoreItemDestroy() override;
    void RegisterCallbacks();
    // Fetches the tables from the backend unless they are fresh. When that fails, those at hand stay in use.
    void LoadDatabase(std::function<void()> onLoadComplete = {});

    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override;
    void Close();
    double RefetchPeriod() const;
    void TryFinishLoading();
    void ResyncPlayerData();
    void AnnounceFreePack();
    bool HasAtlanticCityLevel(int level) const;

    void OnOpenGameStore(const OpenShopView& request);
    void NotifyShopUnavailable();
    bool BeginOpening(int shopId, const Request& request);
    void FinishOpening(ViewEnum view, std::shared_ptr<BaseViewData> data);
    void EndOpening();
    void WithFreshData(Request request, std::function<void(const ShopViewData&)> done);
    ShopItems AvailableItems(int shopId);

    std::unique_ptr<GameStoreItemContentOverrider> contentOverrider;
    std::unique_ptr<ShopModule> shop;
    std::unique_ptr<EndlessShopHandler> endlessShop;

    std::optional<double> lastDBReloadTime;
    bool isFetching = false;
    std::vector<std::function<void()>> waitingForLoad;
    bool configReady = false;
    bool isShopConnected = false;
    bool isSignalPending = false;
    bool isOpening = false;

    struct Visit {
        int shopId = SHOPID_OFFERS;
        Request request;
    };
    Visit requestedVisit, currentVisit;
    std::optional<Visit> previousVisit;  // of the shop that the market was opened from
    bool isShopShown = false;
};

// For buttons, whose authored calls need a component.
class GameStoreProxy : public Component {
public:
    void ShowSpecialOffersStore() { GameStore::Instance()->ShowSpecialOffersStore(); }
    void ShowCurrencyStore() { GameStore::Instance()->ShowCurrencyStore(GameStore::Sections::Diamonds); }
    void ShowCardPackStore() { GameStore::Instance()->ShowCardPackStore(); }
    void ShowEndlessStore() { GameStore::Instance()->ShowEndlessStore(); }

    static bool IsOffersAndCurrencyStoreAvailable() { return GameStore::Instance()->IsOffersEnabled(); }
    static bool IsCardPackAvailable() { return GameStore::Instance()->IsCardPacksEnabled(); }
    static bool IsEndlessAvailable() { return GameStore::Instance()->IsEndlessEnabled(); }

    static void Describe(Description& proxy);
};

}  // namespace Velmora
