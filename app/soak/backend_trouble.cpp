#include "app/soak/backend_trouble.h"

#include "engine/app/application.h"
#include "engine/base/error_watch.h"
#include "engine/device/local_backend_client.h"
#include "services/loading/loading_process_service.h"

namespace Velmora {

namespace {

constexpr char FailureText[] = "down on purpose";
// In seconds. Some answers come within the game's patience, and some after it has given up.
constexpr float ShortestTurn = 2, LongestTurn = 60, LongestDelay = 40;

LocalBackendClient& Backend() {
    return dynamic_cast<LocalBackendClient&>(BackendClient::Current());
}

}  // namespace

void BackendTrouble::OnCreated() {
    for (const char* error : {FailureText, "The backend doesn't answer", "Loading has made no progress"})
        ErrorWatch::Excuse(error);
    Backend().failure = [self = Ref(this)](const std::string&) -> std::optional<BackendError> {
        // Not every call fails, so that a transfer also breaks off half way.
        if (!self || self->turn != Turn::Failing || !Backend().IsLoggedIn() || self->random.Range(0, 4) == 0)
            return std::nullopt;
        return BackendError{.errorMessage = FailureText};
    };
}

void BackendTrouble::OnUpdate() {
    if (const double now = Application::Current().GetClock().UnscaledTime(); now >= endOfTurn) {
        // A start waits for the backend's copy of the save, which may be the newer one.
        const auto loading = LoadingProcessService::ExistingInstance();
        const bool isWaitedFor = turn != Turn::Well && loading && !loading->IsPlayable();
        turn =
            isWaitedFor ? Turn::Well : static_cast<Turn>(random.Range(0, static_cast<int>(Turn::Well) + 1));
        endOfTurn = now + random.Range(ShortestTurn, LongestTurn);
    }
    const Turn present = Backend().IsLoggedIn() ? turn : Turn::Well;
    Backend().isSilent = present == Turn::Silent;
    Backend().delay = present == Turn::Slow ? random.Range(0.0f, LongestDelay) : 0;
}

}  // namespace Velmora
