/*
 * Brings a building on screen in line with its world building. OnLateUpdate drives it: it gathers
 * the reasons to stay awake, then moves the object, changes its state, and refreshes tiles,
 * collider layer and materials, in that order. nextVisualState is what the world building and the
 * lot call for, currentVisualState what the model shows, and the second follows the first only
 * once the model is ready. Without a world building OnLateUpdate does nothing.
 */
#include "world/buildings/visual_building_instance.h"

#include "core/constants/consts_shader.h"
#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "engine/animation/object_tweens.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "messages/city_visuals.h"
#include "world/buildings/visual_animator_proxy.h"
#include "world/buildings/visual_building_setup.h"
#include "world/city/world_building_instance.h"
#include "world/effects/particle_vfx_controller.h"
#include "world/props/prop_batchable_controller.h"
#include "world/rendering/material_grouper.h"
#include "world/visual_city/visual_property.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

using enum BuildingState;

Ref<IBuilding> VisualBuildingInstance::InLayerBelow() const {
    return layerWorld;
}

void VisualBuildingInstance::OnCreated() {
    IdentifiableBehaviour::OnCreated();
    grouper = Object().Get<MaterialGrouper>();
    propBatchableController = Object().Get<PropBatchableController>();
    // DoPlacementAction later plays the first of these ids on the same controller.
    for (const UniqueId& id : {UniqueId::Create<Tags::Placement>(), UniqueId::Create<Tags::Selection>(),
                               UniqueId::Create<Tags::Removal>()})
        propBatchableController->RegisterAnimationId(id);
    propertyBlock.SetColor(ConstsShader::HIGHLIGHT_COLOR, highlightColor);
}

void VisualBuildingInstance::OnStart() {
    rubberBand.Hold(GetTransform().Position());
    layerWorld = Object().Get<WorldBuildingInstance>();
    if (!layerWorld) {
        return DebugTools::LogError(
            "Layer Below of building {0} is null, no World Building Instance Component", GetUniqueId());
    }
    // HasLoadedUniqueId holds only once layerWorld is set, so the model is asked for here and not
    // earlier.
    if (GetUniqueId().Type() == UniqueIdType::Name) NotifyNewId();
    // RotationState is never expected to be -1, so the next UpdateMovement turns the building
    // anew. The callback may outlive the building, which is why it holds a Ref and tests it.
    layerWorld->PlacementHandle().SetFeedbackOnReferentialChange([self = Ref(this)] {
        if (self && self->IsInPlacement()) self->currentRotationState = -1;
    });
    // From here on the world building waits for this one, until UpdateDependency clears the
    // dependency.
    layerWorld->SetValidityDependency(*this);
    if (IsInPlacement()) return;
    // A building that is loaded stands at once, instead of sliding and turning into its place.
    rubberBand.Hold(layerWorld->FootprintCenterWorld());
    targetRotation = layerWorld->PlacementHandle().Rotation();
    GetTransform().SetRotation(targetRotation);
}

void VisualBuildingInstance::SetProperty(Ref<VisualProperty> lot) {
    // The old lot has to let go of the controller before property is overwritten, since it is
    // reached through property.
    if (property) property->GetPropBatchableController()->Unregister(*propBatchableController);
    property = lot;
    if (!lot) return WakeUp();
    // The lot may hear of a loaded building before that has had its first frame.
    WorldBuildingInstance& building = *Object().Get<WorldBuildingInstance>();
    building.PlacementHandle().UpdateStatus(&lot->Object(), building.PlacementValidity());
    lot->GetPropBatchableController()->Register(*propBatchableController);
    lot->MarkDirty();
}

bool VisualBuildingInstance::IsInPlacement() const {
    return layerWorld->BuildingState() == WorldBuildingState::Placement;
}

Quaternion VisualBuildingInstance::NonGridRotation() const {
    // While it is held or not yet settled, its own rotation is left out.
    return nextVisualState == Placed ? GetTransform().Rotation() : NoRotation;
}

Bounds VisualBuildingInstance::AssetBounds() const {
    // Until there is a model this is a single point with no extent.
    return assetData ? assetData->GetBounds() : SceneObjectBounds();
}

