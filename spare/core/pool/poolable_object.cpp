/*
 * Switches an object, or its colliders and renderers, on when it is handed out and off when it
 * comes back. Init remembers the pool and the parts, which the later calls rely on.
 */
#include "spare/core/pool/poolable_object.h"

#include "core/util/safe_invoke.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/scene/field_kinds.h"
#include "engine/space/collider.h"

namespace Velmora {

void PoolableObject::Recycle() {
    // An id of 0 means that no pool is set; an id whose object is gone means that the pool was
    // destroyed.
    if (owner.InstanceId() == 0) throw StateError("'" + Object().Path() + "' belongs to no pool");
    if (!owner) throw StateError("The Pool has been destroyed. Objects can no longer be Recycled into it.");
    owner->Recycle(*this);
}

void PoolableObject::Init(AbstractPool& newOwner) {
    owner = &newOwner;
    // Gathered once: parts that are added later aren't switched.
    colliders = Object().GetAllBelow<Collider>();
    renderers = Object().GetAllBelow<MeshRenderer>();
}

void PoolableObject::OnAllocate() {
    Switch(true);
    SafeInvoke(onAllocate);
}

void PoolableObject::OnDeallocate() {
    Switch(false);
    SafeInvoke(onDeallocate);
}

void PoolableObject::Switch(bool isInUse) {
    if (disableObject) return Object().SetActive(isInUse);
    const auto switchAll = [&](const auto& parts) {
        for (const auto& part : parts) {
            // A part may have been destroyed since Init.
            if (part) part->SetEnabled(isInUse);
        }
    };
    if (disableColliders) switchAll(colliders);
    if (disableRenderers) switchAll(renderers);
}

void PoolableObject::Destroy() {
    onAllocate = onDeallocate = nullptr;
    owner = nullptr;
    colliders.clear();
    renderers.clear();
}

void PoolableObject::Describe(Description& object) {
    using Self = PoolableObject;
    object.Add<&Self::disableObject, &Self::disableColliders, &Self::disableRenderers>();
}

}  // namespace Velmora
