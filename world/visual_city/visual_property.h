#pragma once

#include <string>
#include <vector>

#include "core/city/city_layers.h"
#include "core/ids/identifiable.h"
#include "engine/base/event.h"
#include "engine/base/flags.h"
#include "engine/maths/vector.h"
#include "engine/scene/component.h"
#include "simulation/city/property_lock_state.h"
#include "world/visual_city/visual_color_setup.h"

namespace Velmora {

class MeshRenderer;
class PropBatchableController;
class VisualBuildingInstance;
class VisualGrid;
class VisualNeighbourhood;
class WorldProperty;
struct PropertyUpdatedData;

enum class VisualPropertyStatus { Nothing = 0, Initialized = 1, Owned = 2, ALL = -1 };
template <>
inline constexpr bool isFlags<VisualPropertyStatus> = true;

enum class PropertySelectionState {
    EnterPropertySelection,
    EnterSelectedPropertySelection,
    ExitPropertySelection
};

// A lot on screen. It looks at its plot in the world layer every frame and tells its buildings and its card.
class VisualProperty : public Component,
                       public IPropertyOf<VisualNeighbourhood, VisualBuildingInstance>,
                       public IIdentifiable,
                       public ILayeredType<WorldProperty> {
public:
    static constexpr float DISPLAY_HEIGHT = 1;

    // For the lot's card: its copies or its lock state have changed.
    Event<const PropertyUpdatedData&> onPropertyUpdated;

    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override;  // throws: the id comes with the scene
    Ref<VisualNeighbourhood> Neighbourhood() const override { return neighbourhood; }
    const std::vector<Ref<VisualBuildingInstance>>& Buildings() const override { return buildings; }
    Ref<WorldProperty> LayerBelow() const override { return layerWorld; }
    void SetLayerBelow(Ref<WorldProperty> layer) override { layerWorld = layer; }

    void Init(WorldProperty& plot);
    bool IsInitialized() const { return HasEither(propertyStatus, VisualPropertyStatus::Initialized); }
    VisualPropertyStatus Status() const { return propertyStatus; }

    bool RequiresVisualGrid() const;  // stations and public services have none
    Ref<VisualGrid> GetVisualGrid() const;
    const VisualColorSetup& PropertyColors() const { return tileColors; }
    const Ref<MeshRenderer>& BorderRenderer() const { return propertyBorderRenderer; }
    const Ref<SceneObject>& CenterTransform() const { return centerTransform; }
    const Ref<PropBatchableController>& GetPropBatchableController() const { return propBatchableController; }
    Vector3 PropertyCenterVfxPosition() const;
    Vector3 PropertyCenterDooberPosition() const { return PropertyCenterVfxPosition(); }

    void SetCoverMode(bool isCovered);
    void MarkDirty();  // it is refreshed in this frame or the next
    void RefreshStatus();
    void RegisterBuilding(const UniqueId& id, SceneObject& object);
    void UnregisterBuilding(const UniqueId& id, const Ref<SceneObject>& object);

    // Lets the ceremony of a purchase show the lot as locked although it is bought. None ends that.
    void OverridePropertyLockState(PropertyLockState state);
    void SpawnUnlockPropertyVfx() const;
    void PlayPlacementReaction(const Vector3& source);

    // A selected lot looks like any other.
    void EnterPropertySelection(PropertySelectionState state) { selectionState = state; }
    PropertySelectionState SelectionState() const { return selectionState; }

    void OnCreated() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroyed() override;

    static void Describe(Description& lot);

private:
    Ref<IProperty> InLayerBelow() const override;
    void TryUpdatingProperty();
    void UpdateProperty();

    UniqueId uniqueId;
    VisualColorSetup tileColors;
    Ref<VisualGrid> visualGrid;
    Ref<MeshRenderer> propertyBorderRenderer;
    std::string unlockFireworkCenterVfx = "VFX_Common_Property_Ceremony_Fireworks";
    std::string unlockFireworkBorderVfx = "VFX_Common_Property_Ceremony_Fireworks_Border";
    std::string unlockSmokeBorderVfx = "VFX_Common_Property_Ceremony_Smoke";

    VisualPropertyStatus propertyStatus = VisualPropertyStatus::Nothing;
    Ref<VisualNeighbourhood> neighbourhood;
    Ref<WorldProperty> layerWorld;
    std::vector<Ref<VisualBuildingInstance>> buildings;
    Ref<PropBatchableController> propBatchableController;
    Ref<SceneObject> centerTransform;
    bool hasPropertyData = false;
    PropertyLockState propertyLockStateOverride = PropertyLockState::None;
    PropertySelectionState selectionState = PropertySelectionState::ExitPropertySelection;
};

}  // namespace Velmora
