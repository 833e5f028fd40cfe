/*
 * Brings components that ask for a visual together with the stored reference for their id. A
 * request waits in pendingInit of its kind until BeforeUpdate looks up a reference and moves it to
 * pendingLoad; OnLoadCompleted then hands the asset out, or turns to the default one if loading
 * failed. References without copies wait in pendingUnload until their time is up. Kinds have to be
 * added and references stored before a request gets anywhere, and what still waits decides the
 * loading status.
 */
#include "assets/visuals/visual_resource_service_provider.h"

#include "assets/visuals/visual_resource_service.h"
#include "core/ids/identifiable.h"
#include "core/log/debug_tools.h"
#include "engine/base/guard.h"

namespace Velmora {

using enum LoadingTrackingStatus;

bool VisualResourceDirectMessage::IsOfClass(const VisualResourceServiceProvider& provider, const Type& type) {
    return &provider.ClassType().GetType() == &type;
}

// Init is pure virtual, so it runs from here and not from a constructor, where the subclass part
// wouldn't exist yet.
void VisualResourceServiceProvider::AfterCreated() {
    Base::AfterCreated();
    Init();
}

void VisualResourceServiceProvider::AfterDestroyed() {
    // Nobody else would end its task, and the game would wait for it.
    if (loadingStatus != Finished) OnLoadingStatusChanged(Finished);
    Base::AfterDestroyed();
}

// The order of the calls matters: the position in the list is the assignment index by which
// components choose the kind. Slashes at both ends are cut off: for "/Tokens/" first is 1 and end
// is 7, which leaves "Tokens".
void VisualResourceServiceProvider::AddSupportedAssignable(std::string_view folder,
                                                           std::string_view defaultResource) {
    const std::size_t first = std::min(folder.find_first_not_of('/'), folder.size());
    const std::size_t end = folder.find_last_not_of('/') + 1;
    supportedAssignables.push_back({.keyword = std::string(folder.substr(first, end - first)),
                                    .defaultResource = UniqueId(defaultResource)});
}

// --- what there is ---

void VisualResourceServiceProvider::Store(const Reference& reference) {
    ResourceInfos infos = RetrieveResourceInfos(*reference);
    resources[infos.rootFolder].insert_or_assign(infos.id, reference);
}

void VisualResourceServiceProvider::FinishStoring() {
    // Gives a kind without stored assets an empty folder and leaves existing folders alone.
    // RefreshPendingInstances takes the folder's presence as the sign that lookups may start, and
    // FindResource throws without it.
    for (const SupportedAssignable& kind : supportedAssignables) resources.try_emplace(kind.keyword);
}

VisualResourceServiceProvider::Reference VisualResourceServiceProvider::FindResource(
    const SupportedAssignable& kind, const UniqueId& id) const {
    const Folder& folder = resources.at(kind.keyword);
    const auto found = folder.find(id);
    return found == folder.end() ? nullptr : found->second;
}

// --- who asks ---

void VisualResourceServiceProvider::OnVisualResourceMessage(const VisualResourceDirectMessage& message) {
    if (!message.instance) {
        if (message.instance.InstanceId() != 0) return;  // destroyed while its message was on the way
        return DebugTools::LogError(
            "message.Instance is null in OnVisualResourceMessage for {0}: Message: {1}", Name(),
            message.GetType().Name());
    }
    // An index without a kind throws here. The id isn't read yet, so a component that changes it
    // before the next pass gets the asset for the new one.
    auto& pending = supportedAssignables.at(message.instance->AssignmentIndex()).pendingInit;
    if (std::ranges::find(pending, message.instance) == pending.end()) pending.push_back(message.instance);
}

void VisualResourceServiceProvider::ClearPending() {
    for (SupportedAssignable& kind : supportedAssignables) {
        kind.pendingInit.clear();
        // The entries stay and just their lists are emptied. OnLoadCompleted skips references
        // without an entry, so an asset that is still loading would otherwise not be listed as
        // loaded or queued for unloading.
        for (auto& [reference, waiting] : kind.pendingLoad) waiting.clear();
    }
}

void VisualResourceServiceProvider::BeforeUpdate() {
    Base::BeforeUpdate();
    LoadingTrackingStatus status = Finished;
    for (SupportedAssignable& kind : supportedAssignables) {
        if (isPendingRequestsHandled) {
            // Looked at before the queues are worked off, so even requests that are served within
            // this pass count as loading until the next one. The value only means "not finished";
            // SetLoadingStatus chooses the real one.
            if (!kind.pendingInit.empty() || !kind.pendingLoad.empty()) status = StartedLoading;
            RefreshPendingInstances(kind);
        }
        RefreshUnloadables(kind);
    }
    SetLoadingStatus(status);
}

void VisualResourceServiceProvider::RefreshPendingInstances(SupportedAssignable& kind) {
    if (!resources.contains(kind.keyword)) return;  // not known yet
    // The list is taken out first, because a loaded asset is handed out inside this loop, and a
    // request made meanwhile has to go into a fresh list for the next pass.
    for (const auto& instance : std::exchange(kind.pendingInit, {})) {
        if (!instance) {
            OnRequestDropped();
            continue;
        }
        const Ref<IIdentifiable> identity = instance.As<IIdentifiable>();
        if (!identity) {
            DebugTools::LogError("MAJOR ERROR ! {0} is not an IIdentifiable", TypeNameOf(*instance));
            continue;
        }
        const UniqueId id = AdjustResourceId(identity->GetUniqueId());
        Reference reference = FindResource(kind, id);
        if (!reference) reference = FindResource(kind, kind.defaultResource);
        if (reference)
            AddToLoad(kind, reference, {instance, id});
        else
            ReportMissing({instance, id});
    }
}

void VisualResourceServiceProvider::ReportMissing(const Waiting& waiting) {
    OnRequestDropped();
    const Ref<IIdentifiable> identity = waiting.instance.As<IIdentifiable>();
    DebugTools::LogError("{0}: Visual resource for {1} (Original {2}) could not be found, FIX IT !",
                         ClassType().Name(), waiting.id, identity ? identity->GetUniqueId() : waiting.id);
}

// --- loading ---

void VisualResourceServiceProvider::AddToLoad(SupportedAssignable& kind, const Reference& reference,
                                              const Waiting& waiting) {
    std::vector<Waiting>& all = kind.pendingLoad[reference];
    // The entry has to be in place before LoadAsync, since OnLoadCompleted looks it up and erases
    // it. After that call the reference to the list may be dangling.
    if (std::ranges::find(all, waiting) == all.end()) all.push_back(waiting);
    reference->LoadAsync();  // what is loaded already is handed out inside this call
}

void VisualResourceServiceProvider::OnLoadCompleted(const Reference& reference) {
    for (SupportedAssignable& kind : supportedAssignables) {
        const auto found = kind.pendingLoad.find(reference);
        if (found == kind.pendingLoad.end()) continue;
        // Taken out and erased before anyone is served, because GiveDefault puts new entries into
        // the same map.
        const std::vector<Waiting> waiting = std::move(found->second);
        kind.pendingLoad.erase(found);
        if (!reference->IsLoaded()) {
            GiveDefault(kind, reference, waiting);
            continue;
        }
        ClearUnloadableStatus(kind, reference);
        if (std::ranges::find(kind.loaded, reference) == kind.loaded.end()) kind.loaded.push_back(reference);
        bool isUsed = false;
        // The |= calls Serve for everyone, where a short-circuiting "or" would stop at the first
        // success. If nobody takes the asset and no copy exists, it is queued for unloading right
        // away.
        for (const Waiting& one : waiting) isUsed |= Serve(one, reference);
        if (!isUsed && reference->InstanceCount() == 0) AddToUnload(kind, reference);
    }
}

bool VisualResourceServiceProvider::Serve(const Waiting& waiting, const Reference& reference) {
    if (!waiting.instance) {
        OnRequestDropped();
        // The player has closed a view, or put a building away, while its visual was on its way.
        DebugTools::LogRefusal("Trying to assign VisualBuildingInstance on removed building");
        return false;
    }
    // Who wants something else by now has asked for it.
    const UniqueId id = AdjustResourceId(waiting.instance.As<IIdentifiable>()->GetUniqueId());
    // Both ids have gone through AdjustResourceId. With the default asset, too, waiting.id is the
    // id that was asked for, not the default's.
    if (id != waiting.id && !forceDefaultResource) return false;
    Guard("handing out a visual", [&] { AssignReference(*waiting.instance, reference); }, id.RawValue());
    return true;
}

void VisualResourceServiceProvider::GiveDefault(SupportedAssignable& kind, const Reference& failed,
                                                const std::vector<Waiting>& waiting) {
    if (failed->InstanceCount() == 0) failed->ManualUnload();  // so that the next request tries again
    const Reference standIn = FindResource(kind, kind.defaultResource);
    for (const Waiting& one : waiting) {
        // If the default asset itself has failed, asking for it again would go round in circles,
        // so the request ends with a report.
        if (standIn && standIn != failed)
            AddToLoad(kind, standIn, one);
        else
            ReportMissing(one);
    }
}

// --- unloading ---

void VisualResourceServiceProvider::OnUnloadAvailable(const Reference& reference) {
    for (SupportedAssignable& kind : supportedAssignables) {
        if (std::ranges::find(kind.loaded, reference) != kind.loaded.end())
            return AddToUnload(kind, reference);
    }
}

void VisualResourceServiceProvider::AddToUnload(SupportedAssignable& kind, const Reference& reference) {
    if (std::ranges::find(kind.pendingUnload, reference, &UnloadableStatus::reference) !=
        kind.pendingUnload.end()) {
        return;
    }
    // Without delay the timer starts at 0, and the next pass with a positive time step unloads: 0
    // - 0.02 is below 0. A reference that is queued already keeps its running timer.
    kind.pendingUnload.push_back({reference, SupportsDelayedUnload() ? UNLOAD_WAIT_DURATION : 0});
}

void VisualResourceServiceProvider::ClearUnloadableStatus(SupportedAssignable& kind,
                                                          const Reference& reference) {
    std::erase_if(kind.pendingUnload,
                  [&](const UnloadableStatus& entry) { return entry.reference == reference; });
}

void VisualResourceServiceProvider::RefreshUnloadables(SupportedAssignable& kind) {
    const double step = Application::Current().GetClock().UnscaledDeltaTime();
    std::erase_if(kind.pendingUnload, [&](UnloadableStatus& entry) {
        // Time in use isn't counted, but it doesn't reset the timer here either: after 4 of 10
        // seconds, 6 remain.
        if (entry.reference->InstanceCount() > 0) return false;
        entry.waitTimer -= step;
        if (entry.waitTimer >= 0) return false;
        entry.reference->ManualUnload();
        std::erase(kind.loaded, entry.reference);
        return true;
    });
}

// --- what the loading process hears ---

void VisualResourceServiceProvider::SetLoadingStatus(LoadingTrackingStatus status) {
    // Anything but Finished is replaced according to the lock, so LockLoading and UnlockLoading
    // must set the flag before they call this. A status is passed on only when it changes, not in
    // each pass.
    if (status != Finished) status = loadingIsLocked ? StartedLoading : HasLoadedPrerequisite;
    if (std::exchange(loadingStatus, status) != status) OnLoadingStatusChanged(status);
}

void VisualResourceServiceProvider::LockLoading() {
    loadingIsLocked = true;
    if (loadingStatus == HasLoadedPrerequisite) SetLoadingStatus(StartedLoading);
}

void VisualResourceServiceProvider::UnlockLoading() {
    loadingIsLocked = false;
    if (loadingStatus == StartedLoading) SetLoadingStatus(HasLoadedPrerequisite);
}

void VisualResourceServiceProvider::OnLoadingStatusChanged(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<VisualResourceService>(ClassType().GetType(), status);
}

}  // namespace Velmora
