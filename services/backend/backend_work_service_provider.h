#pragma once

#include "services/backend/backend_service.h"
#include "services/backend/data/backend_data_status.h"

namespace Velmora {

class BackendDataContent;
class WorkRequest;

// Does what is marked in the game's backend data: one upload or download at a time, uploads first, each until
// it has succeeded. What is marked meanwhile comes next, or after the next attempt of a download that fails.
class BackendWorkServiceProvider : public BaseBackendServiceProvider {
public:
    static constexpr double WORK_MAX_TIME = 30;  // seconds for each attempt

    int Priority() const override { return 1; }
    void OnPostLoginProcess(BackendUserServiceProvider&) override;
    void OnDestroyed() override;
    void OnPauseChanged(bool isPaused) override;

    void Advance(BackendDataContent& content);  // once a frame

private:
    void OnSoftRestart() override;
    enum class Progress { Waiting, Working, Done, Failed };

    static std::shared_ptr<WorkRequest> TakeWork(BackendDataContent& content);
    void StartAttempt();
    void EndAttempt(bool wasSuccess);
    void Report(LoadingTrackingStatus status) const;

    std::shared_ptr<WorkRequest> work;
    Progress progress = Progress::Waiting;
    double startWorkTime = 0;
};

}  // namespace Velmora
