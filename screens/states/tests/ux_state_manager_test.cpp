/*
 * Drives the switching of screens with messages in a small test game and checks which views come
 * and go. The fixture swaps the template of each view record for a stub and leaves the rest of the
 * record alone, so the view manager and the state manager do their real work. After sends one
 * message, lets the game move on and returns the logged changes in order, while OnScreen names
 * what is open at that moment. The fixture has already opened a session and finished loading, so
 * each test begins at the HUD.
 */
#include "screens/states/ux_state_manager.h"

#include <gmock/gmock.h>

#include "core/actions/game_action_message.h"
#include "core/loading/loading_messages.h"
#include "core/testing/test_game.h"
#include "engine/assets/records.h"
#include "engine/assets/template.h"
#include "engine/registration.h"
#include "engine/ui/canvas.h"
#include "messages/ceremonies.h"
#include "messages/feature_views.h"
#include "messages/game_session.h"
#include "screens/states/selection_view_data.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"

namespace Velmora {
namespace {

// Keeps the shared pointer that it receives, so a test can look at the very object that the
// placement state goes on updating.
class StubView : public BaseView, public IViewDataReceiver<std::shared_ptr<BuildingPlacementViewData>> {
public:
    void SetViewData(const std::shared_ptr<BuildingPlacementViewData>& data) override { placement = data; }
    std::shared_ptr<BuildingPlacementViewData> placement;
};

// The game's own layers, with an empty template for every view. It begins at the HUD of a city.
struct ScreenStates : testing::Test {
    ScreenStates() {
        RegisterEngineRoom();
        RegisterComponents<StubView>();
        Assets& assets = game.application.Get<Assets>();
        assets.AddRoot("content/assets");
        AddRecordKind<ViewRegistrar>(assets, ".views.yaml");
        assets.Add("Stub", std::make_shared<Template>(ReadObject(
                               TextNode::Parse("{name: Stub, components: [UiRect, StubView]}", "Stub"), {})));
        // A copy, so that renaming the templates below leaves the loaded record as it is.
        ViewRegistrar registrar = *assets.Get<ViewRegistrar>("Views/Registrar");
        for (ViewInfo& view : registrar.viewRecords) view.view = "Stub";

        ViewManager& views = ViewManager::Instantiate(game.Add<Canvas>(), registrar);
        // Both listeners are in place before the state manager gets its first message, otherwise
        // the adds in start would be missing.
        views.onViewOpened.Add([this](ViewId id) { Log('+', id); });
        views.onViewClosed.Add([this](ViewId id) { Log('-', id); });
        states = &game.Add<UxStateManager>();
        GameSessionOpen session;
        session.sessionContext = UniqueId("AC");
        start = After(session);
        // After empties the log each time, so the two parts are joined here, with a bar between
        // session and loading.
        start += " | " + After(GameLoadingFinalizeNotice{});
    }
    void Log(char change, ViewId id) {
        log += (log.empty() ? "" : " ") + (change + std::string(ViewSelector::GetViewName(id)));
    }

    // The adds and removals that a message causes.
    template <class T>
    std::string After(T message) {
        log.clear();
        if constexpr (std::is_base_of_v<BroadcastMessage, T>)
            game.Broadcast(message);
        else
            game.Send(message);
        // A ceremony or minigame that meets an open selection is put off until OnUpdate, so the
        // log is read after the game has moved on.
        game.Step(2);
        return log;
    }
    std::string OnScreen() {
        // The set sorts the names, so the order of opening doesn't matter here; hud is written in
        // alphabetical order to match.
        std::set<std::string_view> names;
        for (const ViewId id : ViewManager::Instance().ActiveViews())
            names.insert(ViewSelector::GetViewName(id));
        // It opens during loading and stays, so it would turn up in the results without telling
        // anything about the screen.
        names.erase("Tutorial");
        std::string text;
        for (const std::string_view name : names) text += (text.empty() ? "" : " ") + std::string(name);
        return text;
    }

