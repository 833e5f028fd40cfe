/*
 * Plays placements in a city run by CityGame: messages and finger gestures go in, and the building
 * in the hand, its lot, the coins, the camera's rig and the screen are looked at. Many tests call
 * Settle first, after which the cottage stands at 1 1 0 on the home lot, take a building in the
 * hand, and end with a place attempt or an exit. Wait, Step and the scripts given to Play move
 * time on, so a check made too early meets a turn half done. Screen points count upward from the
 * bottom, on a picture 720 high.
 */
#include <gtest/gtest.h>

#include "core/actions/game_action_message.h"
#include "core/constants/consts_shader.h"
#include "core/space/camera_utilities.h"
#include "core/space/layer_utils.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/space/space.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_area.h"
#include "messages/camera.h"
#include "messages/city_visuals.h"
#include "world/buildings/visual_building_instance.h"
#include "world/camera/camera_target.h"
#include "world/city/tests/city_game.h"
#include "world/visual_city/visual_cell_data.h"
#include "world/visual_city/visual_grid.h"
#include "world/visual_city/visual_property.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {
namespace {

using Game = CityGame;

// The verb of each recorded message is compared with an id made from the text, so "Move" and
// "MoveTo" are counted apart.
int CountOf(const Spy<GameActionMessage>& actions, const char* verb) {
    return static_cast<int>(std::ranges::count(actions.Messages(), UniqueId(verb), &GameActionMessage::Verb));
}

// The gesture begins on the interface, as one on a card does.
void PullFromMenu(CityGame& game, const char* card, const Vector2Int& cellAtHome) {
    // The menu has to stand before the press, or the touch would begin on the city. It goes once
    // the building is in the hand, while finger 0 stays down; whoever calls this lifts it.
    SceneObject& menu = game.GetWorld().Create("Menu");
    menu.Add<Canvas>();
    game.GetApplication().Get<Assets>().Get<Template>("Interface/Button")->Instantiate(&menu);
    game.Wait(1);
    Input& input = game.GetApplication().Get<Input>();
    input.Press(0, {640, 360});
    game.Tell(BuildingPlacementEnter{.buildingEntity = game.Card(card),
                                     .placeThroughDrag = true,
                                     .enterBuildingPlacementSource = BuildUxViewSource::BuildMenu});
    menu.Destroy();
    // The finger is led to where the middle of the footprint lies when the building's own cell is
    // cellAtHome. That needs a building in the hand already, so it comes after the enter message.
    const Vector3 cell = game.Plot(Game::Home).CellToWorld({cellAtHome.x, 0, cellAtHome.y});
    input.Move(0, Vector2(Camera::Main()->WorldToScreen(cell + game.InHand()->FootprintCenter())));
    game.Wait(0.5);
}

// Shifts the rig so that the place appears at the given screen point. The ray through that point
// is followed to the height of the place, and the rig moves by the difference. With the ray's
// origin at height 20, a direction of -0.5 in y and a place at height 0, that is 40 along the ray.
// The ray mustn't run level, as its y is the divisor. The frames afterwards let the camera follow.
void ShowAt(CityGame& game, const Vector3& place, const Vector2& point) {
    Transform& rig = game.GetWorld().FindFirst<CameraTarget>()->GetTransform();
    const Ray ray = Camera::Main()->ScreenRay(point);
    rig.SetPosition(rig.Position() + place - ray.At((place.y - ray.origin.y) / ray.direction.y));
    game.Step(3);
}

// Pressed at 85 percent of the model's height on the screen: a rectangle from 300 to 400 is
// gripped at 385. Were the roof not part of the building to a touch, the same gesture would pull
// the city, so the way of the building and that of the rig are both measured.
TEST(Placement, ABuildingInTheHandCanBeTakenByItsRoof) {
    CityGame game;
    game.Settle();
    game.TakeInHand(Game::Bakery);
    game.Wait(1);
    const Ref<WorldBuildingInstance> bakery = game.InHand();
    const SceneObject& model = *bakery->Object().Get<VisualBuildingInstance>()->Asset()->CenteredTransform();
    const Rect seen = *ScreenAreaOf(model);
    const Vector3 place = bakery->RawPosition();
    const Vector3 rig = game.GetWorld().FindFirst<CameraTarget>()->GetTransform().Position();
    game.Play(Format("[press: [{0}, {1}], move by: [150, -40], wait: 0.5, lift: ]", seen.Center().x,
                     seen.position.y + 0.85f * seen.size.y));
    EXPECT_GT(glm::distance(bakery->RawPosition(), place), 1);
    EXPECT_LT(glm::distance(game.GetWorld().FindFirst<CameraTarget>()->GetTransform().Position(), rig), 0.1f);
}

// One cottage goes through three drags: to a lot that refuses it, to a second lot of the player's,
// and to the edge of the screen. Each begins where the one before left the cottage.
TEST(Placement, AFingerCarriesABuildingFromLotToLot) {
    CityGame game;
    game.Settle();
    const std::uint64_t coins = game.Coins();
    Spy<GameActionMessage> actions;
    Spy<BuildingPlacementBuildingFailed> refusals;

    // An unowned lot refuses it, and cancelling puts it back.
    game.Play(R"(
        - wait: 1
        - { press: { building: AC_House_s1_Cottage }, hold: 0.7 }
        - { expect: building in hand, is: AC_House_s1_Cottage }
        - move to: { cell: [2, 2], lot: AC_Property_Brown_Terrain03 }
        - { expect: placement, is: PropertyIsLocked }
        - lift:
    )");
    // On a locked lot the attempt is answered by one refusal, and the cottage stays in the hand
    // until the exit. A move that is cancelled reports neither a Move nor a MoveTo.
    game.Tell(BuildingPlacementRotate{});
    game.Tell(BuildingPlacementPlaceAttempt{});
    EXPECT_EQ(refusals.Count(), 1);
    EXPECT_TRUE(game.InHand());
    game.Exit(ExitPlacementSource::Cancel);
    game.ExpectPlace(Game::Cottage, Game::Home, "1 1 0");
    EXPECT_EQ(CountOf(actions, "Move") + CountOf(actions, "MoveTo"), 0);

    game.Play(R"(
        - wait: 1.5
        - drag: { building: AC_House_s1_Cottage }
          hold: 0.7
          to: { cell: [2, 2], lot: AC_Property_Brown_Terrain02 }
          rest: 0.5
        - { expect: placement, is: Success }
    )");
    game.Tell(BuildingPlacementRotate{});
    game.Tell(BuildingPlacementRotate{});  // too soon
    // Two turns were asked for but one counts, so the cottage stands at 90 and not at 180. Its own
    // cell is then 2 3, though the finger went to 2 2.
    game.Tell(BuildingPlacementPlaceAttempt{});
    game.ExpectPlace(Game::Cottage, Game::Second, "2 3 90");
    game.Wait(1.5);
    // The grid knows the new place at once; the object is given 1.5 seconds to come to rest on it,
    // and then has to be within 0.05 of the cell.
    EXPECT_LT(glm::distance(game.Building(Game::Cottage)->GetTransform().Position(),
                            game.Plot(Game::Second).CellToWorld({2, 0, 3})),
              0.05f);
    EXPECT_EQ(game.Plot(Game::Home).TotalBuiltTiles(), 0);
    // A move to another lot is reported under both verbs, once each, and costs nothing.
    EXPECT_EQ(CountOf(actions, "Move"), 1);
    EXPECT_EQ(CountOf(actions, "MoveTo"), 1);
    EXPECT_EQ(game.Coins(), coins);

    // At the edge of the screen it takes the camera along, but only while the finger is down.
    Transform& rig = game.GetWorld().FindFirst<CameraTarget>()->GetTransform();
    // The rig is set on the lot's middle first, so the way measured at the end comes from this
    // drag alone.
    const Vector3 before = game.Plot(Game::Second).BoundsCenter();
    rig.SetPosition(before);
    game.Play(R"(
        - frames: 2
        - { drag: { building: AC_House_s1_Cottage }, hold: 0.7, to: [1260, 360], rest: 0.5 }
        - { expect: camera speed, is: 0, within: 1.5 }
    )");
    // Measured along the rig's own right, since the finger rests near the right edge at 1260. A
    // drift in depth wouldn't count.
    EXPECT_GT(glm::dot(rig.Position() - before, rig.GetRight()), 3);
}

// The rig begins over the cottage, so the spot looked at is taken and the bakery has to find one
// beside it. The lambda checks that the proposed spot is valid and on the expected lot.
TEST(Placement, ANewBuildingBeginsOnTheNearestSpotWhereItFits) {
    CityGame game;
    game.Settle();
    Transform& rig = game.GetWorld().FindFirst<CameraTarget>()->GetTransform();
    rig.SetPosition(game.Building(Game::Cottage)->FootprintCenterWorld());
    game.Step(3);
    const auto begin = [&](const char* card, const char* plot) {
        game.TakeInHand(card);
        game.Wait(1);
        EXPECT_EQ(game.InHand()->PlacementValidity(), PlacementTestResult::Success) << card;
        EXPECT_EQ(game.InHand()->PlacementWorldProperty()->GetUniqueId(), UniqueId(plot)) << card;
    };
    begin(Game::Bakery, Game::Home);
    game.Tell(BuildingPlacementPlaceAttempt{});

    // On to the next lot that is the player's, and the camera with it.
    game.Plot(Game::Home).Entity()->Require<CardModule>().SetPurchasedStatus(false);
    // The lot's state is brought up to date after its card has changed; the bungalow is taken in
    // the hand only then, so that the home lot no longer counts as the player's.
    game.Plot(Game::Home).LayerBelow()->UpdatePropertyState();
    begin(Game::Bungalow, Game::Second);
    game.Wait(1);
    EXPECT_LT(glm::distance(rig.Position(), game.InHand()->FootprintCenterWorld()), 12);
}

TEST(Placement, ANewBuildingNeverBeginsBehindAnother) {
    CityGame game;
    game.Settle();
    game.Build(Game::Bakery, Game::Home, {3, 1});
    // A ray goes from half a unit above the ground to the camera and ends there, so what stands
    // behind the camera doesn't count. It meets buildings only, through the layer mask.
    const auto isHidden = [&](const Vector3& ground) {
        const Vector3 place = ground + Up * 0.5f;
        const Vector3 way = Camera::Main()->GetTransform().Position() - place;
        return static_cast<bool>(game.GetApplication().Get<Space>().Raycast(
            {place, glm::normalize(way)}, glm::length(way), LayerUtils::MASK_BUILDING));
    };
    Transform& rig = game.GetWorld().FindFirst<CameraTarget>()->GetTransform();
    int hiddenCells = 0;
    for (const WorldCellData& cell : game.Plot(Game::Home).Cells()) {
        // A flowerbed is tried from each empty cell, with the rig right over it. Cells that are
        // taken are left out, as nothing could begin there anyway.
        if (cell.cellState != CellState::Empty) continue;
        const Vector3 place = game.Plot(Game::Home).CellToWorld(cell.cellPosition);
        rig.SetPosition(place);
        game.Step(3);
        // Counted before the flowerbed is in the hand, for the cell the camera was set on. The
        // check below is for the spot that was chosen instead.
        hiddenCells += isHidden(place);
        game.TakeInHand("AC_Decoration_s1_Flowerbed");
        game.Wait(0.5);  // until the camera has come
        EXPECT_FALSE(isHidden(game.InHand()->FootprintCenterWorld()))
            << cell.cellPosition.x << " " << cell.cellPosition.z;
        game.Exit(ExitPlacementSource::Cancel);
    }
    // More than five cells have to be hidden, or the city would be too open for the checks above
    // to prove much.
    EXPECT_GT(hiddenCells, 5) << "where it would have begun";
}

TEST(Placement, ANewBuildingHidesNoNeighbourWhereItHasTheChoice) {
    CityGame game;
    game.Settle();
    const auto hidesCottage = [&] {
        const Vector3 place = game.Building(Game::Cottage)->FootprintCenterWorld() + Up * 0.5f;
        const Vector3 way = Camera::Main()->GetTransform().Position() - place;
        // All hits are gathered, up to 16, because the first one on the way may belong to
        // something else. Entries past the returned count aren't filled, so the search ends there.
        // A hit counts when the building above its collider is the one in the hand.
        std::array<RaycastHit, 16> hits;
        const int count = game.GetApplication().Get<Space>().RaycastAll({place, glm::normalize(way)}, hits,
                                                                        glm::length(way), EveryLayer);
        return std::any_of(hits.begin(), hits.begin() + count, [&](const RaycastHit& hit) {
            return hit.collider->Object().GetAbove<WorldBuildingInstance>() == game.InHand();
        });
    };
    Transform& rig = game.GetWorld().FindFirst<CameraTarget>()->GetTransform();
    // The cottage is set on three different spots in turn, and the exit at the end of each round
    // clears the bungalow away before the next.
    for (const Vector2Int cottage : {Vector2Int{0, 2}, {3, 2}, {4, 2}}) {
        game.Build(Game::Cottage, Game::Home, cottage);
        rig.SetPosition(game.Plot(Game::Home).BoundsCenter());
        game.Wait(0.5);
        game.TakeInHand(Game::Bungalow);
        game.Wait(0.5);  // until the camera has come
        EXPECT_FALSE(hidesCottage()) << cottage.x << " " << cottage.y;
        game.Exit(ExitPlacementSource::Cancel);
    }
}

TEST(Placement, ACardIsPaidForOnceAndOnlyWhenItsBuildingStands) {
    CityGame game;
    game.Settle();
    const CardModule& bakery = game.Card(Game::Bakery)->Require<CardModule>();
    const std::uint64_t price = bakery.ResourcePurchaseRequirements()[CurrencyType::SoftCurrency];
    ASSERT_GT(price, 0);

    // One coin short: the bakery neither stands nor counts as paid for.
    game.SetCoins(price - 1);
    game.Build(Game::Bakery, Game::Home, {3, 1});
    game.Step(5);
    EXPECT_FALSE(game.Building(Game::Bakery));
    EXPECT_FALSE(bakery.WasPaidFor());

    game.SetCoins(3 * price);
    // With money for three, the bakery is offered to a lot that isn't the player's, then held over
    // home, then given up for the cottage. Nothing of that may cost a coin.
    game.TakeInHand(Game::Bakery);
    game.HoldOver(Game::Third, {1, 1});
    game.Tell(BuildingPlacementPlaceAttempt{});
    game.HoldOver(Game::Home, {1, 1});
    game.Tell(BuildingPlacementSwitchBuildings{.buildingInstance = game.Building(Game::Cottage)});
    EXPECT_EQ(game.InHand()->GetUniqueId(), UniqueId(Game::Cottage));
    game.Exit(ExitPlacementSource::Cancel);
    EXPECT_FALSE(game.Building(Game::Bakery));
    EXPECT_EQ(game.Coins(), 3 * price);

    // The first round pays the price, which leaves two of the three. Putting the bakery away gives
    // nothing back, and the second round builds it again without a charge, so the sum is the same
    // both times.
    for (int round = 0; round < 2; ++round) {
        game.Build(Game::Bakery, Game::Home, {3, 1});
        game.TakeInHand(Game::Bakery);
        game.Exit(ExitPlacementSource::Remove);
        EXPECT_EQ(game.Coins(), 2 * price);
    }
    // The four tiles are the cottage's; the bakery has left none behind.
    EXPECT_EQ(game.Plot(Game::Home).TotalBuiltTiles(), 4);
}

TEST(Placement, ABuildingCountsAsRemovedOnceItHasGoneAndNotWhenItIsMoved) {
    using enum ExitPlacementSource;
    CityGame game;
    // Leaves the cottage in the hand over the second lot, not yet put down, so that each case can
    // end the move in its own way.
    const auto lift = [&] {
        game.TakeInHand(Game::Cottage);
        game.HoldOver(Game::Second, {1, 1});
    };
    // With no coins the bakery is held on a free spot, so the price is what the attempt fails on
    // and not the place.
    const auto buyForTooMuch = [&] {
        game.SetCoins(0);
        game.TakeInHand(Game::Bakery);
        game.HoldOver(Game::Home, {3, 1});
        game.Broadcast(BuildingPlacementPlaceAttempt{});
    };
    // Each row names a way for a building to leave the hand, does it, and says how many Remove
    // reports must follow. Both rows with 1 for an unpaid bakery expect a single report, even if
    // it is taken up again at once.
    const struct {
        const char* way;
        std::function<void()> act;
        int removed;
    } cases[] = {
        {"a cancelled move", [&] { lift(), game.Exit(Cancel); }, 0},
        {"a move to another lot", [&] { lift(), game.Tell(BuildingPlacementPlaceAttempt{}); }, 0},
        {"the next one is taken in hand", [&] { lift(), game.TakeInHand(Game::Bungalow), game.Exit(Cancel); },
         0},
        {"a new one that is put away", [&] { game.TakeInHand(Game::Bungalow), game.Exit(Remove); }, 0},
        {"one that stood", [&] { lift(), game.Exit(Remove); }, 1},
        {"one that can't be paid", [&] { buyForTooMuch(); }, 1},
        {"one that can't be paid, in the hand again",
         [&] {
             buyForTooMuch();
             game.TakeInHand(Game::Bakery);
         },
         1},
        {"a journey in the middle of a move", [&] { lift(), game.Travel("London"), game.Travel("AC"); }, 0},
    };
    for (const auto& [way, act, removed] : cases) {
        SCOPED_TRACE(way);
        // The rows share one game, so it is settled anew for each. The spy comes after the wait,
        // or what settling reports would be counted with the row.
        game.Settle();
        game.Wait(0.5);
        const Spy<GameActionMessage> actions;
        act();
        game.Wait(0.5);
        EXPECT_EQ(CountOf(actions, "Remove"), removed);
        EXPECT_FALSE(game.InHand());
    }
}

TEST(Placement, AKillWhileItIsPutDownNeitherGivesItAwayNorChargesTwice) {
    // Each count of frames gets a fresh game, so the kill falls at another moment of the putting
    // down, from three frames after the attempt up to thirty.
    for (const int frames : {3, 4, 5, 6, 30}) {
        SCOPED_TRACE(frames);
        CityGame game;
        game.Settle();
        game.Card(Game::Bakery)->Require<CardModule>().IncreaseCardAmount(1);
        game.TakeInHand(Game::Bakery);
        game.HoldOver(Game::Home, {3, 1});
        // Saved while the bakery is still in the hand, so a restart has a known state from before
        // the purchase. The coins are read after this, as the sum to compare with.
        game.Tell(MandatorySaveMessage{});
        game.Wait(1);
        const std::uint64_t coins = game.Coins();
        game.Broadcast(BuildingPlacementPlaceAttempt{});
        game.Step(frames);
        game.KillAndRestart();

        // It must be all or nothing: coins gone, card paid and bakery standing, or none of the
        // three. With coins gone and no bakery the first check or the second fails, whichever way
        // the card reads.
        const bool isPaid = game.Card(Game::Bakery)->Require<CardModule>().WasPaidFor();
        EXPECT_EQ(game.Coins() < coins, isPaid);
        EXPECT_EQ(static_cast<bool>(game.Building(Game::Bakery)), isPaid);
    }
}

// There is no Settle here, so the home lot isn't bought yet and the cottage stands at 0 3 0
// instead of 1 1 0. An exit with Remove then puts it back like a cancel.
TEST(Placement, WhatComesWithALotCannotBePutAwayBeforeTheLotIsBought) {
    CityGame game;
    game.TakeInHand(Game::Cottage);
    game.Exit(ExitPlacementSource::Remove);
    game.ExpectPlace(Game::Cottage, Game::Home, "0 3 0");

    // The lot's card doesn't hide the cottage, which would take the touch.
    game.Wait(2);
    const auto lot =
        game.Ask(RetrieveVisualPropertyRequest{.propertyId = UniqueId(Game::Home)}).propertyResponse;
    // The script taps in screen points, so the name on the lot's card is projected first. The wait
    // before it leaves the view time to come to rest, as the point holds for this view only.
    const Vector3 name =
        Camera::Main()->WorldToScreen(lot->Object().Find("Card/Sign/Face/Name")->GetTransform().Position());
    game.Play(Format("- tap: [{0}, {1}]\n- finish ceremonies:", name.x, name.y));
    EXPECT_EQ(game.Card(Game::Cottage)->Require<CardModule>().CopiesCount(), 1);
}

TEST(Placement, FollowsAFingerFromTheMenuSwitchesByTapAndKeepsToARestriction) {
    CityGame game;
    game.Settle();
    PullFromMenu(game, Game::Bakery, {3, 1});
    Input& input = game.GetApplication().Get<Input>();
    input.Press(1, {200, 500});  // the hand that holds the device
    game.Wait(0.2);
    // The finger that carries is lifted while the other is still down, and the other one later.
    // Neither may shift the bakery from 3 1.
    input.Lift(0);
    game.Wait(0.2);
    input.Lift(1);
    game.Step(5);
    game.Tell(BuildingPlacementPlaceAttempt{});
    game.ExpectPlace(Game::Bakery, Game::Home, "3 1 0");

    game.Play(R"(
        - wait: 1
        - { tap: { building: AC_Business_s1_Bakery }, hold: 0.7 }
        - tap: { building: AC_House_s1_Cottage }
        - { expect: building in hand, is: AC_House_s1_Cottage }
    )");
    // A tap on the cottage changes what is in the hand, and the bakery stays where it stood.
    EXPECT_TRUE(game.Building(Game::Bakery));

    // From here a pull of 350 pixels to the left has to end in column 0 with a valid place, rather
    // than beyond the lot.
    game.Tell(RestrictBuildingMovement{});
    game.Play("- wait: 0.5\n- { drag: { building: AC_House_s1_Cottage }, by: [-350, 0], rest: 0.3 }");
    EXPECT_EQ(game.InHand()->PlacementValidity(), PlacementTestResult::Success);
    EXPECT_EQ(game.InHand()->CellPos().x, 0);
}

TEST(Placement, TheCityRestsWhileTheBuildingThatIsLetGoCanBeSeen) {
    CityGame game;
    game.Settle();
    Transform& rig = game.GetWorld().FindFirst<CameraTarget>()->GetTransform();
    const auto seen = [&] {
        return Vector2(Camera::Main()->WorldToScreen(game.InHand()->FootprintCenterWorld()));
    };
    // Plays a gesture, lets two seconds pass and gives the distance between the rig's first and
    // last place. A way out and back again would read as 0, and a flight longer than that would be
    // cut short.
    const auto wayOfCamera = [&](const char* gesture) {
        const Vector3 before = rig.Position();
        game.Play(gesture);
        game.Wait(2);
        return glm::distance(rig.Position(), before);
    };
    // Out of the build menu, which lowers the city as it goes.
    game.Play(R"(
        - give: { AC_House_s1_Bungalow: 1 }
        - wait: 1
        - tap: { id: BuildingSelectionButton }
        - wait for: Card AC_House_s1_Bungalow
        - wait: 1
        - press: Card AC_House_s1_Bungalow
        - move by: [0, 420]
        - { move to: { cell: [3, 1], lot: AC_Property_Brown_Terrain01 }, rest: 0.6 }
    )");
    // Exactly 0 is expected: the finger has rested for 0.6 seconds in full view, so letting go is
    // no reason for the camera to move.
    EXPECT_EQ(wayOfCamera("- lift:"), 0);

    // The rectangle of the model on the screen, measured anew at each call because both the
    // building and the camera move between the checks.
    const auto area = [&] {
        const SceneObject& model =
            *game.InHand()->Object().Get<VisualBuildingInstance>()->Asset()->CenteredTransform();
        return *ScreenAreaOf(model);
    };
    EXPECT_EQ(wayOfCamera("- { drag: { building: AC_House_s1_Bungalow }, to: [400, 330] }"), 0);
    EXPECT_EQ(wayOfCamera("- { drag: { building: AC_House_s1_Bungalow }, to: [840, 430] }"), 0);

    // To where the buttons come, and to a corner.
    constexpr float Tray = 180, Roughly = 30;  // it hovers above that
    // Dropped at a height of 90, the house lies under the tray's 180. The camera has to move,
    // until the lower edge of the house is between 150 and 210.
    EXPECT_GT(wayOfCamera("- { drag: { building: AC_House_s1_Bungalow }, to: [640, 90] }"), 0);
    EXPECT_NEAR(area().Min().y, Tray, Roughly);
    game.Play("- { drag: { building: AC_House_s1_Bungalow }, to: [60, 60] }\n- wait: 2");
    // Dropped at 60, 60, the house may stick out by less than 30 to the left and below.
    EXPECT_GT(area().Min().x, -Roughly);
    EXPECT_GT(area().Min().y, -Roughly);

    // Behind what a lesson says.
    game.Tell(CoverCityView{.share = 0.4f});
    // A share of 0.4 covers the upper part, so 720 * 0.6 = 432 is left. The upper edge of the
    // house has to come to between 402 and 462. The empty message afterwards takes the cover away
    // for the steps that follow.
    game.Play("- wait: 2\n- { drag: { building: AC_House_s1_Bungalow }, to: [300, 640] }\n- wait: 2");
    EXPECT_NEAR(area().Max().y, 720 * 0.6f, Roughly);
    game.Tell(CoverCityView{});

    // Again while the camera still comes.
    game.Play("- { drag: { building: AC_House_s1_Bungalow }, to: [640, 90] }");
    game.Wait(0.1);
    // Read 0.1 seconds after the drop, while the house still moves on the screen. The next drag
    // starts from this point, ten pixels higher, and takes 0.15 seconds, so the second drop meets
    // a flight that is under way. The house must still end above the tray.
    const Vector2 flying = seen();
    game.Play(
        Format("- {{ drag: [{0}, {1}], to: [640, 90], seconds: 0.15 }}\n- wait: 2", flying.x, flying.y + 10));
    EXPECT_NEAR(area().Min().y, Tray, Roughly);

    // To where the camera can't follow.
    const Vector3 corner(-48, 0, -38);
    rig.SetPosition(corner);
    game.Step();
    // Rig and house are put on the same corner, so the house is near the middle of the screen,
    // where the next drag grips it at 640, 365. The camera has no way left there, yet the house
    // has to end above the tray as before.
    game.InHand()->MoveBuildingToPosition(corner);
    game.Wait(1);
    game.Play("- { drag: [640, 365], to: [640, 60] }\n- wait: 2");
    EXPECT_NEAR(area().Min().y, Tray, Roughly);

    // Into the hand by a button, from below the tray that comes.
    game.Exit(ExitPlacementSource::Cancel);
    // Moved 8 units off the lot's middle, so that the cottage is low on the screen when it is
    // taken by message. No finger is involved, and the camera has to bring it up on its own.
    rig.SetPosition(game.Plot(Game::Home).BoundsCenter() + Vector3(0, 0, 8));
    game.Step(3);
    game.Tell(BuildingPlacementEnter{.buildingEntity = game.Card(Game::Cottage),
                                     .buildingSceneObject = &game.Building(Game::Cottage)->Object()});
    game.Wait(2);
    constexpr float Buttons = 120;  // beside the name, which stands above them
    EXPECT_GT(area().Min().y, Buttons);
}

TEST(Placement, ADropFromTheMenuShowsTheNumbersOverItsLot) {
    CityGame game;
    game.Settle();
    // Puts cell 3 1 high on the right of the screen, which leaves the space over the cottage cut
    // off at the top.
    ShowAt(game, game.Plot(Game::Home).CellToWorld({3, 0, 1}), {950, 550});
    // The height on the screen of a point three units over the cottage's middle, which stands for
    // the number there.
    const auto heightOfNumber = [&] {
        return Camera::Main()
            ->WorldToScreen(game.Building(Game::Cottage)->FootprintCenterWorld() + Up * 3.0f)
            .y;
    };
    constexpr float Wallet = 720 - 76;
    PullFromMenu(game, Game::Bakery, {3, 1});
    // Checked before the drop too: the number has to be above 644 first, or coming below it
    // afterwards would prove nothing.
    EXPECT_GT(heightOfNumber(), Wallet);
    game.GetApplication().Get<Input>().Lift(0);
    game.Wait(2);
    EXPECT_LT(heightOfNumber(), Wallet);
}

TEST(Placement, ADropWhereTheMenuWasMovesTheCityNoFurtherThanItMust) {
    CityGame game;
    game.Settle();
    // The city is lifted as by an open menu and given 1.5 seconds to get there. ShowAt then works
    // with the lifted picture and puts the cell at a height of 60.
    game.Send(LiftCameraView{.share = 0.2f});
    game.Wait(1.5);
    ShowAt(game, game.Plot(Game::Home).CellToWorld({3, 0, 1}), {640, 60});
    PullFromMenu(game, Game::Bungalow, {3, 1});
    // The lift is taken back just three frames before the finger goes, so the drop falls into the
    // change. The camera has to reckon with the picture as it will be, not as it is at that
    // moment.
    game.Send(LiftCameraView{});
    game.Step(3);
    game.GetApplication().Get<Input>().Lift(0);
    game.Wait(2);
    constexpr float Tray = 160, Roughly = 20;
    const SceneObject& model =
        *game.InHand()->Object().Get<VisualBuildingInstance>()->Asset()->CenteredTransform();
    // Between 140 and 180: lower would be under the tray, higher would mean that the city moved
    // further than needed.
    EXPECT_NEAR(ScreenAreaOf(model)->Min().y, Tray, Roughly);
}

TEST(Placement, TwoFingersTurnTheCityUnderABuilding) {
    CityGame game;
    game.Settle();
    game.TakeInHand(Game::Bungalow);
    game.HoldOver(Game::Home, {3, 1});
    // Both fingers are on the city here, so the turn and the zoom belong to the camera, and the
    // bungalow keeps cell and rotation.
    game.Play("[twist: 40, pinch: 1.3, wait: 0.5]");
    game.ExpectPlace(Game::Bungalow, Game::Home, "3 1 0");
}

TEST(Placement, WhatTheFingersOrTheWheelPointAtStaysThereInAZoom) {
    CityGame game;
    game.Settle();
    const Vector2 point(900, 480);
    // The ground under the point is found once, before the first zoom, so small errors of the
    // three zooms would add up.
    const Vector3 place = CameraUtilities::ScreenToGround(point);
    const auto roll = [&](float notches) {
        game.GetApplication().Get<Display>().input(
            WindowEvent{.kind = WindowEvent::Kind::Wheel, .position = point, .wheel = {0, notches}});
        game.Wait(1);
    };
    const Ref<CameraTarget> rig = game.GetWorld().FindFirst<CameraTarget>();
    // Three zooms follow one another, each from where the last one ended: in by the wheel or out,
    // then by two fingers at the same point.
    for (const auto& zoom : std::initializer_list<std::function<void()>>{
             [&] { roll(3); }, [&] { roll(-5); }, [&] { game.Play("- { pinch: 1.4, at: [900, 480] }"); }}) {
        const float before = rig->Zoom();
        zoom();
        // The zoom has to change by more than 3, or a wheel that does nothing would pass. The
        // ground may then be at most 5 pixels from the point.
        EXPECT_GT(std::abs(rig->Zoom() - before), 3);
        EXPECT_LT(glm::distance(Vector2(Camera::Main()->WorldToScreen(place)), point), 5);
    }
}

TEST(Placement, ANewBuildingBeginsWhereItServesOrIsServed) {
    CityGame game({.tableEdits = {CityGame::BakeryFillsHomes}});
    game.Settle();  // a hungry cottage at home
    // The camera is set over one lot and the building expected on another, so nearness alone can't
    // give the right answer.
    const auto expectBegin = [&](const char* card, const char* near, const char* plot) {
        game.GetWorld().FindFirst<CameraTarget>()->GetTransform().SetPosition(game.Plot(near).BoundsCenter());
        game.Step(3);
        game.TakeInHand(card);
        EXPECT_EQ(game.InHand()->PlacementWorldProperty()->GetUniqueId(), UniqueId(plot)) << card;
    };
    // The bakery begins at home, where the hungry cottage is, though the camera looks at the
    // second lot. It is then built on the second, which draws the bungalow there in turn.
    expectBegin(Game::Bakery, Game::Second, Game::Home);
    game.HoldOver(Game::Second, {1, 1});
    game.Tell(BuildingPlacementPlaceAttempt{});
    expectBegin(Game::Bungalow, Game::Home, Game::Second);
    game.Wait(1);
    game.Tell(BuildingPlacementPlaceAttempt{});

    // The bungalow is full, and the cottage still hungry.
    game.Play("- unlock: AC_Business_s1_Icecream");
    expectBegin("AC_Business_s1_Icecream", Game::Second, Game::Home);
    game.Exit(ExitPlacementSource::Cancel);
    expectBegin("AC_Decoration_s1_Flowerbed", Game::Home, Game::Second);  // where the shop is
}

TEST(Placement, ANewBuildingBeginsWhereItBringsMost) {
    CityGame game;
    game.Settle();
    // Two homes on the second lot stand against the cottage at home, and the camera is over home.
    // The bakery has to prefer the greater number to the nearer lot.
    game.Build(Game::Bungalow, Game::Second, {1, 1});
    game.Build("AC_House_s1_Rowhouse", Game::Second, {4, 1});
    game.GetWorld().FindFirst<CameraTarget>()->GetTransform().SetPosition(
        game.Plot(Game::Home).BoundsCenter());
    game.Step(3);
    game.TakeInHand(Game::Bakery);
    EXPECT_EQ(game.InHand()->PlacementWorldProperty()->GetUniqueId(), UniqueId(Game::Second))
        << "two homes are hungry there, and one here";
}

TEST(Placement, ABuildingStaysOnItsLotWhenItIsTurned) {
    CityGame game;
    game.Settle();
    game.Send(GiftCardsToInventory{.cards = {UniqueId("AC_House_s2_Townhouse")}});
    game.Step(5);
    // Turns four times, back to where it began, and checks after each quarter. The wait of 0.7
    // seconds is needed because a turn asked for too soon after another is dropped.
    const auto turn = [&](const char* card) {
        for (int quarter = 1; quarter <= 4; ++quarter) {
            game.Tell(BuildingPlacementRotate{});
            game.Wait(0.7);
            EXPECT_EQ(game.InHand()->PlacementValidity(), PlacementTestResult::Success)
                << card << " after " << quarter << " quarters";
            EXPECT_EQ(game.InHand()->PlacementWorldProperty()->GetUniqueId(), UniqueId(Game::Home));
        }
    };
    game.GetWorld().FindFirst<CameraTarget>()->GetTransform().SetPosition(
        game.Plot(Game::Home).BoundsCenter());
    game.Step(3);
    game.TakeInHand("AC_House_s2_Townhouse");  // three cells by two
    game.Wait(1);
    turn("where it was proposed");
    // A quarter turn makes three cells by two into two by three, so in a corner the same cell may
    // no longer do and the house has to shift to stay on the lot. The place must be valid before
    // the turning begins, or a failure would say nothing about it.
    for (const Vector2Int corner : {Vector2Int{3, 0}, {3, 3}}) {
        game.HoldOver(Game::Home, corner);
        ASSERT_EQ(game.InHand()->PlacementValidity(), PlacementTestResult::Success);
        turn("in a corner");
    }
}

TEST(Placement, ABuildingForACertainLotBeginsThereEvenWithoutRoom) {
    CityGame game;
    game.Settle();
    // Asks for a building on a given lot. It must begin on that lot in both cases; the result only
    // says whether it fits.
    const auto fitsOn = [&](const char* plot, const char* card) {
        game.Tell(BuildingPlacementEnter{.buildingEntity = game.Card(card), .lot = &game.Plot(plot)});
        game.Wait(0.5);
        EXPECT_EQ(game.InHand()->PlacementWorldProperty()->GetUniqueId(), UniqueId(plot)) << card;
        return game.InHand()->PlacementValidity() == PlacementTestResult::Success;
    };
    EXPECT_TRUE(fitsOn(Game::Second, Game::Bungalow));
    game.Exit(ExitPlacementSource::Cancel);
    EXPECT_FALSE(fitsOn(Game::Home, "AC_House_s5_Skytower")) << "the cottage is in the way";
    game.Play("- wait for: { text: No room }");
}

TEST(Placement, NewBuildingsLeaveRoomForTheNext) {
    CityGame game;
    game.Settle();
    game.TakeInHand(Game::Cottage);
    game.Exit(ExitPlacementSource::Remove);
    // With the cottage put away and the second lot taken back, the six buildings that follow have
    // the home lot to themselves, and nowhere else to go.
    game.Plot(Game::Second).Entity()->Require<CardModule>().SetPurchasedStatus(false);
    game.Plot(Game::Second).LayerBelow()->UpdatePropertyState();
    game.GetWorld().FindFirst<CameraTarget>()->GetTransform().SetPosition(
        game.Plot(Game::Home).BoundsCenter());
    game.Step(3);
    // Each one is put down just where it was proposed. If an early one were proposed in the middle
    // of the free space, a later one would find none.
    for (const char* card : {Game::Cottage, Game::Bakery, Game::Bungalow, "AC_House_s1_Rowhouse",
                             "AC_House_s1_Beachhut", "AC_Business_s1_Icecream"}) {
        game.Play("[finish ceremonies: ]");
        game.TakeInHand(card);
        game.Wait(1);
        game.Tell(BuildingPlacementPlaceAttempt{});
        EXPECT_TRUE(game.Building(card)) << card;
    }

    // Where that was the last, the player hears what to do.
    game.Play("[finish ceremonies: ]");
    // All lots but home are taken from the player, so the guesthouse has no other lot to turn to.
    for (const auto& [id, plot] : game.City().GetPropertiesDictionary()) {
        if (id == UniqueId(Game::Home)) continue;
        plot->Entity()->Require<CardModule>().SetPurchasedStatus(false);
        plot->LayerBelow()->UpdatePropertyState();
    }
    game.TakeInHand("AC_Hotel_s2_Guesthouse");
    game.Play("- wait for: { text: Your lots are full }");
}

TEST(Placement, TheFirstLotHasRoomForWhatTheFirstMissionsGive) {
    struct Case {
        const char *city, *lot;
        std::vector<const char*> cards;
    };
    const Case cases[] = {
        {"AC",
         Game::Home,
         {Game::Bungalow, Game::Bakery, "AC_Decoration_s1_Flowerbed", "AC_House_s1_Rowhouse",
          "AC_Business_s2_Arcade"}},
        {"London",
         "London_Property_Blue_Terrain01",
         {"London_Business_s1_Teahouse", "London_House_s1_Mews", "London_Decoration_s1_Lamppost",
          "London_Hotel_s1_Lodge", "London_Business_s2_Pub"}},
        {"Paris",
         "Paris_Property_Green_Terrain01",
         {"Paris_Business_s1_Bistro", "Paris_House_s1_Atelier", "Paris_Decoration_s1_Kiosk",
          "Paris_Hotel_s1_Pension", "Paris_House_s2_Maisonette"}},
    };
    CityGame game;  // its first homes stand where new cities have them
    // Enough coins that no attempt fails on the price; what remains to fail on is room.
    game.SetCoins(1'000'000);
    for (const auto& [city, lot, cards] : cases) {
        // The game begins in AC, so only the others need a journey. Wrapping the name in a string
        // compares the text instead of two pointers.
        if (city != std::string("AC")) game.Travel(city);
        game.Own(lot);
        for (const char* card : cards) {
            SCOPED_TRACE(card);
            game.Play("[finish ceremonies: ]");
            game.GetWorld().FindFirst<CameraTarget>()->GetTransform().SetPosition(
                game.Plot(lot).BoundsCenter());
            game.Step(3);
            game.TakeInHand(card);
            game.Wait(1);
            EXPECT_EQ(game.InHand()->PlacementWorldProperty()->GetUniqueId(), UniqueId(lot));
            // The front of a building is along its negative forward. Against the camera's forward
            // the product is below 0 when the two face each other: a view along +z and a front
            // toward -z give -1.
            const Vector3 front = game.InHand()->PlacementHandle().Rotation() * -Forward;
            EXPECT_LT(glm::dot(front, Camera::Main()->GetTransform().GetForward()), 0) << "it shows its back";
            game.Tell(BuildingPlacementPlaceAttempt{});
            // An assertion, because the cards after this one are placed around it and their
            // results would mean little without it.
            ASSERT_TRUE(game.Building(card));
        }
    }
}

TEST(Placement, ABuildingThatIsLetGoBesideAFreePlaceSlidesThere) {
    CityGame game;
    game.Settle();
    game.TakeInHand(Game::Bungalow);
    struct Case {
        Vector2Int droppedOn;
        const char* restsOn;
    };
    // The finger grips at 3 1, so the bungalow goes as many cells as the finger: to 2 1 is one to
    // the left. That spot and -1 3, outside the lot, have a free place one cell away. The third is
    // the cottage's own cell, and there the bungalow stays where it was let go.
    for (const auto& [droppedOn, restsOn] :
         {Case{{2, 1}, "3 1 0"}, Case{{-1, 3}, "0 3 0"}, Case{{1, 1}, "1 1 0"}}) {
        game.HoldOver(Game::Home, {3, 1});
        const auto screen = [&](const Vector2Int& cell) {
            return Vector2(Camera::Main()->WorldToScreen(
                game.Plot(Game::Home).CellToWorld({cell.x, 0, cell.y}) + Up * 0.3f));
        };
        Input& input = game.GetApplication().Get<Input>();
        input.Press(0, screen({3, 1}));
        game.Wait(0.3);
        input.Move(0, screen(droppedOn));
        game.Wait(0.8);
        // The place has to be wrong while the finger is down, so that whatever puts it right
        // happens on letting go.
        EXPECT_NE(game.InHand()->PlacementValidity(), PlacementTestResult::Success);
        input.Lift(0);
        game.Wait(1);
        game.ExpectPlace(Game::Bungalow, Game::Home, restsOn);
    }
}

TEST(Placement, ABuildingForWhichALotHasNoRoomSaysSoAndStaysThere) {
    CityGame game;
    game.Settle();
    constexpr const char* Tower = "AC_House_s5_Skytower";
    // Looks at one tile of the lot, the first renderer of its first cell, and takes its squares as
    // shown when the placement colour isn't fully transparent. A lot that isn't found counts as
    // showing none.
    const auto showsSquares = [&](const char* plot) {
        for (const auto& lot : game.GetWorld().FindAll<VisualProperty>()) {
            if (lot->GetUniqueId() != UniqueId(plot)) continue;
            const auto& tile = lot->GetVisualGrid()->Cells().front()->Renderers().front();
            return tile->values.GetColor(ConstsShader::SHADER_PLACEMENT_COLOR).a > 0;
        }
        return false;
    };
    PullFromMenu(game, Tower, {1, 1});
    EXPECT_FALSE(showsSquares(Game::Home)) << "the cottage is in the way";
    EXPECT_TRUE(showsSquares(Game::Second));
    game.GetApplication().Get<Input>().Lift(0);
    // Five seconds after the hint the tower is still on the invalid place, so it hasn't slid to
    // the second lot, which has room.
    game.Play("[wait for: { text: Close everything }, wait: 5, { expect: placement, is: FootprintInvalid }]");
    EXPECT_EQ(game.InHand()->PlacementWorldProperty()->GetUniqueId(), UniqueId(Game::Home));

    // So it does when it is carried back there.
    game.HoldOver(Game::Second, {1, 1});
    game.Play(Format(R"(
        - {{ drag: {{ building: {0} }}, to: {{ cell: [1, 1], lot: {1} }}, rest: 0.6 }}
        - wait for: {{ text: Close everything }}
        - {{ expect: placement, is: FootprintInvalid }}
    )",
                     Tower, Game::Home));
    game.Exit(ExitPlacementSource::Cancel);
    // With the hand empty again the home lot shows its squares, so hiding them was for this tower
    // alone.
    EXPECT_TRUE(showsSquares(Game::Home));
}

