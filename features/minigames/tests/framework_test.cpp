#include <gmock/gmock.h>

#include "core/testing/test_game.h"
#include "engine/assets/template.h"
#include "engine/base/string_hash.h"
#include "engine/files/files.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/ui_rect.h"
#include "features/minigames/host/minigame_app_save.h"
#include "features/minigames/kit/minigame_screen.h"
#include "features/minigames/kit/scene_object_pool.h"
#include "features/minigames/tests/level_checks.h"
#include "features/minigames/tests/minigame_alone.h"

namespace Velmora {
namespace {

struct SecondFormatSave : BasicMinigameSave {
    std::uint32_t FormatVersion() const override { return 2; }
    void Upgrade(std::uint32_t, std::uint32_t next) override {
        SaveInt("steps", LoadInt("steps", 0) + 1);
        loadedVersion = next;
    }
};

TEST(MinigameSaves, OnlyChangesAreAnnouncedAndAnUpgradeIsAnnouncedOnce) {
    VelmoraMinigameSaveProxy proxy;
    proxy.appSave = std::make_shared<MinigameAppSave>("Game");
    SecondFormatSave save, reloaded;
    int notices = 0;
    save.onSaveDirtied.Add([&] { ++notices; });
    proxy.LoadTo(save);
    EXPECT_EQ(notices, 1);
    // The second round repeats the values of the first, so it adds no notices: 1 from the upgrade
    // and 3 from the first round make 4.
    for (int i = 0; i < 2; ++i) {
        save.SetLastPlayedLevelIndex(0);
        save.SetWasTutorialAlreadyOpened(true);
        save.SaveComplexData("text");
    }
    EXPECT_EQ(notices, 4);

    proxy.SaveFrom(save);
    proxy.LoadTo(reloaded);
    EXPECT_EQ(proxy.appSave->data.intStorage.at(StableStringHash("lastPlayedLevelIndex")), 0);
    // Each call of Upgrade adds 1, so it ran twice, yet the first load gave one notice. The
    // reloaded save is already in format 2, so it adds no step and stays clean.
    EXPECT_EQ(reloaded.LoadInt("steps", 0), 2);
    EXPECT_TRUE(reloaded.WasTutorialAlreadyOpened());
    EXPECT_EQ(reloaded.LoadComplexData(), "text");
    EXPECT_FALSE(reloaded.SaveIsDirty());
    EXPECT_EQ(reloaded.Name(), "SecondFormatSave");
}

struct CellLevel {
    Difficulties difficulty{};
    int cell = 0;

    Difficulties Difficulty() const { return difficulty; }
    std::string Problem() const { return OutOfRange("cell", cell, 0, 23); }
    static void Describe(Description& level) {
        using Self = CellLevel;
        level.Add<&Self::difficulty, &Self::cell>();
    }
};

struct CellLevels : LevelDataGenerator<CellLevel>, LocalAdapter {
    CellLevels(const std::string& list, Difficulties difficulty) : list(list), difficulty(difficulty) {
        MinigameFacade facade;
        // Initialize gets the levels through the facade, so this object has to be its adapter by
        // then. The adapter's methods read list and difficulty, which are set before this body
        // runs.
        facade.SetAdapter(*this);
        Initialize(facade);
        facade.RemoveAdapter();
    }
    std::string GetMinigameLevelData() override { return R"({"AllLevels": [)" + list + "]}"; }
    int GetMinigameDifficulty() override { return static_cast<int>(difficulty); }
    int Next() {
        GenerateLevel();
        return Level().cell;
    }

