#pragma once

#include <optional>

#include "assets/resources/resource_reference.h"
#include "assets/visuals/assignable_visual_resource.h"
#include "assets/visuals/identifiable_behaviour.h"
#include "core/city/city_layers.h"
#include "core/city/selectable.h"
#include "engine/animation/tween.h"
#include "engine/base/flags.h"
#include "engine/graphics/material_values.h"
#include "engine/maths/shapes.h"
#include "messages/device_settings.h"
#include "world/buildings/footprint_container.h"
#include "world/buildings/rubber_band.h"

namespace Velmora {

class MaterialGrouper;
class PropBatchableController;
class SceneObjectResourceReference;
class VisualAnimatorProxy;
class VisualAssetData;
class VisualProperty;
struct AnimationLibrary;
struct AnimatorController;
struct VisualBuildingSetup;

enum class BuildingState { None, Placed, Ghost };

enum class BuildingUpdateReason {
    Nothing = 0,
    UpdateBuildingMovement = 1,
    UpdateBuildingState = 2,
    UpdateFootprintStatus = 4,
    UpdateCollisionLayer = 8,
    UpdateMaterials = 16,
    StateChange = 32,
    SelectionState = 64,
    DependencyStatus = 128,
    GrouperStatus = 256
};
template <>
inline constexpr bool isFlags<BuildingUpdateReason> = true;

// A building on screen, on the object of its WorldBuildingInstance. It asks for the model of its id, follows
// the world building as if on a rubber band, hovers as a ghost in the player's hand, and lands. When nothing
// changes it disables itself; its lot calls TryWakingUp every frame.
class VisualBuildingInstance : public IdentifiableBehaviour,
                               public IBuildingOf<VisualProperty>,
                               public ILayeredType<WorldBuildingInstance>,
                               public ISelectable,
                               public ISegmentedSettingsUser,
                               public IAssignableVisualResource {
public:
    Ref<VisualProperty> Property() const override { return property; }
    void SetProperty(Ref<VisualProperty> lot);
    Ref<WorldBuildingInstance> LayerBelow() const override { return layerWorld; }
    void SetLayerBelow(Ref<WorldBuildingInstance> layer) override { layerWorld = layer; }

    const Ref<VisualAssetData>& Asset() const { return assetData; }  // empty until it is loaded
    BuildingState VisualState() const { return currentVisualState; }
    BuildingUpdateReason UpdateStatus() const { return updateStatus; }  // why it is awake
    bool IsRotating() const { return rotationTween.IsPlaying(); }
    Quaternion NonGridRotation() const;

    // Of the model as it stood at the last RebuildColliderLookup; a point while there is no model.
    Bounds AssetBounds() const;
    Bounds SceneObjectBounds() const;
    void RebuildColliderLookup();

    void TryWakingUp();
    void RefreshLockedStatus(bool propertyIsOwned);
    void Select(bool isSelecting) override;
    void ActivateSelectAnimation() override;
    void LandAnew();  // as after it was placed, to show that something has become of it
    void StartNeedHighlight(float duration);

    int AssignmentIndex() const override { return 0; }
    void Assign(const std::shared_ptr<ResourceReference>& reference) override;  // a model or a library
    void SetMaxLod(int maxLod) override;

    void OnCreated() override;
    void OnStart() override;
    void OnLateUpdate() override;

    static void Describe(Description& building);

private:
    static constexpr int SLEEP_DELAY = 5;  // frames
    static constexpr double DEPENDENCY_WAIT_FOR_ASSIGN = -1;
    static constexpr double DEPENDENCY_CLEARANCE_DURATION = 0.1;
    static constexpr float ROTATION_TIME = 0.5f;

    Ref<IBuilding> InLayerBelow() const override;
    bool HasLoadedUniqueId() const override { return static_cast<bool>(layerWorld); }
    void NotifyNewId() override;
    void ClearIdDependencies() override;

    // --- model, clips and looks: visual_building_looks.cpp ---
    void AssignModel(SceneObjectResourceReference& reference);
    void ClearVisual();
    void PrepareAnimationLibrary();
    bool TryPlayAnimation(const UniqueId& id);
    void PlaySelection();
    void RefreshPlacementColor();
    void SetOverlayColor(const Color& color);
    void SetShowBehind(bool isShown);
    void UpdateMaterials();

    // --- sleep, movement and state ---
    void WakeUp();
    bool IsInPlacement() const;
    bool CheckMovement() const;
    bool CheckDependency() const;
    bool IsUnderWay() const;
    bool NeedsStateUpdate() const;
    bool NeedsLayerUpdate() const;
    bool ShouldRotate(bool forceRotate) const;
    void UpdateDependency();
    void UpdateMovement();
    void UpdatePosition();
    void UpdateState();
    void ChangeState();
    void UpdateFootprint();
    void DoPlacementAction();

    RubberBand rubberBand;  // holds it by the middle of its footprint
    std::shared_ptr<const VisualBuildingSetup> buildingsColors;
    Color highlightColor = White;
    Color needDistributionColor{0.75f, 0.57f, 0.16f, 1};
    std::shared_ptr<Template> footprintTileReference;
    Color validFootprintColor, invalidFootprintColor;
    std::shared_ptr<const AnimatorController> animatorController;

    Ref<VisualProperty> property;
    Ref<WorldBuildingInstance> layerWorld;
    Ref<MaterialGrouper> grouper;
    Ref<PropBatchableController> propBatchableController;

    Ref<VisualAssetData> assetData;
    Ref<VisualAnimatorProxy> animatorProxy;
    UniqueId locationId;  // under which the model is registered
    std::optional<ResourceInstance<AnimationLibrary>> animationLibrary;
    OrderedMap<UniqueId, int> fullBodyAnimations;
    FootprintContainer footprint;

    MaterialValues propertyBlock;
    bool wasUnlocked = false;
    bool isLocked = false, isHighlighted = false, buildingIsSelected = false, isOutOfPlace = false;
    bool areMaterialsDirty = true;
    int previousCollisionLayer = -1;

    int sleepTimer = SLEEP_DELAY;
    int positionSleepTimer = SLEEP_DELAY;
    BuildingUpdateReason updateStatus = BuildingUpdateReason::Nothing;
    double dependencyClearanceTimeout = DEPENDENCY_WAIT_FOR_ASSIGN;

    BuildingState currentVisualState = BuildingState::None, nextVisualState = BuildingState::None;
    Vector3 lastTransformPosition{0, 0, 0};
    Quaternion targetRotation = NoRotation;
    int currentRotationState = -1;  // -1 forces the next turn
    Tween rotationTween;
};

}  // namespace Velmora