TEST(Placement, ABuildingStaysWithTheFingerThatHoldsIt) {
    CityGame game;
    game.Settle();
    game.TakeInHand(Game::Cottage);
    game.Wait(1);

    // Gripped far from its middle, and while it still turns.
    game.Tell(BuildingPlacementRotate{});
    Input& input = game.GetApplication().Get<Input>();
    // The press follows the turn with no wait between, at the building's own position rather than
    // the middle of its footprint. After 0.8 seconds the turn is done, and the cell must be 1 2
    // and not one the grip has pulled it to.
    input.Press(0, Vector2(Camera::Main()->WorldToScreen(game.InHand()->Position() + Up * 0.3f)));
    game.Wait(0.8);
    game.ExpectPlace(Game::Cottage, Game::Home, "1 2 90");

    // A second finger that comes and goes may neither turn the cottage nor shift it, as the first
    // still holds it.
    input.Press(1, {300, 500});
    game.Wait(0.4);
    game.ExpectPlace(Game::Cottage, Game::Home, "1 2 90");
    input.Lift(1);
    game.Wait(0.4);
    game.ExpectPlace(Game::Cottage, Game::Home, "1 2 90");
    input.Lift(0);
}

TEST(Placement, ATapOnAnOwnLotCallsTheBuildingInTheHand) {
    CityGame game;
    game.Settle();
    game.TakeInHand(Game::Bakery);
    game.Wait(1);
    // Taps the middle of a cell and gives how far from it the building's middle is a second later.
    // The cell is projected at each call, since the camera may have moved after the last tap.
    const auto tap = [&](const char* plot, const Vector2Int& cell) {
        const Vector3 place = game.Plot(plot).CellToWorld({cell.x, 0, cell.y});
        const Vector3 point = Camera::Main()->WorldToScreen(place);
        game.Play(Format("[ tap: [{0}, {1}], wait: 1 ]", point.x, point.y));
        return glm::distance(game.InHand()->FootprintCenterWorld(), place);
    };
    // Near is enough: at the edge of the lot the building can't be centred on the tapped cell and
    // still fit, so up to 1.5 is allowed and the place is checked for validity.
    EXPECT_LT(tap(Game::Home, {5, 3}), 1.5f);
    EXPECT_LT(tap(Game::Home, {5, 0}), 1.5f);
    EXPECT_EQ(game.InHand()->PlacementValidity(), PlacementTestResult::Success);
    EXPECT_GT(tap(Game::Third, {2, 2}), 3) << "not the player's";
}

