#pragma once

#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"
#include "engine/base/ordered_map.h"
#include "features/events/leaderboards/leaderboard_controller.h"
#include "features/events/leaderboards/leaderboard_messages.h"

namespace Velmora {

class LeaderboardService;

enum class LeaderboardProviderStatus {
    Nothing,
    Registered,
    Initializing,
    SourcesRetrieval,
    SourcesAvailable,
    Ready
};

// Owns sources, and fills them when they are dirty: one range a frame for each.
class LeaderboardServiceProvider
    : public ProviderFor<LeaderboardService, LeaderboardServiceProvider, ProviderCommunicatorBehaviour> {
public:
    // After the events, which move the cursors, and before the bots, which read the snapshots.
    static constexpr UpdateOrder Order = UpdateOrder::LateServices;

    using Sources = OrderedMap<std::string, std::shared_ptr<LeaderboardSource>>;
    struct SourceRequest {
        IntRange coverage;
        bool aroundPlayer = false;  // then the range is seen from the player's position
    };

    int Priority() const override { return 0; }
    LeaderboardProviderStatus Status() const { return status; }
    const Sources& AvailableSources() const { return availableSources; }
    std::shared_ptr<LeaderboardSource> SearchForSource(const std::string& name) const;  // or nullptr

    void SetPlayer(std::shared_ptr<IPlayerProxy> proxy);
    void OnUpdatePlayerScore(const UpdatePlayerScore& update);

    void OnUpdate() override;

protected:
    virtual void OnPlayerAssigned() {}
    virtual void InternalUpdatePlayerScore(LeaderboardSourceMain& source, std::int64_t score) {}
    virtual void InitiateSourceRetrieval() {}
    virtual void UpdateSourceRetrieval() = 0;  // each frame, until it calls CompleteSourceRetrieval
    // To be answered with OnSourceDataReceived, at once or later.
    virtual void OnSourceDataRequested(LeaderboardSource& source, const SourceRequest& request) = 0;

    void MakeSourceAvailable(std::shared_ptr<LeaderboardSource> source);
    void CompleteSourceRetrieval() { status = LeaderboardProviderStatus::SourcesAvailable; }
    void NewSourcesAreAvailable();
    void OnSourceDataReceived(LeaderboardSource& source, LeaderboardSection section);

    void OnSoftRestart() override;
    void OnIdentificationRequested(ServiceIdentificationAction action) override;

    std::shared_ptr<IPlayerProxy> player;

private:
    void StartRetrieval();
    void QueueDirtySourcesForWork();

    LeaderboardProviderStatus status = LeaderboardProviderStatus::Nothing;
    Sources availableSources;
    OrderedMap<std::string, bool> dirtySources;  // by name: whether a request is outstanding
};

// Brings controllers and the sources of all providers together. It does nothing while any provider isn't ready.
class LeaderboardService
    : public ServiceCommunicatorBehaviour<LeaderboardService, LeaderboardServiceProvider> {
public:
    struct Pending {
        std::shared_ptr<LeaderboardController> controller;
        std::shared_ptr<const RegisterLeaderboardController> request;  // none when it has lost its source
    };

    const std::vector<Pending>& PendingControllers() const { return pendingRequest; }
    const std::vector<std::shared_ptr<LeaderboardController>>& ActiveControllers() const {
        return activeControllers;
    }

    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override;
    void OnRegister(LeaderboardServiceProvider& provider) override;
    void OnUnregister(LeaderboardServiceProvider& provider) override;
    void OnUnregisterLeaderboard(const UnregisterLeaderboardController& request);

    bool TryActivate(const Pending& pending);
    void UpdateStatus();

    std::shared_ptr<IPlayerProxy> player;
    LeaderboardProviderStatus status = LeaderboardProviderStatus::Nothing;
    std::vector<Pending> pendingRequest;
    std::vector<std::shared_ptr<const UpdatePlayerScore>> pendingScoreUpdate;
    std::vector<std::shared_ptr<LeaderboardController>> activeControllers;
};

}  // namespace Velmora
