#pragma once

#include "assets/resources/resource_reference.h"
#include "assets/visuals/assignable_visual_resource.h"
#include "core/ids/identifiable.h"
#include "core/messaging/communicator_behaviour.h"
#include "engine/base/ordered_map.h"

namespace Velmora {

class Template;
struct SpawnVFX;

// Effects, each known by the name of its root read as an id. Texts of it end in ".effects.yaml".
struct ParticleSystemLibrary {
    std::vector<std::shared_ptr<Template>> particleSystems;

    static void Describe(Description& library);
};

// Plays the effect that a SpawnVFX message names. Effects remove themselves.
class ParticleVFXController : public CommunicatorBehaviour,
                              public IAssignableVisualResource,
                              public IIdentifiable {
public:
    // The landing effect for a footprint, whichever way it lies; empty for a side of more than nine cells.
    static UniqueId GetSizeToId(const Vector2Int& size);
    static Vector2Int GetSizeToIdSize(const Vector2Int& size);  // the shorter side first

    UniqueId GetUniqueId() const override;
    void SetUniqueId(const UniqueId& id) override;  // throws
    int AssignmentIndex() const override { return 0; }
    void Assign(const std::shared_ptr<ResourceReference>& reference) override;

    void OnCreated() override;
    void OnDestroyed() override { libraries.clear(); }

private:
    void SetupCommunicatorCallback() override;
    void OnSpawnVFX(const SpawnVFX& message);

    std::vector<ResourceInstance<ParticleSystemLibrary>> libraries;
    OrderedMap<UniqueId, std::shared_ptr<Template>> particleBlueprints;
    Ref<SceneObject> activeParent;
};

}  // namespace Velmora
