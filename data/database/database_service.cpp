#include "data/database/database_service.h"

#include <unordered_set>

namespace Velmora {

namespace {

// Names of the steps in reports of loading.
struct ResourceLoading {};

template <class TSubTask>
void Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<DatabaseService, TSubTask>(status);
}

}  // namespace

void DatabaseServiceProvider::StartLoading(DatabaseService& service) {
    service.StartLoading();
    status = ResourcesLoadingStatus::Loading;
}

void DatabaseService::SetupCommunicatorCallback() {
    ResourceDependentService::SetupCommunicatorCallback();
    On(&DatabaseService::OnIdentifiersReceived);
    On(&DatabaseService::OnRequestContentById);
}

void DatabaseService::OnStart() {
    TaskLoadingMessage::SendStatusUpdate<DatabaseService>(LoadingTrackingStatus::HasLoadedPrerequisite);
}

void DatabaseService::OnUpdate() {
    ResourceDependentService::OnUpdate();
    AdvanceResources();
    AdvanceRebuild();
    if (DatabaseIsFunctional()) sortedContent.SaveFilterCache();
}

void DatabaseService::OnRestartNotice(const std::shared_ptr<GameLoadingRestartNotice>& notice) {
    rows.Clear();
    identifiers.clear();
    registry.Clear();
    sortedContent.Clear();
    heldRequests.clear();
    identifiersAre = Identifiers::Unknown;
    resourcesAre = Resources::Loading;
    isRebuilding = false;
    ResourceDependentService::OnRestartNotice(notice);
}

// --- tables ---

void DatabaseService::StartLoading() {
    resourcesAre = Resources::Loading;
    Report<ResourceLoading>(LoadingTrackingStatus::HasLoadedPrerequisite);
}

void DatabaseService::AdvanceResources() {
    if (resourcesAre == Resources::Loading) {
        bool isLoaded = GetFirstValidProvider() != nullptr;
        for (auto& provider : GetAllValidProviders()) {
            if (provider.LoadingStatus() >= ResourcesLoadingStatus::Loaded) continue;
            isLoaded = false;
            provider.RefreshResourcesLoading();
        }
        if (isLoaded) resourcesAre = Resources::Loaded;
    } else if (resourcesAre == Resources::Loaded) {
        StoreResources();
    }
}

void DatabaseService::StoreResources() {
    // One provider a frame: their tables can be large.
    for (auto& provider : GetAllValidProviders()) {
        if (provider.LoadingStatus() != ResourcesLoadingStatus::Stored) {
            return provider.StoreLoadedResources(*this);
        }
    }
    rows.Sort();
    resourcesAre = Resources::Stored;
    Report<ResourceLoading>(LoadingTrackingStatus::Finished);
    if (identifiersAre == Identifiers::Received) StartRebuild();
}

// --- contents ---

void DatabaseService::OnIdentifiersReceived(const std::shared_ptr<DatabaseIdentifierResponse>& response) {
    identifiers = response->identifiers;
    identifiersAre = Identifiers::Received;
    if (resourcesAre == Resources::Stored) StartRebuild();
}

void DatabaseService::StartRebuild() {
    isRebuilding = true;
    sortedContent.Clear();
    registry.StartRebuild(identifiers, rows);
    Report<DatabaseContentRegistry>(LoadingTrackingStatus::HasLoadedPrerequisite);
}

void DatabaseService::AdvanceRebuild() {
    if (!isRebuilding || resourcesAre != Resources::Stored) return;
    if (!registry.RefreshContentRebuild(sortedContent)) return;
    isRebuilding = false;
    TaskLoadingMessage::SendStatusUpdate<DatabaseService>(LoadingTrackingStatus::Finished);
    Report<DatabaseContentRegistry>(LoadingTrackingStatus::Finished);
    for (const auto& request : std::exchange(heldRequests, {})) OnRequestContentById(request);
}

void DatabaseService::OnRequestContentById(const std::shared_ptr<DatabaseContentByIdRequest>& request) {
    if (DatabaseIsFunctional()) return Answer(*request);
    heldRequests.push_back(request);
    if (identifiersAre != Identifiers::Unknown) return;
    identifiersAre = Identifiers::Asked;
    Send(Create<DatabaseIdentifierRequest>());
}

void DatabaseService::Answer(const DatabaseContentByIdRequest& request) {
    const auto response = std::static_pointer_cast<DatabaseContentByIdResponse>(request.GetResponse());
    std::unordered_set<UniqueId> found;
    const auto add = [&](const ContentPointer& content) {
        if (content && found.insert(content->GetUniqueId()).second) response->content.push_back(content);
    };
    for (const UniqueId& id : request.UniqueIds()) {
        if (id.Type() == UniqueIdType::Name) {
            add(sortedContent.Find(id));
        } else if (id.Type() == UniqueIdType::Filter) {
            for (const auto& content : sortedContent.Find(id, request.IdMatchRequirement())) add(content);
        }
    }
    response->SetSynchronous(request.IsSynchronous());
    Send(response);
}

}  // namespace Velmora
