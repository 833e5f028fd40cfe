/*
 * Links a lot on screen to its plot in the world layer and keeps the two in step by polling. Init
 * stores the plot, sets up the grid and announces the lot's locations; from then on OnUpdate
 * fetches new property data and ownership and hands them to the card's event and the buildings.
 * Changes to the cover or the buildings go the other way, through MarkDirty to the city, and come
 * back as RefreshStatus. Methods that need a position read it from the plot, so they must not run
 * before Init.
 */
#include "world/visual_city/visual_property.h"

#include "core/ids/field_kinds.h"
#include "core/ids/unique_id.h"
#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "core/scene/transform_extensions.h"
#include "messages/city_visuals.h"
#include "messages/doobers.h"
#include "messages/locations.h"
#include "simulation/city/simulation_property.h"
#include "world/buildings/visual_building_instance.h"
#include "world/city/world_property.h"
#include "world/props/prop_batchable_controller.h"
#include "world/visual_city/visual_city.h"
#include "world/visual_city/visual_grid.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

namespace {

UniqueId With(UniqueId id, Tag tag) {
    return id.AddTag(tag);
}

void Spawn(const std::string& effect, const Vector3& position, SceneObject* parent = nullptr,
           std::shared_ptr<Mesh> mesh = nullptr) {
    SpawnVFX message;
    message.vfxUniqueId = UniqueId(effect);
    message.parentTransform = parent;
    message.position = position;
    message.mesh = std::move(mesh);
    Bus().Send(std::move(message));
}

}  // namespace

// Part of the interface, but refused here, since locations are registered and buildings are
// matched to lots by this id.
void VisualProperty::SetUniqueId(const UniqueId&) {
    throw StateError("The id of a lot comes with its scene");
}

Ref<IProperty> VisualProperty::InLayerBelow() const {
    return layerWorld;
}

void VisualProperty::OnCreated() {
    neighbourhood = Object().GetAbove<VisualNeighbourhood>();
    propBatchableController = Object().Get<PropBatchableController>();
    // The same id is used by PlayPlacementReaction, so the controller has to know it before the
    // first reaction.
    propBatchableController->RegisterAnimationId(UniqueId::Create<Tags::PlacementReaction>());
    centerTransform = &CreateEmptyChild(Object(), Tags::WorldLocation.Name());
}

void VisualProperty::OnStart() {
    // Utility and railroad lots have no grid, so the model below them is handled here instead.
    // Lots with a grid leave at the next line.
    const Ref<VisualAssetData> model = RequiresVisualGrid() ? nullptr : Object().GetBelow<VisualAssetData>();
    if (!model) return;
    model->CacheColliders();
    model->DisableLodGroupColliders();
}

void VisualProperty::Init(WorldProperty& plot) {
    // This has to come first: the doober position sent further down is computed from layerWorld.
    layerWorld = &plot;
    centerTransform->GetTransform().SetPosition(plot.BoundsCenter());
    if (const Ref<VisualGrid> grid = GetVisualGrid()) grid->Init(plot, tileColors);
    Bus().Send(RegisterMoneyCollectDoober{.dooberDisplayable = plot.LayerBelow(),
                                          .position = PropertyCenterDooberPosition(),
                                          .lot = centerTransform});
    RegisterUniqueIdLocationMessage::Send(With(uniqueId, Tags::WorldLocation), centerTransform);
    // The name's location is optional and exists just for plots with a selection collider.
    if (const Ref<BoxCollider> name = plot.PropertySelectionCollider())
        RegisterUniqueIdLocationMessage::Send(With(uniqueId, Tags::WorldName), &name->Object());
    Add(propertyStatus, VisualPropertyStatus::Initialized);
}

void VisualProperty::OnDestroyed() {
    // Both ids are withdrawn whatever Init registered, so the receiver may be told of a name
    // location that was never announced.
    for (const Tag tag : {Tags::WorldLocation, Tags::WorldName})
        UnregisterUniqueIdLocationMessage::Send(With(uniqueId, tag));
}

void VisualProperty::OnUpdate() {
    // A building that was destroyed at once is gone before the news of its removal arrives.
    std::erase(buildings, nullptr);
    // Runs before the buildings wake up, so they have this frame's locked status by then.
    TryUpdatingProperty();
    for (const Ref<VisualBuildingInstance>& building : buildings) building->TryWakingUp();
}

void VisualProperty::TryUpdatingProperty() {
    if (!layerWorld) return;
    // The flag stays set after the first data, which lets a later override rebuild the card
    // without waiting for the plot to change again.
    if (layerWorld->TakePropertyUpdatedData()) {
        hasPropertyData = true;
        UpdateProperty();
    }
    // Ownership is read anew each frame and handed to the whole list, so a building registered
    // late gets its locked status at the next update. The lock state override plays no part here:
    // during a ceremony the card can show the lot as locked while its buildings already count as
    // owned.
    const bool isOwned = layerWorld->IsPropertyOwned();
    if (isOwned)
        Add(propertyStatus, VisualPropertyStatus::Owned);
    else
        Remove(propertyStatus, VisualPropertyStatus::Owned);
    for (const Ref<VisualBuildingInstance>& building : buildings) building->RefreshLockedStatus(isOwned);
}

