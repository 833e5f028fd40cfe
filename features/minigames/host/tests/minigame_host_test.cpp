/*
 * Plays whole visits in a running game and checks what the host makes of them. The tests drive the
 * interface through short scripts, send messages where a script would be too slow or too polite,
 * and spy on broadcasts to count wins and exits. They cover time away, the offers after a loss and
 * a win, saved progress, levels from the backend, and what remains after many visits. Most end by
 * checking that the city takes touches again.
 */
#include <gmock/gmock.h>

#include "app/testing/played_game.h"
#include "engine/device/local_backend_client.h"
#include "engine/device/rewarded_ads.h"
#include "engine/files/files.h"
#include "engine/robot/target.h"
#include "engine/sound/sound_source.h"
#include "engine/ui/control.h"
#include "features/minigames/core/minigame_facade.h"
#include "features/minigames/host/minigame_service.h"
#include "features/minigames/kit/timed_game_controller.h"
#include "messages/navigation.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {
namespace {

using GameState = MinigameServiceProvider::GameState;

struct HostedGame : PlayedGame {
    using PlayedGame::PlayedGame;

    static MinigameServiceProvider& Host() { return MinigameService::Instance()->Provider(); }
    // Valid only while a game's scene is loaded, since the result of the search is dereferenced at
    // once.
    TimedGameController& Game() { return *GetWorld().FindFirst<TimedGameController>(); }
    void Enter() { Play("[play minigame: SchoolGame, begin minigame: , wait: 0.5]"); }

