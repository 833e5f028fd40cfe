/*
 * Tests a leaderboard controller over a local board of twelve scores, then the bots that move such
 * scores. The fixture registers the controller before its data and steps the game until the
 * registration is answered, so each test on it starts with a connected controller. The window
 * tests move the cursor, wait until the coverage is ready and compare the snapshot. Positions
 * count from 0 at the top, and a range is a start and a length.
 */
#include <gmock/gmock.h>

#include "app/testing/played_game.h"
#include "core/testing/test_game.h"
#include "features/events/bots/leaderboard_gameplay_provider.h"
#include "messages/player.h"

namespace Velmora {

namespace {

using testing::ElementsAre;

// Twelve entries, from 1200 down to 100.
std::shared_ptr<LocalLeaderboardData> Twelve() {
    const auto data = std::make_shared<GameplayLeaderboardData>(UniqueId("Twelve"));
    // Added from the lowest up, so the board has to sort them: position i ends up with 1200 - 100
    // * i.
    for (int i = 1; i <= 12; ++i) data->AddEntry({.ownerId = Format("bot{0}", i), .score = i * 100});
    data->EndAddition();
    return data;
}

// Connects a controller to the twelve entries, and checks on the way that a cursor can't be moved
// before there is data.
struct Leaderboards : testing::Test {
    Leaderboards() {
        Spy<LeaderboardControllerRegistered> answers;
        answers.Send(RegisterLeaderboardController{.controller = controller});
        game.Step(10);
        EXPECT_FALSE(controller->MoveCursor({0, 5})) << "its source isn't there yet";
        game.Send(RegisterLeaderboardData{.localData = data});
        game.StepUntil([&] { return answers.Heard(); });
    }

    std::vector<std::int64_t> Scores() const {
        std::vector<std::int64_t> scores;
        for (const LeaderboardEntry& entry : controller->SnapshotContent()) scores.push_back(entry.score);
        return scores;
    }
    void WaitForSnapshot() {
        game.StepUntil([&] { return controller->CoverageStatus() == LeaderboardCoverageStatus::Ready; });
    }

