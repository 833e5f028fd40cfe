/*
 * Drives a set of tweens by hand, without an application, and checks values and the order of calls
 * after chosen steps. Tweens reach a lamp through its getter and setter, while hooks add words to
 * a shared list that is compared as a whole. Much of it guards one promise: the size of a step
 * changes neither the result nor the order of calls. The rest covers how tweens end: by
 * completion, by killing, by the death of a target or owner, and by their own hooks.
 */
#include "engine/animation/tween.h"

#include <gmock/gmock.h>

#include "engine/base/log.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Lamp : Tracked {
    float Power() const { return power; }
    void SetPower(float value) { power = value; }
    // Marks the lamp as destroyed but leaves its memory in place, so tests can still read its
    // power afterwards. Freeing the lamp is a separate case.
    void Destroy() { MarkDestroyed(); }

    float power = 0;
};

class TweenTest : public testing::Test {
protected:
    Tween Power(float end, float duration, Lamp* target = nullptr) {
        // Linear, so that a share of the time is the same share of the way and expected values can
        // be worked out in the head.
        return tweens.To(target ? target : &lamp, &Lamp::Power, &Lamp::SetPower, end, duration)
            .SetEase(Ease::Linear);
    }
    std::function<void()> Say(std::string word) {
        return [this, word] { said.push_back(word); };
    }
    void Step(float seconds, int times = 1) {
        // Both clocks get the same time here; the test of clocks steps the tweens directly to tell
        // them apart.
        for (int i = 0; i < times; ++i) tweens.Step(seconds, seconds);
    }

    Tweens tweens;
    Lamp lamp;
    std::vector<std::string> said;
};

TEST_F(TweenTest, MovesFromWhereTheValueStandsWhenItsTurnComes) {
    const Tween tween = Power(10, 2).SetDelay(1);
    EXPECT_EQ(lamp.power, 0);
    Step(0.5f);
    // Changed during the delay, so the tween must read its start when the delay is over. One
    // second into its two it stands at 2 + (10 - 2) / 2 = 6, and the share of 0.5 leaves the delay
    // out.
    lamp.power = 2;
    Step(1.5f);
    EXPECT_FLOAT_EQ(lamp.power, 6);
    EXPECT_FLOAT_EQ(tween.ElapsedShare(), 0.5f);
    Step(5);
    EXPECT_EQ(lamp.power, 10);
    EXPECT_FALSE(tween.IsPlaying());
}

TEST_F(TweenTest, WholeNumbersArriveExactly) {
    // Too large for a signed 64-bit number, and too fine for a float to carry exactly. The way
    // from the least to the greatest signed value below doesn't fit into a signed number either.
    std::uint64_t coins = 18'000'000'000'000'000'000u;
    std::int64_t balance = std::numeric_limits<std::int64_t>::min();
    tweens.To(&lamp, [&] { return coins; }, [&](std::uint64_t value) { coins = value; }, 7, 1);
    tweens
        .To(
            &lamp, [&] { return balance; }, [&](std::int64_t value) { balance = value; },
            std::numeric_limits<std::int64_t>::max(), 1)
        .SetEase(Ease::InOutBack);  // overshoots both ends
    for (int i = 0; i < 10; ++i) {
        const auto before = coins;
        Step(0.1f);
        EXPECT_LT(coins, before);
    }
    // A spare step, so that the end is reached whatever the rounding of ten times 0.1.
    Step(0.1f);
    EXPECT_EQ(coins, 7u);
    EXPECT_EQ(balance, std::numeric_limits<std::int64_t>::max());
}

// The same sequence in many small steps, in few large ones and in a single one.
TEST_F(TweenTest, EveryStepSizeGivesTheSameCallsInTheSameOrder) {
    const auto run = [&](float step) {
        said.clear();
        lamp.power = 0;
        // The first part runs from 0 to 0.5 and the second from 0.7 to 1.2. The joined call starts
        // with the second part and so comes at 0.8; the inserted one comes at 0.3.
        const Sequence sequence = tweens.NewSequence(&lamp)
                                      .Append(Power(1, 0.5f).OnStart(Say("up")).OnComplete(Say("upped")))
                                      .AppendCallback([&] { said.push_back(std::to_string(lamp.power)); })
                                      .AppendInterval(0.2f)
                                      .Append(Power(3, 0.5f).OnComplete(Say("bright")))
                                      .Join(tweens.DelayedCall(nullptr, 0.1f, Say("joined")))
                                      .InsertCallback(0.3f, Say("inserted"))
                                      .AppendCallback(Say("last"))
                                      .OnComplete(Say("complete"))
                                      .OnKill(Say("end"));
        for (int i = 0; i < 300 && sequence.IsPlaying(); ++i) Step(step);
        EXPECT_EQ(lamp.power, 3);
        return said;
    };
    // The "1.000000" shows that the first part has reached its exact end before the callback
    // behind it runs, even when a single step passes over everything.
    const auto expected =
        ElementsAre("up", "inserted", "upped", "1.000000", "joined", "bright", "last", "complete", "end");
    for (const float step : {0.01f, 0.1f, 0.33f, 100.0f}) EXPECT_THAT(run(step), expected) << step;
}

