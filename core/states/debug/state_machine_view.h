/*
 * Draws the live state of both kinds of state machine as labels in categories, without changing
 * the machine. For a finite machine it shows the states, the active one and its ways out, and
 * calls itself for the inner machine of a container, one level deeper each time. For a sequential
 * machine it lists the phases and colors the current one green.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "core/states/common_states.h"
#include "core/states/sequential_state_machine.h"
#include "engine/base/enum.h"
#include "engine/base/format.h"

// A state machine on a developer page: FiniteStateMachineDebugExtensions::Draw(stateMachine, context);
namespace Velmora::FiniteStateMachineDebugExtensions {

template <class TTrigger>
void Draw(const FiniteStateMachine<TTrigger>& machine, DebugMenuContext& context) {
    using Machine = FiniteStateMachine<TTrigger>;
    // Nested machines repeat the same titles; the address keeps the keys of each machine apart.
    const auto hash = reinterpret_cast<std::uintptr_t>(&machine);
    const auto key = [&](const char* form) { return Format(form, hash); };

    const auto status = context.AddCategory(key("{0}_CatStatus"), "State machine status");
    if (!status) return;
    if (const auto history = context.AddCategory(key("{0}_CatHistory"), "History"))
        context.AddError("ERROR: field 'history' is not initialized");  // these machines keep none
    if (const auto all = context.AddCategory(key("{0}_CatAllStates"), "List of all States")) {
        // Removed states are listed too, since Remove only disables them.
        for (const auto& state : machine.States())
            context.AddLabel("- " + Machine::GetStateDebugName(state.get()));
    }
    context.AddLabel(machine.GetCurrentStateDebugName());
    // Null before the first Advance and after a Restart; the cast below then gives null as well.
    const auto* active = machine.CurrentState();
    if (const auto* container = dynamic_cast<const ContainerState<TTrigger>*>(active)) {
        if (const auto inner = context.AddCategory(key("{0}_CatInternalFSM"), "Internal FSM"))
            Draw(container->StateMachine(), context);
    }
    // The category is added even when no state is active and just stays empty then.
    if (const auto ways = context.AddCategory(key("{0}_CatTransitions"), "Transitions"); ways && active) {
        for (const auto& transition : active->Transitions()) {
            context.AddLabel(TypeNameOf(*transition) + " -> " +
                             Machine::GetStateDebugName(transition->TargetState()));
        }
    }
}

}  // namespace Velmora::FiniteStateMachineDebugExtensions

namespace Velmora::SequentialStateMachineDebugExtensions {

template <class TState>
    requires std::is_enum_v<TState>
void Draw(TState current, DebugMenuContext& context) {
    const auto status = context.AddCategory("State machine status");
    if (!status) return;
    // These are all values of the enumeration, even those that a machine's own sequence leaves
    // out.
    for (const TState state : EnumValues<TState>()) {
        const auto color = context.DoColor(state == current ? Color(0, 1, 0) : Color(0.5f, 0.5f, 0.5f));
        context.AddLabel(EnumName(state));
    }
}
// Has to stay below the overload for enumerators, or the call inside wouldn't find it.
template <class TState>
void Draw(const SequentialStateMachine<TState>& machine, DebugMenuContext& context) {
    Draw(machine.CurrentState(), context);
}

}  // namespace Velmora::SequentialStateMachineDebugExtensions
