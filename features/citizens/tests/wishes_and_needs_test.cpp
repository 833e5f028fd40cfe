/*
 * Plays a whole city to check three things: the wishes shown in bubbles over lots, the icons that
 * tell how needs change, and the hints and shortcuts that lead to a remedy. Each test, or each
 * case in one of them, starts a fresh Neighbourhood, acts through messages, direct calls, touches
 * or small scripts, and reads the outcome from the wishes in progress, the bubbles, the icon text
 * or the coins. Wishes are drawn by chance, so RaiseWish repeats the draw until the wanted kind
 * comes. Much of what is checked appears only after some time, so waits and steps between cause
 * and check belong to the tests.
 */
#include <gmock/gmock.h>

#include "engine/base/format.h"
#include "engine/input/input.h"
#include "engine/rendering/camera.h"
#include "engine/robot/robot_words.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "features/citizens/bubbles/mission_hint_bubbles.h"
#include "features/citizens/bubbles/peep_thought_bubbles.h"
#include "features/citizens/wishes/peep_thought_service.h"
#include "messages/auction_time.h"
#include "messages/building_selection.h"
#include "messages/game_session.h"
#include "messages/mission_hints.h"
#include "screens/build_menu/need_shortcut_card_slot.h"
#include "screens/hud/avoids_hud.h"
#include "simulation/city/simulation_property.h"
#include "simulation/modules/rewards/scalable_reward_module.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"
#include "ui/widgets/stick_world_position_on_ui.h"
#include "world/city/tests/city_game.h"

using namespace Velmora;

namespace {

// A decoration: its icons speak of a boost instead of a need. The tests see 0 where there is no
// shop and +5 beside the bakery.
constexpr const char* Flowerbed = "AC_Decoration_s1_Flowerbed";

// Two lots; the first has the cottage. No level comes in between.
class Neighbourhood : public CityGame {
public:
    // The edits are handed to CityGame before anything is played. Raising the first level's goal
    // from 1000 to 2400 wealth is what keeps a level from interrupting a test.
    Neighbourhood()
        : CityGame({.tableEdits = {{"AC_CityLevel_Step01:\n  untilWealth: 1000",
                                    "AC_CityLevel_Step01:\n  untilWealth: 2400"},
                                   {"{from: 0, until: 36000,", "{from: 0, until: 21600,"},
                                   BakeryFillsHomes}}) {
        Settle();
        Send(GiftCardsToInventory{.cards = {UniqueId(Bakery), UniqueId(Bungalow), UniqueId(Flowerbed)}});
        // Both lots must be on offer before a test can draw PropertyUpgrade for them: the first
        // test sees that kind refused for Home as soon as Home drops off this list.
        Tell(AuctionLots{.onOffer = {UniqueId(Home), UniqueId(Second)}});
        Step(5);
    }

    PeepThoughtServiceProvider& Wishes() { return PeepThoughtService::Instance()->Provider(); }
    // Inactive objects are searched too, so the bubbles can be counted while their container is
    // hidden. The container itself has to exist, since the result is used unchecked.
    const std::vector<Ref<PeepThoughtBubbleVisual>>& Bubbles() {
        return GetWorld().FindFirst<PeepThoughts>(Include::Inactive)->Bubbles();
    }
    // Declines those of other kinds.
    bool RaiseWish(const char* plot, PeepThoughtKind kind) {
        // The kind can't be asked for, so this draws until the right one comes and declines the
        // others, which frees the lot for the next draw. False can therefore mean that no wish was
        // possible at all, or that thirty draws didn't bring this kind.
        for (int attempt = 0; attempt < 30; ++attempt) {
            const std::uint32_t before = Wishes().InProgress().Total();
            Wishes().TryGeneratePeepThought(Plot(plot).LayerBelow());
            // An unchanged total means that this lot gets no wish now, because it has one already
            // or nothing to wish for.
            if (Wishes().InProgress().Total() == before) return false;
            // The newest wish is the last in the list. Its key is copied, so it stays usable when
            // the wish is declined below.
            const PeepThoughtKey key = Wishes().InProgress().All().back().key;
            // The comma waits first and then returns true. Callers read Bubbles() right
            // afterwards, and the bubble needs that time to appear.
            if (key.kind == kind) return Wait(0.5), true;
            Wishes().Decline(key);
        }
        return false;
    }

