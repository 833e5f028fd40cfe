#pragma once

#include <deque>

#include "assets/library/asset_library_storage.h"
#include "assets/resources/resource_reference.h"
#include "core/ids/unique_id.h"
#include "engine/base/ordered_map.h"

namespace Velmora {

class Material;
class VisualPropInstance;

enum class ContextState { None, Loading, Active, Unloading };

struct BlueprintData {
    Ref<SceneObject> sceneObject;  // hidden; each placeholder gets a copy
    std::vector<std::shared_ptr<Material>> materialInstances;
};

// A set of props that can be handed out.
class PropsActiveContext : public Tracked {
public:
    virtual std::string Name() const = 0;
    virtual void Load() { state = ContextState::Loading; }
    virtual void Unload() { state = ContextState::Unloading; }
    ContextState State() const { return state; }
    const OrderedMap<UniqueId, BlueprintData>& AvailableBlueprints() const { return availableBlueprints; }

    void AddInstance(VisualPropInstance& prop);
    void UpdateGroups();  // gives those that were added their visuals

protected:
    ContextState state = ContextState::None;
    OrderedMap<UniqueId, BlueprintData> availableBlueprints;

private:
    static constexpr int PENDING_INSTANCES_PER_FRAME = 52;  // of one prop

    OrderedMap<UniqueId, std::deque<Ref<VisualPropInstance>>> updatingGroups;
};

// The props of one library.
class PropsLibraryContext : public PropsActiveContext {
public:
    using Reference = ScriptableObjectResourceReference<AssetLibraryStorage>;

    PropsLibraryContext(std::shared_ptr<Reference> library, Ref<SceneObject> hiddenParent)
        : libraryReference(std::move(library)), propsParent(hiddenParent) {}

    std::string Name() const override { return std::string(libraryReference->Loader().FileName()); }
    void Load() override;
    void Unload() override;

private:
    void ResourceLoadCompleted(const std::shared_ptr<Reference>& reference);

    std::shared_ptr<Reference> libraryReference;
    std::optional<ResourceInstance<AssetLibraryStorage>> library;
    Ref<SceneObject> propsParent, blueprints;
};

}  // namespace Velmora