    // The build menu opens, so the city takes touches.
    void ExpectCity() {
        Play(R"(
- { expect: minigame, is: None }
- wait for: playable
- { expect: in city, is: true, within: 1 }
- { tap: { id: BuildingSelectionButton }, within: 1 }
- { expect: open BuildMenuView, is: true }
- wait: 0.5
- back:
- { expect: in city, is: true })");
    }
};

TEST(MinigameHost, ASecondAwayLosesAndTimeIsSoldOnlyWithTheStore) {
    HostedGame game;
    Spy<GameLoadingNeedUnloadMinigame> exits;
    game.Enter();
    // Just under APP_BACKGROUND_DELAY, so the game runs on; the full second below loses it.
    game.Away(0.9);
    EXPECT_TRUE(game.Game().IsRunning());
    game.Away(1);
    // The store is still locked, so OfferExtraTime goes straight to the exit and no popup has to
    // be closed.
    game.Play("- { expect: minigame, is: None }");
    game.WaitUntilPlayable();
    EXPECT_EQ(exits.Last().minigameID, UniqueId("Minigame_SchoolGame_Loss"));

    game.Play("- unlock: Feature_GameStore");
    game.Enter();
    // Brings the loss about by the clock this time, and with the store unlocked an offer follows.
    game.Game().GetTimer().Reset(0.1);
    game.Wait(1);
    // Long enough to force a loss, yet the play has just one result to give, so a single offer
    // must come of it.
    game.Away(5);  // while the loss is on its way
    // Without gems, and with the shop out of reach, the offer returns.
    game.Play("- wait for: Buy");
    game.Broadcast(DispatchShopBackendConnectionMessage{.isShopConnected = false});
    game.Play("[tap: Buy, wait: 1]");
    // The failed purchase must not resume the game: hasLost stays set and the offer can come back.
    EXPECT_EQ(game.Game().State(), PlayState::Lost);

    game.Play("[give: { gems: 10 }, wait for: Buy, wait: 0.5, { expect: gems, is: 10 }]");
    const Ref<Button> buy = Target::FindByPath("Buttons/Buy")->Get<Button>();
    // Two clicks in the same frame must buy once. The gems go from 10 to 5, not to 0.
    buy->Click();
    buy->Click();
    game.Play("[{ expect: minigame time, at least: 29 }, wait: 1, { expect: gems, is: 5 }]");
    EXPECT_EQ(game.Host().State(), GameState::InProgress);

    // Bought time makes a new result due, so a second absence loses again. This time the offer is
    // declined.
    game.Away(1);
    game.Play("[wait for: Buy, wait: 0.5, back: ]");
    game.ExpectCity();
    // One exit for the visit without the store and one for the visit with it. The refused purchase
    // and the bought time added none.
    EXPECT_EQ(exits.Count(), 2);
}

TEST(MinigameHost, AVisitHasAtMostTwoWinsAndAFailedAdvertisementIsOfferedAgain) {
    HostedGame game({.prepare = [](Application&) { RewardedAds::Use<LocalRewardedAds>(); }});
    game.Play("- unlock: Feature_WatchAdMinigame");
    auto& ads = static_cast<LocalRewardedAds&>(RewardedAds::Current());
    Spy<MinigameWonBroadcast> wins;
    Spy<GameLoadingNeedUnloadMinigame> exits;
    ads.failure = {1, "No video today"};
    ExpectLog("No video today");
    ExpectLog("There is no JSON level data defined for");
    const UniqueId coins("Resource_Soft_Currency");
    game.Send(PlayMinigameDirectMessage{.minigameID = UniqueId("Minigame_Electric_Unknown")});
    // Gives the record of the unknown game time to load and be refused; until then its pending
    // request would block the next one.
    game.Step(30);
    // Both requests come in the same frame. The first is kept and the second dropped, which the id
    // of the last exit confirms.
    for (const char* id : {"Minigame_DummyMinigame", "Minigame_SchoolGame"}) {
        game.Send(PlayMinigameDirectMessage{
            .minigameID = UniqueId(id), .rewards = {{coins, 100}}, .doubleRewards = {{coins, 200}}});
    }
    game.Play("[wait: 3, tap: Win]");
    // Reports the same win again. isResultDue is already cleared, so the count below stays at 1.
    MinigameFacade::GetInstance().HandleWin();
    game.Play("[tap: { text: Play again }, wait: 3]");
    // The first advertisement failed, so the popup has to return with the single reward. The next
    // one succeeds and the display changes from 100 to 200.
    ads.failure.reset();
    game.Play(R"([wait for: { text: "100" }, tap: { text: Play again }, wait for: { text: "200" }])");
    EXPECT_EQ(wins.Count(), 1);
    // The second win passes MAX_GAMES_TO_WIN, so the visit ends without another offer.
    game.Play("[tap: Win, wait: 1]");
    game.ExpectCity();
    EXPECT_EQ(wins.Count(), 2);
    EXPECT_EQ(exits.Last().minigameID, UniqueId("Minigame_DummyMinigame_Win"));
}

TEST(MinigameHost, HelpAndTheFirstLevelComeOnceEvenAfterAKillOrARestartInPlay) {
    HostedGame game;
    // On the first visit the help holds the game at Paused, and level 0 is played.
    game.Play("[play minigame: SchoolGame, { expect: minigame, is: Paused }, wait: 1]");
    EXPECT_EQ(game.Game().Levels().LevelId(), 0);
    game.KillAndRestart();
    // After the kill the game starts Running, on another level: the record was saved during play,
    // without a proper exit.
    game.Play("[play minigame: SchoolGame, { expect: minigame, is: Running }, wait: 1]");
    EXPECT_TRUE(game.Game().IsRunning());
    EXPECT_NE(game.Game().Levels().LevelId(), 0);

    // This restart comes in the middle of a visit. DropVisit has to set the state back to None, or
    // the Enter below would be ignored.
    game.Broadcast(GameLoadingNeedRestart{});
    game.WaitUntilPlayable();
    game.ExpectCity();
    game.Enter();
}

TEST(MinigameHost, LevelsOfTheBackendReplaceTheShippedOnesAndBrokenOnesLeadBackToTheCity) {
    std::string version = "1.0.1";
    std::string levels =
        R"({"AllLevels": [{"totalTubesNumber": -1}, {"levelId": 77, "totalTubesNumber": 3, "timer": 50,
        "tubes": [{"color1": 1, "color2": 1, "color3": 1}, {"color1": 1}]}]})";
    HostedGame game({.prepare = [&](Application&) {
        auto& backend = BackendClient::Use<LocalBackendClient>();
        // Level text and version are captured by reference, so a restart serves what publish has
        // just written.
        backend.titleData["Minigames.TableOfContents"] = "Minigame/SchoolGame-" + version;
        backend.titleData["Minigame/SchoolGame-" + version] = levels;
    }});
    ExpectLog("Level 0 is left out: totalTubesNumber");
    game.Enter();
    EXPECT_EQ(game.Game().Levels().LevelId(), 77);

    const auto publish = [&](const char* text) {
        levels = text;
        // Raises the last digit, from 1.0.1 to 1.0.2 and so on, so the table of contents names a
        // new text.
        ++version.back();
        game.Restart();
    };
    ExpectLog("can't be used");
    publish(R"({"AllLevels": [{"tim)");
    game.Enter();
    EXPECT_EQ(game.Game().Levels().LevelId(), 77) << "a torn text changes nothing";

    ExpectLog("has no level to play");
    // This text can be read but holds no playable level, so the game stays Waiting and the way
    // back must still work.
    publish(R"({"AllLevels": [{"totalTubesNumber": -1}]})");
    game.Play("[play minigame: SchoolGame, { expect: minigame, is: Waiting }]");
    game.ExpectCity();
}