    // Names the scene object that already stands in the city, so the building has to be placed.
    // FillHome leaves it out, as its cards come from the inventory.
    void Lift(const char* building) {
        Tell(BuildingPlacementEnter{.buildingEntity = Card(building),
                                    .buildingSceneObject = &Building(building)->Object()});
    }
    // Nothing here checks that the attempt succeeded. On a cell that doesn't fit, the building
    // would stay in hand and only the caller's later checks would show it.
    void Move(const char* building, const char* plot, const Vector2Int& cell) {
        Lift(building);
        HoldOver(plot, cell);
        Tell(BuildingPlacementPlaceAttempt{});
        Wait(0.5);
    }
    void FillHome() {
        for (const char* card : {"AC_House_s2_Townhouse", "AC_Hotel_s1_Motel", "AC_Business_s2_Arcade",
                                 "AC_House_s1_Bungalow", "AC_House_s1_Rowhouse", "AC_House_s1_Beachhut"}) {
            // Only the lot is given and no cell, so finding a spot is left to the game.
            Tell(BuildingPlacementEnter{.buildingEntity = Card(card), .lot = &Plot(Home)});
            Wait(0.5);
            Tell(BuildingPlacementPlaceAttempt{});
            // A card that found no room is still in hand after the attempt. It has to be put back
            // before the next one is taken.
            if (InHand()) Exit(ExitPlacementSource::Cancel);
        }
    }
    // Adds up copies instead of counting cards, so that a further copy of a card already owned
    // shows as well.
    int CopiesOfCards() {
        int copies = 0;
        const UniqueId buildings = UniqueId("AC").AddTag(Tags::Building);
        for (const GameEntityPtr& card :
             Ask(EntityInInventoryRequest{.uniqueIds = {buildings},
                                          .idMatchRequirement = TagMatchResultType::MatchFull})
                 .content)
            copies += card->Require<CardModule>().CopiesCount();
        return copies;
    }
    // Reads whatever need comes first, so it fits only homes that have food in that place, as the
    // tests use it for the cottage and the bungalow.
    std::uint32_t Food(const char* home) {
        return Building(home)->LayerBelow()->Needs().at(0).NeedCurrentValue();
    }

