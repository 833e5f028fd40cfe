/*
 * Plays the game through its screens and checks which views open, close or stay. A test builds a
 * PlayedGame, drives it with messages or with scripts of taps, waits and expectations handed to
 * Play, then asks the ViewManager singleton what is active. Messages sent one after another share
 * a frame until Wait, Step or Play lets time pass, and some tests depend on that. Replaced assets
 * go in with the game's construction, because the start already uses them.
 */
#include <gmock/gmock.h>

#include "app/testing/played_game.h"
#include "core/loading/loading_messages.h"
#include "core/testing/spy.h"
#include "engine/assets/assets.h"
#include "engine/device/outside_services.h"
#include "engine/files/files.h"
#include "engine/ui/image.h"
#include "messages/cards.h"
#include "messages/ceremonies.h"
#include "messages/dialogs.h"
#include "messages/entities.h"
#include "messages/game_session.h"
#include "messages/input_blocking.h"
#include "messages/navigation.h"
#include "messages/properties.h"
#include "messages/rewards.h"
#include "messages/support_desk.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "screens/support/support_desk_ui_communicator.h"
#include "services/localization/localization_service.h"
#include "ui/testing/view_check.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"

namespace Velmora {
namespace {

// Needs no game argument because the view manager is a singleton, so it also serves as a bare
// condition for StepUntil.
bool IsOpen(ViewId view) {
    return ViewManager::Instance().IsViewActive(view);
}

TEST(Screens, EveryViewHasItsTemplateLinksTextsAndSignals) {
    PlayedGame game;
    // The search goes by prefix and also returns longer keys, so an exact match is counted. Asked
    // for SKIPOBJ_POPUP, a table that has just SKIPOBJ_POPUP_TITLE must answer no.
    const auto hasText = [](const std::string& key) {
        return std::ranges::count(LocalizationService::FindKeysByPrefix(key), key) > 0;
    };
    EXPECT_THAT(
        CheckViews(*game.GetApplication().Get<Assets>().Get<ViewRegistrar>("Views/Registrar"), hasText),
        testing::IsEmpty());
}

TEST(Screens, PopupsAnswerOnceAndTheBackKeyClosesTheTopmost) {
    PlayedGame game;
    // Callbacks append here, so the string records both the order of the answers and how many
    // came: a popup that answered twice would leave "yes yes ".
    std::string answers;
    struct Owner : Tracked, IConfirmationPopupOwner {};
    const auto ask = [&](Owner* owner = nullptr) {
        game.Send(ConfirmationPopupRequest{.owner = owner,
                                           .titleKey = "SKIPOBJ_POPUP_TITLE",
                                           .descriptionKey = "SKIPOBJ_POPUP_QUESTION",
                                           .descriptionLocArgs = {"2500"},
                                           .onAcceptCallback = [&] { answers += "yes "; },
                                           .onDeclineCallback = [&] { answers += "no "; }});
        game.Wait(0.5);
    };

    Owner owner;
    ask(&owner);
    game.Play("- wait for: { text: Skip it for 2500 gems }\n- tap: ConfirmationPopupView/Panel/Buttons/Yes");
    // Copied after the first popup was answered and held while a second one opens without an
    // owner. It must turn false by then, or the first owner could act on a popup that isn't its
    // own.
    const Ref<IConfirmationPopupTarget> stale = owner.popup;
    ask();
    EXPECT_FALSE(stale) << "it can't close the popup of another";

    // This message opens over the question that is still unanswered. The two sends after it follow
    // without a step between them, and the script waits for the text of the later one in
    // NotificationDialogView.
    game.Send(DisplayMessagePopupRequest{.titleKey = "DATACORRUPTION_TITLE",
                                         .descriptionKey = "DATACORRUPTION_MESSAGE",
                                         .onCompleteCallback = [&] { answers += "read "; }});
    game.Send(DirectNotification{.requestMessage = "Never seen"});
    game.Send(NotEnoughCurrencyPopupRequest{.currencyType = CurrencyType::SoftCurrency});
    // The first back closes the message and adds "read ", the second declines the question beneath
    // it and adds "no ". The toast takes neither key press; the script just waits for it to go.
    game.Play(R"(
- wait for: { text: Not enough coins, in: NotificationDialogView }
- wait: 0.5
- back:
- wait until gone: DisplayMessagePopupView
- wait: 0.5
- back:
- wait until gone: ConfirmationPopupView
- wait until gone: NotificationDialogView
)");
    EXPECT_EQ(answers, "yes read no ");

    game.Send(FeatureLockedViewEnter{
        .featureEntity = game.Ask(RequestEntities({UniqueId("Feature_Airport")})).content.at(0)});
    game.Play("- wait for: { text: Airport opens at level 6 }\n- wait: 0.5\n- back:\n- wait: 0.5");
    EXPECT_TRUE(IsOpen(View::CityHudView));
}

TEST(Screens, ATapBesideAWindowClosesItAloneButDecidesNothingInACelebration) {
    PlayedGame game;
    // In the city, back raises the question about leaving, and a tap beside it closes just that.
    // The second tap of the double tap lands beside the new settings window and must not close it;
    // a later single tap there closes it without opening it again through the cogwheel. Drags
    // leave the build menu open, while the double tap on the lot's sign closes it and buys
    // nothing.
    game.Play(R"(
- back:
- wait for: { text: The city will be waiting }
- wait: 0.5
- tap: [640, 100]
- wait until gone: ConfirmationPopupView
- wait: 1
- { tap: [1226, 674], hold: 0.1 }
- { tap: [1226, 674], hold: 0.1 }  # a double tap on the cogwheel
- wait: 1
- { expect: open SettingsView, is: true, within: 0 }
- tap: [1226, 674]
- { expect: open SettingsView, is: false }
- wait: 1
- tap: { id: BuildingSelectionButton }
- { expect: open BuildMenuView, is: true }
- wait: 1
- drag: [640, 500]
  by: [200, 0]
- { expect: open BuildMenuView, is: true, within: 0 }
- drag: [640, 500]
  by: [-200, 0]
- { tap: [855, 523], hold: 0.1 }
- { tap: [855, 523], hold: 0.1 }  # the sign of a free lot
- { expect: in city, is: true }
- wait: 1
- { expect: purchased AC_Property_Brown_Terrain01, is: false, within: 0 }
- give: { Pack_FTUE: 1 }
- wait for: Main/Hint)");
    // The same kind of popup that a tap at [640, 100] closed above. Here it lies over the opening
    // of a pack, and the same tap must leave it open.
    game.Send(ConfirmationPopupRequest{.titleKey = "MISSION_POPUP_BONUSCARDPACK_TITLE",
                                       .descriptionKey = "MISSION_POPUP_BONUSCARDPACK_TEXT"});
    game.Play("[wait: 1, tap: [640, 100], wait: 1]");
    EXPECT_TRUE(IsOpen(View::ConfirmationPopupView));
}

TEST(Screens, AMinigameThatWaitsForThePopupAboutGemsHearsThatItWontCome) {
    PlayedGame game;
    game.Play("[unlock: Feature_GameStore, finish ceremonies: ]");
    game.Broadcast(DispatchShopBackendConnectionMessage{.isShopConnected = true});
    // Pausing comes before the enqueueing, so the ceremony stays in the queue and blocks the popup
    // for as long as the minigame runs.
    game.Send(PauseCeremonyProcess{});
    game.Send(EnqueueCeremony{.ceremony = std::make_shared<UserSatisfactionCeremony>()});
    // The last step is the real check: after the purchase was refused, the minigame has to offer
    // its Buy button again instead of waiting for a popup.
    game.Play(R"(
- play minigame: SchoolGame
- tap: Help/Panel/Close
- begin minigame:
- away: 1
- tap: Buttons/Buy
- wait: 2
- wait for: Buttons/Buy
)");
    EXPECT_FALSE(IsOpen(View::NotEnoughCurrencyPopup)) << "a ceremony is in its way";
}

TEST(Screens, AToastLeavesWithItsScreen) {
    PlayedGame game;
    game.Send(DirectNotification{.requestMessage = "No room here"});
    game.Play(R"(
- wait for: { text: No room here }
- play minigame: SchoolGame
- wait for: SchoolLoadingView
- { wait until gone: NotificationDialogView, within: 0.5 }
)");
}

TEST(Screens, AToastMakesWayForTheTitleOfAScreenThatOpensLater) {
    PlayedGame game;
    game.Send(DirectNotification{.requestMessage = "No room here"});
    game.Play("- wait for: { text: No room here }");
    // Fetched once while the toast is up; the lambda below converts its origin to screen
    // coordinates anew on each call, so both heights belong to the same panel.
    const SceneObject& panel =
        *ViewManager::Instance().GetView(View::NotificationDialogView)->Object().Find("Panel");
    const auto height = [&] { return panel.GetRect()->LocalToScreen({0, 0}, nullptr).y; };
    EXPECT_GT(height(), 500);
    game.Broadcast(OpenSettingsView{});
    game.Wait(0.5);
    EXPECT_LT(height(), 100);
}

TEST(Screens, SoftRestartsLeaveNoBlockerAndNoViewBehind) {
    PlayedGame game;
    // A multiset keeps duplicates, so a second copy of a view or blocker changes the result. An
    // enabled blocker is listed with " blocks" behind its name, which also reveals one that was
    // left switched on while the number of objects stayed the same.
    const auto census = [] {
        std::multiset<std::string> names;
        for (const auto& image : ViewManager::Instance().Object().GetAllBelow<Image>(Include::Inactive)) {
            if (image->Name().find("Blocker") != std::string::npos)
                names.insert(image->Name() + (image->IsActiveAndEnabled() ? " blocks" : ""));
        }
        for (const auto& view : ViewManager::Instance().Object().GetAllBelow<BaseView>(Include::Inactive))
            names.insert(view->Name());
        return names;
    };
    // Waits for a loading view first. Without that, WaitUntilPlayable could be satisfied by the
    // old session, before the restart has begun.
    const auto restart = [&] {
        game.Broadcast(GameLoadingNeedRestart{});
        game.StepUntil([] { return ViewManager::Instance().GetViewIdOnLayer(Layer::Loading) != NoView; });
        game.WaitUntilPlayable();
        game.Wait(0.5);
    };
    restart();  // from here on the start is that of a returning player
    const auto before = census();
    // Any value of the variable, even an empty one, gives 20 rounds instead of 2. Each round
    // leaves a menu, a popup and several kinds of input block behind for the restart to clear.
    for (int round = std::getenv("VELMORA_LONG_TESTS") ? 20 : 2; round > 0; --round) {
        game.Send(BuildMenuViewEnter{});
        game.Send(MinorConfirmationPopupRequest{.descriptionKey = "QUIT_POPOUP_TEXT"});
        game.Send(DisableAllInputsMessage{});
        game.Step(3);
        CeremonyInputBlockerProxy::ActivateBlocker();
        ScheduleUiInputPause::Schedule(100);
        // Proves that the pause is really on; otherwise the restart would have nothing to clear
        // and the census would prove little.
        EXPECT_TRUE(ScheduleUiInputPause::IsPauseOccurring());
        restart();
        ASSERT_EQ(census(), before);
    }
}

TEST(Screens, TheLoadingViewShowsTheNextCityAndStaysASecondAfterTheLoad) {
    PlayedGame game;
    // Has to exist before the session changes, or it could miss the notice.
    Spy<GameLoadingFinishedNotice> finished;
    game.Broadcast(ChangeGameSession{.newSessionId = "AC"});
    game.StepUntil([&] { return finished.Heard(); }, 60);
    // The two waits enclose the one second: at 0.9 the loading view must still be open, at 1.4 its
    // layer must be empty.
    game.Wait(0.9);
    EXPECT_TRUE(IsOpen(View::ACLoadingView));
    game.Wait(0.5);
    EXPECT_EQ(ViewManager::Instance().GetViewIdOnLayer(Layer::Loading), NoView);
    EXPECT_TRUE(IsOpen(View::TopBarView));
}

TEST(Screens, PlotsChosenInOneFrameAreAllBoughtAndOneThatIsTooDearSaysSo) {
    PlayedGame game;
    const std::vector plots = {UniqueId("AC_Property_Brown_Terrain02"),
                               UniqueId("AC_Property_LightBlue_Terrain01"),
                               UniqueId("AC_Property_LightBlue_Terrain03")};
    // These plots aren't in the inventory yet, so the request is allowed to create their cards.
    const auto cards =
        game.Ask(EntityInInventoryRequest{.uniqueIds = plots, .allowCreatingIfNotFound = true}).content;
    // No step runs between the sends, so all three purchases are asked for in one frame. The money
    // covers the first two, and the third must be refused by itself.
    for (const auto& card : cards)
        game.Send(
            TryToUnlockPropertyFromWorld{.cardEntity = card, .failureKey = "ERROR_POPUP_TITLE_NOMONEY"});
    game.Play(R"(
- wait for: { text: Not enough coins }
- wait: 0.5
- expect: purchased AC_Property_Brown_Terrain02
  is: true
- expect: purchased AC_Property_LightBlue_Terrain01
  is: true
- expect: purchased AC_Property_LightBlue_Terrain03
  is: false
)");
}

TEST(Screens, ATapOnALotThatIsTooDearSaysSo) {
    PlayedGame().Play(R"(
- unlock: AC_Property_Brown_Terrain03
- finish ceremonies:
- tap: { cell: [2, 1], lot: AC_Property_Brown_Terrain03 }
- wait for: { text: Not enough coins }
- expect: purchased AC_Property_Brown_Terrain03
  is: false
)");
}

TEST(Screens, APackThatNobodyAnnouncedStillGetsItsScreen) {
    PlayedGame game;
    game.Send(RewardContainerOf<StoreAvailableRewardDirect>(UniqueId("Test"),
                                                            {{UniqueId("AC_Pack_Random_VS1"), 1}}));
    // The wait is the whole check; no expectation follows it.
    game.StepUntil([] { return IsOpen(View::CardPackOpeningPreloadView); });
}

// As with --scene Hub.
std::pair<const std::string, std::string> HubScene() {
    // Pairs the path of one scene with the text of another. Given as a replaced asset, it makes
    // the game find the Hub scene where it looks for InitMain.
    return {"Scenes/InitMain.scene.yaml", ReadFile("content/assets/Scenes/Hub.scene.yaml")};
}

TEST(Hub, ANewPlayerSeesTheFilmOnceAndThenTheWorldMap) {
    PlayedGame game({.assets = {HubScene()}});
    game.Play(R"(
- wait for: { text: one small house }
- wait for: { text: the neighbours }
- tap: VideoView/Skip
- wait until gone: VideoView
)");
    EXPECT_TRUE(IsOpen(View::WorldMapHudView));

    // Progress outlives the restart. The half second after it gives the film time to show up if it
    // were wrongly started again.
    game.Restart();
    game.Wait(0.5);
    EXPECT_TRUE(IsOpen(View::WorldMapHudView));
    EXPECT_FALSE(IsOpen(View::VideoView));
}

TEST(Hub, AFilmThatCannotBeLoadedLeadsToTheWorldMap) {
    ExpectLog("The video 'GameIntro' can't be loaded");
    // The film's definition is replaced by one whose stage leads nowhere, which brings about the
    // log line expected above.
    PlayedGame game({.assets = {HubScene(), {"Videos/GameIntro.video.yaml", "stage: Videos/Lost"}}});
    game.StepUntil([] { return IsOpen(View::WorldMapHudView); });
}

TEST(SupportDesk, CarriesRequestsOutOnceItHasStartedAndGivesUpWhenItCannot) {
    PlayedGame game;
    // Puts the local desk in place and keeps a reference, so that the test can change its
    // behaviour and read its record of calls. It can't start until canStart is set.
    auto& desk = SupportDesk::Use<LocalSupportDesk>();
    game.Send(OpenSupportDeskHelp{});
    game.Play("- wait for: { text: Support can't be reached }");

    desk.canStart = true;
    game.Send(OpenSupportDeskFAQ{});
    game.Send(OpenSupportDeskDeleteRequest{.playerID = "P7"});
    game.Wait(1);
    // Three requests make four calls: a start that fails, then one start that serves both later
    // requests. The request that met the failure isn't made up for afterwards, or there would be a
    // fifth call.
    EXPECT_THAT(desk.calls,
                testing::ElementsAre("Start", "Start", "OpenHelpCentre",
                                     "SubmitRequest AccountDeletionRequest: Please delete the account P7."));
    EXPECT_EQ(desk.hiddenFields.at(SupportDeskCustomFieldsID::USER_TYPE), "Not Paying User");
}

}  // namespace
}  // namespace Velmora
