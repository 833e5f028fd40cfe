/*
 * Runs the store inside a simulated game with a local backend and checks what shows only across
 * starts and screens: the copies of the player's shop record, the source of the tables, the
 * opening of shops, and the messages between store and game. Each test builds its own StoreGame
 * and moves time on by hand. The waits are therefore part of what is tested, as uploads, loads and
 * signals need them to happen. ShownViews collects the opened views where a test has to look at
 * them.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/loading/loading_messages.h"
#include "core/time/time_service.h"
#include "data/save/local_save_service_provider.h"
#include "engine/device/device_notifications.h"
#include "engine/files/folders.h"
#include "messages/local_notifications.h"
#include "messages/shop_timers.h"
#include "messages/tutorials.h"
#include "store/backend/shop_record_keeper.h"
#include "store/boot/engine_services_initializer.h"
#include "store/bridges/communication_bridge.h"
#include "store/core/tests/store_game.h"

namespace Velmora {
namespace {

struct ShownViews : Tracked, ViewsBridgeConnector {
    ShownViews() { ViewsBridge::Instance().SetConnector(this); }
    void ShowView(ViewEnum, std::shared_ptr<BaseViewData> data) override { shown.push_back(std::move(data)); }
    std::vector<std::shared_ptr<BaseViewData>> shown;
};

Path LocalRecord() {
    return LocalSaveServiceProvider::GameSavePath() / "GameStoreData.json";
}

// The short refetch time lets a test outdate the tables after a minute, and the field that this
// code doesn't know must not stop the row from being read.
const std::string OpenFromTheStart =
    R"({"data": {"0": {"uid": 0, "EnableOffers": true, "EnableCardPacks": true,
    "EnableEndless": true, "RefetchStoreFromCloudInMinutes": 1, "FromALaterVersion": [1]}}})";

// Follows one record through a series of losses. Each step starts from what the step before it
// left: pity is 1 after one bronze pack and 2 after the second, and must stay 2 whichever copy is
// then lost, cut off or overtaken. Moving a step changes these numbers.
TEST(StoreBoot, TheRecordOutlastsTravelRestartsAndTheLossOfEitherCopy) {
    StoreGame game;
    game.Play("- give: {gems: 100}");
    game.Wait(3);
    const auto pity = [&] { return game.RecordOf(SHOPID_CARDPACK, game.BronzePack).currentPityCount; };
    const auto restart = [&] {
        game.KillAndRestart();
        game.WaitForStore();
    };

    int uploads = 0;
    game.Backend().failure = [&](const std::string& call) {
        uploads += call == "UpdateUserData";
        return std::nullopt;
    };
    const ShopItemPtr item = game.Shop().TryGetShopItem(SHOPID_OFFERS, game.CoinPurse);
    // The changes are in the local file by the end of the loop, while all ten together cost a
    // single upload after the wait.
    for (int i = 0; i < 10; ++i)
        game.Shop().GetPlayerShopData()->SetHasSeen(SHOPID_OFFERS, *item), game.Step(6);
    EXPECT_THAT(ReadFile(LocalRecord()), testing::HasSubstr(R"("ShopItemId":13,"HasSeen":true)"));
    EXPECT_EQ(uploads, 0);
    game.Wait(3);
    EXPECT_EQ(uploads, 1);
    game.Backend().failure = {};

    // The backend hasn't heard of these: the local copy is the newer.
    game.Buy(SHOPID_OFFERS, game.FreeGems);
    game.Buy(SHOPID_CARDPACK, game.BronzePackForGems);
    game.Backend().isSilent = true;
    game.Restart();
    game.WaitForStore();
    EXPECT_EQ(pity(), 1);

    game.Buy(SHOPID_CARDPACK, game.BronzePackForGems);
    game.Travel("London");
    EXPECT_EQ(PlayerDataBridge::LatestPlayerDataSnapshot().currentCity, CityType::London);
    EXPECT_EQ(game.Buy(SHOPID_CARDPACK, game.BronzePackForGems), "ItemNotAvailable");  // another city's
    EXPECT_EQ(pity(), 2);
    Spy<GameLoadingFinishedNotice> loaded;
    game.Broadcast(GameLoadingNeedRestart{});
    game.StepUntil([&] { return loaded.Heard(); }, 30);
    game.WaitForStore();
    EXPECT_EQ(pity(), 2);
    game.Wait(3);

    // The wait above gives the upload its time; without it the cloud copy might lack the second
    // pack when the local one is deleted.
    DeleteFile(LocalRecord());
    restart();
    EXPECT_EQ(pity(), 2);
    EXPECT_EQ(game.Buy(SHOPID_OFFERS, game.FreeGems), "ItemNotAvailable");
    game.Wait(3);

    // Forty characters leave JSON that breaks off in the middle, so the file is there but can't be
    // read.
    WriteFile(LocalRecord(), ReadFile(LocalRecord()).substr(0, 40));
    restart();
    EXPECT_EQ(pity(), 2);

    // Another device has bought more, but its save hasn't arrived: the goods of those purchases are missing here.
    game.Wait(3);
    // Its revision is 1001 even before the purchase is added, far above the one here, so a choice
    // by revision alone would take this copy and lose the pity of 2.
    const auto elsewhere = PlayerShopData::EmptyAfter(1000);
    elsewhere->RecordPurchase(SHOPID_CARDPACK, *game.Shop().TryGetShopItem(SHOPID_CARDPACK, game.BronzePack),
                              7, game.Shop().GetServerTime(), false);
    BackendPlayerDataAccess::SerializeAndSavePlayerDataToCloud("GameStoreData", *elsewhere);
    game.Wait(1);
    restart();
    EXPECT_EQ(pity(), 2);
}

TEST(StoreBoot, WithoutARecordInTheSaveTheNewestCopyCounts) {
    StoreGame game;
    game.Wait(3);
    // Writes both copies with the given revisions and returns the one a new keeper settles on.
    // EmptyAfter(n) has the revision n + 1, hence the - 1: for 12 and 13 the copies are made with
    // 11 and 12.
    const auto revisionChosenFrom = [&](int local, int remote) {
        WriteFile(LocalRecord(), WriteJson(*PlayerShopData::EmptyAfter(local - 1)));
        BackendPlayerDataAccess::SerializeAndSavePlayerDataToCloud("GameStoreData",
                                                                   *PlayerShopData::EmptyAfter(remote - 1));
        game.Wait(1);
        game.GetApplication().Get<ShopRecordInSave>().json.clear();
        ShopRecordKeeper keeper;
        int revision = 0;
        keeper.Load([&](const auto& record) { revision = record->dataRevision; });
        game.Wait(1);
        return revision;
    };
    // The same pair both ways round, so that neither a fixed preference for the local copy nor one
    // for the cloud could pass.
    EXPECT_EQ(revisionChosenFrom(12, 13), 13);
    EXPECT_EQ(revisionChosenFrom(13, 12), 13);

    // A copy that can't be read may be the newer one, and isn't replaced.
    int uploads = 0;
    game.Backend().failure = [&](const std::string& call) {
        uploads += call == "UpdateUserData";
        // Only the read fails. An upload would go through and be counted, so a 0 means that none
        // was tried.
        return call == "GetUserData" ? std::optional(BackendError{}) : std::nullopt;
    };
    game.GetApplication().Get<ShopRecordInSave>().json.clear();
    ShopRecordKeeper keeper;
    keeper.Load([](const auto&) {});
    game.Wait(3);
    EXPECT_EQ(uploads, 0);
}

TEST(StoreBoot, AFullResetEmptiesBothCopiesOfTheRecord) {
    StoreGame game;
    ASSERT_EQ(game.Buy(SHOPID_OFFERS, game.FreeGems), "Bought");
    game.Wait(3);
    const auto claims = [&] {
        game.WaitForStore();
        return game.RecordOf(SHOPID_OFFERS, game.FreeGems).currentFreePurchaseWindowCount;
    };
    ASSERT_EQ(claims(), 1);

    Spy<GameLoadingFinishedNotice> loaded;
    game.Broadcast(GameFullReset{});
    game.StepUntil([&] { return loaded.Heard(); }, 30);
    EXPECT_EQ(claims(), 0);
    game.Wait(3);
    // Without the local file, a record left in the cloud would bring the claim back, so this
    // checks that the reset has reached that copy too.
    DeleteFile(LocalRecord());
    game.KillAndRestart();
    EXPECT_EQ(claims(), 0);
    EXPECT_THAT(dynamic_cast<LocalOnlineServices&>(OnlineServices::Current()).calls,
                testing::ElementsAre("Initialize production"));

    std::string outcomes;
    BackendPlayerDataAccess::SerializeAndSavePlayerDataToCloud("Other", *PlayerShopData::EmptyAfter(6));
    game.Wait(1);
    // One key that was saved and one that wasn't: the first appends 7, the revision after 6, and
    // the second runs the failure callback. Together they make the text expected below.
    for (const char* key : {"Other", "Missing"}) {
        BackendPlayerDataAccess::LoadAndDeserializePlayerDataFromCloud<PlayerShopData>(
            key, [&](auto record) { outcomes += std::to_string(record->dataRevision); },
            [&] { outcomes += " failed"; });
        game.Wait(1);
    }
    EXPECT_EQ(outcomes, "7 failed");
}

TEST(StoreBoot, TheDeviceRemindsOfTheDailyPackOnceItIsTaken) {
    StoreGame game;
    const auto hoursToReminder = [&] {
        Veteran veteran;
        PlayerDataBridge::Instance().SetConnector(&veteran);
        CommunicationBridge::Instance().onCityLevelUp("AC", 10);
        game.Wait(1);
        const auto& scheduled = static_cast<LocalNotifications&>(DeviceNotifications::Current()).scheduled;
        const auto reminder = scheduled.find(NotificationId::FREE_PACK_AVAILABLE);
        if (reminder == scheduled.end()) return -1.0;
        return (reminder->second.deliveryTime - TimeService::CurrentTime()).TotalHours();
    };
    ASSERT_EQ(game.Buy(SHOPID_CARDPACK, game.DailyPack), "Bought");
    EXPECT_NEAR(hoursToReminder(), 24, 0.1);
    game.Restart();
    game.WaitForStore();
    // After the restart the time of the purchase must come from the stored record. The tolerance
    // of 0.1 hours is 6 minutes, which leaves room for the restart itself.
    EXPECT_NEAR(hoursToReminder(), 24, 0.1);
}

TEST(StoreBoot, TablesComeFromTheBackendUnlessTheyAreBrokenOrItIsSilent) {
    StoreGame game({.prepare = [](Application&) {
        // Only the config is a usable table. The others have an array as Order, JSON that is cut
        // off, no text at all, or an object without data, and the purchases below work only if the
        // store has other tables to fall back on.
        auto& titleData = BackendClient::Use<LocalBackendClient>().titleData;
        titleData[StoreGame::TitleKey("GameStoreConfig")] = OpenFromTheStart;
        titleData[StoreGame::TitleKey("GameStoreData")] = R"({"Data": {"1": {"Uid": 1, "Order": [1]}}})";
        titleData[StoreGame::TitleKey("GameStoreCardPackData")] = R"({"Data": {"1": )";
        titleData[StoreGame::TitleKey("GameStoreContentData")] = "";
        titleData[StoreGame::TitleKey("GameStoreRequirementsData")] = "{}";
    }});
    EXPECT_TRUE(game.Store().IsOffersEnabled());
    EXPECT_TRUE(FileExists(game.GetApplication().Get<Folders>().persistentData / "CloudConfigs" /
                           (game.TitleKey("GameStoreConfig") + ".json")));
    EXPECT_EQ(game.Buy(SHOPID_OFFERS, game.FreeGems), "Bought");
    EXPECT_EQ(game.Buy(SHOPID_CARDPACK, game.DailyPack), "Bought");

    // Fresh tables aren't asked for again, and a double tap opens one screen.
    ShownViews views;
    ExpectLog("The backend doesn't answer");
    game.Backend().isSilent = true;
    game.Broadcast(OpenShopView{.tab = GameStoreTabTypeEnum::HardCurrency, .visitedFrom = "Here"});
    game.Broadcast(OpenShopView{.tab = GameStoreTabTypeEnum::CardPack});
    game.Wait(1);
    // The gems request came first and wins; the card pack request found that opening in progress.
    ASSERT_EQ(views.shown.size(), 1u);
    const auto& offers = dynamic_cast<GameStoreOffersViewData&>(*views.shown[0]);
    EXPECT_EQ(offers.startingSection, GameStore::Sections::Diamonds);
    EXPECT_EQ(offers.openShopView->visitedFrom, "Here");
    EXPECT_EQ(offers.items.at(0)->name, "Gems_Video");
    CommunicationBridge::Instance().SendGameStoreCloseFeedback(ShopOrigin::Hud);

    game.Step(61, 1);
    // By now the tables are older than the one minute the config allows. This opening therefore
    // asks the silent backend and keeps the loading view up, until the store stops waiting and
    // shows the shop with the tables it has.
    game.Store().ShowCardPackStore();
    game.Wait(1);
    EXPECT_TRUE(game.IsLoadingViewUp());
    game.StepUntil([&] { return views.shown.size() == 2 && !game.IsLoadingViewUp(); });
    CommunicationBridge::Instance().SendGameStoreCloseFeedback(ShopOrigin::Hud);

    ExpectLog("Endless Shop will not open");  // its tabs wait for a higher level
    game.Store().ShowEndlessStore();
    game.Wait(1);
    EXPECT_EQ(views.shown.size(), 2u);
    EXPECT_FALSE(game.IsLoadingViewUp());
}

TEST(StoreBoot, OnlyAMarketThatHasOpenedLeadsBackToTheShopBeforeIt) {
    StoreGame game({.prepare = [](Application&) {
        BackendClient::Use<LocalBackendClient>().titleData[StoreGame::TitleKey("GameStoreConfig")] =
            OpenFromTheStart;
    }});
    ShownViews views;
    GameStore& store = game.Store();
    const auto shownBy = [&](const std::function<void()>& action) {
        const std::size_t before = views.shown.size();
        action();
        game.Wait(1);
        return views.shown.size() - before;
    };
    const auto close = [&] {
        store.SetShopShown(false);
        store.ReturnToPreviousShop();
    };
    ASSERT_EQ(shownBy([&] { store.ShowCardPackStore(); }), 1u);
    store.SetShopShown(true);
    ExpectLog("Endless Shop will not open");
    // This opening fails while the card shop is on screen and must not take its place as the shop
    // to return to.
    EXPECT_EQ(shownBy([&] { store.ShowEndlessStore(); }), 0u);
    EXPECT_EQ(shownBy([&] { store.ShowCurrencyStore(GameStore::Sections::Cash); }), 1u);
    EXPECT_EQ(shownBy([&] { store.ShowCurrencyStore(GameStore::Sections::Cash); }), 1u)
        << "a purse in the market leads to its other tab";
    EXPECT_EQ(shownBy(close), 1u);
    EXPECT_TRUE(std::dynamic_pointer_cast<GameStoreCardShopViewData>(views.shown.back()));
    store.SetShopShown(true);
    // The first return has used up the way back, so closing the card shop opens nothing.
    EXPECT_EQ(shownBy(close), 0u);
}

TEST(StoreBoot, TheStoreAndTheGameHearOfEachOther) {
    StoreGame game({.waitsUntilPlayable = false});
    Spy<DispatchShopBackendConnectionMessage> connection;
    game.WaitUntilPlayable();
    game.Wait(1);
    // Drops what was heard during the start, so that only a message sent from now on can end the
    // wait below.
    connection.Clear();
    game.Send(RequestShopBackendConnectionMessage{});
    game.StepUntil([&] { return connection.Heard() && connection.Last().isShopConnected; });

    // Many changes, one signal.
    int signals = 0;
    Tracked listener;
    GameStore::OnStoreUpdated().Add(&listener, [&] { ++signals; });
    for (int i = 0; i < 20; ++i)
        WalletBridge::Instance().DepositCurrency(1, StoreCurrencyType::Soft), game.Step();
    // The deposits come one step apart, so each could have caused its own signal; instead the 20
    // are gathered into one that follows during the wait.
    EXPECT_EQ(signals, 0);
    game.Wait(1);
    EXPECT_EQ(signals, 1);

    // A tutorial waits until the view is ready, also when it asks too late to see that happen.
    Spy<WaitForGameStoreViewReadyResponse> ready;
    ready.Send(WaitForGameStoreViewReadyRequest{});
    game.Step(5);
    EXPECT_FALSE(ready.Heard());
    CommunicationBridge::Instance().SetGameStoreViewReady(true);
    ready.Send(WaitForGameStoreViewReadyRequest{});
    game.Step(5);
    // Two answers for two requests: the first was held back until the view was ready, and the
    // second, sent after that, is answered as well.
    EXPECT_EQ(ready.Count(), 2u);

    // It opens with the city's level, and knows that level after the next start.
    EXPECT_FALSE(game.Store().IsCardPacksEnabled());
    game.Play(R"(
- own: AC_Property_Brown_Terrain01
- own: AC_Property_Brown_Terrain02
- own: AC_Property_LightBlue_Terrain01
- own: AC_Property_LightBlue_Terrain02
- own: AC_Property_LightBlue_Terrain03
- restart:
- {expect: city level, at least: 2})");
    game.StepUntil([&] { return game.Store().IsCardPacksEnabled(); });
    // Older players had the market from that level on, and keep it.
    EXPECT_FALSE(game.Store().IsOffersEnabled());
    // Asking for the available offers is what brings this player the market: the flag is false
    // just before the call and true just after it.
    game.Shop().GetAvailableShopItem(SHOPID_OFFERS, true);
    EXPECT_TRUE(game.Store().IsOffersEnabled());
    game.Travel("London");
    EXPECT_TRUE(game.Store().IsOffersEnabled());
}

}  // namespace
}  // namespace Velmora