Bounds VisualBuildingInstance::SceneObjectBounds() const {
    // Asks the object instead of using layerWorld, so it also works before OnStart has filled
    // that.
    const WorldBuildingInstance& building = *Object().Get<WorldBuildingInstance>();
    return {building.FootprintCenterWorld() + Up * building.PivotHeight(), {0, 0, 0}};
}

void VisualBuildingInstance::RebuildColliderLookup() {
    if (!assetData) return;
    assetData->CacheColliders();
    // No layer matches -1, so NeedsLayerUpdate holds and OnLateUpdate gives the layer to the new
    // colliders and tiles.
    previousCollisionLayer = -1;
}

// --- sleep ---

void VisualBuildingInstance::WakeUp() {
    SetEnabled(true);
    sleepTimer = SLEEP_DELAY;
}

// Notes each reason to be awake as a flag, and with at least one of them starts the sleep timer
// again. It changes nothing else, so the lot can call it on a disabled building, whose own
// OnLateUpdate can't wake it.
void VisualBuildingInstance::TryWakingUp() {
    using Reason = BuildingUpdateReason;
    if (!layerWorld) return;
    updateStatus = Reason::Nothing;
    const auto note = [this](Reason reason, bool holds) {
        if (holds) Add(updateStatus, reason);
    };
    note(Reason::SelectionState, buildingIsSelected || currentVisualState == Ghost);
    note(Reason::UpdateBuildingMovement, CheckMovement());
    note(Reason::UpdateBuildingState, NeedsStateUpdate());
    note(Reason::UpdateFootprintStatus, IsInPlacement() || footprint.HasTiles());
    note(Reason::UpdateCollisionLayer, NeedsLayerUpdate());
    note(Reason::UpdateMaterials, assetData && areMaterialsDirty);
    note(Reason::StateChange, nextVisualState != Placed);
    note(Reason::DependencyStatus, CheckDependency());
    note(Reason::GrouperStatus, grouper->ContentHasChanged() || (assetData && assetData->IsStillLoading()));
    if (updateStatus != Reason::Nothing) WakeUp();
}

bool VisualBuildingInstance::CheckMovement() const {
    return IsUnderWay() || positionSleepTimer > 0;
}

// Passes ShouldRotate the same condition as UpdateMovement does: by the time it is asked,
// IsInPlacement is known to be false.
bool VisualBuildingInstance::IsUnderWay() const {
    return currentVisualState != Placed || IsInPlacement() ||
           ShouldRotate(property && nextVisualState != Placed);
}

// No place counts as valid until the model has been there for a moment.
bool VisualBuildingInstance::CheckDependency() const {
    // The -1 of waiting for a model lies below the limit too, so this holds from the start until
    // the time has run out.
    return dependencyClearanceTimeout <= DEPENDENCY_CLEARANCE_DURATION;
}

bool VisualBuildingInstance::NeedsStateUpdate() const {
    // A model that is missing or not ready counts as well, which keeps the building awake until it
    // can be shown.
    return currentVisualState != Placed || nextVisualState != Placed || !assetData || !assetData->IsReady();
}

bool VisualBuildingInstance::NeedsLayerUpdate() const {
    return assetData && Object().Layer() != previousCollisionLayer;
}

void VisualBuildingInstance::OnLateUpdate() {
    if (!layerWorld) return;
    UpdateDependency();
    TryWakingUp();
    // The timer is 5 on the last frame with a reason, falls to -1 over the next six, and on the
    // sixth the building is disabled. The rest of that frame still runs.
    if (sleepTimer-- < 0) SetEnabled(false);

    if (grouper->ContentHasChanged()) {
        grouper->CleanContentHasChanged();
        // The grouper's flag is cleaned at once, while this one keeps the need until there is a
        // model to apply it to.
        areMaterialsDirty = true;
    }
    if (assetData && (buildingIsSelected || currentVisualState == Ghost)) assetData->WakeUp();
    // Movement goes before state, since UpdateMovement sets the nextVisualState that UpdateState
    // acts on.
    if (CheckMovement()) UpdateMovement();
    if (NeedsStateUpdate() && assetData && assetData->IsReady()) UpdateState();
    // Goes before the layer, since new tiles reset previousCollisionLayer and get their layer in
    // the same frame.
    UpdateFootprint();
    if (NeedsLayerUpdate()) {
        previousCollisionLayer = Object().Layer();
        assetData->SetCollidersLayer(previousCollisionLayer);
        footprint.SetLayer(previousCollisionLayer);
    }
    if (assetData && areMaterialsDirty) UpdateMaterials();
    if (nextVisualState != Placed) {
        layerWorld->PlacementHandle().UpdateStatus();
        layerWorld->RefreshFootprint();
    }
}

