/*
 * Draws the loading state machine in the debug menu, and a list of its transitions with a switch
 * for each. Each Draw collects the transitions afresh, chains them by their states and matches the
 * switches to them by position.
 */
#include "services/loading/debug/loading_provider_page.h"

#include "core/debug/private_member.h"
#include "core/states/debug/state_machine_view.h"

namespace Velmora {

// Gives access to the provider's private stateMachine by name, so renaming that member must be
// followed here.
PRIVATE_MEMBER(MachineOfLoadingProvider, LoadingProcessServiceProvider, stateMachine)

const LoadingStateMachine& LoadingMachineOf(LoadingProcessServiceProvider& provider) {
    return MachineOfLoadingProvider(provider);
}

void DrawLoadingMachine(LoadingProcessServiceProvider& provider, DebugMenuContext& context) {
    FiniteStateMachineDebugExtensions::Draw(LoadingMachineOf(provider), context);
}

void LoadingTransitionList::Draw(const LoadingStateMachine& machine, DebugMenuContext& context) {
    const auto category = context.AddCategory("All transitions");
    if (!category) return;
    const std::vector<Entry> entries = SortTransitions(FindTransitions(machine));
    // Switches for new rows start off. They belong to positions, so they move to other transitions
    // if the order changes.
    isOn.resize(entries.size());
    DrawToggleAll(context);
    if (context.AddButton("Turn off")) TurnOffTransitions();
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const auto& [source, transition] = entries[i];
        const std::string text = source->Name() + " -> " + transition->TargetState()->Name();
        if (context.AddButton(Format("transition{0}", i), text)) isOn[i] = !isOn[i];
        if (isOn[i])
            context.AddLabel(
                Format("Usable: {0}, triggered: {1}", transition->IsUsable(), transition->HasTriggered()));
    }
}

void LoadingTransitionList::DrawToggleAll(DebugMenuContext& context) {
    // Also disabled for an empty list, where nothing is off.
    const auto disabled = context.DoDisable(std::count(isOn.begin(), isOn.end(), false) == 0);
    if (context.AddButton("Toggle ALL")) isOn.assign(isOn.size(), true);
}

auto LoadingTransitionList::FindTransitions(const LoadingStateMachine& machine) -> std::vector<Entry> {
    std::vector<Entry> found;
    for (const auto& state : machine.States()) {
        // The entries borrow raw pointers from the machine and mustn't outlive it.
        for (const auto& transition : state->Transitions()) found.push_back({state.get(), transition.get()});
    }
    return found;
}

bool LoadingTransitionList::AreConnected(const Entry& source, const Entry& destination) {
    return source.transition->TargetState() == destination.source;
}

// What connects to nothing is left out.
auto LoadingTransitionList::SortTransitions(std::vector<Entry> remaining) -> std::vector<Entry> {
    if (remaining.empty()) return {};
    std::vector<Entry> sorted{remaining.back()};
    remaining.pop_back();
    const auto tryPlace = [&](const Entry& entry) {
        // The first neighbour decides the place: next to B -> C, an entry C -> D goes after it and
        // A -> B before it.
        for (auto placed = sorted.begin(); placed != sorted.end(); ++placed) {
            const bool follows = AreConnected(*placed, entry);
            if (!follows && !AreConnected(entry, *placed)) continue;
            sorted.insert(follows ? placed + 1 : placed, entry);
            return true;
        }
        return false;
    };
    for (auto next = remaining.begin(); next != remaining.end();) {
        if (tryPlace(*next)) {
            remaining.erase(next);
            // Back to the start, since an entry passed over earlier may connect to the one just
            // placed. Each restart follows a removal, so the loop ends.
            next = remaining.begin();
        } else {
            ++next;
        }
    }
    return sorted;
}

}  // namespace Velmora
