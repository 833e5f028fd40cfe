/*
 * Checks that a SequentialStateMachine walks through the values of an enum and stops at the last.
 * In an Advance the owner is first told to execute the current state and then hears of the change,
 * so "Build > Load" in the log is one Advance.
 */
#include <gtest/gtest.h>

#include "core/states/sequential_state_machine.h"

namespace Velmora {
namespace {

// The walk goes by value and not by declaration: -1, 0, 3, 7, hence Build, Load, Wait, Done.
enum class Phase { Wait = 3, Build = -1, Load = 0, Done = 7 };

struct Sequence : ISequentialStateMachineOwner<Phase> {
    std::string log;
    std::function<void(Phase)> work = [](Phase) {};
    SequentialStateMachine<Phase> machine{*this};

    void ExecuteState(Phase phase) override { log += EnumName(phase) + " ", work(phase); }
    void StateChange(Phase, Phase next) override { log += "> " + EnumName(next) + " "; }
    std::string Advance(int times = 1) {
        log.clear();
        while (times-- > 0) machine.Advance();
        return log;
    }
};

TEST(SequentialStateMachine, WalksToTheLastStateAndStops) {
    Sequence sequence;
    EXPECT_EQ(sequence.machine.CurrentState(), Phase::Build);
    // Three of the nine Advances do something; the machine stops on reaching Done and doesn't
    // execute it.
    EXPECT_EQ(sequence.Advance(9), "Build > Load Load > Wait Wait > Done ");
    EXPECT_FALSE(sequence.machine.IsRunning());
    sequence.machine.Restart();
    EXPECT_EQ(sequence.Advance(), "Build > Load ");
}

TEST(SequentialStateMachine, TheOwnerSteers) {
    Sequence sequence;
    bool first = true;
    sequence.work = [&](Phase) {
        // Steers in the first call only. That Advance executes Build and stays there; the jump is
        // kept for the second one, which executes Build again and then goes to Done.
        if (!std::exchange(first, false)) return;
        sequence.machine.Trigger(SequentialTriggerType::PreventStateChange);
        sequence.machine.Trigger(SequentialTriggerType::JumpToEnd);
    };
    EXPECT_EQ(sequence.Advance(9), "Build Build > Done ");

    sequence.machine.Trigger(SequentialTriggerType::ForceNextState, Phase::Load);
    EXPECT_EQ(sequence.Advance(9), "Done > Load Load > Wait Wait > Done ") << "a finished one wakes up";

    sequence.machine.Restart();
    sequence.machine.Trigger(SequentialTriggerType::ForceNextState, Phase::Build);
    EXPECT_EQ(sequence.Advance(), "") << "it already stands there";
}

TEST(SequentialStateMachine, RefusesWhatItCannotWalk) {
    Sequence sequence;
    EXPECT_THROW(SequentialStateMachine<Phase>(sequence, {Phase::Done}), ArgumentError);
    // A given list starts with its first entry, not with the lowest value: Wait is 3, Load is 0.
    SequentialStateMachine<Phase> part(sequence, {Phase::Wait, Phase::Load});
    EXPECT_EQ(part.CurrentState(), Phase::Wait);
    EXPECT_THROW(part.Trigger(SequentialTriggerType::ForceNextState, Phase::Done), IndexError);
}

}  // namespace
}  // namespace Velmora
