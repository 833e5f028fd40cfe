#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/error.h"
#include "engine/base/type.h"

namespace Velmora {

// A process as states, and triggers that lead from one to the next:
//
//   enum class DoorTrigger { Push, Pull, Lock };
//
//   class OpenState : public FiniteState<DoorTrigger> {
//       void Begin() override { sound.Play("creak"); }
//   };
//
//   FiniteStateMachine<DoorTrigger> door;
//   auto& shut = door.Add<ShutState>();  // the first one is the start
//   auto& open = door.Add<OpenState>();
//   shut.On(DoorTrigger::Push).To(open);
//   open.On(DoorTrigger::Pull).To(shut);
//
//   door.Advance();                   // every frame; the first time, shut begins
//   door.Trigger(DoorTrigger::Push);  // remembered until the next Advance, which leads to open
//
// Triggers are enumerators, records or shared pointers. common_states.h has states for nested machines, for
// notices and for services.
template <class TTrigger>
class FiniteStateMachine;
template <class TTrigger>
class FiniteState;

// A way out of a state. Once triggered it stays so until it is taken, also while its state isn't active.
template <class TTrigger>
class FiniteTransition {
public:
    virtual ~FiniteTransition() = default;

    FiniteTransition& To(FiniteState<TTrigger>& target) {
        targetState = &target;
        return *this;
    }
    FiniteState<TTrigger>* TargetState() const { return targetState; }

    bool Enabled() const { return enabled; }
    void SetEnabled(bool value) { enabled = value; }
    bool IsUsable() const { return enabled && targetState && targetState->Enabled(); }
    bool HasTriggered() const { return hasTriggered; }

    // Calls Trigger when this is what it waits for.
    virtual void TryTriggering(const TTrigger& trigger) = 0;

protected:
    void Trigger() { hasTriggered = hasTriggered || IsUsable(); }

private:
    friend class FiniteStateMachine<TTrigger>;
    FiniteState<TTrigger>* targetState = nullptr;
    bool enabled = true;
    bool hasTriggered = false;
};

template <class TTrigger>
class ConditionTransition : public FiniteTransition<TTrigger> {
public:
    using Condition = std::function<bool(const TTrigger&)>;
    explicit ConditionTransition(Condition condition) : condition(std::move(condition)) {}
    void TryTriggering(const TTrigger& trigger) override {
        if (condition(trigger)) this->Trigger();
    }

private:
    const Condition condition;
};

// One state. Override the hooks you need:
//
//   Begin    when it becomes active
//   Execute  at every Advance while it is active, beginning with the one that made it so
//   End      when it is left
template <class TTrigger>
class FiniteState {
public:
    using Transition = FiniteTransition<TTrigger>;

    virtual ~FiniteState() = default;
    virtual std::string Name() const { return TypeNameOf(*this); }
    bool Enabled() const { return enabled; }  // nothing leads into a disabled state

    // Adds a way out: for one trigger, for all that meet a condition, or with a transition class of its own.
    // When one Advance finds several triggered, it takes the one added first.
    Transition& On(TTrigger trigger) {
        return On([trigger](const TTrigger& offered) { return offered == trigger; });
    }
    template <std::predicate<const TTrigger&> Condition>
    Transition& On(Condition condition) {
        return On<ConditionTransition<TTrigger>>(std::move(condition));
    }
    template <std::derived_from<Transition> T, class... Arguments>
    T& On(Arguments&&... arguments) {
        auto transition = std::make_unique<T>(std::forward<Arguments>(arguments)...);
        T& made = *transition;
        transitions.push_back(std::move(transition));
        return made;
    }
    const std::vector<std::unique_ptr<Transition>>& Transitions() const { return transitions; }

    // Offered by the machine; a state may also trigger its own ways out.
    virtual void Trigger(const TTrigger& trigger) {
        for (const auto& transition : transitions) {
            if (transition->IsUsable()) transition->TryTriggering(trigger);
        }
    }

protected:
    virtual void Begin() {}
    virtual void Execute() {}
    virtual void End() {}
    virtual void OnStateIsAboutToRestart() {}  // a transition to itself: End and Begin follow

    bool IsActive() const { return isActive; }
    virtual void SetEnabled(bool value) { enabled = value; }

private:
    friend class FiniteStateMachine<TTrigger>;
    std::vector<std::unique_ptr<Transition>> transitions;
    bool enabled = true;
    bool isActive = true;
};

namespace Detail {
void LogStateChange(const std::string& from, const std::string& to);
}

template <class TTrigger>
class FiniteStateMachine {
public:
    using State = FiniteState<TTrigger>;

    // Makes a state, which lives as long as the machine. The machine starts in the first one.
    template <std::derived_from<State> T, class... Arguments>
    T& Add(Arguments&&... arguments) {
        auto state = std::make_unique<T>(std::forward<Arguments>(arguments)...);
        T& made = *state;
        states.push_back(std::move(state));
        return made;
    }
    // From now on nothing leads into the state. If it is active it stays so until it is left.
    void Remove(State& state) { state.enabled = false; }

    // Offers a trigger to the active state; when there is none the trigger is lost.
    void Trigger(const TTrigger& trigger) {
        if (activeState) activeState->Trigger(trigger);
    }

    // Takes one triggered way out, if there is any, and then executes the state that is active.
    void Advance() {
        if (!activeState) {
            if (states.empty()) throw StateError("A machine without states can't advance");
            Enter(*states.front());
        }
        if (State* target = activeState ? ConsumeTrigger() : nullptr) {
            if (target == activeState) target->OnStateIsAboutToRestart();
            Leave();
            Enter(*target);
        }
        if (activeState) activeState->Execute();
    }

    // Ends the active state. The next Advance begins at the start.
    void Restart() {
        if (!activeState) return;
        Leave();
        activeState = nullptr;
    }

    State* CurrentState() const { return activeState; }
    bool IsRunning() const { return activeState != nullptr; }

    // For developers.
    void SetLogAllStateChange(bool log) { logAllStateChange = log; }
    const std::vector<std::unique_ptr<State>>& States() const { return states; }
    std::string GetCurrentStateDebugName() const {
        return "Current State: " + GetStateDebugName(activeState);
    }
    static std::string GetStateDebugName(const State* state) { return state ? TypeNameOf(*state) : "Null"; }

private:
    State* ConsumeTrigger() {
        for (const auto& transition : activeState->transitions) {
            if (!transition->IsUsable() || !transition->hasTriggered) continue;
            transition->hasTriggered = false;
            return transition->targetState;
        }
        return nullptr;
    }
    void Leave() {
        activeState->End();
        activeState->isActive = false;
    }
    void Enter(State& next) {
#if VELMORA_DEVELOPER
        if (logAllStateChange)
            Detail::LogStateChange(activeState ? activeState->Name() : "Null", next.Name());
#endif
        activeState = &next;
        next.isActive = true;
        next.Begin();
    }

    std::vector<std::unique_ptr<State>> states;
    State* activeState = nullptr;
    bool logAllStateChange = false;
};

}  // namespace Velmora
