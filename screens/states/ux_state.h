#pragma once

#include <map>

#include "screens/states/ui_state.h"

namespace Velmora {

struct FeatureScreen;

// A context: a family of screens, and the views that all of them share.
class UxState {
public:
    explicit UxState(UxStateId id, std::shared_ptr<const FeatureScreen> screen = nullptr);

    void Begin();  // in DefaultUiState
    void End();
    void Trigger(UiStateTrigger trigger, const ViewData& data);
    bool HasTransition(UiStateTrigger trigger) const;  // from the present state

    UxStateId Id() const { return id; }
    std::string Name() const;
    const std::shared_ptr<const FeatureScreen>& Screen() const { return screen; }  // in FeatureUxState
    UiStateId CurrentUiStateId() const { return current; }
    const UiState& CurrentUiState() const { return *states.at(current); }
    const std::vector<ViewId>& GetViewsAdded() const { return viewsAdded; }

private:
    void AddView(ViewId view, const ViewData& data = {});

    const UxStateId id;
    const std::shared_ptr<const FeatureScreen> screen;
    const std::vector<UiTransition> transitions;
    std::map<UiStateId, std::unique_ptr<UiState>> states;
    UiStateId current = UiStateId::DefaultUiState;
    std::vector<ViewId> viewsAdded;
};

}  // namespace Velmora
