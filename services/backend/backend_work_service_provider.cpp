/*
 * Steps one request at a time through its attempts, driven by Advance. The callbacks of a request
 * merely set the progress, broadcast the outcome and report it; the next Advance delivers the
 * result, decides whether the work is kept, and starts what follows. The work pointer thus changes
 * in Advance alone.
 */
#include "services/backend/backend_work_service_provider.h"

#include "core/log/debug_tools.h"
#include "services/backend/requests/work_request.h"

namespace Velmora {

void BackendWorkServiceProvider::OnPostLoginProcess(BackendUserServiceProvider&) {
    // This ends the provider's own part of the loading and doesn't wait for uploads or downloads.
    // Those report for themselves, under the type of their request.
    SendStatusUpdate(LoadingTrackingStatus::Finished);
}

void BackendWorkServiceProvider::OnDestroyed() {
    if (work) work->Cancel();
}

// The restart logs the player out, so what is under way could only fail.
void BackendWorkServiceProvider::OnSoftRestart() {
    if (work) work->Cancel();
    BaseBackendServiceProvider::OnSoftRestart();
}

// An answer can't arrive while the game is in the background, so that time doesn't count against it.
void BackendWorkServiceProvider::OnPauseChanged(bool isPaused) {
    // The attempt gets its full time again and not the rest: 20 seconds in before the pause, it
    // still has 30 after it.
    if (!isPaused) startWorkTime = Application::Current().GetClock().RealTime();
}

void BackendWorkServiceProvider::Advance(BackendDataContent& content) {
    // Delivery comes first, because a finished request is released right below and TakeWork then
    // looks at the content.
    if (work) work->Deliver(content);
    // A failed request that returns false from GiveBack stays in place and is tried again further
    // down in this same call. With true it is dropped, and TakeWork chooses anew.
    if (progress == Progress::Done || (progress == Progress::Failed && work->GiveBack(content)))
        work = nullptr;
    if (progress != Progress::Working) progress = Progress::Waiting;
    if (!work) {
        work = TakeWork(content);
        if (work) Report(LoadingTrackingStatus::HasLoadedPrerequisite);
    }
    if (!work) return;
    const double now = Application::Current().GetClock().RealTime();
    if (progress == Progress::Waiting) {
        startWorkTime = now;
        StartAttempt();
    } else if (progress == Progress::Working && now - startWorkTime > WORK_MAX_TIME) {
        DebugTools::LogError("Work has failed for operation: {0}. The backend doesn't answer",
                             EnumName(work->Operation()));
        work->Cancel();
        EndAttempt(false);
    }
}

std::shared_ptr<WorkRequest> BackendWorkServiceProvider::TakeWork(BackendDataContent& content) {
    // When content is marked for upload and download at once, the update is taken now and the
    // download waits for a later call.
    if (content.HasEither(BackendDataStatus::NeedUpload | BackendDataStatus::NeedRemoval)) {
        return std::make_shared<BackendUserDataUpdate>(content);
    }
    if (content.HasEither(BackendDataStatus::NeedDownload)) {
        return std::make_shared<BackendGetUserAndTitleData>(content);
    }
    return nullptr;
}

void BackendWorkServiceProvider::StartAttempt() {
    // Set before Start, so that a callback that came within Start would keep its Done or Failed
    // and not be overwritten with Working.
    progress = Progress::Working;
    work->Start({.success = [this] { EndAttempt(true); },
                 .failure =
                     [this](const BackendError& error) {
                         DebugTools::LogError("Work has failed : {0}", error.errorMessage);
                         EndAttempt(false);
                     }});
}

void BackendWorkServiceProvider::EndAttempt(bool wasSuccess) {
    progress = wasSuccess ? Progress::Done : Progress::Failed;
    // The work is still needed here and in Report, which is why its release is left to Advance.
    Bus().Broadcast(BackendOperationStatusBroadcast{.status = work->Operation(), .wasSuccess = wasSuccess});
    Report(LoadingTrackingStatus::Finished);
}

void BackendWorkServiceProvider::Report(LoadingTrackingStatus status) const {
    TaskLoadingMessage::SendStatusUpdate<BackendWorkServiceProvider>(work->GetType(), status);
}

}  // namespace Velmora
