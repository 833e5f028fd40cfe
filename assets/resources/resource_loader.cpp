/*
 * Turns changes of the reference count into loading and unloading. SetRefCount calls Load or
 * Unload of the subclass, which ends in Complete; that stores the outcome and tells the references
 * gathered by Notify.
 */
#include "assets/resources/resource_loader.h"

#include <utility>

#include "assets/resources/resource_reference.h"
#include "engine/base/error.h"
#include "engine/base/guard.h"

namespace Velmora {

std::string_view ResourceLoader::FileName() const {
    return std::string_view(location).substr(location.find_last_of('/') + 1);
}

float ResourceLoader::PercentComplete() const {
    if (status == AsyncStatus::Loading) return 0.5f;
    return status == AsyncStatus::Loaded ? 1.0f : 0.0f;
}

void ResourceLoader::SetRefCount(int count) {
    if (count < 0) throw StateError("refCount for " + location + " shouldn't be negative.");
    // The new count is set before Load runs, because a load that completes at once calls
    // references that may read or change it.
    const int before = std::exchange(refCount, count);
    if (before == 0 && count != 0) {
        if (!Guard("start of a load", [&] { Load(); }, location)) Complete(AsyncStatus::LoadingFailed);
    } else if (before != 0 && count == 0) {
        waiting.clear();  // whoever waited for the load has let go of it
        if (!Guard("unloading", [&] { Unload(); }, location)) Complete(AsyncStatus::Nothing);
    }
}

void ResourceLoader::Complete(AsyncStatus result, std::shared_ptr<void> loaded) {
    status = result;
    resource = std::move(loaded);
    // The list is emptied first, so a callback may call Notify again without disturbing this loop.
    for (const auto& entry : std::exchange(waiting, {})) {
        if (const auto reference = entry.lock()) reference->OnAsyncCompleted();
    }
}

}  // namespace Velmora