TEST_F(TweenTest, GrowsAfterItWasMadeAndWhileItRuns) {
    const Sequence sequence = tweens.NewSequence(&lamp).Append(Power(1, 1));
    // Moves what is already there back by a second, so the lamp stays dark until 1 and reaches its
    // power at 2.
    sequence.PrependInterval(1);
    // This callback is the last entry when it runs, so the sequence must look for new entries
    // before it decides that it is over. The handle is captured by value, and both copies mean the
    // same sequence.
    sequence.AppendCallback([=, this] { sequence.Append(Power(5, 1)).AppendCallback(Say("grown")); });
    Step(1);
    EXPECT_EQ(lamp.power, 0);
    Step(1);
    EXPECT_EQ(lamp.power, 1);
    Step(1);
    EXPECT_EQ(lamp.power, 5);
    EXPECT_THAT(said, ElementsAre("grown"));
    // Once ended, a sequence refuses further entries with an error instead of dropping them
    // silently.
    EXPECT_THROW(sequence.AppendCallback(Say("late")), StateError);
}

TEST_F(TweenTest, CompletingSkipsInnerCallbacksUnlessAskedAndKillingSkipsCompletion) {
    const auto make = [&] {
        said.clear();
        lamp.power = 0;
        return tweens.NewSequence(&lamp)
            .Append(Power(1, 1).OnComplete(Say("part")))
            .AppendCallback(Say("inside"))
            .Append(Power(2, 1))
            .OnComplete(Say("complete"))
            .OnKill(Say("end"));
    };
    Sequence sequence = make();
    Step(0.5f);
    // Jumps to the final values and calls the sequence's own hooks, but passes over "part" and
    // "inside".
    sequence.Complete();
    EXPECT_EQ(lamp.power, 2);
    EXPECT_THAT(said, ElementsAre("complete", "end"));
    // The sequence has already ended, so this must not call its hooks again.
    sequence.Kill();
    EXPECT_EQ(said.size(), 2u);

    // With true, the calls inside are made as well, in the order in which time would have reached
    // them.
    make().Complete(true);
    EXPECT_THAT(said, ElementsAre("part", "inside", "complete", "end"));

    sequence = make();
    Step(0.5f);
    sequence.Kill();
    // Killing leaves the value where it stood, and later steps no longer touch it.
    EXPECT_EQ(lamp.power, 0.5f);
    EXPECT_THAT(said, ElementsAre("end"));
    Step(5);
    EXPECT_EQ(lamp.power, 0.5f);

    sequence = make().SetLoops(Endless);
    Step(0.5f);
    // An endless sequence has no end to jump to, so completing it changes nothing.
    sequence.Complete();
    EXPECT_TRUE(sequence.IsPlaying());
    EXPECT_EQ(lamp.power, 0.5f);
}

TEST_F(TweenTest, LoopsStartOverOrGoBackAndForth) {
    Lamp other;
    Power(4, 1).SetLoops(2, LoopKind::BackAndForth).OnComplete(Say("back"));
    const Sequence blink = tweens.NewSequence(&other)
                               .AppendInterval(0.5f)
                               .Append(Power(1, 0.5f, &other))
                               .AppendCallback(Say("blink"))
                               .SetLoops(Endless);
    Step(0.75f);
    EXPECT_EQ(lamp.power, 3);
    EXPECT_EQ(other.power, 0.5f);
    Step(0.5f);
    // At 1.25 the lamp is a quarter into its way back: 4 - 4 * 0.25 = 3.
    EXPECT_EQ(lamp.power, 3);
    EXPECT_EQ(other.power, 0);  // every pass begins with the rest
    Step(3.5f);
    EXPECT_EQ(lamp.power, 0);
    EXPECT_EQ(other.power, 0.5f);
    // The last step runs from 1.25 to 4.75. The lamp's tween, made first, goes through the whole
    // step before the blinking one, so "back" at 2 precedes the blinks at 2, 3 and 4.
    EXPECT_THAT(said, ElementsAre("blink", "back", "blink", "blink", "blink"));
    blink.Kill();

    // Callbacks are crossed on the way back too, each once a pass, also under an ease that swings.
    said.clear();
    tweens.NewSequence(nullptr)
        .AppendCallback(Say("a"))
        .Append(Power(1, 1))
        .AppendCallback(Say("b"))
        .SetEase(Ease::InOutElastic)
        .SetLoops(3, LoopKind::BackAndForth);
    Step(0.01f, 400);
    // Three passes: forth gives a, b, back gives b, a, and forth again gives a, b.
    EXPECT_THAT(said, ElementsAre("a", "b", "b", "a", "a", "b"));
    EXPECT_EQ(lamp.power, 1);
}

