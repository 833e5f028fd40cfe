/*
 * Plays celebrations in a whole game and checks that the player gets rewards once and can always
 * go on afterwards. Most tests send or broadcast a message that starts a pack or ceremony, disturb
 * it with taps, other screens or a load, and let a robot script finish it. The scripts then look
 * for the city, a working menu or the expected amounts. Timing matters here: several tests repeat
 * the same steps with the disturbance falling on different frames.
 */
#include <gmock/gmock.h>

#include "app/testing/played_game.h"
#include "core/ids/consts_filter.h"
#include "core/loading/loading_messages.h"
#include "core/testing/spy.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/rendering/camera.h"
#include "engine/scene/world.h"
#include "engine/testing/expect_log.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "messages/building_selection.h"
#include "messages/card_packs.h"
#include "messages/cards.h"
#include "messages/entities.h"
#include "messages/game_session.h"
#include "messages/navigation.h"
#include "screens/card_packs/card_pack_opening_ceremony_ui.h"
#include "screens/card_packs/opening_steps.h"
#include "screens/ceremonies/city_level_up_ceremony.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "screens/ceremonies/unlock_ceremonies.h"
#include "screens/rewards/reward_dispatcher.h"
#include "simulation/entities/game_entity.h"
#include "ui/views/awaited_signals.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"

