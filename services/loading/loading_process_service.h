#pragma once

#include <deque>
#include <string>

#include "core/services/service_communicator_behaviour.h"
#include "services/loading/loading_states.h"
#include "services/loading/loading_task_list.h"

namespace Velmora {

class LoadingProcessService;

// Leads the game through loading with a state machine of its own. The boot provider goes first, then the one
// that loads the game; each rests when its machine has come to an end, until a request wakes it.
class LoadingProcessServiceProvider
    : public ProviderFor<LoadingProcessService, LoadingProcessServiceProvider> {
public:
    // Once, when the provider first takes its turn.
    void Init(LoadingProcessService& service);
    void UpdateProcess(const LoadingTaskList& tasks);
    // Takes effect at once if the machine has a way for it.
    void Request(const std::shared_ptr<const Message>& request);
    void SetLoadingHasEnded(bool ended) { hasEnded = ended; }
    virtual void OnGameLoadingEndNotice() {}  // the game has become playable, or playable again
    const LoadingState* CurrentState() const { return stateMachine.CurrentState(); }

    void OnUpdate() override;

protected:
    bool IsProviderValid() const override { return !hasEnded; }
    // The first state is left at once.
    virtual void BuildMachine(LoadingProcessService& service, LoadingStateMachine& machine) = 0;

private:
    LoadingStateMachine stateMachine;
    bool isInitialized = false;
    bool hasEnded = false;
};

enum class LoadingProcessStatus { Idle, Loading };

// Knows what the whole game has to load and how far that is. Requests to restart, to change the city or to
// load a mini-game that come while something is being loaded wait until that is done, and
// so they do for an open save transaction.
class LoadingProcessService
    : public ServiceCommunicatorBehaviour<LoadingProcessService, LoadingProcessServiceProvider> {
    using Base = ServiceCommunicatorBehaviour;

public:
    LoadingProcessStatus LoadingStatus() const { return loadingStatus; }
    bool IsPlayable() const { return hasFinished && loadingStatus == LoadingProcessStatus::Idle; }
    LoadingTaskList& Tasks() { return tasks; }

    // What loading has been waiting for without any progress for longer than its patience, which the log
    // tells too; empty while all goes well. Whoever knows that something will take long gives it more time.
    const std::string& StuckAt() const { return stuckAt; }
    void SetPatience(double seconds) { patience = seconds; }

    void OnUpdate() override;

protected:
    void SetupCommunicatorCallback() override;
    void DestroyServicesObject() override {}  // it leads the restart
    void OnRegister(LoadingProcessServiceProvider&) override { isRestarting = false; }

private:
    void OnRequest(const BroadcastMessage& request);
    void OnGameFullReset(const GameFullReset& reset);

    void StartWhatWaits();
    void RestartFromCleanSave();
    void WatchProgress(const LoadingProcessServiceProvider& provider);
    std::string WhatHolds(const LoadingProcessServiceProvider& provider) const;

    LoadingProcessStatus loadingStatus = LoadingProcessStatus::Idle;
    LoadingTaskList tasks;
    const double firstRealtimeFrame = Application::Current().GetClock().RealTime();
    bool hasFinished = false;
    bool isRestarting = false;  // until a new scene brings a new provider
    bool isResetting = false;   // the restart of a full reset is on its way
    std::deque<std::shared_ptr<const BroadcastMessage>> waitingRequests;
    std::shared_ptr<const GameFullReset> fullReset;

    std::pair<const LoadingState*, double> progress;
    double lastProgress = 0;  // when
    double patience = 10;
    std::string stuckAt;
};

}  // namespace Velmora
