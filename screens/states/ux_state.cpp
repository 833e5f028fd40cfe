/*
 * Runs one context: it holds a state for each place that its transitions lead to, passes triggers
 * to them and moves from one to the next. The states and their view data outlive End, so a context
 * can begin again later. Its shared views are listed apart from those of the states and stay while
 * the states change.
 */
#include "screens/states/ux_state.h"

#include "core/messaging/message_service.h"
#include "engine/base/enum.h"
#include "messages/feature_views.h"
#include "messages/view_data.h"
#include "screens/states/feature_screens.h"
#include "ui/views/view_manager.h"

namespace Velmora {

UxState::UxState(UxStateId id, std::shared_ptr<const FeatureScreen> featureScreen)
    : id(id), screen(std::move(featureScreen)), transitions(UiTransitionsOf(id)) {
    // The current state has to be in the map from the start, because it is looked up with at.
    states[current] = UiState::Create(current);
    if (screen) {
        states[UiStateId::FeatureUiState] = std::make_unique<UiState>(UiState::Screen{
            .view = ViewIdOf(screen->view), .dataTrigger = UiStateTrigger::Feature, .opens = screen->opens});
    }
    for (const UiTransition& transition : transitions) {
        // The check keeps the feature's state from above, which Create would replace with one that
        // has no view.
        if (!states.contains(transition.to)) states[transition.to] = UiState::Create(transition.to);
    }
}

std::string UxState::Name() const {
    return screen ? screen->state : EnumName(id);
}

void UxState::Begin() {
    using enum UxStateId;
    if (id == OverviewUxState || id == BuildUxState || id == PropertyUxState) AddView(View::TopBarView);
    if (id == PropertyUxState) AddView(View::DooberView, DooberViewData{DooberFilter::CityProblem});
}

void UxState::End() {
    // Back to the default state, so that the next Begin starts from there.
    states.at(std::exchange(current, UiStateId::DefaultUiState))->End();
    for (const auto& [other, state] : states) state->RemoveViews();  // what was left in the background
    RemoveAddedViews(viewsAdded);
}

void UxState::Trigger(UiStateTrigger trigger, const ViewData& data) {
    // All states hear it before the transition is looked up, so the next one has its data when it
    // begins.
    for (const auto& [other, state] : states) state->OnTrigger(trigger, data);
    // The problem's view takes the place of the shared top bar and doobers of this context.
    if (id == UxStateId::PropertyUxState && trigger == UiStateTrigger::CityProblem)
        RemoveAddedViews(viewsAdded);
    if (id == UxStateId::MinigameUxState && trigger == UiStateTrigger::MinigameBackFromShop)
        Bus().Send(OnReturnFromShopDirectMessage{});

    const auto transition = std::ranges::find_if(
        transitions, [&](const UiTransition& way) { return way.from == current && way.trigger == trigger; });
    if (transition == transitions.end()) return;
    // A restart lets a state decide for itself whether its view closes and opens again.
    if (transition->to == current) return states.at(current)->Restart();
    // The old state ends first, which brings back the views that it hid before the new one shows
    // its own.
    states.at(std::exchange(current, transition->to))->End();
    states.at(current)->Begin();
}

bool UxState::HasTransition(UiStateTrigger trigger) const {
    return std::ranges::any_of(
        transitions, [&](const UiTransition& way) { return way.from == current && way.trigger == trigger; });
}

void UxState::AddView(ViewId view, const ViewData& data) {
    ViewManager::Instance().AddView(view, data);
    viewsAdded.push_back(view);
}

}  // namespace Velmora
