/*
 * Collects loaders from the providers step by step and then answers requests for them. OnUpdate
 * advances the state machine, which calls ExecuteState; a state that isn't finished calls
 * StayInState and runs again. Loaders pass from the providers into loaderQueue and from there into
 * resourceTree, while requests wait in pendingCallbacks until SendCallback.
 */
#include "assets/resources/resource_service.h"

namespace Velmora {

namespace {
constexpr int MaxStoragePerFrame = 3500;
}

void ResourceService::SetupCommunicatorCallback() {
    On(&ResourceService::OnResourceUpdateCallback);
}

void ResourceService::OnUpdate() {
    stateMachine.Advance();
}

void ResourceService::RestartStateMachine() {
    if (const Ref<ResourceService> service = Instance()) service->stateMachine.Restart();
}

template <class TTag>
void ResourceService::Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<ResourceService, TTag>(status);
}

void ResourceService::ExecuteState(ServiceState state) {
    switch (state) {
        case ServiceState::Init:
            Report<ResourceLoadingTags::Init>(LoadingTrackingStatus::HasLoadedPrerequisite);
            for (auto& provider : GetAllValidProviders()) provider.Init();
            break;
        case ServiceState::InitWait: {
            bool isInitialized = true;
            // Asks every provider, even after one has said no; without providers the step passes
            // at once.
            for (auto& provider : GetAllValidProviders()) isInitialized &= provider.IsInitialized();
            if (!isInitialized) return StayInState();
            Report<ResourceLoadingTags::Init>(LoadingTrackingStatus::Finished);
            Report<ResourceLoadingTags::Triage>(LoadingTrackingStatus::HasLoadedPrerequisite);
            break;
        }
        case ServiceState::ResourceTriage: {
            bool wasStored = true;
            for (auto& provider : GetAllValidProviders()) {
                // Checked before the triage, so a provider that hands over its last loaders now
                // counts as finished only in the next run.
                if (provider.HasStoredResource()) continue;
                wasStored = false;
                provider.ResourceTriage(loaderQueue);
            }
            if (!wasStored) return StayInState();
            Report<ResourceLoadingTags::Triage>(LoadingTrackingStatus::Finished);
            Report<ResourceLoadingTags::Storage>(LoadingTrackingStatus::HasLoadedPrerequisite);
            break;
        }
        case ServiceState::ResourceStorage:
            StoreQueue();
            if (!loaderQueue.empty()) return StayInState();
            Report<ResourceLoadingTags::Storage>(LoadingTrackingStatus::Finished);
            break;
        case ServiceState::SendCallback:
            // Taking the list out first keeps the loop intact when an answer leads to a new
            // request.
            for (const auto& request : std::exchange(pendingCallbacks, {})) Answer(*request);
            break;
        default:
            break;
    }
}

void ResourceService::StoreQueue() {
    // Bounds the work of one run: 8000 queued loaders go in as 3500, 3500 and 1000.
    for (int i = 0; i < MaxStoragePerFrame && !loaderQueue.empty(); ++i) {
        Store(std::move(loaderQueue.front()));
        loaderQueue.pop_front();
    }
}

void ResourceService::OnResourceUpdateCallback(const RequestCallbackOnChange& request) {
    // Compares the message objects, so a second request of the same class still gets its own
    // answer.
    if (std::ranges::count(pendingCallbacks, Keep(request)) > 0) return;
    if (!stateMachine.IsRunning()) {
        stateMachine.Trigger(SequentialTriggerType::ForceNextState, ServiceState::SendCallback);
    }
    pendingCallbacks.push_back(Keep(request));
    if (!std::ranges::count(receivedRequests, &request.GetType()))
        receivedRequests.push_back(&request.GetType());
}

void ResourceService::Answer(const RequestCallbackOnChange& request) {
    const auto message = request.GetResponse();
    auto* const response = message->As<ResourcesHaveChangedResponse>();
    if (!response) throw CastError("A request for resources makes an answer of another kind");
    ResourceList found;
    for (const auto& folders : request.resourceTags) resourceTree.Retrieve(folders, found);
    for (const auto& loader : found) {
        if (response->Match(*loader)) response->Add(loader);
    }
    // Goes out even when nothing matched, so the asker gets an empty list instead of silence.
    Send(message);
}

}  // namespace Velmora