    TestGame game;
    Ref<UxStateManager> states;
    std::string log, start;
    const std::string hud = "CityHudView DooberView TopBarView";
};

TEST_F(ScreenStates, FromTheHudToTheBuildMenuToPlacingAndBack) {
    // DooberView is open since the session began, so the HUD state adds just CityHudView, but it
    // lists both as its own.
    EXPECT_EQ(start, "+DooberView | +Tutorial +TopBarView +CityHudView");
    Spy<GameActionMessage> actions;
    Spy<EnableBuildingInteractions> freed;
    // The views go in reverse order: the HUD listed CityHudView and then DooberView, so DooberView
    // is the first to leave.
    EXPECT_EQ(After(BuildMenuViewEnter{}), "-DooberView -CityHudView +BuildMenuView");
    // Both contexts show a top bar of their own, so the change from one to the other removes it
    // and adds it again.
    EXPECT_EQ(After(BuildingPlacementEnter{}), "-BuildMenuView -TopBarView +TopBarView +BuildingEditView");
    EXPECT_EQ(states->CurrentUxState(), "BuildUxState");
    EXPECT_EQ(After(BuildingPlacementExit{}),
              "-BuildingEditView -TopBarView +TopBarView +CityHudView +DooberView");
    // The spies came after the fixture's start, so the Open of the first HUD isn't among the
    // three.
    ASSERT_EQ(actions.Count(), 3u);
    EXPECT_EQ(actions[0].Verb().RawValue() + actions[0].Goal().RawValue(), "OpenBuildMenu");
    EXPECT_EQ(actions[1].Verb().RawValue() + actions[1].Goal().RawValue(), "CloseBuildMenu");
    EXPECT_EQ(actions[2].Verb().RawValue() + actions[2].Goal().RawValue(), "OpenBottomHud");
    EXPECT_EQ(freed.Count(), 1u);
}

TEST_F(ScreenStates, AMessageWithoutATransitionChangesNothing) {
    EXPECT_EQ(After(BigCardViewEnter{}), "");
    After(OpenMissionView{});
    EXPECT_EQ(After(OpenSettingsView{}), "");
    // A restart would log the view going and coming back. The lone removal shows that a second
    // message leads to a state without this view.
    EXPECT_EQ(After(OpenMissionView{}), "-MissionView");
    After(CloseMissionView{});
    EXPECT_EQ(OnScreen(), hud);
}

TEST_F(ScreenStates, ACeremonyHidesTheTopBarAndBringsItBack) {
    After(BuildMenuViewEnter{});
    // The build menu has a way to this ceremony within its own context, so no HUD flashes up in
    // between. TopBarView goes last because a state shows its view before it hides those of
    // others.
    EXPECT_EQ(After(OpenCityLevelUpView{}), "-BuildMenuView +LevelUpView -TopBarView");
    EXPECT_EQ(After(CityLevelUpViewExit{}), "-LevelUpView +TopBarView +CityHudView +DooberView");
}

TEST_F(ScreenStates, SelectionStaysOpenAndPlacingRemembersTheNeedShortcut) {
    After(BuildingSelectionEnter{});
    // The state restarts without ending, so the open view is neither removed nor added.
    EXPECT_EQ(After(BuildingSelectionEnter{}), "");
    EXPECT_EQ(After(BuildingSelectionExit{.jumpingToBuildingPlacement = true}), "");
    NeedShortcutViewEnter shortcut;
    shortcut.needShortcutEnterSource = NeedShortcutEnterSource::FromPeepThoughtsView;
    EXPECT_EQ(After(shortcut), "-ExpandableBuildingSelectionView +NeedShortcutView");
    // The shortcut's data was meant for another state, but the placement state hears the same
    // triggers and kept a copy, which the source Shortcut makes it use.
    After(BuildingPlacementEnter{.enterBuildingPlacementSource = BuildUxViewSource::Shortcut});
    const auto placement = ViewManager::Instance().GetView(View::BuildingEditView).As<StubView>()->placement;
    EXPECT_EQ(placement->needShortcutData.needShortcutEnterSource,
              NeedShortcutEnterSource::FromPeepThoughtsView);
}

TEST_F(ScreenStates, TheWorldMapStaysBelowItsSettingsButNeverOutlivesItsContext) {
    After(WorldMapViewEnter{});
    const OpenSettingsView open{.uxStateTrigger = UxStateTrigger::WorldMap};
    EXPECT_EQ(After(open), "+SettingsView");
    // The map's HUD was left open below, so coming back to it adds nothing to the log.
    EXPECT_EQ(After(CloseSettingsView{.uxStateTrigger = UxStateTrigger::WorldMap}), "-SettingsView");
    After(open);
    // The settings are still open here, so the end of the context has to remove both them and the
    // HUD that was left in the background.
    After(WorldMapViewExit{});
    EXPECT_EQ(OnScreen(), hud);
}

TEST_F(ScreenStates, AVideoGoesLateAndNeverTakesTheNextOneWithIt) {
    After(VideoViewEnter{});
    After(VideoViewExit{});
    // The two steps of After are shorter than the removal delay of 0.4 seconds.
    EXPECT_EQ(OnScreen(), hud + " VideoView");
    // The pending removal is completed before the new video is shown, hence the old view goes
    // first.
    EXPECT_THAT(After(VideoViewEnter{}), testing::EndsWith("-VideoView +VideoView"));
    // Long enough for the first video's delay to have run out, which must not close the second
    // video.
    game.Step(60);
    EXPECT_EQ(OnScreen(), "VideoView");
    After(VideoViewExit{});
    game.Step(30);
    EXPECT_EQ(OnScreen(), hud);
}

TEST_F(ScreenStates, TheGameStoreLeadsBackToWhereItWasOpened) {
    const auto visit = [&](ShopOrigin from) {
        // Called directly, and the switch is done when the call returns, so no step is needed
        // before looking at the screen.
        states->OnGameStoreOpen();
        EXPECT_EQ(OnScreen(), "") << EnumName(from);
        states->OnGameStoreClose(from, nullptr, nullptr);
        return OnScreen();
    };
    EXPECT_EQ(visit(ShopOrigin::Hud), hud);
    After(AuctionHouseViewEnter{});
    EXPECT_EQ(visit(ShopOrigin::AuctionHouse), "AuctionHouseView");
    After(AuctionHouseViewExit{});
    After(OpenMissionView{});
    EXPECT_EQ(visit(ShopOrigin::Missions), "MissionView");
    After(CloseMissionView{});

    Spy<OnReturnFromShopDirectMessage> returns;
    After(MinigameUxStateEnter{});
    After(ShowMinigameRewardsHudDirectMessage{});
    // The way back from the shop carries no view data; the reward HUD opens again with what its
    // state kept.
    EXPECT_EQ(visit(ShopOrigin::Minigame), "MinigameRewardHudView");
    game.Step(2);
    EXPECT_EQ(returns.Count(), 1u);
}

TEST_F(ScreenStates, AMinigameLeavesNoPanelOfTheCityOpen) {
    const auto play = [&] {
        After(MinigameUxStateEnter{});
        // An open panel is ended first, and the minigame follows in a later update.
        game.Step(2);
        EXPECT_EQ(OnScreen(), "");
        EXPECT_EQ(states->CurrentUxState(), "MinigameUxState");
        After(MinigameUxStateExit{});
        EXPECT_EQ(OnScreen(), hud);
    };
    After(BuildingSelectionEnter{});
    play();
    // Made after the first round, so it counts just the plot's panel, which the minigame has to
    // end by itself.
    Spy<PropertyGridSelectionExit> ended;
    After(PropertyGridSelectionEnter{});
    play();
    EXPECT_EQ(ended.Count(), 1u);
}

TEST_F(ScreenStates, AnotherCityGetsANewTopBarAndARestartLeavesNothing) {
    const Ref<BaseView> topBar = ViewManager::Instance().GetView(View::TopBarView);
    After(GameLoadingChangeContextNotice{});
    After(GameLoadingFinalizeNotice{});
    // The reference turns empty when its view is destroyed, so the TopBarView in the HUD below is
    // a new one.
    EXPECT_FALSE(topBar);
    EXPECT_EQ(OnScreen(), hud);

    After(OpenCityLevelUpView{});
    After(GameLoadingNeedRestart{});
    EXPECT_THAT(game.application.GetWorld().FindAll<BaseView>(Include::Inactive), testing::IsEmpty());
}

}  // namespace
}  // namespace Velmora
