/*
 * Plays the claim of a mission reward in a running game and disturbs it, by closing its view or by
 * killing the game around the grant. Both tests end in ExpectPaidOnce, which claims again if the
 * mission is still open and then compares the balance. Each disturbance gets a fresh
 * ClaimedMission, so no run inherits money or saves from the one before.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "app/testing/played_game.h"
#include "core/save/save_messages.h"
#include "core/testing/spy.h"
#include "data/save/save_service.h"
#include "messages/navigation.h"
#include "messages/rewards.h"
#include "simulation/testing/progression.h"
#include "ui/views/view_manager.h"

namespace Velmora {
namespace {

using ProgressionTest::Money;
using ProgressionTest::StoryMissions;

constexpr std::uint64_t Coins = 200;

// The first mission of the story is met, and what it gives is about to be claimed.
struct ClaimedMission : PlayedGame {
    ClaimedMission() {
        ProgressionTest::Act<Tags::Purchase>("AC_Property_Brown_Terrain01");
        Wait(0.5);
        OpenClaim();
    }
    void OpenClaim() {
        Play(R"(
- tap: { id: MissionMenuButton }
- tap if there: LeftBubble/Skip
  within: 2
- tap: Body/Continue
- wait for: { text: Wonderful, in: MissionView }
- wait: 1)");
    }
    void Claim() { Play("- tap: { text: Wonderful, in: MissionView }"); }
    bool IsPaid() { return Money(*this, CurrencyType::SoftCurrency) >= before + Coins; }
    bool IsCompleted() { return StoryMissions(*this, MissionStatus::Completed) == "M01 "; }

    // Whatever has happened: a claim that is still open can be made once more, and none pays twice.
    void ExpectPaidOnce() {
        // Paid without being completed would allow a second payment, and completed without being
        // paid would lose the reward. Either both have happened or neither.
        EXPECT_EQ(IsPaid(), IsCompleted());
        if (!IsCompleted()) {
            OpenClaim();
            Claim();
        }
        Play("- { expect: in city, is: true, within: 9 }\n- wait: 1");
        EXPECT_TRUE(IsCompleted());
        // An exact comparison, unlike the one in IsPaid: from 1000 coins it has to be 1200, and
        // 1400 would mean two payments.
        EXPECT_EQ(Money(*this, CurrencyType::SoftCurrency), before + Coins);
    }

    // A member initializer runs before the constructor's body, so this is the balance before the
    // purchase and the claim.
    const std::uint64_t before = Money(*this, CurrencyType::SoftCurrency);
};

TEST(RewardClaim, PaysOnceWhenItsScreenIsTakenAwayAtAnyMoment) {
    for (const double seconds : {0.5, 2.6}) {
        SCOPED_TRACE(seconds);
        ClaimedMission game;
        game.Claim();
        game.Wait(seconds);
        game.Send(CloseMissionView{});
        game.Play("- { expect: in city, is: true, within: 9 }\n- wait: 1");
        game.ExpectPaidOnce();
    }
}

// A regular save may fall on any frame, and the game may end right after it.
TEST(RewardClaim, PaysOnceWhenTheGameIsKilledAroundTheGrant) {
    // A trial run counts the frames from the claim to the first report of a reward. The spy is set
    // up before the claim so that it can't miss it. The runs below rely on the grant falling on
    // about the same frame again.
    const auto framesUntilGrant = [] {
        ClaimedMission game;
        const Spy<RewardProcessedMessage> counted;
        game.Claim();
        int frames = 0;
        for (; !counted.Heard(); ++frames) game.Step();
        return frames;
    }();
    const int around = std::getenv("VELMORA_LONG_TESTS") ? 6 : 0;
    // If the trial took 100 frames, the game is saved and killed after 99 and after 100. With the
    // environment variable set, whatever its value, it is 93 to 106, which makes 14 games.
    for (int frames = framesUntilGrant - 1 - around; frames <= framesUntilGrant + around; ++frames) {
        SCOPED_TRACE(frames);
        ClaimedMission game;
        game.Claim();
        game.Step(frames);
        // Read before the save is asked for, or a save written at once would pass unnoticed. The
        // change of the timestamp shows that the save is stored, however many frames it had to
        // wait, and only then is the game killed.
        const std::int64_t stored = SaveService::Instance()->StoredTimestamp();
        game.Broadcast(MandatorySaveMessage{});
        game.StepUntil([&] { return SaveService::Instance()->StoredTimestamp() != stored; });
        game.KillAndRestart();
        game.ExpectPaidOnce();
    }
}

}  // namespace
}  // namespace Velmora