void VisualBuildingInstance::UpdateDependency() {
    // The clock must not run while nothing has been assigned, nor after the dependency has been
    // cleared.
    if (!CheckDependency() || dependencyClearanceTimeout == DEPENDENCY_WAIT_FOR_ASSIGN) return;
    dependencyClearanceTimeout += Application::Current().GetClock().DeltaTime();
    // Reached once: counting from 0 with frames of 0.04, the third makes 0.12, which is over 0.1.
    // From then on the line above returns early.
    if (!CheckDependency()) layerWorld->ClearDependency(*this);
}

// --- movement ---

bool VisualBuildingInstance::ShouldRotate(bool forceRotate) const {
    // Before the first UpdateMovement there is nothing to turn; a loaded building got its rotation
    // from OnStart.
    if (nextVisualState == None) return false;
    // Without force a turn is never cut short. If the rotation changes during one, the states
    // still differ when it ends, and the next turn starts then.
    return forceRotate ||
           (!IsRotating() && currentRotationState != layerWorld->PlacementHandle().RotationState());
}

void VisualBuildingInstance::UpdateMovement() {
    if (IsUnderWay()) positionSleepTimer = SLEEP_DELAY;
    const bool stands = !IsInPlacement() && property;
    // On the frame on which a held building gets its place, nextVisualState is still Ghost. That
    // forces a last turn to the final rotation, even in the middle of another.
    if (ShouldRotate(stands && nextVisualState != Placed)) {
        currentRotationState = layerWorld->PlacementHandle().RotationState();
        targetRotation = layerWorld->PlacementHandle().Rotation();
        rotationTween.Kill();
        rotationTween = TurnTo(Object(), targetRotation, ROTATION_TIME);
    }
    // Set only after the turn above, which needs the old value.
    nextVisualState = stands ? Placed : Ghost;
    UpdatePosition();
}

// The side depends on the half height of the model: with an extent of 1, a pivot at 1.5 gives 1
// and a pivot at 0 gives -1. Without a model it is -1.
void VisualBuildingInstance::UpdatePosition() {
    // Held by its top it leans the way that it goes, held by its foot the other way.
    const float side = assetData && layerWorld->PivotHeight() >= assetData->GetBounds().extents.y ? 1 : -1;
    rubberBand.Pull(layerWorld->FootprintCenterWorld(), side);

    Transform& transform = GetTransform();
    // The band holds the middle of the footprint, while the transform is at the pivot. Taking off
    // the offset as it is turned right now makes the building turn about that middle. Unturned,
    // with a middle of (1, 0, 0.5) and the band at (5, 0, 5), the pivot goes to (4, 0, 4.5).
    const Vector3 position = rubberBand.position - transform.Rotation() * layerWorld->FootprintCenter();
    const Vector3 step = position - lastTransformPosition;
    // The squared length is compared, so steps under about 0.003 count as standing still. Five
    // such frames in a row bring the timer to 0.
    positionSleepTimer = glm::dot(step, step) > 0.00001f ? SLEEP_DELAY : positionSleepTimer - 1;
    lastTransformPosition = transform.Position();
    transform.SetPosition(position);
}

// --- state ---

void VisualBuildingInstance::UpdateState() {
    if (currentVisualState == Ghost) {
        // Until it has been there for a moment every place counts as wrong, which isn't worth a colour.
        const bool isWrong =
            !CheckDependency() && layerWorld->PlacementValidity() != PlacementTestResult::Success;
        // The colour is written only when the answer changes, not on every frame in the hand.
        if (std::exchange(isOutOfPlace, isWrong) != isWrong) RefreshPlacementColor();
        VisualAnimationParameters& animation = animatorProxy->AnimationParameters();
        // The lean is a direction in the world, but the animator tilts the model within its own
        // object, so the object's rotation is taken out.
        const Vector3 lean = glm::inverse(GetTransform().Rotation()) * rubberBand.lean;
        animation.isPlacementValid.SetValue(layerWorld->PlacementValidity() == PlacementTestResult::Success);
        animation.orientationDirectionX.SetValue(lean.x);
        animation.orientationDirectionZ.SetValue(lean.z);
        assetData->Apply(animation.isPlacementValid);
        assetData->Apply(animation.orientationDirectionX);
        assetData->Apply(animation.orientationDirectionZ);
    }
    if (nextVisualState != currentVisualState) ChangeState();
}