namespace Velmora {
namespace {

const UniqueId Bakery("AC_Business_s1_Bakery"), Townhouse("AC_House_s2_Townhouse"),
    Bungalow("AC_House_s1_Bungalow"), Lot("AC_Property_Brown_Terrain03"), Pack("AC_Pack_Random_VS1"),
    Token("PlayerToken_Silver_Kettle");

std::shared_ptr<const IInventory> InventoryOf(PlayedGame& game) {
    return game.Ask(ActiveCityInventoryRequest{}).cityInventory;
}

// Also finds the component on a switched-off object, so false means that the scene is gone and not
// merely hidden.
bool IsPackSceneLoaded(PlayedGame& game) {
    return static_cast<bool>(game.GetWorld().FindFirst<CardPackOpeningCeremonyUI>(Include::Inactive));
}

// Checks the order of the rewards first, with the sorter alone, and then plays packs with the same
// and with odder content in the real scene.
TEST(PackOpening, ShowsAnythingThatAPackMayHold) {
    PlayedGame game;
    const auto inventory = InventoryOf(game);
    const std::vector<Reward> mixed = {{Pack, 2},      {ConstsFilter::ResourceSoftCurrency, 500},
                                       {Townhouse, 1}, {Bakery, 2},
                                       {Lot, 12},      {Bungalow, 1},
                                       {Bakery, 1}};
    OrderedMap<UniqueId, int> before;
    // Earlier copies decide what counts as an upgrade token. The bungalow had three, so its single
    // copy is one. The bakery had none, so of its 2 + 1 copies the first is a new card and the
    // other two are tokens.
    before[Bungalow] = 3;
    CardPackOpeningRewards sorter;
    sorter.InitializeRewards(mixed, {inventory}, before);
    std::vector<std::tuple<UniqueId, std::uint64_t, bool>> entries;
    for (const CardPackRewardData& entry : sorter.GetCardPackRewardDataList()) {
        // Lots are left out of the comparison, so the list below says nothing about how the twelve
        // are entered.
        if (entry.id != Lot) entries.emplace_back(entry.id, entry.amountReceived, entry.isUpgradeToken);
    }
    EXPECT_EQ(entries, (decltype(entries){{Bakery, 1, false},
                                          {Bakery, 1, true},
                                          {Bakery, 1, true},
                                          {Bungalow, 1, true},
                                          {Townhouse, 1, false},
                                          {ConstsFilter::ResourceSoftCurrency, 500, false},
                                          {Pack, 2, false}}));

    // Unannounced: the mixed pack, one with something that is no card, and an empty one.
    ExpectLog("reward 'PlayerToken_Silver_Kettle' is not present");
    Spy<CompleteActiveCeremonyBroadcast> completed;
    // The three packs are broadcast without a frame in between, so the later ones arrive before
    // the first has been shown.
    for (const std::vector<Reward>& content : {mixed, {{Token, 1}, {Bakery, 1}}, {}}) {
        game.Broadcast(CardPackOpeningCeremonyTriggerMessage{
            .packId = Pack, .activeInventory = inventory, .rewardsToDisplay = content});
    }
    game.Play(R"(
- { repeat: 60, steps: [ { tap if there: Main/Hurry }, { wait: 0.2 } ], until: Main/Claim }
- wait for: { text: "500", in: Shelf/Row }
- finish ceremonies:
- { expect: in city, is: true })");
    // The empty pack and the one with the token must complete too, or the count would stop short
    // of three.
    EXPECT_EQ(completed.Count(), 3u);
    EXPECT_FALSE(IsPackSceneLoaded(game));
    EXPECT_THAT(
        FindMissingSignals(game.GetApplication().Get<Assets>().Get<Template>("Packs/Opening")->Root()),
        testing::IsEmpty());
}

// Samples the screen every 0.1 seconds while pressing Hurry whenever it is shown, and adds up how
// long each card stands fully visible.
TEST(PackOpening, ShowsEveryCardLongEnoughToBeSeenHoweverHastilyThePlayerTaps) {
    PlayedGame game;
    CardPackOpeningCeremonyTriggerMessage pack{.packId = Pack,
                                               .activeInventory = InventoryOf(game),
                                               .rewardsToDisplay = {{Bakery, 2}, {Bungalow, 1}}};
    pack.previousCardCopies[Bakery] = pack.previousCardCopies[Bungalow] = 1;
    game.Broadcast(pack);
    game.Play("- wait for: Main/Hint");
    const SceneObject& main = game.GetWorld().FindFirst<CardPackOpeningNewCardsStep>()->Object();
    const auto canSee = [&](const char* part) { return main.Find(part)->IsActive(); };
    double secondsSeen = 0;
    int cardsSeen = 0;
    // Ends when Claim appears. The limit of 200 rounds, about 20 seconds of play, keeps a stuck
    // ceremony from hanging the test.
    for (int taps = 0; taps < 200 && !canSee("Claim"); ++taps) {
        if (canSee("Hurry")) main.Find("Hurry")->Get<Button>()->Click();
        game.Wait(0.1);
        // A card counts only at full opacity, so a fade ends one card's sum and the next card
        // starts its own.
        if (canSee("NewBuilding") && main.Find("NewBuilding/Face")->Get<CanvasGroup>()->Opacity() == 1) {
            secondsSeen += 0.1;
        } else if (secondsSeen > 0) {
            // The sum is read and set back to zero in one step. Six samples give 0.6 and fail,
            // seven give 0.7 and pass; a limit between the two isn't upset by rounding.
            EXPECT_GT(std::exchange(secondsSeen, 0), 0.65);
            ++cardsSeen;
        }
    }
    EXPECT_EQ(cardsSeen, 2) << "copies come as one";
    game.Play("- finish ceremonies:");
}

// Covers packs that are announced but don't come, and more packs than announced. One Pack_FTUE
// holds one bakery, so the rounds leave 0 + 1 + 2 copies, and the two packs given at the end make
// the 5 that the last script expects.
TEST(PackOpening, EndsByThePacksThatComeAndNotByThoseAnnounced) {
    PlayedGame game;
    Spy<CompleteActiveCeremonyBroadcast> completed;
    for (const auto& [announced, given] : {std::pair<int, std::uint64_t>{2, 0}, {3, 1}, {1, 2}}) {
        SCOPED_TRACE(Format("{0} announced, {1} given", announced, given));
        // The spy lives through all rounds, so it must be emptied for the count to match this
        // round's packs.
        completed.Clear();
        game.Send(PreloadCardPackOpeningCeremony{.numPacksToOpen = announced});
        game.Send(RewardContainerOf<StoreAvailableRewardDirect>(Pack, {{UniqueId("Pack_FTUE"), given}}));
        // The announcement alone must load the scene, since the first round gives no pack at all.
        game.StepUntil([&] { return IsPackSceneLoaded(game); });
        game.Play("- finish ceremonies:\n- { expect: in city, is: true }");
        // Waits for the scene to leave before counting, which also lets the next round begin
        // without it.
        game.StepUntil([&] { return !IsPackSceneLoaded(game); });
        EXPECT_EQ(completed.Count(), given);
    }

    // One that comes while the scene is leaving.
    game.Play(R"(
- give: { Pack_FTUE: 1 }
- { repeat: 30, steps: [ { tap if there: Main/Hurry }, { wait: 0.2 } ], until: Main/Claim }
- tap: Main/Claim
- wait until gone: CardPackOpening/Main
- give: { Pack_FTUE: 1 }
- wait for: Main/Hint
- finish ceremonies:
- { expect: copies of AC_Business_s1_Bakery, is: 5 }
- { expect: in city, is: true })");
}

TEST(PackOpening, LeavesAHudWhoseButtonsWorkOnceTheyAreSeen) {
    PlayedGame game;
    const auto openPack = [&] {
        game.Play(R"(
- give: { Pack_FTUE: 1 }
- { repeat: 30, steps: [ { tap if there: Main/Hurry }, { wait: 0.2 } ], until: Main/Claim }
- tap: Main/Claim
- wait until gone: CardPackOpening/Backdrop)");
    };
    // Taps a position on the screen instead of a named button, so the view opens only if the touch
    // gets through to the button there.
    const auto tap = [&](const SceneObject& button, const char* opened) {
        const Vector2 finger = button.GetRect()->ScreenArea().Center();
        game.Play(
            Format("- tap: [{0}, {1}]\n- {{ expect: open {2}, is: true }}", finger.x, finger.y, opened));
    };

    openPack();
    const auto hud = ViewManager::Instance().GetView(View::CityHudView)->Object().Get<CanvasGroup>();
    // Goes on while the HUD may still be fading in. A player who can see a button at this opacity
    // expects it to work.
    game.StepUntil([&] { return hud->Opacity() > 0.6f; });
    tap(*hud->Object().Find("Tiles/Build"), "BuildMenuView");

    // The top bar stands there at once.
    game.Play("- back:\n- settle:");
    openPack();
    game.Wait(0.3);
    tap(*ViewManager::Instance().GetView(View::TopBarView)->Object().Find("Settings"), "SettingsView");
}

// The wheel, the race and a pack have one layer of the screen between them.
TEST(PackOpening, AndAScreenThatOpensWithItLeaveAWayBack) {
    // Lets the pack and the leaderboard meet in both orders: the pack first, with the view 3 or 20
    // frames behind it, and then the view first, open for a second before the pack comes.
    PlayedGame game;
    const auto givePack = [&] {
        game.Send(
            RewardContainerOf<StoreAvailableRewardDirect>(UniqueId("Test"), {{UniqueId("Pack_FTUE"), 1}}));
    };
    // Being in the city isn't enough: the build menu must also open. The last back closes it
    // again, so the next round starts from the city.
    const auto expectWayBack = [&] {
        game.Play(
            "- wait: 1\n- settle:\n- { expect: in city, is: true }\n- tap: { id: BuildingSelectionButton }\n"
            "- { expect: screen, is: BuildMenuUiState }\n- wait: 1\n- back:");
    };
    for (const int frames : {3, 20}) {
        SCOPED_TRACE(frames);
        givePack();
        game.Step(frames);
        game.Broadcast(OpenLeaderboardView{});
        expectWayBack();
    }
    game.Broadcast(OpenLeaderboardView{});
    game.Wait(1);
    givePack();
    expectWayBack();
}

// Sends each ceremony while a building is selected, a screen from which the player couldn't open
// these views by hand.
TEST(Celebrations, OpenFromAScreenThatHasNoWayToThem) {
    PlayedGame game;
    game.Play("- tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }\n- finish ceremonies:");
    // An upgrade on a building's panel may reach the level that opens these.
    for (const auto& [ceremony, view] :
         std::initializer_list<std::pair<std::shared_ptr<ICeremony>, const char*>>{
             {std::make_shared<OrvaneCeremony>(), "OrvaneView"},
             {std::make_shared<PlayerProfileCeremony>(), "PlayerProfileView"}}) {
        game.Play(
            "- tap: { building: AC_House_s1_Cottage }\n- { expect: screen, is: BuildingSelectionUiState }");
        game.Send(EnqueueCeremony{.ceremony = ceremony});
        game.Play(Format("- {{ expect: open {0}, is: true }}", view));
        // Drops the view that has just opened, so the next ceremony doesn't start on top of it.
        game.Restart();
    }

    for (const auto& [type, id, name] :
         {std::tuple{FeatureUnlockType::City, "London_TravelAvailable", "London"},
          {FeatureUnlockType::PlayerToken, "PlayerToken_Gold_Kettle", "Golden Kettle"}}) {
        const GameEntityPtr entity = game.Ask(RequestEntities({UniqueId(id)})).content.at(0);
        game.Play("- tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }\n- finish ceremonies:");
        game.Play(
            "- wait: 1\n- tap: { building: AC_House_s1_Cottage }\n- { expect: screen, is: "
            "BuildingSelectionUiState }");
        game.Send(EnqueueCeremony{.ceremony = std::make_shared<FeatureUnlockCeremony>(type, entity)});
        game.Play(
            Format("- wait for: {{ text: {0}, in: FeatureUnlockCeremonyView }}\n- finish ceremonies:", name));
        // After the city ceremony the settings are opened and left again, to show that the screens
        // still change as usual.
        if (type != FeatureUnlockType::City) continue;
        game.Play(
            "- tap: TopBarView/Settings\n- { expect: screen, is: SettingsUiState }\n- wait: 1\n- back:");
    }
    game.Play("- { expect: in city, is: true }");
}

// Opens the achievements twice, and closing them must lead back to where they were opened: to the
// city after the ceremony's own button, and to the airport, with its achievement button, after
// that.
TEST(Celebrations, APlayingPieceLeadsToTheAchievementsAndTheyBackToTheCity) {
    PlayedGame game;
    // The restart makes the game load with both features already unlocked.
    game.Play("- unlock: [Feature_Airport, Feature_Achievements]\n- restart:");
    const GameEntityPtr kettle =
        game.Ask(RequestEntities({UniqueId("PlayerToken_Gold_Kettle")})).content.at(0);
    game.Send(EnqueueCeremony{
        .ceremony = std::make_shared<FeatureUnlockCeremony>(FeatureUnlockType::PlayerToken, kettle)});
    game.Play(R"(
- tap: { text: See achievements }
- wait for: { text: Card Collector }
- tap: AchievementView/Panel/Close
- { expect: in city, is: true }
- tap: { id: AirportButton }
- tap: { id: AchievementPanelButton }
- wait for: { text: Card Collector }
- tap: AchievementView/Panel/Close
- wait for: { id: AchievementPanelButton })");
}

// Broadcasts the end of a building selection 0 to 4 frames after the ceremony is sent, so that it
// falls before, during or after the opening of the view. The Continue button must still appear
// each time.
TEST(Celebrations, KeepTheScreenWhileOthersAskForIt) {
    PlayedGame game;
    const GameEntityPtr london =
        game.Ask(RequestEntities({UniqueId("London_TravelAvailable")})).content.at(0);
    for (int frames = 0; frames < 5; ++frames) {
        SCOPED_TRACE(frames);
        game.Send(EnqueueCeremony{
            .ceremony = std::make_shared<FeatureUnlockCeremony>(FeatureUnlockType::City, london)});
        game.Step(frames);
        game.Broadcast(BuildingSelectionExit{});
        game.Play(
            "- wait for: FeatureUnlockCeremonyView/Panel/Continue\n- finish ceremonies:\n- { expect: in "
            "city, "
            "is: true }");
    }
}

// A new language, an hour away or a journey may load the game at any moment.
TEST(Celebrations, LeaveAGameThatCanBePlayedWhenALoadCutsThemShort) {
    PlayedGame game({.playsIntros = true});
    // Null reloads the session that is running, and a name changes to that session.
    const auto load = [&](const char* city) {
        city ? game.Broadcast(ChangeGameSession{.newSessionId = city})
             : game.Broadcast(GameLoadingNeedRestart{});
        // The loading layer must be seen first. Without this the wait below could be satisfied by
        // the old game, before the load has begun.
        game.StepUntil([] { return ViewManager::Instance().GetViewIdOnLayer(Layer::Loading) != NoView; });
        game.WaitUntilPlayable();
    };
    const auto expectPlayable = [&] {
        game.Play(R"(
- finish ceremonies:
- { expect: in city, is: true }
- tap: { id: BuildingSelectionButton }
- { expect: screen, is: BuildMenuUiState }
- wait: 1
- back:
- { expect: in city, is: true })");
        EXPECT_TRUE(Camera::Main());
    };
    game.Play("- wait for: VideoView/Skip\n- wait: 1");
    // The load cuts the intro video short. It is expected to play again afterwards, which is why
    // Skip is tapped only then.
    load(nullptr);
    game.Play("- tap: VideoView/Skip");
    expectPlayable();

    const auto openPack = [&] { game.Play("- give: { Pack_FTUE: 1 }\n- wait for: Main/Hint"); };
    const auto levelUp = [&] {
        // The last argument forces the level-up, so it opens without waiting for the top bar to
        // report its update.
        game.Broadcast(ShowCityLevelUpCeremony{
            .cityLevelUpCeremony = std::make_shared<CityLevelUpCeremony>(2, UniqueId("AC"), nullptr, true)});
        game.Play("- { expect: open LevelUpView, is: true }\n- wait: 1");
    };
    // Each line cuts one celebration short with one kind of load and then plays on. The comma
    // operator keeps the calls in order from left to right.
    openPack(), load(nullptr), expectPlayable();
    levelUp(), load(nullptr), expectPlayable();
    openPack(), load("London"), expectPlayable();
    levelUp(), load("AC"), expectPlayable();
    // The change of session isn't waited for, so the restart comes on top of a load that has only
    // been asked for.
    openPack(), game.Broadcast(ChangeGameSession{.newSessionId = "London"}), load(nullptr), expectPlayable();
}

// Starts the ceremony three times: at first, again while it runs, and once more after it has
// completed. The rewards must arrive once, so 20 + 1 gems make 21 and two packs bring two
// bakeries.
TEST(RewardCeremony, GrantsOnceHoweverOftenItIsStarted) {
    // Builds a small view of its own, in which the animation finds the wallet through a path
    // relative to its object.
    PlayedGame game({.assets = {{"Claim.template.yaml", R"(
name: Claim
components: [ UiRect: { at: Fill } ]
children:
  - template: Currency/Wallet
  - template: Celebrations/RewardCeremony
    components: [ RewardCeremonyAnimationSequence: { currencyHudWidget: ../Wallet } ]
)"}}});
    const SceneObject& view = game.GetApplication().Get<Assets>().Get<Template>("Claim")->Instantiate(
        &ViewManager::Instance().LayerObject(Layer::Ceremonies));
    const std::vector<Reward> rewards = {{ConstsFilter::ResourceHardCurrency, 20},
                                         {ConstsFilter::ResourceHardCurrency, 1},
                                         {ConstsFilter::ResourceSoftCurrency, 300},
                                         {UniqueId("Pack_FTUE"), 2}};
    int completions = 0;
    // The component and the dispatcher are given the same rewards, one after the other, before
    // anything is started.
    view.GetBelow<RewardComponent>()->Initialize(rewards);
    RewardDispatcher& dispatcher = *view.GetBelow<RewardDispatcher>();
    dispatcher.Configure(UniqueId("Test"), rewards, [&] { ++completions; });
    game.Wait(0.2);

    dispatcher.StartRewardCeremony();
    // Half a second in, no gems have been granted yet, so the second start falls before the first
    // has paid out.
    game.Play("- wait: 0.5\n- { expect: gems, is: 0 }");
    dispatcher.StartRewardCeremony();
    game.StepUntil([&] { return completions > 0; }, 4);  // by the reports, well before the time-out
    dispatcher.StartRewardCeremony();
    game.Play(R"(
- wait for: Main/Hint
- finish ceremonies:
- { expect: gems, is: 21 }
- { expect: copies of AC_Business_s1_Bakery, is: 2 })");
    // Checked last, since the third start could otherwise complete again while the pack ceremonies
    // play.
    EXPECT_EQ(completions, 1);
}

}  // namespace
}  // namespace Velmora
