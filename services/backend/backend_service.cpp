/*
 * Logs the player in when the first loading begins and spreads what the login brings among the
 * valid providers. One content object is shared: registration hands it to a provider's
 * manipulators, and OnUpdate passes the same object to the work providers. A login provider
 * reports back in two steps, the payload for the manipulators and the success that starts the
 * other providers' post-login work. Requests for manipulators that come before the login are kept
 * and answered after that work.
 */
#include "services/backend/backend_service.h"

#include "services/backend/backend_work_service_provider.h"
#include "services/backend/data/metadata_manipulator.h"
#include "services/backend/login/backend_user_service_provider.h"

namespace Velmora {

// --- provider ---

void BaseBackendServiceProvider::OnBackendLoadingStarted() {
    SendStatusUpdate(LoadingTrackingStatus::StartedLoading);
}

void BaseBackendServiceProvider::SendStatusUpdate(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<BackendService>(ClassType().GetType(), status);
}

// --- service ---

bool BackendDataAccessRequest::IsRequested(const BackendDataManipulator& manipulator) const {
    // Goes by the runtime type, so a subclass of MetadataManipulator matches as well. The typed
    // request adds its own class to this test, so its answer can hold the metadata manipulator
    // beside what was asked for.
    return dynamic_cast<const MetadataManipulator*>(&manipulator) != nullptr;
}

BackendService::BackendService() : localDataContent(std::make_shared<BackendDataContent>()) {}

void BackendService::SetupCommunicatorCallback() {
    On(&BackendService::OnFirstTimeLoading);
    LoadOn<GameLoadingGameplayNotice>(&BackendService::OnLoadDataResponse);
    On(&BackendService::OnGameSessionOpen);
    On(&BackendService::OnDataAccessRequest);
}

void BackendService::OnRegister(BaseBackendServiceProvider& provider) {
    // Runs once for a provider, over the list as it stands now; a manipulator that is added later
    // gets no content from here.
    for (const auto& manipulator : provider.Manipulators()) manipulator->Setup(localDataContent);
}

void BackendService::OnUpdate() {
    for (auto& provider : GetAllValidProviders()) {
        if (auto* const worker = dynamic_cast<BackendWorkServiceProvider*>(&provider)) {
            worker->Advance(*localDataContent);
        }
    }
}

// --- login ---

void BackendService::OnFirstTimeLoading(const GameLoadingFirstTimeLoadingNotice&) {
    TaskLoadingMessage::SendStatusUpdate<BackendService>(LoadingTrackingStatus::StartedLoading);
    TaskLoadingMessage::SendStatusUpdate<BackendService>(LoadingTrackingStatus::HasLoadedPrerequisite);
    for (auto& provider : GetAllValidProviders()) {
        provider.OnBackendLoadingStarted();
        if (auto* const login = dynamic_cast<BackendUserServiceProvider*>(&provider)) {
            login->Login([this](const PlayerInfoPayload& payload) { OnLoginPayloadReception(payload); },
                         [this, login] { OnLoginSuccess(*login); });
        }
    }
}

void BackendService::OnLoginPayloadReception(const PlayerInfoPayload& payload) {
    TaskLoadingMessage::SendStatusUpdate<BackendService>(LoadingTrackingStatus::HasLoadedMain);
    // The payload goes to the manipulators of every valid provider, not just to those of the one
    // that logged in.
    for (auto& provider : GetAllValidProviders())
        for (const auto& manipulator : provider.Manipulators()) manipulator->SetLoginData(payload);
}

void BackendService::OnLoginSuccess(BackendUserServiceProvider& loginProvider) {
    TaskLoadingMessage::SendStatusUpdate<BackendService>(LoadingTrackingStatus::Finished);
    for (auto& provider : GetAllValidProviders()) {
        if (&provider != &loginProvider) {
            // A post-login step can throw, as that of a remote content provider does when its
            // manipulator is missing. The Guard therefore stands around each single provider and
            // not around the loop.
            Guard(
                "after the login", [&] { provider.OnPostLoginProcess(loginProvider); },
                provider.ProviderName());
        }
    }
    // The exchange empties the list before the first answer goes out. A request that arrives
    // during the answers can't disturb the loop, and a second login doesn't answer the old ones
    // again.
    for (const auto& request : std::exchange(pendingRequests, {})) Answer(*request, loginProvider);
}

// Without a valid login provider the request gets no answer and isn't kept. Otherwise it is
// answered at once, or by OnLoginSuccess when the login is still to come.
void BackendService::OnDataAccessRequest(const BackendDataAccessRequest& request) {
    const auto* const login = GetFirstValidProvider<BackendUserServiceProvider>();
    if (!login) return;
    if (login->IsLoggedIn())
        Answer(request, *login);
    else
        pendingRequests.push_back(Keep(request));
}

void BackendService::Answer(const BackendDataAccessRequest& request,
                            const BackendUserServiceProvider& loginProvider) {
    const auto response = request.GetResponse();
    for (const auto& manipulator : loginProvider.Manipulators()) {
        if (request.IsRequested(*manipulator)) response->manipulators.push_back(manipulator);
    }
    // The response is sent even when no manipulator matched, so whoever asked must expect an empty
    // list.
    Send(response);
}

// --- the player's session ---

void BackendService::OnLoadDataResponse(const LoadDataResponse& response) {
    for (auto& provider : GetAllValidProviders()) provider.LoadData(response.Records());
}

void BackendService::OnGameSessionOpen(const GameSessionOpen& session) {
    for (auto& provider : GetAllValidProviders()) provider.OnGameSessionOpen(session);
}

}  // namespace Velmora