    // Declared first, so it is there before the provider is added to it and outlives the other
    // members.
    TestGame game;
    LocalLeaderboardProvider& provider = game.Add<LocalLeaderboardProvider>();
    std::shared_ptr<LocalLeaderboardData> data = Twelve();
    // Bears the same name as the data made by Twelve, and so do the additive source and the data
    // registered later.
    std::shared_ptr<LeaderboardController> controller =
        std::make_shared<LeaderboardControllerStandard>("Twelve");
};

TEST_F(Leaderboards, AWindowSlidesIntoTheBoard) {
    // A window that is too long is cut to the 12 entries. One that hangs over an edge keeps its
    // length and is moved: -5 becomes 0, and 10 becomes 12 - 10 = 2.
    const std::pair<IntRange, IntRange> cases[] = {
        {{0, 50}, {0, 12}}, {{-5, 10}, {0, 10}}, {{10, 10}, {2, 10}}};
    for (const auto& [asked, shown] : cases) {
        // With true the former content is gone at once, which the empty scores show from the
        // second case on.
        controller->MoveCursor(asked, true);
        EXPECT_TRUE(Scores().empty());
        WaitForSnapshot();
        EXPECT_EQ(controller->SnapshotCoverage(), shown);
        EXPECT_EQ(Scores().front(), 1200 - 100 * shown.start);
    }
}

TEST_F(Leaderboards, OnlyTheGapsAreFetched) {
    controller->MoveCursor({4, 2});
    WaitForSnapshot();
    controller->MoveCursor({2, 6});
    // Positions 4 and 5 are already held, so of 2 to 7 only 2 and 3, and 6 and 7, are asked for.
    EXPECT_THAT(data->Source()->RequestedCoverage(), ElementsAre(IntRange{2, 2}, IntRange{6, 2}));
    WaitForSnapshot();
    EXPECT_THAT(Scores(), ElementsAre(1000, 900, 800, 700, 600, 500));

    controller->MoveCursor({3, 2});
    // No step in between: both positions are held already, so the snapshot is ready when the call
    // returns.
    EXPECT_THAT(Scores(), ElementsAre(900, 800)) << "inside the call";
}

TEST_F(Leaderboards, TheWindowAroundThePlayerHoldsThePlayerOnce) {
    data->SetPlayerEntry({.ownerId = "me", .score = 550});
    controller->MoveCursorToPlayer(3);
    WaitForSnapshot();
    // Scores 1200 to 600 fill positions 0 to 6, which puts the player's 550 at 7. The 3 gives
    // three entries above the player, then the player and two below.
    EXPECT_THAT(Scores(), ElementsAre(800, 700, 600, 550, 500, 400));
    EXPECT_EQ(controller->PlayerPosition(), 7);
    EXPECT_EQ(controller->GetEntryPosition({.ownerId = "me"}), 7);
}

TEST_F(Leaderboards, AdditiveEntriesPushTheWindowBack) {
    const auto extra = std::make_shared<LeaderboardSourceAdditive>("Twelve", IntRange{0, 2});
    extra->UpdateSection(
        LeaderboardSection(0, {{.ownerId = "a", .score = 5000}, {.ownerId = "b", .score = 750}}));
    controller->FulfillRequirement(extra);
    controller->MoveCursor({4, 2});
    WaitForSnapshot();
    // Positions 4 and 5 of the plain board hold 800 and 700. The extra entries are merged in by
    // score, so 750 falls between them and 5000 goes to the front.
    EXPECT_THAT(Scores(), ElementsAre(5000, 800, 750, 700));
    EXPECT_EQ(controller->SnapshotCoverage(), (IntRange{3, 4}));
}

TEST_F(Leaderboards, AControllerWaitsAgainWhenItsProviderLeaves) {
    provider.Object().Destroy();
    EXPECT_EQ(controller->CurrentStatus(), LeaderboardController::Status::PendingActivation);
    EXPECT_EQ(controller->CoverageStatus(), LeaderboardCoverageStatus::Invalid);
    game.Add<LocalLeaderboardProvider>();
    game.Send(RegisterLeaderboardData{.localData = Twelve()});
    game.StepUntil([&] { return controller->CurrentStatus() == LeaderboardController::Status::Active; });
    // The same controller was taken up again and not listed twice.
    EXPECT_EQ(LeaderboardService::Instance()->ActiveControllers().size(), 1u);
}

TEST_F(Leaderboards, BotsFollowTheirSteps) {
    controller->MoveCursor({0, 12});
    WaitForSnapshot();
    using Type = LeaderboardBotBehaviourType;
    // Both scores are expected after one update each, the second going on from the first. From
    // 200, a tenth of 1000 gives 300, then a tenth of 900 gives 390.
    const struct {
        Type::Enum type;
        std::int64_t start, first, second;
    } cases[] = {
        {Type::Idle, 200, 200, 200},
        {Type::TargetSpecificPosition, 200, 300, 390},     // a tenth of the gap to 1200
        {Type::TargetSpecificPosition, 2000, 2000, 2005},  // ahead of it: a tenth of the influx
        {Type::StayInFrontOfPlayer, 200, 750, 750},
        {Type::StayBehindPlayer, 200, 650, 650},
        {Type::StayBehindPlayer, 900, 900, 900},  // never down
        {Type::SettleForCurrentPosition, 200, 200, 200},
    };
    for (const auto& each : cases) {
        LeaderboardBot bot("bot",
                           {{{.behaviourType = each.type,
                              .scorePercentRelativeToNextEntry = 10,
                              .scoreInfluxWhenUnpositioned = 50}}},
                           each.start);
        for (const std::int64_t expected : {each.first, each.second}) {
            // Set anew before each update. A draw of about one half puts the bot midway between
            // the player's 700 and the neighbour at 800 or 600, hence 750 and 650.
            SharedRandom().Script({0.501});
            bot.UpdateScore({.ownerId = "me", .score = 700}, *controller);
            EXPECT_EQ(bot.Entry().score, expected) << each.type << " from " << each.start;
        }
    }

    // The steps begin at 0, 60 and 120. From -1 to 61 both of the first two begin. At 30 the first
    // has begun already, so 500 gives 1 to 2, and 40 stays within step 0.
    const LeaderboardBotBehaviour three{{{.duration = 60}, {.duration = 60}, {.duration = 60}}};
    EXPECT_EQ(three.GetStepProgression(-1, 61), IntRange::FromTo(0, 1));
    EXPECT_EQ(three.GetStepProgression(30, 500), IntRange::FromTo(1, 2));
    EXPECT_EQ(three.GetStepProgression(30, 40), IntRange::FromTo(0, 0));
}

TEST(Bots, AreUpdatedTenToAFrame) {
    PlayedGame game;
    auto& test = game.GetWorld().Create("Test").Add<TestLeaderboardGameplayProvider>();
    test.ReceiveFinalizeNotice({});
    test.ReceiveLoadingFinished({});
    const auto& [data, bots, controller] = test.Contents().front();
    game.Wait(0.5);
    EXPECT_EQ(controller->SnapshotContent().size(), 25u);

    game.StepUntil([&] { return bots->State() == BotServiceProvider::StateType::Update; });
    // 25 bots in batches of ten: the last batch is only five, and with it the provider goes idle.
    // The first batch has already run when StepUntil returns.
    for (const std::size_t updated : {10, 20, 25}) {
        EXPECT_EQ(bots->UpdatedEntries().size(), updated);
        EXPECT_EQ(bots->State() == BotServiceProvider::StateType::Idle, updated == 25);
        game.Step();
    }

    // Both scores arrive before the next step. The player must end up first, so the 5 may not win
    // over the 5000.
    for (const int score : {5, 5000})
        game.Send(UpdatePlayerScore{.leaderboardId = data->Name(), .score = score});
    game.Step(2);
    EXPECT_EQ(data->PlayerPosition(), 0);
}

}  // namespace

}  // namespace Velmora
