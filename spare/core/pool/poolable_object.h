#pragma once

#include <functional>

#include "core/pool/pool.h"

namespace Velmora {

class Collider;
class MeshRenderer;

// Makes any template fit for a pool: while it waits there, its object is switched off, or only what can be
// met or seen of it.
class PoolableObject : public Component, public IPoolable {
public:
    std::function<void()> onAllocate, onDeallocate;  // after it was handed out, and after it was taken back

    void Recycle();  // back to its pool

    void Init(AbstractPool& owner) override;
    void OnAllocate() override;
    void OnDeallocate() override;
    void Destroy() override;  // its object stays

    static void Describe(Description& object);

private:
    void Switch(bool isInUse);

    bool disableObject = false;
    bool disableColliders = true;
    bool disableRenderers = false;
    Ref<AbstractPool> owner;
    std::vector<Ref<Collider>> colliders;
    std::vector<Ref<MeshRenderer>> renderers;
};

}  // namespace Velmora