// Leaves at a different moment each time: from the first frame of loading to well into the play.
TEST(MinigameHost, InAndOutLeavesNothingBehind) {
    HostedGame game;
    const auto visit = [&](const UniqueId& id, int frames) {
        game.Send(PlayMinigameDirectMessage{.minigameID = id});
        // The visit begins only after the record has loaded, so the frames are counted from there.
        game.StepUntil([&] { return game.Host().IsVisiting(); });
        game.Step(frames);
        MinigameFacade::GetInstance().ExitMinigame();
        // The second call must change nothing, as FinishMinigame ignores a visit that is already
        // Leaving.
        MinigameFacade::GetInstance().ExitMinigame();
        game.StepUntil([&] { return !game.Host().IsVisiting(); });
        game.WaitUntilPlayable();
    };
    const auto census = [&] {
        // Lets sounds, views and routines that are just ending finish before they are counted.
        game.Wait(3);
        std::size_t registrations = 0;
        for (const auto& [id, receivers] : MessageService::Instance()->LiveCommunicators())
            registrations += receivers->size();
        // The pool of voices grows to the most sounds heard at once. Only a loop that plays on is left behind.
        const auto voices =
            std::ranges::count_if(game.GetWorld().FindAll<SoundSource>(),
                                  [](const auto& source) { return !source->clip || !source->loop; });
        return std::array<std::size_t, 4>{static_cast<std::size_t>(game.GetWorld().ObjectCount() - voices),
                                          game.GetWorld().Scenes().size(),
                                          game.GetApplication().Get<Routines>().Count(), registrations};
    };
    std::vector<UniqueId> games;
    for (const GameEntityPtr& entity : game.Host().Minigames()) {
        const std::string tag = UniqueId::Remove(Tags::Minigame, entity->ContentId()).RawValue();
        // Content may list games whose scene isn't there; those can't be visited.
        if (FileExists("content/assets/Scenes/" + tag + ".scene.yaml")) games.push_back(entity->ContentId());
    }
    // One visit comes before the first census, so that things created once and kept don't count as
    // left behind.
    visit(games.front(), 150);
    const auto before = census();
    const std::size_t visits = std::getenv("VELMORA_LONG_TESTS") ? 100 : 12;
    const int moments[] = {0, 120, 5, 150, 30, 130, 80};
    // Games and moments advance together, each wrapping at its own length: visit 7 uses moment 0
    // again.
    for (std::size_t i = 0; i < visits; ++i) visit(games[i % games.size()], moments[i % std::size(moments)]);
    EXPECT_EQ(census(), before);
    game.ExpectCity();
}

}  // namespace
}  // namespace Velmora
