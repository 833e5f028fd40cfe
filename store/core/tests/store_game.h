/*
 * Boots the whole game for tests of the store and buys through its shops without touching a
 * screen. Building a StoreGame waits until the store is ready. Buy then starts a purchase, steps
 * the game until a callback has written to outcome, and returns that text. The static helpers go
 * through singletons, so they are for use while a game is running. Two bridge connectors can
 * answer for the inventory and the player's data, one with silence and one with values that a test
 * may change.
 */
#pragma once

#include "app/testing/played_game.h"
#include "assets/build_info/build_info.h"
#include "engine/device/local_backend_client.h"
#include "store/bridges/card_inventory_bridge.h"
#include "store/core/game_store.h"
#include "store/database/game_store_database.h"
#include "store/shop/rewards_content.h"
#include "ui/views/view_manager.h"

namespace Velmora {

// Takes each request and drops its callback, so a caller meets an inventory that never answers
// rather than an empty one.
struct SilentInventory : Tracked, CardInventoryBridgeConnector {
    void RequestAllCardDataForCity(bool, CityType, OnCardData) override {}
    void RequestInventoryProxy(CityType, OnInventories) override {}
};

// Every city at one level.
struct Veteran : Tracked, PlayerDataBridgeConnector {
    // Each getter answers before it returns and ignores its bool. The hourly rent of a city is the
    // same whichever city is asked for.
    void GetTotalRentPerHour(bool, std::function<void(float)> done) override { done(rentPerHour); }
    void GetCityRentPerHour(bool, CityType, std::function<void(float)> done) override { done(cityRent); }
    void GetCurrentCityType(bool, std::function<void(CityType)> done) override { done(city); }
    // Home is Atlantic City here, even when the city field is set to another one.
    void GetCityLevel(bool, CityType of, std::function<void(int)> done) override {
        done(of == CityType::AtlanticCity ? levelAtHome : levelAbroad);
    }
    CityType city = CityType::AtlanticCity;
    int levelAtHome = 10, levelAbroad = 10;
    float rentPerHour = 30'000, cityRent = 10'000;
};

// The whole game, with a store that is used by its commands and not by its screens.
class StoreGame : public PlayedGame {
public:
    // Some of the shipped items that a new player can have.
    static constexpr int FreeGems = 1, VideoGems = 2, GemDeal = 6, CoinPurse = 13, CoinDeal = 18;
    static constexpr int DailyPack = 101, BronzePack = 103, BronzePackForGems = 104;

    explicit StoreGame(PlayedGameSetup setup = {}) : PlayedGame(std::move(setup)) { WaitForStore(); }

    static GameStore& Store() { return *GameStore::Instance(); }
    static ShopModule& Shop() { return *Store().Shop(); }
    static LocalBackendClient& Backend() {
        return dynamic_cast<LocalBackendClient&>(BackendClient::Current());
    }
    static std::uint64_t Gems() {
        return WalletBridge::Instance().GetCurrencyAmount(StoreCurrencyType::Hard);
    }
    static std::uint64_t Coins() {
        return WalletBridge::Instance().GetCurrencyAmount(StoreCurrencyType::Soft);
    }
    static bool IsLoadingViewUp() { return ViewManager::Instance().IsViewAdded(View::BackendLoadingView); }
    static std::string TitleKey(const std::string& table) { return table + "-" + BuildInfo::AppVersion(); }

    // Only for an item that the shop has, as the result of the lookup is dereferenced at once.
    static PlayerShopItemData RecordOf(int shopId, int itemId) {
        return Shop().GetPlayerShopData()->GetPlayerShopItemData(
            shopId, *Shop().TryGetShopItem(shopId, itemId), Shop().GetServerTime());
    }
    // As if the backend had sent it.
    static void ReplaceTable(const std::string& table, const std::string& rows) {
        // The rows are the members of Data without their outer braces: "6": {} becomes {"Data":
        // {"6": {}}}. A text that can't be read leaves the old table in place, so a typo in a test
        // shows up only in the log.
        GameStoreDatabase::Current().OverwriteDBFromCloud({{TitleKey(table), R"({"Data": {)" + rows + "}}"}});
    }

    void WaitForStore() {
        StepUntil([] { return Store().IsReady(); }, 20);
    }
    void Travel(const std::string& city) {
        PlayedGame::Travel(city);
        WaitForStore();
    }
    // Copies of building cards in all cities.
    int Cards() {
        // Unset until the answer comes, so that zero cards can be told from no answer yet.
        std::optional<int> count;
        CardInventoryBridge::Instance().RequestAllCardDataForCity(CityType::AllCities,
                                                                  [&](const auto& cards) {
                                                                      // Starts from zero, so a repeated answer replaces
                                                                      // the sum instead of adding to it.
                                                                      count = 0;
                                                                      for (const StoreCardData& card : cards)
                                                                          *count += card.cardCount;
                                                                  });
        StepUntil([&] { return count.has_value(); });
        return *count;
    }

    void BeginPurchase(int shopId, int itemId) {
        // The rewards aren't cleared: after a refusal they are still those of the last success.
        outcome.clear();
        const OnShopSuccess success = [this](const auto&, RewardsPtr given) {
            // Appends, so a second callback for one purchase would show, as in "BoughtBought".
            outcome += "Bought";
            rewards = dynamic_cast<const RewardsContent&>(*given);
        };
        const OnShopFailure failure = [this](ShopFailureReason reason) { outcome += EnumName(reason); };
        if (shopId == SHOPID_ENDLESS)
            return Store().EndlessShop()->PurchaseEndlessItem(itemId, success, failure);
        Shop().PurchaseShopItem(shopId, itemId, success, failure);
    }
    // "Bought", or the reason why not.
    std::string Buy(int shopId, int itemId) {
        BeginPurchase(shopId, itemId);
        StepUntil([&] { return !outcome.empty(); }, 20);
        // Gives a second callback, or a loading view that stays up, the time to show in the
        // result.
        Step(5);
        return IsLoadingViewUp() ? outcome + ", behind the loading view" : outcome;
    }

    std::string outcome;
    RewardsContent rewards;  // of the last purchase
};

}  // namespace Velmora
