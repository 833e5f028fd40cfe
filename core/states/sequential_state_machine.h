#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/enum.h"
#include "engine/base/error.h"

namespace Velmora {

enum class SequentialTriggerType { JumpToEnd = 0, PreventStateChange = 1, ForceNextState = 2 };

// Does the work of a sequential machine.
template <class TState>
class ISequentialStateMachineOwner {
public:
    virtual ~ISequentialStateMachineOwner() = default;
    virtual void ExecuteState(TState state) = 0;
    virtual void StateChange(TState previous, TState next) {}
};

// Walks through the phases of an enumeration, one a step. The last phase is entered but never executed: it
// means "done".
//
//   enum class SetupPhase { Load, Build, Ready };
//
//   class Shelf : public Component, ISequentialStateMachineOwner<SetupPhase> {
//       void OnUpdate() override { setup.Advance(); }
//       void ExecuteState(SetupPhase phase) override {
//           // Still loading: the same phase again in the next frame.
//           if (phase == SetupPhase::Load && !book.IsLoaded())
//               setup.Trigger(SequentialTriggerType::PreventStateChange);
//       }
//       SequentialStateMachine<SetupPhase> setup{*this};
//   };
template <class TState>
    requires std::is_enum_v<TState>
class SequentialStateMachine {
public:
    // Without a list: all values of the enumeration in ascending order.
    explicit SequentialStateMachine(ISequentialStateMachineOwner<TState>& owner)
        : SequentialStateMachine(owner, EnumValues<TState>()) {}
    SequentialStateMachine(ISequentialStateMachineOwner<TState>& owner, std::vector<TState> sequence)
        : owner(owner), states(std::move(sequence)) {
        if (states.size() < 2) throw ArgumentError("A sequence needs a first and a last state");
    }

    TState CurrentState() const { return states[currentState]; }
    TState NextState() const { return states[nextState]; }
    bool IsRunning() const { return currentState != nextState; }

    void Restart() {
        currentState = 0;
        nextState = 1;
    }

    void Advance() {
        if (!IsRunning()) return;
        owner.ExecuteState(CurrentState());
        GoToNextState();
    }

    // From within ExecuteState these change the step that follows it.
    void Trigger(SequentialTriggerType trigger) {
        if (trigger == SequentialTriggerType::JumpToEnd) nextState = states.size() - 1;
        if (trigger == SequentialTriggerType::PreventStateChange) preventNextStateChange = true;
    }
    // ForceNextState goes to any state, also backwards, and on from there. It wakes a machine that is done,
    // which then executes its last state once.
    void Trigger(SequentialTriggerType trigger, TState state) {
        if (trigger != SequentialTriggerType::ForceNextState) return;
        const auto found = std::find(states.begin(), states.end(), state);
        if (found == states.end()) throw IndexError("The state isn't part of this sequence");
        nextState = found - states.begin();
    }

private:
    void GoToNextState() {
        if (!preventNextStateChange) {
            const std::size_t reached = nextState;
            if (currentState != reached) {
                const TState previous = CurrentState();
                currentState = reached;
                owner.StateChange(previous, CurrentState());
            }
            nextState = std::min(reached + 1, states.size() - 1);
        }
        preventNextStateChange = false;
    }

    ISequentialStateMachineOwner<TState>& owner;
    const std::vector<TState> states;
    std::size_t currentState = 0;
    std::size_t nextState = 1;
    bool preventNextStateChange = false;
};

}  // namespace Velmora
