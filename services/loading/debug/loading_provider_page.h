#pragma once

#include "core/debug/debug_menu_page.h"
#include "services/loading/game_init_service_provider.h"
#include "services/loading/game_loading_service_provider.h"

namespace Velmora {

const LoadingStateMachine& LoadingMachineOf(LoadingProcessServiceProvider& provider);

// Every transition of a machine, each behind one that leads to it, with a switch that shows its details.
class LoadingTransitionList {
public:
    void Draw(const LoadingStateMachine& machine, DebugMenuContext& context);

private:
    struct Entry {
        const LoadingState* source;
        const LoadingState::Transition* transition;
    };
    static std::vector<Entry> FindTransitions(const LoadingStateMachine& machine);
    static std::vector<Entry> SortTransitions(std::vector<Entry> remaining);
    static bool AreConnected(const Entry& source, const Entry& destination);
    void DrawToggleAll(DebugMenuContext& context);
    void TurnOffTransitions() { isOn.assign(isOn.size(), false); }

    std::vector<bool> isOn;  // by place in the list
};

void DrawLoadingMachine(LoadingProcessServiceProvider& provider, DebugMenuContext& context);

// The machine of one of the two providers that lead through loading.
template <class TProvider>
class LoadingProviderPage : public DebugMenuPageOf<TProvider> {
public:
    LoadingProviderPage() : DebugMenuPageOf<TProvider>(std::string(TypeName<TProvider>())) {}
    void Draw(TProvider& provider, DebugMenuContext& context) override {
        DrawLoadingMachine(provider, context);
        transitions.Draw(LoadingMachineOf(provider), context);
    }

private:
    LoadingTransitionList transitions;
};

using GameInitMenuPage = LoadingProviderPage<GameInitServiceProvider>;
using GameLoadingMenuPage = LoadingProviderPage<GameLoadingServiceProvider>;

}  // namespace Velmora
