/*
 * Plays whole gestures in a running city and checks what ends up selected, in hand or bought. Most
 * steps are short scripts given to Play, while Tell and Send put in messages that a script doesn't
 * express. Each test builds its own CityGame, so no state passes between tests, but within a test
 * the steps build on each other. Checks that something did not happen use "within: 0", which
 * allows no time for it to come true later, and so they follow a wait or a finished gesture.
 */
#include <gtest/gtest.h>

#include "core/constants/consts_shader.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/ui/canvas.h"
#include "messages/building_selection.h"
#include "messages/camera.h"
#include "messages/navigation.h"
#include "messages/need_shortcut.h"
#include "messages/properties.h"
#include "messages/world.h"
#include "simulation/modules/needs/need_module.h"
#include "world/camera/camera_target.h"
#include "world/city/tests/city_game.h"
#include "world/selection/building_selection_service_provider.h"

namespace Velmora {
namespace {

using Game = CityGame;

// Goes through taps, a hold broken off by a drag, a tap while interactions are off, and gestures
// on a button that covers the building.
TEST(Selection, TapsHoldsAndDragsOnABuilding) {
    CityGame game;
    game.Settle();
    game.Play(R"(
        - wait: 1
        - tap: { building: AC_House_s1_Cottage }
        - { expect: selected building, is: AC_House_s1_Cottage }
        - wait: 0.5
        - tap: { cell: [0, 0], lot: AC_Property_Brown_Terrain01 }
        - { expect: selected building, is: none }

        # The ring shows, but the finger leaves before it is full.
        - { press: { building: AC_House_s1_Cottage }, hold: 0.3 }
        - { wait for: HoldRing, within: 0.1 }
        - { move by: [150, 0], seconds: 0.1 }
        - { expect: camera speed, at least: 1, within: 0.1 }
        - lift:
        - wait until gone: HoldRing
        - { expect: camera speed, is: 0 }
        - { expect: building in hand, is: none, within: 0 }
        - { expect: selected building, is: none, within: 0 }
    )");

    // A drag just before a menu opens doesn't switch taps back on.
    game.Tell(DisableBuildingInteractions{});
    // Half a second is about 30 frames at 60 a second, far more than the reactivation countdown of
    // 5. A receiver that came back by itself in spite of the message would therefore answer this
    // tap.
    game.Play(
        "- wait: 0.5\n- tap: { building: AC_House_s1_Cottage }\n- wait: 0.2\n- { expect: selected building, "
        "is: none, within: 0 }");
    // Interactions must be on again for the next part, or the button would not be what keeps the
    // gestures from the building.
    game.Tell(EnableBuildingInteractions{});

    // A button over the building keeps the whole gesture.
    game.Play("- tap: { building: AC_House_s1_Cottage }\n- wait: 0.5");
    // The tap above can leave the cottage selected, and the last script expects no selection.
    game.Tell(BuildingSelectionExit{});
    Transform& rig = game.GetWorld().FindFirst<CameraTarget>()->GetTransform();
    // Puts the cottage in the middle of the view, behind the button, and notes the position to
    // compare with after the drag.
    rig.SetPosition(game.Building(Game::Cottage)->FootprintCenterWorld());
    const Vector3 before = rig.Position();
    SceneObject& canvas = game.GetWorld().Create("Cover");
    canvas.Add<Canvas>();
    game.GetApplication().Get<Assets>().Get<Template>("Interface/Button")->Instantiate(&canvas);
    // A hold of 0.7 is long enough to pick a building up, as the modes of a later test show, and
    // the drag would move the camera. Both would show here if the gesture got past the button.
    game.Play(R"(
        - wait: 0.5
        - tap: Cover/Button
        - { drag: Cover/Button, hold: 0.7, by: [200, 100] }
        - { expect: building in hand, is: none, within: 0 }
        - { expect: selected building, is: none, within: 0 }
    )");
    // The camera rig must not have moved at all, so the comparison has no tolerance.
    EXPECT_EQ(rig.Position(), before);
}

// Guards the moment where a tap and a pick-up meet: one gesture must not count as both, nor as
// neither.
TEST(Selection, AFingerThatLiftsWhenTheRingIsFullHasEitherSelectedOrPickedUp) {
    CityGame game;
    game.Settle();
    const Ref<BuildingSelectionServiceProvider> selection =
        game.GetWorld().FindFirst<BuildingSelectionServiceProvider>();
    // The steps of 0.015 s are a little shorter than a frame at 60 a second, so the lift falls on
    // different frames around the moment when the ring is full.
    for (const double hold : {0.57, 0.585, 0.6, 0.615, 0.63}) {
        // Doubled braces come out of Format as single ones, so only {0} is replaced, by the length
        // of the hold.
        game.Play(
            Format("[{{ press: {{ building: AC_House_s1_Cottage }}, hold: {0} }}, lift: , wait: 1]", hold));
        // Two bools differ only if exactly one is true, so this fails for a building both selected
        // and in hand, and also for none at all.
        EXPECT_NE(static_cast<bool>(selection->SelectedBuilding()), static_cast<bool>(game.InHand())) << hold;
        // Placement is cancelled before the selection is left, because leaving the hand can lead
        // back to the selection. The next round then starts with neither.
        if (game.InHand()) game.Exit(ExitPlacementSource::Cancel);
        game.Tell(BuildingSelectionExit{});
        game.Wait(1);
    }
}

// Combines each way of cutting a mode short with each mode, and expects an idle city that answers
// after every round.
TEST(Selection, TheCityAnswersAgainAfterAModeWasCutShort) {
    CityGame game;
    game.Settle();
    // A selected building, a building in the hand and a selected lot, in this order. The short run
    // refers to the second by its index.
    const char* const modes[] = {
        "[{tap: {building: AC_House_s1_Cottage}}, {expect: selected building, is: AC_House_s1_Cottage}]",
        "[{tap: {building: AC_House_s1_Cottage}, hold: 0.7}, {expect: building in hand, is: "
        "AC_House_s1_Cottage}]",
        "[{tap: {cell: [0, 0], lot: AC_Property_Brown_Terrain03}}, {expect: selected lot, is: "
        "AC_Property_Brown_Terrain03}]",
    };
    const std::pair<const char*, std::function<void()>> interruptions[] = {
        {"back key",
         [&] {
             // From the hand it leads to the selection first.
             for (int presses = game.InHand() ? 2 : 1; presses > 0; --presses) game.Play("[wait: 1, back: ]");
         }},
        {"ceremony",
         [&] {
             // The ceremony is started with an empty hand, so a placement is cancelled first; a
             // selection stays as it is.
             if (game.InHand()) game.Exit(ExitPlacementSource::Cancel);
             game.Send(PropertyPurchaseCeremonyTriggerMessage{.property = game.Plot(Game::Second).Entity()});
             game.Play("[{expect: ceremony, is: PropertyUnlock}, {finish ceremonies: }]");
             // It has flown to its lot, from where the rent of the other can't be seen.
             game.Send(FocusCameraOnTarget{.targetLocation = game.Plot(Game::Home).BoundsCenter(),
                                           .zoomValue = CameraFocusZoom::MediumZoom,
                                           .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
             // Gives the camera time to get back to the home lot before the rent button is looked
             // for.
             game.Wait(2);
         }},
        {"store",
         [&] {
             if (game.InHand()) game.Exit(ExitPlacementSource::Cancel);
             const Ref<IUxStateProxy> screens = game.Ask(GetUxStateProxyRequest{}).proxy;
             screens->OnGameStoreOpen();
             game.Wait(1);
             // The store is opened and closed through the proxy, without a purchase, so only the
             // change of screens can disturb the mode.
             screens->OnGameStoreClose(ShopOrigin::Hud, nullptr, nullptr);
         }},
        {"journey",
         [&] {
             // The way there and back replaces the city under the mode, so nothing of the old one
             // may stay selected.
             game.Travel("London");
             game.Travel("AC");
         }},
        {"soft restart",
         [&] {
             game.Tell(GameLoadingNeedRestart{});
             game.WaitUntilPlayable();
         }},
    };
    // These load the city anew, which takes long: the short run has them with a building in the hand alone.
    const auto isSlow = [](std::string_view name) { return name == "journey" || name == "soft restart"; };
    // Only the presence of the variable counts, so an empty value or "0" also turns the long run
    // on.
    const bool isLong = std::getenv("VELMORA_LONG_TESTS");
    game.Away(360);
    for (const auto& [name, interrupt] : interruptions) {
        for (const char* mode : modes) {
            // Comparing pointers is enough, since mode is copied out of the same array. The short
            // run has 3 quick interruptions with 3 modes and 2 slow ones with one mode, 11 rounds;
            // the long run has 15.
            if (isSlow(name) && !isLong && mode != modes[1]) continue;
            SCOPED_TRACE(Format("{0} in {1}", name, mode));
            // Keeps the first tap of a round apart from the last actions of the round before.
            game.Wait(1.5);
            game.Play(mode);
            interrupt();
            // The first three lines rule out a mode that was left behind. The rent button then
            // shows that the city's own controls are back as well.
            game.Play(R"(
                - { expect: selected building, is: none }
                - { expect: building in hand, is: none }
                - { expect: selected lot, is: none }
                - { expect: in city, is: true }
                - wait for: { id: RentButton }
            )");
        }
    }
}

// Opens the shortcut view for a need of the cottage, moves another building from within it,
// cancels and closes the view. Afterwards neither a selection nor the look of placement may
// remain.
TEST(Selection, TheShortcutOfAWishLeavesTheCityAsItWas) {
    CityGame game;
    game.Settle();
    game.Send(GiftCardsToInventory{.cards = {UniqueId(Game::Bakery)}});
    // The card comes first because the bakery is built from it; cancelling the move later brings
    // the card back.
    game.Build(Game::Bakery, Game::Second, {1, 1});
    const Ref<WorldBuildingInstance> cottage = game.Building(Game::Cottage);
    // The first need of the cottage is enough. Calling front() requires that the cottage has at
    // least one such module and that this module has at least one need.
    const INeedDependent& needs = *cottage->Entity()->GetAllModulesFromAny<INeedDependent>().front();
    NeedShortcutViewEnter enter;
    enter.Set({cottage->Entity(), &cottage->Object(),
               std::make_shared<NeedDependency>(needs.GetNeedDependencies().front()),
               NeedShortcutEnterSource::FromPeepThoughtsView});
    game.Tell(enter);
    game.Play(R"(
        - tap: Move
        - { expect: building in hand, is: AC_Business_s1_Bakery }
        - tap: { id: BuildingPlacementCancel }
        - wait for: Card AC_Business_s1_Bakery
        - wait: 1
        - tap: NeedShortcutView/Panel/Close
        - { expect: in city, is: true }
        - { expect: selected building, is: none }
        - wait: 1
    )");
    // The keyword is global to the renderer, so one left on would still affect drawing after the
    // view is closed. That doesn't show in the selection state, hence the look into the render
    // state.
    const RenderState& look = game.GetApplication().Get<Display>().GetRenderer().State();
    EXPECT_FALSE(look.globalKeywords.IsEnabled(ConstsShader::SHADER_PLACEMENT_KEYWORD));
}

// A long hold on the locked landmark must open its popup instead of lifting it. Its card comes
// with the purchase of a lot.
TEST(Selection, ALockedLandmarkStaysPutAndItsCardComesWithItsLot) {
    CityGame game;
    game.Play(R"(
        - { tap: { building: AC_Decoration_s3_Lighthouse }, hold: 1 }
        - { expect: open LockedLandmarkPopupView, is: true }
        - { expect: building in hand, is: none, within: 0 }
    )");

    const CardModule& card = game.Card("AC_Decoration_s3_Lighthouse")->Require<CardModule>();
    // Stops the test if a copy is there already, since the counts below mean nothing without a
    // start at 0.
    ASSERT_EQ(card.CopiesCount(), 0);
    // The same purchase is announced twice: the first round takes the count from 0 to 1, and the
    // second must leave it at 1.
    for (int round = 0; round < 2; ++round) {
        game.Tell(PropertyWasPurchased{.uniqueId = UniqueId("AC_Property_Purple_Terrain01")});
        game.Wait(0.5);
        EXPECT_EQ(card.CopiesCount(), 1);
    }
}

// Tries both ways of lifting a building, the long hold and the Move button after a tap. Settle
// isn't called here, and each attempt has to end in the notice with an empty hand.
TEST(Selection, ABuildingThatComesWithALotStaysThereUntilTheLotIsBought) {
    CityGame game;
    game.Play(R"(
        - wait: 1
        - { tap: { building: AC_House_s1_Cottage }, hold: 1 }
        - wait for: { text: This lot isn't yours yet }
        - { expect: building in hand, is: none, within: 0 }
        - wait: 4
        - tap: { building: AC_House_s1_Cottage }
        - tap: { text: Move }
        - wait for: { text: This lot isn't yours yet }
        - { expect: building in hand, is: none, within: 0 }
    )");
}

// That says what it costs.
TEST(Selection, ALotIsBoughtOnlyWhileItsSignCanBeSeen) {
    CityGame game;
    game.Wait(2);
    // Not even in a narrow window does it take more than two taps.
    game.GetApplication().Get<Display>().GetWindow().SetSize(600, 720);
    game.Play("- pinch: 5\n- wait: 1");
    const WorldProperty& lot = game.Plot(Game::Home);
    const Vector3 ground = lot.CellToWorld({3, 0, 0});
    const auto onScreen = [](const Vector3& place) { return Camera::Main()->WorldToScreen(place); };
    Transform& rig = game.GetWorld().FindFirst<CameraTarget>()->GetTransform();
    rig.SetPosition(ground);
    // Moves the camera rig left by 0.2 a frame, which shifts the ground to the right, until it is
    // within 50 pixels of the right edge. Each pass takes a step before the position is read, so
    // that the camera has followed the rig.
    for (game.Step(); onScreen(ground).x < 550; game.Step())
        rig.SetPosition(rig.Position() - 0.2f * Camera::Main()->GetTransform().GetRight());
    // The first tap must not buy the lot and the second must.
    for (const bool isBought : {false, true}) {
        // Worked out anew for each tap, because the camera may have moved after the first one.
        const Vector3 place = onScreen(ground);
        game.Play(Format("- tap: [{0}, {1}]\n- wait: 2", place.x, place.y));
        EXPECT_EQ(lot.IsPropertyOwned(), isBought);
    }
}

// Checks lots first by taps, where a second tap on the same lot closes its panel, and then by the
// messages with which menus step from lot to lot.
TEST(Selection, LotsOpenTheirPanelsAndMenusStepThroughThem) {
    CityGame game;
    game.Settle();
    game.Play(R"(
        - wait: 1
        - finish ceremonies:   # the wealth bar takes in the cottage
        - tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
        - wait: 0.3
        - { expect: selected lot, is: none, within: 0 }
        - { drag: [900, 520], by: [-420, 60], rest: 0.3 }   # out from under the place of its panel
        - wait: 1
        - tap: { cell: [0, 0], lot: AC_Property_Brown_Terrain03 }
        - { expect: selected lot, is: AC_Property_Brown_Terrain03 }
        - wait: 0.5
        - tap: { cell: [0, 0], lot: AC_Property_Brown_Terrain03 }
        - { expect: selected lot, is: none }
    )");

    Spy<PropertyGridSelectionEnter> selections;
    // Sends a message and returns the lot that is selected in answer. The spy is cleared first, so
    // Last() can't be the answer to an earlier message.
    const auto select = [&](auto message) {
        selections.Clear();
        game.Send(std::move(message));
        game.StepUntil([&] { return selections.Heard(); });
        return selections.Last().targetEntity;
    };
    // None is owned yet, so it shows the one that comes first, and not the school that is nearer.
    EXPECT_EQ(select(SelectClosestUtility{})->ContentId(), UniqueId("AC_Property_Utility_Electricity"));
    const GameEntityPtr first = select(SelectFirstProperty{});
    EXPECT_EQ(first->ContentId(), UniqueId(Game::Home));
    // The order is a ring: the step back from the first lot gives the last, and the step on from
    // there gives the first again.
    const GameEntityPtr last = select(SelectPreviousProperty{.propertyEntity = first});
    EXPECT_EQ(last->ContentId(), UniqueId("AC_Property_Railroad_West"));
    EXPECT_EQ(select(SelectNextProperty{.propertyEntity = last}), first);
    const GameEntityPtr utility = select(SelectFirstUtility{});
    EXPECT_EQ(utility->ContentId(), UniqueId("AC_Property_Utility_Electricity"));

    // Selecting a lot sends the camera off. The short wait lets that begin, as a state that is
    // still Free would end the next wait at once.
    game.Wait(0.2);
    const CameraTarget& rig = *game.GetWorld().FindFirst<CameraTarget>();
    game.StepUntil([&] { return rig.GetControlState() == CameraTarget::ControlState::Free; });
    EXPECT_EQ(select(SelectClosestUtility{}), utility);

    // The button that announces a problem leads to it.
    game.Play(R"(
        - back:
        - own: AC_Property_Utility_School
        - { expect: problem at AC_Property_Utility_School, is: true }
    )");
    // The same request gave the electricity lot twice before; now the school is owned and has a
    // problem, so it goes first.
    EXPECT_EQ(select(SelectClosestUtility{})->ContentId(), UniqueId("AC_Property_Utility_School"));
}

}  // namespace
}  // namespace Velmora
