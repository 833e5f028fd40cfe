#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "features/minigames/host/minigame_service_provider.h"

namespace Velmora {

// Hosts the mini-games within the city game: it connects its provider to the bus and to the device.
class MinigameService final : public ServiceCommunicatorBehaviour<MinigameService, MinigameServiceProvider> {
public:
    static constexpr double APP_BACKGROUND_DELAY = 1;  // seconds away that lose a running game

    MinigameServiceProvider& Provider() const;

    void OnFocusChanged(bool) override { FollowApplication(); }
    void OnPauseChanged(bool) override { FollowApplication(); }

private:
    void SetupCommunicatorCallback() override;
    void OnRestartNotice(const GameLoadingRestartNotice& notice) override;
    void RequestContent();
    void RequestFeatures();
    void OnPlayMinigame(const PlayMinigameDirectMessage& request);
    void OnRecordLoaded(const LoadDataResponse& response);
    void DropVisit();
    void FollowApplication();

    std::shared_ptr<const PlayMinigameDirectMessage> pendingMinigameRequest;  // while its record is loaded
    std::optional<double> timeBeforeAppBackground;
};

}  // namespace Velmora