void VisualBuildingInstance::ChangeState() {
    VisualAnimationParameters& animation = animatorProxy->AnimationParameters();
    const auto apply = [this](AnimatorPropertyBool& parameter, bool value) {
        parameter.SetValue(value);
        assetData->Apply(parameter);
    };
    // Changed before anything else, since DoPlacementAction returns early while the state is
    // Ghost.
    const BuildingState before = std::exchange(currentVisualState, nextVisualState);
    const bool isGhost = currentVisualState == Ghost;
    isOutOfPlace = false;
    RefreshPlacementColor();
    SetShowBehind(isGhost);
    if (isGhost) {
        propBatchableController->SetActive(false);
        if (before == None) apply(animation.isBuildingReadyForSpawn, true);
        assetData->HideBasePlate();
    } else {
        // Coming from None it was loaded in its place, so it appears there without a landing, dust
        // or shake.
        if (before == None) {
            Object().SetLayer(LayerNumber("Building"));
            apply(animation.isBuildingReadyStartsPlaced, true);
            // A landing triggers nothing here itself, but a loaded building has to ask for its
            // overlays.
            animatorProxy->ActivateAnimationOverlays();
        } else if (!TryPlayAnimation(UniqueId::Create<Tags::Placement>())) {
            // Without a clip there is no moment of landing to wait for, so its effects follow at
            // once.
            DoPlacementAction();
        }
        assetData->ShowBasePlate();
    }
    apply(animation.isHovering, isGhost);
}

void VisualBuildingInstance::UpdateFootprint() {
    // The two differ only when the building has just been picked up or set down, so the tiles
    // aren't made anew every frame.
    if (IsInPlacement() != footprint.HasTiles()) {
        if (IsInPlacement())
            footprint.Generate(*layerWorld, *footprintTileReference);
        else
            footprint.Clear();
        // Needed both ways, since the tiles have come or gone.
        RebuildColliderLookup();
    }
    // The colours are renewed on each frame, as every move can change which cells are valid.
    if (footprint.HasTiles()) footprint.Refresh(*layerWorld, validFootprintColor, invalidFootprintColor);
}

void VisualBuildingInstance::DoPlacementAction() {
    if (currentVisualState == Ghost) return;  // picked up again before it touched the ground
    propBatchableController->SetActive(true);
    propBatchableController->PlayAnimation(UniqueId::Create<Tags::Placement>());

    // The effects are made for footprints that are no wider than they are long.
    const Vector2Int size = layerWorld->FootprintSize();
    SpawnVFX dust;
    dust.vfxUniqueId = ParticleVFXController::GetSizeToId(size);
    // Uses the target and the final rotation, because the object itself may still lag behind or be
    // turning when it lands.
    dust.position = rubberBand.target - targetRotation * layerWorld->FootprintCenter();
    dust.rotation = targetRotation;
    // A footprint of 3 by 2 moves the effect 2 - 1 = 1 along its own forward axis and turns it by
    // 90 degrees; one of 2 by 3 is left as it is.
    if (size.x > size.y) {
        dust.position += targetRotation * (Forward * static_cast<float>(size.y - 1));
        dust.rotation = FromEuler({0, 90, 0}) * targetRotation;
    }
    Bus().Send(std::move(dust));
    // The shake is centred on the middle of the footprint, unlike the dust, which is placed by the
    // pivot.
    Bus().Send(BuildingPlacementShake{.buildingPos = rubberBand.target, .buildingSize = size});
    if (property) property->PlayPlacementReaction(layerWorld->FootprintCenterWorld());
}

void VisualBuildingInstance::Describe(Description& building) {
    using Self = VisualBuildingInstance;
    IdentifiableBehaviour::Describe(building);
    building.Add<&Self::rubberBand, &Self::buildingsColors, &Self::highlightColor,
                 &Self::needDistributionColor, &Self::footprintTileReference, &Self::validFootprintColor,
                 &Self::invalidFootprintColor, &Self::animatorController>();
}

}  // namespace Velmora
