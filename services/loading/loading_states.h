/*
 * Building blocks for state machines that share one trigger type: a state hands out a trigger, and
 * the predicates here decide which way out is open. A loading step is a pair of states. The notice
 * state is left through IsDone once its time-out has fired, the idle state behind it once the
 * lowest tracker status has come to HasLoadedPrerequisite. AddStep builds such a pair and joins
 * its halves, and LoadingStep::To joins it to what follows, so a sequence is a chain of To calls.
 */
#pragma once

#include "core/loading/loading_messages.h"
#include "core/services/game_init_activator.h"
#include "core/states/common_states.h"
#include "engine/assets/scenes.h"

namespace Velmora {

class LoadingProcessService;
class LoadingProcessServiceProvider;

// What drives the machines of loading.
struct LoadingProcessTrigger {
    bool doTrigger = false;                                                // the state itself is done
    LoadingTrackingStatus trackerStatus = LoadingTrackingStatus::Nothing;  // the lowest one, every frame
    std::shared_ptr<const Message> request;                                // somebody wants something
};
using LoadingState = FiniteState<LoadingProcessTrigger>;
using LoadingStateMachine = FiniteStateMachine<LoadingProcessTrigger>;

// --- ways out of a state: state.On(IsDone).To(next) ---

inline bool IsDone(const LoadingProcessTrigger& trigger) {
    return trigger.doTrigger;
}
// Higher statuses pass too: with one task at HasLoadedPrerequisite and another at HasLoadedMain
// the wait is over.
inline bool AllHaveLoadedPrerequisite(const LoadingProcessTrigger& trigger) {
    return trigger.trackerStatus >= LoadingTrackingStatus::HasLoadedPrerequisite;
}
template <class TRequest>
bool IsRequest(const LoadingProcessTrigger& trigger) {
    // The pointer is tested first because a trigger may carry no request. Type objects are
    // compared by address, so only exactly TRequest matches, not a type derived from it.
    return trigger.request && &trigger.request->GetType() == &TypeOf<TRequest>();
}

// At every second trigger, whatever it is: gives messages time to arrive.
class AutoTriggerTransition : public FiniteTransition<LoadingProcessTrigger> {
public:
    void TryTriggering(const LoadingProcessTrigger& trigger) override;

private:
    bool triggerNextTime = false;
};

// --- states ---

class LoadingIdleState : public LoadingState {
public:
    explicit LoadingIdleState(std::string_view name) : name(name) {}
    std::string Name() const override { return name; }

private:
    // An own copy, so the text behind the string_view may go after construction.
    const std::string name;
};

class LoadingSceneLoaderState : public LoadingState {
public:
    explicit LoadingSceneLoaderState(std::string_view scene) : scene(scene) {}
    std::string Name() const override { return "loading of " + scene; }

protected:
    void Begin() override;
    void Execute() override;

private:
    const std::string scene;
    SceneTask task;
};

class LoadingSceneUnloaderState : public LoadingState {
public:
    explicit LoadingSceneUnloaderState(std::string_view scene) : scene(scene) {}
    std::string Name() const override { return "unloading of " + scene; }

protected:
    void Begin() override;
    void Execute() override;

private:
    const std::string scene;
    SceneTask task;
};

// Waits until the services scene has brought its providers to life.
class LoadingGameInitActivatorState : public LoadingState {
protected:
    void Begin() override;
    void Execute() override;

private:
    Ref<GameInitActivator> activator;
    bool errorSent = false;
};

template <class TNotice>
class LoadingNoticeState : public NoticeState<LoadingProcessTrigger, TNotice> {
public:
    using NoticeState<LoadingProcessTrigger, TNotice>::NoticeState;
    std::string Name() const override { return std::string(TypeName<TNotice>()); }

protected:
    // The time-out is what turns IsDone true for this state. The call needs "this->", as Trigger
    // comes from a base class that depends on TNotice.
    void TimeOutTriggered() override { this->Trigger({.doTrigger = true}); }
};

class TaskTrackingClearState : public LoadingState {
public:
    explicit TaskTrackingClearState(LoadingProcessService& service) : service(service) {}

protected:
    void Begin() override;

private:
    // Only a reference: the service has to outlive the state.
    LoadingProcessService& service;
};

// The provider steps down, or is in charge again.
class LoadingStatusState : public LoadingState {
public:
    LoadingStatusState(LoadingProcessServiceProvider& provider, bool shouldEnd)
        : provider(provider), shouldEnd(shouldEnd) {}
    std::string Name() const override { return shouldEnd ? "Ended" : "Resumed"; }

protected:
    void Execute() override;

private:
    LoadingProcessServiceProvider& provider;
    const bool shouldEnd;
};

// A notice, and the wait until everybody has done what it asks for.
struct LoadingStep {
    // Neither reference keeps its state alive, so use a LoadingStep only while the machine that
    // holds the states exists.
    LoadingState& notice;
    LoadingState& wait;

    // The way out is put on the wait alone, since AddStep has already led the notice there.
    void To(LoadingState& next) { wait.On(AllHaveLoadedPrerequisite).To(next); }
};
// The name goes to the wait, while the notice is named after its type. AddStep gives the wait no
// way out: until To is called on the result, a machine that gets there stays there.
template <class TNotice>
LoadingStep AddStep(LoadingStateMachine& machine, MessageCommunicator& communicator, std::string_view name,
                    int timeOut = 5) {
    auto& notice = machine.Add<LoadingNoticeState<TNotice>>(communicator, timeOut);
    auto& wait = machine.Add<LoadingIdleState>(name);
    notice.On(IsDone).To(wait);
    return {notice, wait};
}

}  // namespace Velmora