    const std::string list;
    const Difficulties difficulty;
};

TEST(MinigameLevels, TheFirstComesFirstAndNoneTwiceInARow) {
    TestGame game;
    CellLevels levels(R"({"cell": 0}, {"cell": 1, "difficulty": 2}, {"cell": 2, "difficulty": 2})",
                      Difficulties::Hard);
    // Stands for a player without a level so far: the next one is level 0, although its difficulty
    // isn't the Hard that was asked for.
    levels.SetLastGeneratedLevel(LevelChooser::NoLevelIndex);
    EXPECT_EQ(levels.Next(), 0);
    EXPECT_TRUE(levels.IsFirstPlaythrough());
    std::set<bool> mirrors;
    for (int last = levels.Next(), i = 0; i < 20; ++i) {
        // Just cells 1 and 2 are Hard, so without repeats they take turns: after 1 comes 3 - 1 =
        // 2, then 3 - 2 = 1.
        EXPECT_EQ(levels.Next(), last = 3 - last);
        mirrors.insert(levels.IsMirrored());
    }
    EXPECT_EQ(mirrors.size(), 2u);

    levels.SetLastGeneratedLevel(2);
    // The last of the three levels is followed by level 0, whatever its difficulty. The force
    // holds for one level; after it comes a Hard one again.
    levels.SetForcedLevelToNext();
    EXPECT_EQ(levels.Next(), 0);
    EXPECT_NE(levels.Next(), 0);
}

TEST(MinigameLevels, BrokenOnesAreLoggedAndAnEmptyDifficultyBorrows) {
    TestGame game;
    for (const char* text :
         {"Level 0 is left out: cell is 24", "Level 1 is left out", "Level 2 is left out: difficulty",
          "Could not find levels with a difficulty of Hard"})
        ExpectLog(text);
    // Cell 24 is past the range, a list is no number and 3 is no difficulty, which leaves cells 5
    // and 6. Neither is Hard, so 6 is borrowed, whose difficulty 1 is closer to 2 than the 0 of
    // cell 5. As the lone level of its difficulty it may come twice in a row.
    CellLevels levels(R"({"cell": 24, "difficulty": 2}, {"cell": [1]}, {"difficulty": 3}, {"cell": 5},
                         {"cell": 6, "difficulty": 1})",
                      Difficulties::Hard);
    EXPECT_EQ(levels.LevelCount(), 2);
    EXPECT_EQ(levels.Next(), 6);
    EXPECT_EQ(levels.Next(), 6);
}

TEST(MinigameTimers, ShowWholeSecondsAndWarnOfEachOfTheLast) {
    struct : ILocalization {
        std::string GetLocalizedText(const std::string&, const std::vector<std::string>& items) override {
            return items.size() == 2 ? items[0] + ":" + items[1] : items[0];
        }
    } texts;
    // Fractions are cut off, not rounded: 125.4 gives 2 * 60 + 5 and 59.9 gives 59. Minutes appear
    // from 60 seconds on, and a time below 0 shows as 00.
    const std::pair<double, const char*> cases[] = {
        {125.4, "2:05"}, {60, "1:00"}, {59.9, "59"}, {-0.5, "00"}};
    for (const auto& [time, text] : cases) EXPECT_EQ(MinigameTimer::Text(time, texts), text);

    MinigameTimer timer;
    int warnings = 0, ends = 0;
    timer.onImminentTimeLoss.Add([&] { ++warnings; });
    timer.onTimerFinished.Add([&] { ++ends; });
    timer.Reset(12.1);
    // Runs for 15 seconds, 2.9 past the end, so a second end or further warnings would be counted
    // too.
    for (int i = 0; i < 60; ++i) timer.BehaviourUpdate(0.25);
    EXPECT_EQ(warnings, 10);
    EXPECT_EQ(ends, 1);
}

TEST(MinigamePieces, APoolHandsBackWhatWasRecycled) {
    TestGame game;
    SceneObject& board = game.application.GetWorld().Create("Board");
    SceneObjectPool pool(std::make_shared<Template>(std::make_unique<SceneObject>("Ball")), board);
    SceneObject& first = pool.Acquire();
    EXPECT_NE(&pool.Acquire(), &first);
    pool.Recycle(first);
    // The recycled object comes back before a new one is made, so the board still has two
    // children.
    EXPECT_EQ(&pool.Acquire(), &first);
    EXPECT_EQ(board.ChildCount(), 2);
}

TEST(MinigameFlow, HelpStopsTheClockAndAPlayHasOneResult) {
    MinigameAlone alone;
    TimedGameController& game = alone.Open({.game = "SchoolGame", .isFirstPlay = true});
    const PracticeHost& host = alone.Host();
    const auto boardOpacity = [&] { return CanvasGroup::OpacityAt(game.Screen().Board().Object()); };
    const double seconds = game.GetTimer().TimeLeft();
    // The help of a first play is open: the clock stands still and the board is hidden until the
    // back key closes it.
    alone.Wait(2);
    EXPECT_EQ(game.GetTimer().TimeLeft(), seconds);
    EXPECT_EQ(boardOpacity(), 0);
    alone.Play("[back: , wait: 1]");
    EXPECT_LT(game.GetTimer().TimeLeft(), seconds - 0.9);
    EXPECT_EQ(boardOpacity(), 1);

    // The host forces a loss while the game's own is on its way.
    game.GetTimer().Reset(0.1);
    // Time runs out within this wait, but the loss hasn't reached the host yet. The win and the
    // forced loss that follow must not add results of their own.
    alone.Wait(1);
    game.Win();
    MinigameFacade::GetInstance().ForceLose();
    alone.Play("[back: , wait: 4]");
    EXPECT_EQ((std::array{host.wins, host.losses, host.exits}), (std::array{0, 1, 0}));

    // Continues the same play with 30 seconds, after which it may report a second loss. The wait
    // is 3 seconds longer to leave time for that report.
    MinigameFacade::GetInstance().ExtendPlay();
    EXPECT_EQ(game.GetTimer().TimeLeft(), 30);
    alone.Wait(33);
    EXPECT_EQ(host.losses, 2);
    EXPECT_EQ(std::ranges::count(host.sounds, "Evt_CP_LastSeconds"), 10);

    MinigameFacade::GetInstance().PlayAgain();
    alone.Play("[back: , back: ]");
    EXPECT_EQ(host.exits, 1);
}

TEST(MinigameFlow, EachGameTimesOutInItsOwnWay) {
    struct Case {
        const char* game;
        double secondsToReport;
        const char* lastSeconds;
        int warnings;
        bool offersTimeAloud;
    };
    MinigameAlone alone;
    for (const Case& each : {Case{"WasteManagementGame", 2.5, "Evt_CP_LastSeconds", 10, false},
                             Case{"PublicTransportGame", 2, "Evt_CP_LastSeconds", 10, false},
                             Case{"FireStationGame", 2, "Evt_CP_FIRE_LastSeconds", 11, false},
                             Case{"HospitalGame", 2, "Evt_CP_LastSeconds", 11, true}}) {
        SCOPED_TRACE(each.game);
        // More than 11 seconds, so that a game with 11 warnings gets to play them all.
        alone.Open({.game = each.game}).GetTimer().Reset(11.5);
        const PracticeHost& host = alone.Host();
        // Ends 0.2 seconds before the loss is due, and the next wait ends 0.2 after it. With 2.5
        // seconds to report, the loss has to come between 13.8 and 14.2.
        alone.Wait(11.5 + each.secondsToReport - 0.2);
        EXPECT_EQ(host.losses, 0);
        alone.Wait(0.4);
        EXPECT_EQ(host.losses, 1);
        EXPECT_EQ(std::ranges::count(host.sounds, each.lastSeconds), each.warnings);
        EXPECT_EQ(host.sounds.back().ends_with("Extratime"), each.offersTimeAloud);
    }
}

// The other games win theirs in tests of their own, which look at more than the result.
TEST(MinigameFlow, TheRobotWinsAHardLevelByTouches) {
    for (const char* name : {"HospitalGame", "PublicTransportGame", "SchoolGame", "WasteManagementGame"}) {
        SCOPED_TRACE(name);
        MinigameAlone alone;
        alone.Open({.game = name, .difficulty = Difficulties::Hard});
        alone.Play("- win minigame:");
        alone.Wait(6);
        EXPECT_EQ(alone.Host().wins, 1);
        EXPECT_EQ(alone.Host().losses, 0);
    }
}

TEST(MinigameFlow, FakeDataReplacesTheLevelsOfTheHostAndAFileStandsInForNone) {
    MinigameAlone alone;
    for (const char* name : {"WasteManagementGame", "PoliceStationGame", "PublicTransportGame",
                             "FireStationGame", "SchoolGame"}) {
        SCOPED_TRACE(name);
        TimedGameController& game = alone.Open({.game = name, .difficulty = Difficulties::Hard});
        const int shipped = game.Levels().LevelCount();
        game.SetUseFakeData(true);
        EXPECT_LE(game.Levels().LevelCount(), 2);
        if (name != std::string("SchoolGame")) alone.Play("- win minigame:");  // its mix may have no solution
        game.SetUseFakeData(false);
        EXPECT_EQ(game.Levels().LevelCount(), shipped);
    }
    for (const char* name : {"Waterworks", "HospitalGame", "FireStationGame"})
        EXPECT_TRUE(alone.Open({.game = name, .levels = ""}).IsRunning()) << name;
}

TEST(MinigameExample, RunsWithoutAHost) {
    for (const char* text : {"[ExampleAdapter] - HandleGameOver", "[ExampleAdapter] - HandleWin"})
        ExpectLog(text);
    // The example's scene stands at the path of the start scene. Its adapter logs the results, so
    // the two log lines above show that they arrived.
    PlayedGame game({.assets = {{"Scenes/InitMain.scene.yaml",
                                 ReadFile("content/assets/Scenes/ExampleMinigame.scene.yaml")}},
                     .waitsUntilPlayable = false});
    game.Play(R"([tap: Help/Panel/Close, wait for: Geyser/Ball, wait for: { text: "58" }, tap: Win])");
}

}  // namespace
}  // namespace Velmora