void VisualProperty::UpdateProperty() {
    // An override set before the first data is not lost. It stays in its field and is applied when
    // TryUpdatingProperty gets here with data.
    if (!layerWorld || !hasPropertyData) return;
    PropertyUpdatedData data;
    // The data is built from the plot's entity each time and the override is laid on top, so the
    // real lock state is never overwritten. Passing None to OverridePropertyLockState therefore
    // brings it back.
    data.StartRefresh(*layerWorld->Entity());
    if (propertyLockStateOverride != PropertyLockState::None)
        data.propertyLockState = propertyLockStateOverride;
    onPropertyUpdated(data);
}

void VisualProperty::OverridePropertyLockState(PropertyLockState state) {
    propertyLockStateOverride = state;
    UpdateProperty();
}

bool VisualProperty::RequiresVisualGrid() const {
    return !uniqueId.Is(Tags::Utility) && !uniqueId.Is(Tags::Railroad);
}

// Can return null, so callers test the result. For utility and railroad lots null is normal and
// goes unreported.
Ref<VisualGrid> VisualProperty::GetVisualGrid() const {
    if (!visualGrid && RequiresVisualGrid()) {
        DebugTools::LogException<MissingTargetError>(
            "VisualProperty->GetVisualGrid() VisualGrid is not assigned properly.");
    }
    return visualGrid;
}

Vector3 VisualProperty::PropertyCenterVfxPosition() const {
    // One unit above the middle of the plot: bounds centred at height 0.5 give 1.5.
    return layerWorld->BoundsCenter() + Up * DISPLAY_HEIGHT;
}

void VisualProperty::SetCoverMode(bool isCovered) {
    // The cover itself switches at once. The cells follow when the city refreshes the lot, as the
    // grid reads the cover's active flag only then.
    if (const Ref<VisualGrid> grid = GetVisualGrid()) grid->SetCoverMode(isCovered);
    MarkDirty();
}

void VisualProperty::MarkDirty() {
    if (neighbourhood && neighbourhood->City()) neighbourhood->City()->MarkDirty(*this);
}

void VisualProperty::RefreshStatus() {
    if (const Ref<VisualGrid> grid = GetVisualGrid()) grid->RefreshStatus();
}

void VisualProperty::RegisterBuilding(const UniqueId&, SceneObject& object) {
    // The object must carry a VisualBuildingInstance, since the result is used without a test.
    const Ref<VisualBuildingInstance> building = object.Get<VisualBuildingInstance>();
    building->SetProperty(this);
    buildings.push_back(building);
    MarkDirty();
}

void VisualProperty::UnregisterBuilding(const UniqueId& id, const Ref<SceneObject>& object) {
    // Id and object both have to match. If a building was replaced by another with the same id,
    // late news about the old object must not remove the new one. Entries can be null here until
    // the next update drops them.
    const auto found = std::ranges::find_if(buildings, [&](const Ref<VisualBuildingInstance>& building) {
        return building && building->GetUniqueId() == id && &building->Object() == object.TryGet();
    });
    if (found == buildings.end()) return;
    (*found)->SetProperty(nullptr);
    buildings.erase(found);
    MarkDirty();
}

void VisualProperty::SpawnUnlockPropertyVfx() const {
    Spawn(unlockFireworkCenterVfx, PropertyCenterVfxPosition());
    // The centre effect needs only the plot, so a lot without a grid still gets it. The border
    // effects take their shape from the grid's mesh and are parented to the lot.
    const Ref<VisualGrid> grid = GetVisualGrid();
    if (!grid) return;
    Spawn(unlockFireworkBorderVfx, {0, 0, 0}, &Object(), grid->BorderMesh());
    Spawn(unlockSmokeBorderVfx, {0, 0, 0}, &Object(), grid->BorderMesh());
}

void VisualProperty::PlayPlacementReaction(const Vector3& source) {
    propBatchableController->SetActive(true);
    // The wave speed comes from the city, so the lot must already be linked to a neighbourhood and
    // a city.
    propBatchableController->PlayAnimation(UniqueId::Create<Tags::PlacementReaction>(), source,
                                           neighbourhood->City()->PropertyReactionWaveSpeed());
}

void VisualProperty::Describe(Description& lot) {
    using Self = VisualProperty;
    lot.Add<&Self::uniqueId, &Self::tileColors>();
    lot.AddOptional<&Self::visualGrid, &Self::propertyBorderRenderer>();
    lot.Add<&Self::unlockFireworkCenterVfx, &Self::unlockFireworkBorderVfx, &Self::unlockSmokeBorderVfx>();
}

}  // namespace Velmora