    // What the action shows, once the icons before it have gone.
    std::string IconsOf(const std::function<void()>& action) {
        Wait(3.5);
        action();
        // New icons need a moment to appear, but have to be read before they go again. With no
        // icon to show the text is "none".
        Wait(0.5);
        return *RobotWords::FindValue("need icons")().Text();
    }
};

TEST(Wishes, FollowTheBuildingsAndKeepOutOfTheWayOfHints) {
    using enum PeepThoughtKind;
    Neighbourhood game;
    EXPECT_FALSE(game.RaiseWish(game.Second, PropertyUpgrade)) << "an empty lot never fills up";
    ASSERT_TRUE(game.RaiseWish(game.Home, ResidentialNeeds));
    EXPECT_FALSE(game.RaiseWish(game.Home, PropertyUpgrade)) << "one for each lot";

    // A move within the lot leaves the wish alone, since the hungry cottage is still there. The
    // move to Second takes away the home that the wish was for, and the bubble goes with it.
    game.Move(game.Cottage, game.Home, {4, 1});
    EXPECT_EQ(game.Bubbles().size(), 1u);
    game.Move(game.Cottage, game.Second, {1, 1});
    EXPECT_EQ(game.Bubbles().size(), 0u);

    ASSERT_TRUE(game.RaiseWish(game.Second, ResidentialNeeds));
    // Taking the cottage off the map ends its wish at once: the total is read without any wait in
    // between. The card is back in the inventory, from where it is built again below.
    game.Lift(game.Cottage);
    game.Exit(ExitPlacementSource::Remove);
    EXPECT_EQ(game.Wishes().InProgress().Total(), 0u);

    game.Build(game.Bakery, game.Home, {1, 1});
    // Now the bakery is alone on the lot and wishes for customers. The cottage built beside it is
    // what satisfies the wish.
    ASSERT_TRUE(game.RaiseWish(game.Home, BusinessNeeds));
    EXPECT_FALSE(game.Bubbles().at(0)->IsSatisfied());
    game.Build(game.Cottage, game.Home, {4, 1});
    game.Wait(0.5);
    EXPECT_TRUE(game.Bubbles().at(0)->IsSatisfied());
    // A satisfied wish still occupies its lot, so it has to be completed before the next one can
    // be raised there.
    game.Send(CompletePeepThought{.key = game.Wishes().InProgress().All().at(0).key});
    game.Step(5);

    ASSERT_TRUE(game.RaiseWish(game.Home, PropertyUpgrade));
    // Blocking a lot removes a wish that isn't met yet and keeps new ones away. The empty message
    // further down lifts the block, because each message carries the whole list.
    game.Send(RefreshPeepThoughtsBlockedByHints{.blockedProperties = {UniqueId(game.Home)}});
    game.Step(5);
    EXPECT_EQ(game.Bubbles().size(), 0u);
    EXPECT_FALSE(game.RaiseWish(game.Home, PropertyUpgrade));
    game.Send(RefreshPeepThoughtsBlockedByHints{});
    game.Step(5);

    // Nobody asks for what was sold to somebody else.
    ASSERT_TRUE(game.RaiseWish(game.Home, PropertyUpgrade));
    game.Tell(AuctionLots{.onOffer = {UniqueId(game.Second)}});
    EXPECT_EQ(game.Bubbles().size(), 0u);
    EXPECT_FALSE(game.RaiseWish(game.Home, PropertyUpgrade));

    game.Tell(AuctionLots{.onOffer = {UniqueId(game.Home)}});
    ASSERT_TRUE(game.RaiseWish(game.Home, PropertyUpgrade));
    // This message has no lot on offer any more, yet the wish survives, because the lot went to
    // the player.
    game.Tell(AuctionLots{.won = {UniqueId(game.Home)}});
    // The level is set by hand, so the message that normally reports a finished upgrade has to be
    // told as well.
    game.Plot(game.Home).LayerBelow()->Card()->SetLevel(2);
    game.Tell(UpgradeCompleted{.cardEntity = game.Plot(game.Home).Entity()});
    EXPECT_TRUE(game.Bubbles().at(0)->IsSatisfied());
}

TEST(Wishes, StandBesideWhatElseCanBeTappedInTheCity) {
    Neighbourhood game;
    ASSERT_TRUE(game.RaiseWish(game.Home, PeepThoughtKind::ResidentialNeeds));
    // The reference is kept through all the looks below, so the wish must not end during this
    // test.
    const UiRect& cloud = *game.Bubbles().front()->Object().Find("Cloud")->GetRect();
    const Vector2 home = cloud.AnchoredPosition();
    int moved = 0, signs = 0;
    // The gestures add up: every look starts from the view that the one before it left, which
    // brings the signs near the cloud from different sides.
    for (const char* look : {"pinch: 1", "pinch: 0.7", "pinch: 0.7", "twist: 60", "twist: 60", "twist: 60"}) {
        SCOPED_TRACE(look);
        game.Play(Format("- {0}\n- wait: 0.7", look));
        // The comparison counts as 1 or 0, so this is the number of looks in which the cloud
        // stands away from its first position.
        moved += cloud.AnchoredPosition() != home;
        const Rect area = cloud.ScreenArea();
        // It always has circles, and the last one lies beside the place, which may have a pin.
        Vector2 end = cloud.AnchoredPosition();
        // Circles that aren't in use have no width, so the last one with a width is the end of the
        // trail. Its position is relative to the cloud: a cloud at (80, 100) with a circle at
        // (-70, -90) ends at (10, 10), about 14 from the place and well below the limit of 60.
        for (int i = 1; i <= 6; ++i) {
            const UiRect& circle = *cloud.Object().Find(Format("Circle{0}", i))->GetRect();
            if (circle.Width() > 0) end = cloud.AnchoredPosition() + circle.AnchoredPosition();
        }
        EXPECT_NE(end, cloud.AnchoredPosition());
        EXPECT_LT(glm::length(end), 60);
        for (const Ref<AvoidsHud>& sign : game.GetWorld().FindAll<AvoidsHud>()) {
            const Ref<SceneObject> face = sign->Object().Find("Face");
            // A sign whose face is missing or hidden covers nothing and can't be in the way.
            if (!face || !face->IsActive()) continue;
            ++signs;
            EXPECT_FALSE(area.Overlaps(face->GetRect()->ScreenArea())) << sign->Object().Parent()->Path();
        }
    }
    // Without these two checks the test would also pass if the cloud never had to move or no sign
    // was in view.
    EXPECT_GT(moved, 0);
    EXPECT_GT(signs, 0);
}

TEST(Wishes, ComeOnlyWhileMoreIsPossibleAndCountWhateverBringsIt) {
    using enum PeepThoughtKind;
    Neighbourhood game;
    game.SetCoins(100'000);
    // Upgrades use up copies of a card as well as coins, so both are provided before the first
    // request.
    game.Send(GiftCardsToInventory{.cards = std::vector(5, UniqueId(game.Bakery))});
    game.Send(GiftCardsToInventory{.cards = std::vector(5, UniqueId(game.Cottage))});
    const auto upgrade = [&](const char* card) {
        game.Broadcast(UpgradeRequest{.cardEntity = game.Card(card)});
        game.Wait(1);
    };
    game.Build(game.Bakery, game.Home, {4, 1});
    // The cottage starts with a limit of 10 and the bakery gives 10, so there is nothing left to
    // wish for. The upgrade that follows raises the limit, and the wish becomes possible.
    ASSERT_EQ(game.Food(game.Cottage), 10u);
    EXPECT_FALSE(game.RaiseWish(game.Home, ResidentialNeeds)) << "it has all that it needs";

    upgrade(game.Cottage);
    ASSERT_TRUE(game.RaiseWish(game.Home, ResidentialNeeds));
    // No building is added here: a better bakery satisfies the wish just as a new shop would.
    upgrade(game.Bakery);
    ASSERT_GT(game.Food(game.Cottage), 10u);
    EXPECT_TRUE(game.Bubbles().at(0)->IsSatisfied());

    // The same block removes an unmet wish in the first test. This one is met already and has to
    // stay until it is claimed.
    game.Send(RefreshPeepThoughtsBlockedByHints{.blockedProperties = {UniqueId(game.Home)}});
    game.Step(5);
    EXPECT_EQ(game.Bubbles().size(), 1u) << "the thanks are still due";
}

TEST(Wishes, PayNothingForMovingABuildingThereAndBack) {
    using enum PeepThoughtKind;
    Neighbourhood game;
    game.Build(game.Bakery, game.Home, {4, 1});
    game.Lift(game.Cottage);
    // With the cottage lifted the bakery has no customer, but putting the cottage back would
    // fulfil the wish for nothing.
    EXPECT_FALSE(game.RaiseWish(game.Home, BusinessNeeds)) << "its customers are in the player's hand";
    game.Exit(ExitPlacementSource::Cancel);
    game.Move(game.Cottage, game.Second, {1, 1});
    EXPECT_FALSE(game.RaiseWish(game.Home, BusinessNeeds)) << "they could come back";

    // A home that never had anything to eat there is another matter.
    game.Build(game.Bungalow, game.Second, {4, 1});
    // The bungalow is new on Second and no shop has ever stood there, so this wish is a real one
    // and bringing the bakery over satisfies it.
    ASSERT_TRUE(game.RaiseWish(game.Second, ResidentialNeeds));
    game.Move(game.Bakery, game.Second, {1, 3});
    EXPECT_TRUE(game.Bubbles().at(0)->IsSatisfied());
    const auto claim = [&] {
        game.Send(CompletePeepThought{.key = game.Wishes().InProgress().All().at(0).key});
        game.Step(5);
    };
    claim();
    // Second loses its bakery again and its homes go hungry, but they were fed there before. A new
    // wish would reward carrying the bakery to and fro.
    game.Move(game.Bakery, game.Home, {4, 1});
    EXPECT_FALSE(game.RaiseWish(game.Second, ResidentialNeeds));
}

TEST(Wishes, AreForWhatThereIsRoomFor) {
    using enum PeepThoughtKind;
    Neighbourhood game;
    ASSERT_TRUE(game.RaiseWish(game.Home, ResidentialNeeds));
    game.FillHome();
    // The wish outlasts the building itself and goes only after the ceremonies are over and some
    // time has passed.
    EXPECT_EQ(game.Bubbles().size(), 1u);
    game.Play("- finish ceremonies:\n- wait: 10");
    EXPECT_EQ(game.Bubbles().size(), 0u) << "the lot is full";
    EXPECT_FALSE(game.RaiseWish(game.Home, ResidentialNeeds));
}

TEST(Wishes, TakeNothingFromOtherLots) {
    using enum PeepThoughtKind;
    constexpr const char *Icecream = "AC_Business_s1_Icecream", *Grocery = "AC_Business_s2_Grocery";
    constexpr const char *Arcade = "AC_Business_s2_Arcade", *Townhouse = "AC_House_s2_Townhouse";
    Neighbourhood game;
    game.Build(game.Bakery, game.Home, {4, 1});
    game.Build(game.Bungalow, game.Second, {4, 1});
    // The bakery is the only shop so far. Moving it would feed the bungalow but leave the cottage
    // with 0 instead of 10.
    EXPECT_FALSE(game.RaiseWish(game.Second, ResidentialNeeds)) << "the cottage lives on that bakery";

    for (const char* card : {Icecream, Grocery, Arcade, Townhouse}) {
        game.Play(Format("- unlock: {0}", card));
        game.Send(GiftCardsToInventory{.cards = {UniqueId(card)}});
    }
    // With two shops on Home the cottage can spare one, so Second may now wish for food.
    game.Build(Icecream, game.Home, {1, 3});
    ASSERT_TRUE(game.RaiseWish(game.Second, ResidentialNeeds)) << "one shop is enough for it";
    game.Send(DeclinePeepThought{.key = game.Wishes().InProgress().All().at(0).key});

    game.Own(game.Third);
    game.Build(Grocery, game.Third, {1, 1});
    // The bungalow joins the shops on Home, which leaves Second empty for the townhouse.
    game.Move(game.Bungalow, game.Home, {4, 3});
    const auto build = [&](const char* card) {
        game.Tell(BuildingPlacementEnter{.buildingEntity = game.Card(card), .lot = &game.Plot(game.Second)});
        game.Wait(0.5);
        game.Tell(BuildingPlacementPlaceAttempt{});
        EXPECT_FALSE(game.InHand()) << card;
    };
    build(Townhouse);
    // The townhouse has no shop on Second, so it is free to become a customer of the grocery on
    // Third. Once the arcade beside it serves one of its needs, it counts as settled and the same
    // wish is refused.
    EXPECT_TRUE(game.RaiseWish(game.Third, BusinessNeeds));
    game.Send(DeclinePeepThought{.key = game.Wishes().InProgress().All().at(0).key});
    build(Arcade);
    EXPECT_FALSE(game.RaiseWish(game.Third, BusinessNeeds)) << "the townhouse has its fun where it is";
}

TEST(Wishes, AreThankedForWhateverIsMovedLater) {
    Neighbourhood game;
    ASSERT_TRUE(game.RaiseWish(game.Home, PeepThoughtKind::ResidentialNeeds));
    game.Build(game.Bakery, game.Home, {4, 1});
    // The wish was met when the bakery came. Everything that met it now leaves, and the lot is
    // blocked as well, but the claim must still pay.
    game.Move(game.Bakery, game.Second, {1, 1});
    game.Lift(game.Cottage);
    game.Exit(ExitPlacementSource::Remove);
    game.Send(RefreshPeepThoughtsBlockedByHints{.blockedProperties = {UniqueId(game.Home)}});
    // The coins are noted before the claim, so the rise is measured across the restart that cuts
    // the flying reward short.
    game.Play(R"(
- note: coins
- tap: WishBubble/Cloud
- tap: { text: Claim }
- restart:  # while the reward flies
- { expect: coins, rose by at least: 1, within: 10 }
- { expect: in city, is: true })");
    EXPECT_EQ(game.Wishes().InProgress().Total(), 0u);
}

TEST(Wishes, ThatWereMetAreThankedForWhenThePlayerLeaves) {
    using enum PeepThoughtKind;
    struct Case {
        const char* way;
        PeepThoughtKind kind;
        std::function<void(Neighbourhood&)> leave;
    };
    // Each way of leaving ends in AC with the game playable, because the wishes and the AC cards
    // are compared there.
    const auto quit = [](Neighbourhood& game) { game.Restart(); };
    const auto travel = [](Neighbourhood& game) {
        game.Travel("London");
        game.Play("- finish ceremonies:\n- { expect: in city, is: true }");  // a pack is opened there
        game.Travel("AC");
    };
    const auto beginToTravel = [](Neighbourhood& game) {
        // The spy has to exist before the broadcast, or it could miss the notice. Stepping stops
        // as soon as loading is heard, so whatever the caller does next falls into the middle of
        // the change.
        const Spy<GameLoadingPrerequisiteNotice> loading;
        game.Broadcast(ChangeGameSession{.newSessionId = "London"});
        game.StepUntil([&] { return loading.Heard(); });
    };
    const Case cases[] = {{"quitting", ResidentialNeeds, quit},
                          {"quitting, with cards among the thanks", PropertyUpgrade, quit},
                          {"a journey", PropertyUpgrade, travel},
                          {"quitting while another city loads", PropertyUpgrade,
                           [&](Neighbourhood& game) {
                               beginToTravel(game);
                               game.Restart();
                               game.Travel("AC");
                           }},
                          {"a kill while another city loads", ResidentialNeeds,
                           [&](Neighbourhood& game) {
                               beginToTravel(game);
                               game.KillAndRestart();
                               game.Travel("AC");
                           }},
                          {"a restart, as for another language", PropertyUpgrade, [](Neighbourhood& game) {
                               game.Broadcast(GameLoadingNeedRestart{});
                               game.WaitUntilPlayable();
                           }}};
    for (const auto& [way, kind, leave] : cases) {
        SCOPED_TRACE(way);
        Neighbourhood game;
        ASSERT_TRUE(game.RaiseWish(game.Home, kind));
        // The rule is held here because the amount is worked out from it before the wish is met
        // and gone. The first reward it generates is the coins that are compared below.
        const GameEntityPtr rule = game.Wishes().InProgress().All().at(0).rule;
        const std::uint64_t thanks = rule->Require<ScalableRewardModule>().GenerateRewards(1).at(0).value;
        if (kind == ResidentialNeeds) {
            game.Build(game.Bakery, game.Home, {4, 1});
        } else {
            game.Plot(game.Home).LayerBelow()->Card()->SetLevel(2);
            game.Tell(UpgradeCompleted{.cardEntity = game.Plot(game.Home).Entity()});
        }
        game.Wait(0.5);
        ASSERT_TRUE(game.Bubbles().at(0)->IsSatisfied());
        // Counted after the wish is met and just before leaving, so that only the thanks can make
        // a difference.
        const std::uint64_t coins = game.Coins();
        const int cards = game.CopiesOfCards();
        leave(game);
        EXPECT_EQ(game.Coins(), coins + thanks);
        if (kind == PropertyUpgrade) {
            EXPECT_GE(game.CopiesOfCards(), cards + 2) << "what is in the pack";
        }
        EXPECT_EQ(game.Wishes().InProgress().Total(), 0u);
        // A second restart shows that the thanks were used up: with 500 coins and thanks of 40
        // both checks want 540, and a second payment would make it 580.
        game.Restart();
        EXPECT_EQ(game.Coins(), coins + thanks) << "once";
    }
}

TEST(Wishes, WaitUntilThePlayerHasStoppedBuilding) {
    Neighbourhood game;
    // Once the feature is unlocked wishes come by themselves. Nothing in this test asks for one,
    // unlike those that use RaiseWish.
    game.Play("- unlock: Feature_PeepThoughtsFeature");
    game.TakeInHand(game.Bungalow);
    // Even a long absence brings no wish while a building is in hand. After the cancel one has to
    // come within 15.
    game.Play("- away: 61\n- wait: 3\n- { expect: wishes, is: 0 }");
    game.Exit(ExitPlacementSource::Cancel);
    game.Play("- wait: 3\n- { expect: in city, is: true }\n- { expect: wishes, is: 1, within: 15 }");
}

TEST(Wishes, LeadWhoSeesToThemToWhereTheyCanBeFulfilled) {
    using enum PeepThoughtKind;
    Neighbourhood game;
    // With the bakery on Second and the cottage on Home each lot lacks what the other has, so both
    // kinds of need can be wished for.
    game.Build(game.Bakery, game.Second, {1, 1});
    // Winning the lot and owning copies of its card makes the upgrade possible at once, so the
    // same wish leads to the inventory instead of the auction.
    const auto wins = [&] {
        game.Tell(AuctionLots{.won = {UniqueId(game.Home)}});
        game.Send(GiftCardsToInventory{.cards = std::vector(5, UniqueId(game.Home))});
        game.Step(5);
    };
    struct Case {
        const char* plot;
        PeepThoughtKind kind;
        // Runs between raising the wish and tapping its cloud, so a case can change where an
        // existing wish leads. In the last case the bakery itself leaves Second, and only the
        // build menu remains.
        std::function<void()> happens;
        const char* leadsTo;
    };
    const Case cases[] = {
        {game.Home, ResidentialNeeds, [] {}, "wait for: { text: These supply Food }"},
        {game.Second, BusinessNeeds, [] {}, "wait for: { text: These ask for Food }"},
        {game.Home, PropertyUpgrade, [] {}, "{ expect: open AuctionHouseView, is: true }"},
        {game.Home, PropertyUpgrade, wins, "{ expect: open PropertyInventoryView, is: true }"},
        {game.Second, BusinessNeeds, [&] { game.Move(game.Bakery, game.Home, {4, 1}); },
         "{ expect: open BuildMenuView, is: true }"}};
    for (const auto& [plot, kind, happens, leadsTo] : cases) {
        SCOPED_TRACE(leadsTo);
        ASSERT_TRUE(game.RaiseWish(plot, kind));
        happens();
        game.Bubbles().at(0)->Object().Find("Cloud")->Get<Button>()->Click();
        // Doubled braces come out of Format as single ones. The step in leadsTo is inserted as it
        // is, so it is written with single braces.
        game.Play(
            Format("- tap: {{ text: I'll see to it }}\n- {0}\n- wait: 1\n- back:\n"
                   "- {{ expect: in city, is: true }}",
                   leadsTo));
        // The cases share one city and use the same lots again, so each wish has to go before the
        // next can be raised.
        game.Send(DeclinePeepThought{.key = game.Wishes().InProgress().All().at(0).key});
        game.Wait(1);
    }
}

TEST(Wishes, ForALotAreThankedWithCardsToo) {
    Neighbourhood game;
    ASSERT_TRUE(game.RaiseWish(game.Home, PeepThoughtKind::PropertyUpgrade));
    game.Plot(game.Home).LayerBelow()->Card()->SetLevel(2);
    game.Tell(UpgradeCompleted{.cardEntity = game.Plot(game.Home).Entity()});
    game.Bubbles().at(0)->Object().Find("Cloud")->Get<Button>()->Click();
    game.Play(R"(
- note: coins
- tap: PeepThoughtDialogueView/Panel/Bubble/Buttons/Claim
- { expect: ceremony, is: CardPackOpening }
- finish ceremonies:
- { expect: coins, rose by at least: 1 }
- { expect: in city, is: true })");
    EXPECT_EQ(game.Wishes().InProgress().Total(), 0u);
}

TEST(Wishes, LoseTheirCityInARestartBeforeTheirPlaceIsKnown) {
    Neighbourhood game;
    // RaiseWish would wait for the bubble, and by then its place would be known. Drawing directly
    // leaves a wish without a bubble, of whatever kind comes.
    while (game.Wishes().InProgress().Total() == 0)
        game.Wishes().TryGeneratePeepThought(game.Plot(game.Home).LayerBelow());
    game.GetWorld().FindFirst<WorldCity>()->Object().Destroy();
    // The city is gone only after a step, which the assertion confirms. The place then arrives for
    // a city that no longer exists and must not produce a bubble.
    game.Step();
    ASSERT_FALSE(game.GetWorld().FindFirst<WorldCity>());
    game.Wishes().ShowBubblesAt(UniqueId(game.Home), {0, 0, 0});
    EXPECT_EQ(game.Bubbles().size(), 0u);
}

TEST(NeedEffects, ShowWhatPlacingSelectingDraggingAndRemovingChange) {
    Neighbourhood game;
    const auto place = [&](const char* card, const char* plot, Vector2Int cell) {
        game.TakeInHand(card);
        game.HoldOver(plot, cell);
        return game.IconsOf([&] { game.Tell(BuildingPlacementPlaceAttempt{}); });
    };
    // Leaves the selection straight away, so the icons come from the selecting alone and the next
    // action starts with nothing selected.
    const auto select = [&](const char* card) {
        return game.IconsOf([&] {
            game.Tell(BuildingSelectionEnter{.buildingEntity = game.Card(card),
                                             .buildingSceneObject = &game.Building(card)->Object()});
            game.Tell(BuildingSelectionExit{});
        });
    };
    const auto remove = [&](const char* card) {
        game.Lift(card);
        return game.IconsOf([&] { game.Exit(ExitPlacementSource::Remove); });
    };
    game.TakeInHand(game.Bakery);
    EXPECT_THAT(game.IconsOf([&] { game.HoldOver(game.Second, {1, 1}); }),
                testing::StartsWith("0 AC_Need_Food"))
        << "nobody lives there";
    // Only the start is compared for the first two holds, so more icons may follow the one for
    // food.
    EXPECT_THAT(game.IconsOf([&] { game.HoldOver(game.Home, {4, 1}); }),
                testing::StartsWith("+10 AC_Need_Food"));
    EXPECT_EQ(game.IconsOf([&] { game.HoldOver(game.Home, {4, -3}); }), "none") << "off every lot";
    EXPECT_EQ(game.IconsOf([&] { game.HoldOver(game.Home, {4, 1}); }), "+10 AC_Need_Food");
    // The bakery comes from the inventory and has only been held over Home. Leaving that lot costs
    // the cottage nothing, so no -10 is shown.
    EXPECT_EQ(game.IconsOf([&] { game.HoldOver(game.Second, {1, 1}); }), "0 AC_Need_Food")
        << "it never stood there";
    game.Exit(ExitPlacementSource::Cancel);
    game.TakeInHand(Flowerbed);
    EXPECT_EQ(game.IconsOf([&] { game.HoldOver(game.Second, {1, 1}); }), "0 boost") << "no shop";
    game.Exit(ExitPlacementSource::Cancel);
    EXPECT_EQ(place(game.Bungalow, game.Second, {1, 1}), "none");
    EXPECT_EQ(place(game.Bakery, game.Home, {4, 1}), "+10 AC_Need_Food");
    EXPECT_EQ(select(game.Cottage), "+10 AC_Need_Food");
    EXPECT_EQ(select(game.Bungalow), "none");

    // Gains there and losses here, while the real values stay.
    EXPECT_EQ(game.IconsOf([&] { game.Lift(game.Bakery); }), "none");
    // Both ways must show the same. The first needs the bakery in hand from the Lift above; the
    // second names the standing bakery in its own message, so it also works after the cancel.
    const std::function<void()> ways[] = {
        [&] { game.HoldOver(game.Second, {4, 1}); },
        [&] {  // as the shelf for a need does
            game.Tell(BuildingPlacementEnter{.buildingEntity = game.Card(game.Bakery),
                                             .buildingSceneObject = &game.Building(game.Bakery)->Object(),
                                             .moveBuildingAtCenter = true,
                                             .lot = &game.Plot(game.Second)});
        }};
    for (const auto& moveToSecond : ways) {
        // Now the bakery really stood on Home: the bungalow would gain 10 and the cottage would
        // lose 10, in either order. The values checked afterwards show that this was only a
        // preview.
        EXPECT_THAT(game.IconsOf(moveToSecond), testing::AllOf(testing::HasSubstr("+10 AC_Need_Food"),
                                                               testing::HasSubstr("-10 AC_Need_Food")));
        EXPECT_EQ(game.Food(game.Bungalow), 0u);
        game.Exit(ExitPlacementSource::Cancel);
        game.Wait(1);
        EXPECT_EQ(game.Food(game.Cottage), 10u);
        EXPECT_EQ(game.Food(game.Bungalow), 0u);
    }

    EXPECT_EQ(place(Flowerbed, game.Home, {3, 3}), "+5 boost");
    EXPECT_EQ(remove(Flowerbed), "-5 boost");
    // The order of removal matters: the cottage loses its 10 with the bakery, so nothing is left
    // to lose when it goes itself.
    EXPECT_EQ(remove(game.Bakery), "-10 AC_Need_Food");
    EXPECT_EQ(remove(game.Cottage), "none");
}

TEST(NeedEffects, ComeAgainWhereverABuildingIsLetGoOnItsLot) {
    Neighbourhood game;
    // Turns a cell into a point on the screen. The cell's y runs along the ground as z, and the
    // small lift aims the touch at the building above the ground.
    const auto at = [&](const Vector2Int& cell) {
        const Vector3 place = game.Plot(game.Home).CellToWorld({cell.x, 0, cell.y});
        return Vector2(Camera::Main()->WorldToScreen(place + Up * 0.3f));
    };
    // IconsOf waits before it lifts the finger, so icons from the dragging itself have gone and
    // only those from letting go are read.
    const auto drag = [&](const Vector2Int& from, const Vector2Int& to) {
        Input& input = game.GetApplication().Get<Input>();
        input.Press(0, at(from));
        game.Wait(0.7);
        input.Move(0, at(to));
        game.Wait(0.5);
        return game.IconsOf([&] { input.Lift(0); });
    };
    game.TakeInHand(game.Bakery);
    game.HoldOver(game.Home, {4, 1});
    EXPECT_EQ(drag({4, 1}, {4, 3}), "+10 AC_Need_Food");
    EXPECT_EQ(drag({4, 3}, {4, 3}), "none") << "it hasn't moved";
    game.Tell(BuildingPlacementPlaceAttempt{});
    game.Wait(1);
    // The bakery was placed, so this press has to pick up a standing building first. After the
    // restart the same is tried with one that came from the saved city.
    EXPECT_EQ(drag({4, 3}, {4, 1}), "+10 AC_Need_Food") << "one that stood there";
    game.Tell(BuildingPlacementPlaceAttempt{});
    game.Restart();
    game.Wait(1);
    EXPECT_EQ(drag({4, 1}, {4, 3}), "+10 AC_Need_Food") << "one that was loaded there";
}

TEST(NeedShortcut, SaysWhereALotHasNoRoomAndLeadsToItsBuildings) {
    Neighbourhood game;
    game.FillHome();
    game.Play("- finish ceremonies:");
    // The last value is how far the need is filled, here not at all. With the lot full, the
    // shortcut can only lead back to the buildings that stand there.
    game.Send(
        RefreshMissionHints{.missionNeedHints = {{UniqueId("AC"), UniqueId(game.Home), UniqueId(game.Cottage),
                                                  UniqueId("AC_Need_Food"), 0}}});
    game.Play(R"(
- wait: 1
- tap: HintBubble/Pin
- tap: { text: No room }
- wait for: { text: Tap a building }
- { expect: selected building, is: AC_House_s1_Cottage }
- { expect: building in hand, is: none })");
}

TEST(MissionHints, MarkABuildingWhereItStandsWhileItsModelGlidesBack) {
    Neighbourhood game;
    game.Lift(game.Cottage);
    game.HoldOver(game.Second, {1, 1});
    game.Exit(ExitPlacementSource::Cancel);
    // Sent right after the cancel and followed by only three steps, so the cottage's model is
    // still on its way from Second when the marker is read.
    game.Send(RefreshMissionHints{.missionNeedHints = {{UniqueId("AC"), UniqueId(game.Home),
                                                        UniqueId(game.Cottage), UniqueId("AC_Need_Food")}}});
    game.Step(3);
    const auto bubble = game.GetWorld().FindFirst<MissionNeedsHintVisual>();
    const Vector3 marker = bubble->Object().Get<StickWorldPositionOnUI>()->WorldPosition();
    const Vector3 place = game.Building(game.Cottage)->FootprintCenterWorld();
    // Height is left out, since the marker may float above the building. Only the spot on the
    // ground has to agree.
    EXPECT_LT(glm::distance(Vector2(marker.x, marker.z), Vector2(place.x, place.z)), 0.1f);
}

TEST(MissionHints, AnUnmetNeedLeadsToItsShortcutAndBackToTheBuilding) {
    Neighbourhood game;
    game.Build(game.Bakery, game.Second, {1, 1});
    // Shows the hint with the given fill and taps its pin. A fill of 1 must leave the player in
    // the city, while 0.99 already counts as unmet and opens the shortcut.
    const auto hint = [&](float fill) {
        game.Send(RefreshMissionHints{
            .missionNeedHints = {{UniqueId("AC"), UniqueId(game.Home), UniqueId(game.Cottage),
                                  UniqueId("AC_Need_Food"), fill}}});
        game.Play("- wait: 1\n- tap: HintBubble/Pin\n- wait: 1");
    };
    hint(1);
    game.Play("- { expect: in city, is: true }");
    hint(0.99f);
    game.Play(R"(
- wait for: { text: These supply Food }
- tap: Move
- { expect: building in hand, is: AC_Business_s1_Bakery }
- tap: { id: BuildingPlacementCancel }
- wait for: Card AC_Business_s1_Bakery
- wait: 1
- back:
- { expect: selected building, is: AC_House_s1_Cottage }
- wait: 0.5
- { expect: need icons, is: none }
- back:)");

    // On the same lot the shortcut offers an upgrade, which plays on the card and ends.
    game.Move(game.Bakery, game.Home, {4, 1});
    // The copies are what makes the upgrade to level 2 possible from the shortcut.
    game.Play("- give: { AC_Business_s1_Bakery: 5 }\n- wait: 1");
    hint(0.5f);
    game.Play(R"(
- tap: Upgrade
- { expect: level of AC_Business_s1_Bakery, is: 2 }
- wait for: NeedShortcutView/Skip
- tap: NeedShortcutView/Skip
- { tap: NeedShortcutView/Panel/Close, within: 15 }
- { expect: selected building, is: AC_House_s1_Cottage }
- wait: 1
- back:
- unlock: AC_Business_s1_Icecream
- give: { AC_Business_s1_Icecream: 1 }
- finish ceremonies:
- { expect: in city, is: true })");

    // Whoever taps another button meanwhile means that one.
    hint(0.5f);
    // Finds the centre of the first active button of that name among the slots. The view must be
    // open, and (0, 0) means that there is no such button.
    const auto placeOf = [](const char* path) {
        const SceneObject& view = ViewManager::Instance().GetView(View::NeedShortcutView)->Object();
        for (const auto& slot : view.GetAllBelow<NeedShortcutCardSlot>()) {
            const auto button = slot->Object().Find(path);
            if (button && button->IsActive()) return button->GetRect()->ScreenArea().Center();
        }
        return Vector2{0, 0};
    };
    // Worked out before the upgrade starts, because the second tap comes only 0.35 after the first
    // and must land while the upgrade is still playing.
    const Vector2 build = placeOf("Build");
    game.Play(Format("[tap: Upgrade, wait: 0.35, tap: [{0}, {1}]]", build.x, build.y));
    game.Play("- { expect: building in hand, is: AC_Business_s1_Icecream }");
}

}  // namespace
