// What the whole game does with a player's progress when loading meets trouble.

#include <gtest/gtest.h>

#include "app/game.h"
#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "engine/device/local_backend_client.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/rendering/display.h"
#include "features/board/wheel/stillyard_city_service_provider.h"
#include "features/board/wheel/stillyard_service_provider.h"
#include "features/citizens/problems/city_problem_service.h"
#include "features/citylevels/city_level_service.h"
#include "features/tutorials/tutorial_service.h"
#include "messages/achievements.h"
#include "messages/game_session.h"
#include "schema/database/basic_infos.h"
#include "schema/database/building_footprint.h"
#include "schema/database/city_problems/city_problem_slot_info.h"
#include "schema/database/tutorials/tutorial_infos.h"
#include "schema/database/upgrade_card_cost_per_level.h"
#include "schema/message/base64.h"
#include "schema/tables/database_container.h"
#include "services/loading/loading_process_service.h"
#include "simulation/player/testing/economy_game.h"
#include "simulation/testing/progression.h"
#include "ui/views/view_manager.h"
#include "world/city/tests/city_game.h"

namespace Velmora {
namespace {

// Counts the frames from the request to the notice that loading has finished. The spy has to exist
// before the broadcast, or it could miss the notice. The wait until the game is playable comes
// after the count and isn't part of it. Frames are counted because they don't depend on the speed
// of the machine.
int FramesToTravel(PlayedGame& game, const char* city) {
    const Clock& clock = game.GetApplication().GetClock();
    const std::int64_t start = clock.FrameCount();
    Spy<GameLoadingFinishedNotice> finished;
    game.Broadcast(ChangeGameSession{.newSessionId = city});
    game.StepUntil([&] { return finished.Heard(); });
    const int frames = static_cast<int>(clock.FrameCount() - start);
    game.WaitUntilPlayable();
    return frames;
}

// London is visited once before anything is measured, so that both measured trips go from AC to a
// London that has been seen before. With the backend down, the trip must take exactly as many
// frames as with it.
TEST(KeepingProgress, TravelNeedsNoBackendAndLeavesTheCloudCopyWhole) {
    ExpectLog("Work has failed");
    ExpectLog("down for the test");
    EconomyGame game;
    game.SetCoins(4321);
    FramesToTravel(game, "London");
    FramesToTravel(game, "AC");
    const int withBackend = FramesToTravel(game, "London");
    FramesToTravel(game, "AC");

    auto& backend = dynamic_cast<LocalBackendClient&>(BackendClient::Current());
    // Every call but GetTime fails from here on, until the function is taken away again.
    backend.failure = [](const std::string& call) -> std::optional<BackendError> {
        if (call == "GetTime") return std::nullopt;
        return BackendError{.errorMessage = "down for the test"};
    };
    game.Wait(50);  // an upload is due, and keeps failing
    EXPECT_EQ(FramesToTravel(game, "London"), withBackend);
    backend.failure = nullptr;
    // The upload that kept failing gets time to go through before the local files are deleted.
    game.Wait(20);

    // Without the local saves, the 4321 coins can only come from the backend's copy. This shows
    // that neither the travelling nor the failed uploads have damaged it.
    DeleteFolder(game.GetApplication().Get<Folders>().persistentData / "SavedDatas");
    game.KillAndRestart();
    EXPECT_EQ(game.Coins(), 4321u);
}

// It names a table and texts, whose values then never come.
TEST(KeepingProgress, ABackendThatFailsAfterTheLoginCostsAMinuteAtMost) {
    for (const char* error : {"Work has failed", "down for the test", "doesn't answer", "has nothing there"})
        ExpectLog(error);
    // The preparation reads this at each start and hands it to the new backend. A change therefore
    // takes effect with the next restart, and an empty function means a start without trouble.
    std::function<std::optional<BackendError>(const std::string&)> trouble;
    LocalBackendClient* backend = nullptr;
    EconomyGame game({.prepare =
                          [&](Application& application) {
                              backend = &BackendClient::Use<LocalBackendClient>();
                              if (!trouble) return;
                              const std::string version = application.Get<Device>().appVersion + ".7";
                              backend->titleData["Database.TableOfContent"] = "Tables/Buildings-" + version;
                              backend->titleData["Localization.TableOfContent"] =
                                  "Localization/English-" + version;
                              backend->failure = trouble;
                          },
                      .waitsUntilPlayable = false});
    game.WaitUntilPlayable();
    // Gives the seconds on the game's clock until it is playable. The patience of 100 lies above
    // the 70 that the checks allow, so a slow start fails by its time and isn't cut short before.
    const auto secondsToLoad = [&] {
        game.Step(10);
        LoadingProcessService::Instance()->SetPatience(100);
        game.WaitUntilPlayable();
        return game.GetApplication().GetClock().UnscaledTime();
    };
    // Makes a function that fails the one named call and lets all others through. It keeps only a
    // view of the name, so callers must pass text that lives on, such as a literal.
    const auto fails = [](std::string_view call) {
        return [call](const std::string& asked) {
            return asked == call ? std::optional(BackendError{.errorMessage = "down for the test"})
                                 : std::nullopt;
        };
    };
    const std::pair<const char*, std::function<std::optional<BackendError>(const std::string&)>> troubles[] =
        {{"title data fails", fails("GetTitleData")},
         {"the player's data fails", fails("GetUserData")},
         {"silence", [&](const std::string& call) {
              // Silence begins with the login and stays, as the flag is only ever added to.
              // Nothing is returned as an error, so the game hears of no failure and has to give
              // up by itself.
              backend->isSilent |= call == "Login";
              return std::nullopt;
          }}};
    // The amount grows by one before each round, from 4322 to 4324 and then 4325 for the last
    // part. Coins left over from an earlier round can't pass for the latest ones.
    std::uint64_t coins = 4321;
    for (const auto& [name, kind] : troubles) {
        SCOPED_TRACE(name);
        game.SetCoins(++coins);
        game.Wait(40);  // the backend's copy is brought up to date too
        // The trouble is set after the wait, so the copy is made while all is well. At the end of
        // the round it is cleared, and a normal start follows, so that one trouble doesn't reach
        // into the next.
        trouble = kind;
        game.KillAndRestart();
        EXPECT_LT(secondsToLoad(), 70);
        EXPECT_EQ(game.Coins(), coins);
        trouble = nullptr;
        game.Restart();
        secondsToLoad();
    }

    // The player's copy arrives although the tables don't.
    game.SetCoins(++coins);
    game.Wait(40);
    // This time the local saves are gone as well, so the coins have to arrive from the backend in
    // the very start in which its tables fail.
    DeleteFolder(game.GetApplication().Get<Folders>().persistentData / "SavedDatas");
    trouble = fails("GetTitleData");
    game.KillAndRestart();
    EXPECT_LT(secondsToLoad(), 70);
    EXPECT_EQ(game.Coins(), coins);
}

// A new game would replace the copy.
TEST(KeepingProgress, WhoWaitsForTheCopyOfTheBackendIsToldAndGetsIt) {
    ExpectLog("Work has failed");
    ExpectLog("down for the test");
    // The backend looks at this flag at every call, so the connection can come back in the middle
    // of a start, without a restart.
    bool isDown = false;
    EconomyGame game({.prepare =
                          [&](Application&) {
                              BackendClient::Use<LocalBackendClient>().failure =
                                  [&](const std::string& call) -> std::optional<BackendError> {
                                  if (!isDown || call != "GetUserData") return std::nullopt;
                                  return BackendError{.errorMessage = "down for the test"};
                              };
                          },
                      .waitsUntilPlayable = false});
    game.WaitUntilPlayable();
    game.SetCoins(4321);
    game.Wait(40);
    DeleteFolder(game.GetApplication().Get<Folders>().persistentData / "SavedDatas");
    isDown = true;
    game.KillAndRestart();
    game.Step(10);
    // The dialog may take 70 seconds and the script then waits 30 more. A patience of 200 outlasts
    // both, so that loading is still waiting when the connection returns.
    LoadingProcessService::Instance()->SetPatience(200);
    game.Play("- wait for: { text: No connection }\n  within: 70\n- wait: 30");
    isDown = false;
    game.WaitUntilPlayable();
    // The old amount shows that no new game was begun in the meantime, and the dialog must have
    // closed without a tap.
    EXPECT_EQ(game.Coins(), 4321u);
    EXPECT_FALSE(ViewManager::Instance().IsViewActive(View::LoginErrorDialog));
}

// The shipped table of basic infos without these rows, as the backend would bring it.
std::string BasicInfosWithout(std::initializer_list<UniqueId> removed) {
    // The shipped table is read from the running application, so a game must exist before this is
    // called.
    const auto shipped = Application::Current().Get<Assets>().Get<ProtocolDatabaseContainer>(
        "DatabaseBundle/BasicInfosDatabase");
    const auto rows = Parse<BasicInfosDatabase>(shipped->GetEnvelope().innerMessage->value).list;
    ProtocolDatabaseEnvelope envelope;
    envelope.innerMessage = Any::Pack(BasicInfosDatabase());
    // Rows and entry ids belong together by their index. The envelope carries an empty table and
    // the ids of the removed rows, so it takes rows away and adds none.
    for (std::size_t i = 0; i < rows.size(); ++i) {
        if (std::ranges::count(removed, UniqueId(rows[i].uniqueId)))
            envelope.removedEntries.push_back(shipped->GetEnvelope().entryGuids[i]);
    }
    return ToBase64(envelope.Serialize());
}

// An empty table leaves the list of contents empty, and the shipped table then stays as it is.
// Otherwise the list holds the same key under which the table is stored.
void SetBasicInfos(LocalBackendClient& backend, const std::string& table) {
    const std::string key =
        Format("Tables/BasicInfosDatabase-{0}.2", Application::Current().Get<Device>().appVersion);
    backend.titleData["Database.TableOfContent"] = table.empty() ? "" : key;
    backend.titleData[key] = table;
}

// Answers every request for objects with the same gifts, whoever asks.
struct GiftingBackend : LocalBackendClient {
    std::string gifts;
    void GetObjects(const std::string&, OnSuccess<BackendTexts> success, OnFailure) override {
        Answer([this, success] { success({{"Gifts", gifts}}); });
    }
};

// The backend's tables may take things away, or bring some that a start without them lacks.
TEST(KeepingProgress, WhatTheTablesLackForOneStartComesBackWithThem) {
    // Empty means the shipped tables. The preparation runs at each start, so setting this changes
    // the tables from the next restart on. The gift of five cottages is sent only along with the
    // reduced tables, to a game that doesn't know the cottage.
    std::string live;
    CityGame game({.prepare = [&](Application&) {
        auto& backend = BackendClient::Use<GiftingBackend>();
        if (!live.empty())
            backend.gifts = R"({"gifts": [{"uniqueId": "AC_House_s1_Cottage", "amount": 5, "giftId": "a"}]})";
        SetBasicInfos(backend, live);
    }});
    game.Settle();
    ProgressionTest::Act<Tags::Open>("AC_Pack_Random_VS1", 3);
    game.Wait(1);
    // A missing row gives -1, which can't be mistaken for a count.
    const auto packsOpened = [&] {
        const auto data = game.Ask(AchievementsDataRequest{});
        for (const TaskEntry& row : data.achievementEntriesByCategory.at(UniqueId("Global")))
            if (row.taskId == UniqueId("Global_Achievement_Packs")) return row.objectiveNumerator;
        return -1;
    };
    EXPECT_EQ(packsOpened(), 3);
    CityLevelService::Instance()->Provider().SetLevel(10);
    const auto wheel = [&]() -> StillyardCityServiceProvider& {
        return *game.GetWorld().FindFirst<StillyardServiceProvider>()->CityProvider();
    };
    game.Wait(1);
    // The cards of the day have to exist before they are read. The free claim is used up here so
    // that the end of the test can tell whether the wheel remembers it.
    wheel().EnsureCardAreGenerated();
    wheel().ConsumeFreeClaim();
    const std::vector<UniqueId> cardsOfTheDay = wheel().Day().generatedCardIds;
    // A building on the wheel will vanish from the tables. The bakery is passed over because the
    // test builds it during the reduced start.
    const UniqueId onWheel = *std::ranges::find_if(cardsOfTheDay, [](const UniqueId& id) {
        return id.Is(ConstsFilter::Building) && id != UniqueId(CityGame::Bakery);
    });

    // One row is taken from each thing under test: a building that stands in the city, an
    // achievement's tier, the step to level 10 and a card on the wheel.
    live = BasicInfosWithout({UniqueId(CityGame::Cottage), UniqueId("Global_Achievement_Packs_Tier1"),
                              UniqueId("AC_CityLevel_Step10"), onWheel});
    ExpectLog("is left out: there is no such card");
    ExpectLog("Could not find cardId");
    ExpectLog("Cannot find LevelModule for city level : 10");
    game.Restart();
    EXPECT_FALSE(game.Building(CityGame::Cottage));
    // Without the step to level 10 the city counts as level 9, but the 10 must be kept, as it is
    // back at the end.
    EXPECT_EQ(CityLevelService::Instance()->Provider().Level(), 9);
    EXPECT_EQ(wheel().GeneratedCards().size(), cardsOfTheDay.size());
    // A card that is gone may be replaced, but a building only by a building.
    for (std::size_t i = 0; i < cardsOfTheDay.size(); ++i)
        EXPECT_EQ(wheel().GeneratedCards()[i]->ContentId().Is(ConstsFilter::Building),
                  cardsOfTheDay[i].Is(ConstsFilter::Building));
    // Progress made during the reduced start has to last as well, next to what comes back.
    game.Build(CityGame::Bakery, CityGame::Home, {3, 1});
    game.Wait(1);

    live.clear();
    game.Restart();
    game.ExpectPlace(CityGame::Cottage, CityGame::Home, "1 1 0");
    game.ExpectPlace(CityGame::Bakery, CityGame::Home, "3 1 0");
    EXPECT_EQ(packsOpened(), 3);
    EXPECT_EQ(CityLevelService::Instance()->Provider().Level(), 10);
    EXPECT_GE(game.Card(CityGame::Cottage)->Require<CardModule>().CopiesCount(), 5) << "a gift";
    EXPECT_EQ(wheel().Day().generatedCardIds, cardsOfTheDay);
    EXPECT_TRUE(wheel().Day().freeClaimConsumed);
}

// London is entered for the first time while the tables lack two of the buildings that it begins
// with. Both must be handed over once the tables have them.
TEST(KeepingProgress, WhatACityBeginsWithComesWhenTheTablesHaveIt) {
    const char* const column = "London_Decoration_s3_Column";
    const char* const terrace = "London_House_s1_Terrace";
    std::string live;
    // The first start uses the shipped tables, since the reduced one is made from them afterwards.
    CityGame game(
        {.prepare = [&](Application&) { SetBasicInfos(BackendClient::Use<LocalBackendClient>(), live); }});
    live = BasicInfosWithout({UniqueId(column), UniqueId(terrace)});
    ExpectLog("is left out: there is no such card");
    game.Restart();
    game.Travel("London");
    EXPECT_FALSE(game.Building(column));
    game.SetCoins(10'000);
    game.Own("London_Property_Red_Terrain01");
    game.Own("London_Property_Blue_Terrain01");
    // The mews takes the terrace's place, so the later start finds room for the column but none
    // for the terrace.
    game.Build("London_House_s1_Mews", "London_Property_Blue_Terrain01",
               {0, 3});  // where the terrace belongs
    game.Wait(1);

    live.clear();
    ExpectLog("'London_House_s1_Terrace' on London_Property_Blue_Terrain01 is left out: there is no room");
    game.Restart();
    game.ExpectPlace(column, "London_Property_Red_Terrain01", "6 5 0");
    game.Wait(1);
    // Having no room costs the terrace only its place on the lot. The player owns one copy of its
    // card all the same, and the column wasn't given twice.
    for (const char* building : {column, terrace})
        EXPECT_EQ(game.Card(building)->Require<CardModule>().CopiesCount(), 1) << building;
}

// The shipped table as the backend would replace it for one start.
template <class TTable, class Edit>
std::pair<std::string, std::string> Broken(const std::string& name, Edit edit) {
    // The envelope is a copy, so the shipped table stays whole. All of its entries are listed as
    // removed, and the edited rows in the same envelope take their place.
    ProtocolDatabaseEnvelope envelope = Application::Current()
                                            .Get<Assets>()
                                            .Get<ProtocolDatabaseContainer>("DatabaseBundle/" + name)
                                            ->GetEnvelope();
    auto table = Parse<TTable>(envelope.innerMessage->value);
    for (auto& row : table.list) edit(row);
    envelope.innerMessage->value = table.Serialize();
    envelope.removedEntries = envelope.entryGuids;
    return {Format("Tables/{0}-{1}.2", name, Application::Current().Get<Device>().appVersion),
            ToBase64(envelope.Serialize())};
}

TEST(KeepingProgress, ABrokenTableCostsOnlyWhatItBreaksAndOnlyForThatStart) {
    std::vector<std::pair<std::string, std::string>> live;
    CityGame game({.prepare = [&](Application&) {
        auto& backend = BackendClient::Use<LocalBackendClient>();
        // Each key is followed by a semicolon, so two tables give "first;second;". With nothing in
        // `live` the list is empty and the shipped tables count.
        std::string listed;
        for (const auto& [key, table] : live) {
            listed += key + ";";
            backend.titleData[key] = table;
        }
        backend.titleData["Database.TableOfContent"] = listed;
    }});
    game.Settle();
    game.Build(CityGame::Bakery, CityGame::Home, {3, 1});
    // These helpers look their objects up at every call, because a restart replaces them and a
    // kept reference would point to the old game.
    const auto till = [&]() -> Wallet& { return game.Plot(CityGame::Home).LayerBelow()->Wallet(); };
    till().ReceiveCurrency(700, CurrencyType::SoftCurrency);
    const auto bungalow = [&]() -> CardModule& {
        return game.Card(CityGame::Bungalow)->Require<CardModule>();
    };
    bungalow().SetLevelAndCopiesCount(4, 99);  // no more than it can use
    // The count is read back because fewer than the 99 may have been kept. The end of the test
    // compares with this number.
    const int copies = bungalow().CopiesCount();
    const auto london = [&]() -> CityProblemSlots& {
        return CityProblemService::Instance()->Provider().GetCityData(UniqueId("London"));
    };
    // The slot gets a problem and two won games, progress that has to outlast a start in which
    // London's slots are missing from the table.
    london().slots.at(0).SetProblem(london().problemEntities.begin()->second);
    london().slots.at(0).gamesWon = 2;
    const std::string lesson = "Tutorial_FTUE_Rent";
    const auto hasLesson = [&] {
        return std::ranges::count(TutorialService::Instance()->GetFirstValidProvider()->AllTutorials(),
                                  UniqueId(lesson), &GameEntity::ContentId) > 0;
    };
    // The lesson must be there beforehand, or its absence later would prove nothing.
    ASSERT_TRUE(hasLesson());

    // Each table breaks in its own way: the cottage's footprint loses its anchor, upgrade costs
    // end after two entries although the bungalow is at level 4, and the slots and the lesson's
    // condition move to a name that nobody asks for.
    live = {Broken<BuildingFootprintDatabase>("BuildingFootprintDatabase",
                                              [](auto& row) {
                                                  if (row.uniqueId == CityGame::Cottage)
                                                      std::ranges::replace(row.footprintBlockList, "O", "X");
                                              }),
            Broken<UpgradeCardCostPerLevelDatabase>("UpgradeCardCostPerLevelDatabase",
                                                    [](auto& row) { row.upgradeCardCostList.resize(2); }),
            Broken<CityProblemSlotInfoList>("CityProblemSlotInfoList",
                                            [](auto& row) { row.uniqueId = "Elsewhere"; }),
            Broken<TutorialConditionInfosDatabase>("TutorialConditionInfosDatabase", [&](auto& row) {
                if (row.uniqueId == lesson) row.uniqueId = "Elsewhere";
            })};
    ExpectLog("Footprint extracted without anchor");
    ExpectLog("Couldn't find data of type");
    game.Restart();
    // Only the cottage is missing. The bakery stands where it was, and the bungalow keeps a level
    // for which the table has no cost.
    EXPECT_FALSE(game.Building(CityGame::Cottage));
    game.ExpectPlace(CityGame::Bakery, CityGame::Home, "3 1 0");
    EXPECT_EQ(bungalow().Level(), 4);
    EXPECT_EQ(london().SolvedSlot(), nullptr);
    EXPECT_FALSE(hasLesson()) << "without a condition it would begin at once";

    live.clear();
    game.Restart();
    game.ExpectPlace(CityGame::Cottage, CityGame::Home, "1 1 0");
    // The till may hold more than the 700, as its contents before the gift were not measured.
    EXPECT_GE(till().GetCurrencyAmount(CurrencyType::SoftCurrency), 700u);
    EXPECT_EQ(bungalow().Level(), 4);
    EXPECT_EQ(bungalow().CopiesCount(), copies);
    ASSERT_TRUE(london().SolvedSlot());
    EXPECT_EQ(london().SolvedSlot()->gamesWon, 2);
    EXPECT_TRUE(hasLesson());
}

TEST(KeepingProgress, TimeInTheBackgroundDoesNotCountAsStuckLoading) {
    PlayedGame game({.waitsUntilPlayable = false});
    // After two frames the game is still loading. The 20 seconds away must not be held against it,
    // so it has to become playable as usual.
    game.Step(2);
    game.Away(20);
    game.WaitUntilPlayable();
}

TEST(KeepingProgress, AFullResetDuringTravelLeavesNothingOld) {
    EconomyGame game;
    // What a new player owns is read before anything changes, so the test doesn't depend on the
    // amount in the tables.
    const std::uint64_t newPlayers = game.Coins();
    game.SetCoins(4321);
    game.Broadcast(ChangeGameSession{.newSessionId = "London"});
    // The reset arrives when one journey is under way and another is waiting, and neither may
    // carry the 4321 coins over.
    game.Step(8);
    game.Broadcast(ChangeGameSession{.newSessionId = "Paris"});  // waits behind the first
    game.Step(2);
    game.Broadcast(GameFullReset{});
    game.WaitUntilPlayable();
    EXPECT_EQ(game.Coins(), newPlayers);
    // The restart shows that the saved files hold the new player too, and not just the memory.
    game.Restart();
    EXPECT_EQ(game.Coins(), newPlayers);
}

TEST(KeepingProgress, EveryWayOfLeavingSavesOnceMore) {
    EconomyGame game;
    // Each way is an action that must end the game by itself, as the loop below only steps until
    // it has ended.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"the quit dialog", [&] { game.Play("- back:\n- tap: { text: \"Yes\" }"); }},
        {"closing a minimized window",
         [&] {
             game.GetApplication().ReportFocus(false);
             game.GetApplication().ReportPause(true);
             game.Step(3);
             game.GetApplication().Get<Display>().closeRequested();
         }},
        {"closing it as a change of city begins", [&] {
             // The spy is set up before the journey starts. The window is closed as soon as the
             // notice to save is out, in the middle of the change of city.
             Spy<GameLoadingSaveNotice> leaving;
             game.Broadcast(ChangeGameSession{.newSessionId = "London"});
             game.StepUntil([&] { return leaving.Heard(); });
             game.GetApplication().Get<Display>().closeRequested();
         }}};
    // The proxy is asked for each time, since every round ends with a restart.
    const auto seen = [&]() -> auto& { return game.Proxy()->CinematicsSeen(); };
    for (const auto& [name, leave] : ways) {
        // Unlike a change of the wallet, this asks for no save of its own.
        seen().insert(name);
        // The name of the way was noted just before, so finding it after the restart means that
        // leaving has saved it.
        leave();
        game.StepUntil([&] { return game.GetGame().HasEnded(); });
        game.Restart();
        EXPECT_TRUE(seen().contains(name)) << name;
    }
}

}  // namespace
}  // namespace Velmora