// Its screen was pushed aside, so nobody has said what becomes of it.
TEST(Placement, ABuildingLeftInTheHandGoesBackWhenTheNextIsTaken) {
    CityGame game;
    game.Settle();
    const Vector3Int home = game.Building(Game::Cottage)->CellPos();
    // The cottage is taken and left without an exit, and the next building is asked for straight
    // away.
    game.Tell(BuildingPlacementEnter{.buildingEntity = game.Card(Game::Cottage)});
    game.Wait(0.5);
    bool isTaken = false;
    BuildingPlacementEnter next{.buildingEntity = game.Card(Game::Bungalow)};
    // Set before the message is moved away. The flag outlives the waits below, so the callback may
    // come in a later frame.
    next.onProcessFinishedCallback = [&] { isTaken = true; };
    game.Tell(std::move(next));
    game.Wait(0.5);
    EXPECT_TRUE(isTaken) << "the build menu blocks all touches until then";
    EXPECT_EQ(game.InHand()->Entity(), game.Card(Game::Bungalow));
    EXPECT_EQ(game.Building(Game::Cottage)->CellPos(), home);
}

TEST(Placement, ACeremonyWaitsUntilTheHandIsEmpty) {
    CityGame game;
    game.Settle();
    game.TakeInHand(Game::Cottage);
    const auto celebrate = [&] {
        game.Send(PropertyPurchaseCeremonyTriggerMessage{.property = game.Plot(Game::Second).Entity()});
    };
    // The ceremony is asked for while the cottage is in the hand, so none may run a second later.
    // The exit then lets it begin, and the cottage is back at its old place when it is over.
    celebrate();
    game.Play("- wait: 1\n- { expect: ceremony, is: none }");
    game.Exit(ExitPlacementSource::Cancel);
    game.Play("- { expect: ceremony, is: PropertyUnlock }\n- finish ceremonies:");
    game.ExpectPlace(Game::Cottage, Game::Home, "1 1 0");

    // Picked up in the moment in which one begins, it waits in the hand until its buttons can come.
    celebrate();
    game.Play("- { expect: ceremony, is: PropertyUnlock }");
    game.TakeInHand(Game::Cottage);
    game.Play("- finish ceremonies:\n- { expect: open BuildingEditView, is: true }");
    game.Exit(ExitPlacementSource::Cancel);
    game.ExpectPlace(Game::Cottage, Game::Home, "1 1 0");
}

}  // namespace
}  // namespace Velmora
