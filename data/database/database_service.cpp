/*
 * Brings together two things that may arrive in either order: the providers' rows and the
 * identifiers that say how to join them. resourcesAre and identifiersAre track the two, and
 * whichever is complete last leads to StartRebuild. OnUpdate moves the work on frame by frame,
 * from loading through storing to joining. Requests that come before DatabaseIsFunctional holds
 * are kept in heldRequests and answered when the rebuild ends; the first of them also asks for the
 * identifiers.
 */
#include "data/database/database_service.h"

#include <algorithm>
#include <unordered_set>

#include "core/log/debug_tools.h"

namespace Velmora {

namespace {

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
    AdvanceResources();
    AdvanceRebuild();
    if (DatabaseIsFunctional()) sortedContent.SaveFilterCache();
}

void DatabaseService::OnRestartNotice(const GameLoadingRestartNotice& notice) {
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
    // This also takes a working database out of use: DatabaseIsFunctional turns false, so new
    // requests are held, and AdvanceRebuild pauses while rows may change.
    resourcesAre = Resources::Loading;
    Report<DatabaseLoadingTags::ResourceLoading>(LoadingTrackingStatus::HasLoadedPrerequisite);
    Report<DatabaseLoadingTags::StartLoading>(LoadingTrackingStatus::HasLoadedPrerequisite);
}

void DatabaseService::AdvanceResources() {
    if (resourcesAre == Resources::Loading) {
        // False without a valid provider, so an empty set doesn't count as loaded. The loop goes
        // on past an unfinished provider so that all of them load side by side; one that finishes
        // here is counted in the next frame.
        bool isLoaded = GetFirstValidProvider() != nullptr;
        for (auto& provider : GetAllValidProviders()) {
            if (provider.LoadingStatus() >= ResourcesLoadingStatus::Loaded) continue;
            isLoaded = false;
            provider.RefreshResourcesLoading();
        }
        if (!isLoaded) return;
        resourcesAre = Resources::Loaded;
        Report<DatabaseLoadingTags::StartLoading>(LoadingTrackingStatus::Finished);
        Report<DatabaseLoadingTags::Loaded>(LoadingTrackingStatus::HasLoadedPrerequisite);
    } else if (resourcesAre == Resources::Loaded) {
        StoreResources();
    }
}

bool DatabaseService::TryGetEntries(const MessageDescriptor& type, const UniqueId& pattern,
                                    TableRows<IDatabaseEntry>& result) const {
    std::ranges::copy_if(rows.Find(type), std::back_inserter(result),
                         [&](const auto& row) { return row->UniqueIdT().Is(pattern); });
    return !result.empty();
}

void DatabaseService::StoreResources() {
    // One provider a frame: their tables can be large.
    for (auto& provider : GetAllValidProviders()) {
        // With two loaded providers, two frames store one each, and a third finds both Stored and
        // goes on to the sort.
        if (provider.LoadingStatus() != ResourcesLoadingStatus::Stored) {
            return provider.StoreLoadedResources(*this);
        }
    }
    rows.Sort();
    resourcesAre = Resources::Stored;
    Report<DatabaseLoadingTags::Loaded>(LoadingTrackingStatus::Finished);
    Report<DatabaseLoadingTags::ResourceLoading>(LoadingTrackingStatus::Finished);
    // identifiersAre stays Received until a restart, so tables loaded later lead straight to
    // another rebuild.
    if (identifiersAre == Identifiers::Received) StartRebuild();
}

// --- contents ---

void DatabaseService::OnIdentifiersReceived(const DatabaseIdentifierResponse& response) {
    identifiers = response.identifiers;
    if (std::erase(identifiers, nullptr) > 0) {
        DebugTools::LogError("Invalid Composite type, DatabaseService.CreateNewIdentifier<T>()");
    }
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
    // Pauses if a provider loads again midway; StoreResources then begins the rebuild anew with
    // the changed rows.
    if (!isRebuilding || resourcesAre != Resources::Stored) return;
    if (!registry.RefreshContentRebuild(sortedContent)) return;
    // Must be reset before the held requests run, or OnRequestContentById would hold them again.
    // The exchange empties the member first, so nothing can be added to the list being walked.
    isRebuilding = false;
    TaskLoadingMessage::SendStatusUpdate<DatabaseService>(LoadingTrackingStatus::Finished);
    Report<DatabaseContentRegistry>(LoadingTrackingStatus::Finished);
    for (const auto& request : std::exchange(heldRequests, {})) OnRequestContentById(*request);
}

void DatabaseService::OnRequestContentById(const DatabaseContentByIdRequest& request) {
    if (DatabaseIsFunctional()) return Answer(request);
    heldRequests.push_back(Keep(request));
    if (identifiersAre != Identifiers::Unknown) return;
    // Set before sending: should the answer come within Send, a later write would overwrite
    // Received.
    identifiersAre = Identifiers::Asked;
    Send(DatabaseIdentifierRequest{});
}

void DatabaseService::Answer(const DatabaseContentByIdRequest& request) {
    const auto response = std::static_pointer_cast<DatabaseContentByIdResponse>(request.GetResponse());
    std::unordered_set<UniqueId> found;
    // Adds a content once, where it is first found, even if a name and a filter both lead to it.
    // Ids that find nothing add nothing, so the response may be empty.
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
