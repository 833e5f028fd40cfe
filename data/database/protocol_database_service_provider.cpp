/*
 * Loads table containers asynchronously, unpacks a limited number in each frame and hands all
 * their rows to the service at once. An answer with references goes through StartLoading and Load;
 * finished containers queue up in pendingUnpack until UpdateResourcesLoading empties it, and
 * StoreResources comes last. The live provider takes the same path but waits only a limited time
 * for its answer, and gives up its whole set if one table fails.
 */
#include "data/database/protocol_database_service_provider.h"

#include "core/loading/gameplay_utils.h"
#include "core/log/debug_tools.h"
#include "engine/base/guard.h"

namespace Velmora {

namespace {
constexpr int UnpackPerFrame = 31;
constexpr double LiveDataTimeout = 5;
}  // namespace

std::shared_ptr<RequestCallbackOnChange> ProtocolDatabaseServiceProvider::GetResourceChangeRequest() {
    auto request = Message::Create<RequestCallbackOn<DatabaseHasChanged>>();
    request->Init(ResourceKeywords());
    return request;
}

// Shipped and live providers ask with the same type of request, so the type alone can't tell whose
// answer this is. The source's first tag is compared with the folders of this provider's first
// keyword.
DatabaseHasChanged* ProtocolDatabaseServiceProvider::OwnAnswer(ResourcesHaveChangedResponse& response) const {
    const bool isOwn = response.Source().resourceTags.front() == FoldersOf(ResourceKeywords().front());
    return isOwn ? dynamic_cast<DatabaseHasChanged*>(&response) : nullptr;
}

void ProtocolDatabaseServiceProvider::OnResourceChanged(
    DatabaseService& service, const std::shared_ptr<ResourcesHaveChangedResponse>& response) {
    const DatabaseHasChanged* answer = OwnAnswer(*response);
    if (!answer) return;
    // A second batch would share containersLeft and pendingUnpack with the first, and the count
    // would no longer fit.
    if (LoadingStatus() == ResourcesLoadingStatus::Loading) {
        throw StateError(
            "Provider is currently loading resources but you are trying to start another loading process "
            "before the end of the current one");
    }
    StartLoading(service);
    Load(answer->references);
}

void ProtocolDatabaseServiceProvider::Load(const std::vector<Container>& references) {
    failedTable.clear();
    containers = references;
    // Set before any LoadAsync, as a container that finishes at once would already count down.
    // Each one leaves the count once: on a failed load or when its unpacking begins.
    containersLeft = references.size();
    for (const Container& container : references) {
        container->SetLoadCompleted(this, &ProtocolDatabaseServiceProvider::OnContainerLoaded);
        container->LoadAsync();
    }
}

void ProtocolDatabaseServiceProvider::OnContainerLoaded(const Container& container) {
    if (container->IsLoaded()) {
        pendingUnpack.push_back(container);
    } else {
        failedTable = container->Loader().FileName();
        --containersLeft;
    }
}

bool ProtocolDatabaseServiceProvider::UpdateResourcesLoading() {
    // Spreads the unpacking: 70 waiting containers take three frames, with 31, 31 and 8. The last
    // to arrive is unpacked first.
    for (int i = 0; i < UnpackPerFrame && !pendingUnpack.empty(); ++i) {
        const Container container = std::move(pendingUnpack.back());
        pendingUnpack.pop_back();
        --containersLeft;
        if (!Guard("unpacking a table", [&] { Unpack(container); }, container->Loader().Location())) {
            failedTable = container->Loader().FileName();
        }
    }
    if (containersLeft > 0) return false;
    // Optional tables are done here even if some failed. Required ones need at least one row and
    // no failure.
    if (!AreTablesRequired() || (!loadedEntries.empty() && failedTable.empty())) return true;
    // Loading stops here: cards and lots that the game doesn't know any more would be gone from the player's next save.
    if (!std::exchange(isLackReported, true)) {
        // Nothing failed but no rows came, for instance from an empty list of references, so there
        // is no table to name.
        if (failedTable.empty()) failedTable = "DatabaseBundle";
        DebugTools::LogError("The game's tables are missing or broken: {0}", failedTable);
        GameplayUtils::SendLoadingFailed(failedTable);
        TaskLoadingMessage::SendStatusUpdate<ProtocolDatabaseServiceProvider>(
            LoadingTrackingStatus::StartedLoading);
    }
    return false;
}

void ProtocolDatabaseServiceProvider::Unpack(const Container& container) {
    const auto table = DatabaseUnpackerHelper::TryUnpack(*container->TypedResource());
    if (!table) return;  // of a later version of the game
    loadedEnvelopes.emplace_back(table->EntryType().Name(),
                                 container->TypedResource()->GetEnvelope().exportSource);
    DatabaseTable::Entries rows;
    table->GetEntries(rows);
    loadedEntries.insert(loadedEntries.end(), rows.begin(), rows.end());
}

void ProtocolDatabaseServiceProvider::StoreResources(DatabaseService& service) {
    // The exchange leaves the list empty for the next load. loadedEnvelopes stays, as the debug
    // page still shows it.
    service.SetEntries(std::exchange(loadedEntries, {}));
    containers.clear();
}

void ProtocolDatabaseServiceProvider::OnSoftRestart() {
    DatabaseServiceProvider::OnSoftRestart();
    Forget();
}

void ProtocolDatabaseServiceProvider::Forget() {
    containers.clear();
    pendingUnpack.clear();
    loadedEntries.clear();
    loadedEnvelopes.clear();
    containersLeft = 0;
}

// --- live tables ---

void ProtocolDatabaseLiveServiceProvider::OnResourceChanged(
    DatabaseService& service, const std::shared_ptr<ResourcesHaveChangedResponse>& response) {
    const DatabaseHasChanged* answer = OwnAnswer(*response);
    // An answer loads at once if nothing has begun or the wait is still running. Another
    // provider's answer only starts the wait, and only if the own one hasn't come yet.
    const bool isNew = LoadingStatus() == ResourcesLoadingStatus::NotStarted;
    if (answer) {
        hasAnswer = true;
        if (isNew) StartLoading(service);
        // What comes after the wait serves the next start.
        if (LoadingStatus() == ResourcesLoadingStatus::Loading) Load(answer->references);
    } else if (isNew && !hasAnswer) {
        // The shipped tables are on their way, so the live ones can't be far.
        liveDataTimeout = LiveDataTimeout;
        StartLoading(service);
    }
}

void ProtocolDatabaseLiveServiceProvider::OnUpdate() {
    // Unscaled time, so slowing or halting the game's clock doesn't stretch the wait.
    if (liveDataTimeout > 0) liveDataTimeout -= Application::Current().GetClock().UnscaledDeltaTime();
}

bool ProtocolDatabaseLiveServiceProvider::UpdateResourcesLoading() {
    // If the time runs out unanswered, this provider counts as loaded without rows, and the
    // service can go on.
    return hasAnswer ? ProtocolDatabaseServiceProvider::UpdateResourcesLoading() : liveDataTimeout <= 0;
}

void ProtocolDatabaseLiveServiceProvider::StoreResources(DatabaseService& service) {
    // Live tables belong together: a part of them could leave the game with half a change.
    if (!failedTable.empty()) return Forget();
    // Copied because the base method clears containers, while their envelopes are still needed for
    // the removals. Those follow the handover, so they come after both the shipped rows, stored
    // earlier by priority, and the live ones.
    const std::vector<Container> stored = containers;
    ProtocolDatabaseServiceProvider::StoreResources(service);
    for (const Container& container : stored) {
        const ProtocolDatabaseEnvelope& envelope = container->TypedResource()->GetEnvelope();
        const MessageDescriptor* table = envelope.innerMessage ? envelope.innerMessage->Type() : nullptr;
        if (table && table->row) service.RemoveEntries(*table->row, envelope.removedEntries);
    }
}

}  // namespace Velmora