TEST_F(TweenTest, DeadTargetSilencesItsPartOnlyAndDeadOwnerEndsAll) {
    auto target = std::make_unique<Lamp>();
    auto owner = std::make_unique<Lamp>();
    Power(1, 5, target.get()).OnComplete(Say("completed")).OnKill(Say("ended with its target"));
    // Without an owner the sequence outlives the target of its part and still reaches its callback
    // at 1.
    tweens.NewSequence(nullptr).Append(Power(1, 1, target.get())).AppendCallback(Say("after"));
    const Sequence owned =
        tweens.NewSequence(owner.get()).Append(Power(1, 9)).OnKill(Say("ended with its owner"));
    // Taking the owner away frees this sequence from the owner's end, so its hook stays silent.
    tweens.NewSequence(owner.get()).Append(Power(1, 9)).SetOwner(nullptr).OnKill(Say("never"));
    Step(0.5f);

    owner->Destroy();
    // Ends the tweens of this owner at once, without waiting for a step. For the target below no
    // such call is made, and the next step finds it dead.
    tweens.EndOf(*owner);
    EXPECT_FALSE(owned.IsPlaying());
    EXPECT_THAT(said, ElementsAre("ended with its owner"));
    target->Destroy();
    const float power = target->power;
    Step(1);
    EXPECT_THAT(said, ElementsAre("ended with its owner", "ended with its target", "after"));
    EXPECT_EQ(target->power, power);
}

TEST_F(TweenTest, DestructionHookCanCompleteItsTweens) {
    const Tween tween = Power(1, 1).OnComplete(Say("complete")).OnKill(Say("end"));
    const Sequence sequence = tweens.NewSequence(&lamp).AppendCallback(Say("call")).OnKill(Say("end of all"));
    lamp.Destroy();  // tests as absent while its hook runs
    tween.Complete();
    sequence.Complete(true);
    // Completing still writes the final value, although the target already counts as destroyed.
    EXPECT_EQ(lamp.power, 1);
    EXPECT_THAT(said, ElementsAre("complete", "end", "call", "end of all"));
}

TEST_F(TweenTest, FreedOwnersHooksDontRun) {
    auto owner = std::make_unique<Lamp>();
    tweens.NewSequence(owner.get()).Append(Power(1, 1).OnKill(Say("part"))).OnKill(Say("end"));
    // Here the memory is gone, so hooks, which may refer to the owner, must not run. The tweens
    // are dropped without a word.
    owner.reset();
    Step(0.5f);
    EXPECT_THAT(said, IsEmpty());
    EXPECT_TRUE(tweens.IsEmpty());
}

TEST_F(TweenTest, ErrorsDontKeepTheEndFromComing) {
    ExpectLog("broken setter");
    ExpectLog("broken hook");
    SetLogPrinted(false);
    // The setter and the hook throw on each step, but the error is logged and time goes on, so
    // completion comes after two steps of 0.5.
    tweens.To(
              &lamp, [] { return 0.0f; }, [](float) { throw Error("broken setter"); }, 1, 1)
        .OnUpdate([] { throw Error("broken hook"); })
        .OnComplete(Say("complete"));
    Step(0.5f, 2);
    SetLogPrinted(true);
    EXPECT_THAT(said, ElementsAre("complete"));
}

TEST_F(TweenTest, HooksMayEndAndReplaceTheirTween) {
    Tween running = Power(1, 1);
    running.OnUpdate([&] {
        // The hook goes on using its captures after it has killed the tween it belongs to, so it
        // has to stay alive until it returns. The new tween starts from 0.5 and doesn't move
        // within this step.
        running.Kill();
        running = Power(9, 1);
    });
    Step(0.5f);
    EXPECT_EQ(lamp.power, 0.5f);
    Step(1);
    EXPECT_EQ(lamp.power, 9);
    EXPECT_FALSE(running.IsPlaying());
}

TEST_F(TweenTest, ClocksAndSwings) {
    Lamp other;
    Power(1, 1).SetUnscaled();
    Power(1, 1, &other);
    // The first number is scaled time and the second unscaled: with the game standing still, the
    // unscaled tween alone moves.
    tweens.Step(0, 0.5f);
    EXPECT_EQ(lamp.power, 0.5f);
    EXPECT_EQ(other.power, 0);

    Vector3 place{1, 2, 3};
    const auto get = [&] { return place; };
    const auto set = [&](const Vector3& value) { place = value; };
    // The punch swings to both sides of the start: above it at 0.125 seconds, below it at 0.375.
    tweens.Punch(&lamp, get, set, Vector3(1, 0, 0), 1, 4);
    Step(0.125f);
    EXPECT_GT(place.x, 1.5f);
    Step(0.25f);
    EXPECT_LT(place.x, 0.7f);
    Step(1);
    tweens.Shake(&lamp, get, set, Vector3(0, 1, 0), 1);
    Step(0.35f);
    EXPECT_NE(place.y, 2);
    EXPECT_EQ(place.x, 1);
    Step(1);
    // Both swings end exactly where they began, without leaving a rounding error behind.
    EXPECT_EQ(place, Vector3(1, 2, 3));
}

}  // namespace
}  // namespace Velmora
