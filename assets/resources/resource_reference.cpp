/*
 * Counts one user's claims on a shared loader: one for the reference's own hold and one more per
 * copy. The loader unloads only when the claims of all its references are gone.
 */
#include "assets/resources/resource_reference.h"

#include "engine/base/error.h"

namespace Velmora {

ResourceReference::~ResourceReference() {
    // Copies and handles keep their reference alive, so its own hold is all that can be left.
    if (isHolding) loader->SetRefCount(loader->RefCount() - 1);
}

void ResourceReference::LoadAsync() {
    const bool wasDone = loader->RefCount() > 0 && loader->IsDone();
    // Must come before the count goes up: Load may complete at once and tells only those already
    // waiting.
    if (!wasDone) loader->Notify(weak_from_this());
    if (!std::exchange(isHolding, true)) loader->SetRefCount(loader->RefCount() + 1);
    if (wasDone) OnAsyncCompleted();
}

void ResourceReference::ManualUnload() {
    if (instanceCount > 0) {
        throw StateError("Resource reference instance for " + loader->Location() +
                         " were not destroyed properly !");
    }
    if (std::exchange(isHolding, false)) loader->SetRefCount(loader->RefCount() - 1);
}

void ResourceReference::IncrementInstanceCount() {
    ++instanceCount;
    loader->SetRefCount(loader->RefCount() + 1);
}

void ResourceReference::DecrementInstanceCount() {
    --instanceCount;
    loader->SetRefCount(loader->RefCount() - 1);
    // With one copy and the own hold the count is 2; the last copy leaves 1, and ManualUnload
    // brings it to 0 unless the owner decides when.
    if (instanceCount == 0 && !OnUnloadAvailable()) ManualUnload();
}

}  // namespace Velmora
