// The half of VisualBuildingInstance that deals with its model, its clips and its colours.

#include "core/actions/game_action_message.h"
#include "core/constants/consts_shader.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "messages/locations.h"
#include "world/animation/animation_library_resource_service_provider.h"
#include "world/buildings/building_resource_service_provider.h"
#include "world/buildings/visual_animator_proxy.h"
#include "world/buildings/visual_building_instance.h"
#include "world/buildings/visual_building_setup.h"
#include "world/city/world_building_instance.h"
#include "world/props/prop_batchable_controller.h"
#include "world/rendering/material_grouper.h"
#include "world/visual_city/visual_property.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

namespace {

constexpr float BlendTime = 0.1f;

// The request carries the building as the interface that takes resources, and Assign is the method
// that receives them.
template <class TMessage>
void AskFor(IAssignableVisualResource& building) {
    TMessage request;
    request.Init(building);
    Bus().Send(std::move(request));
}

// TryPlayAnimation looks clips up by exact id, so a clip whose name falls under Selection or
// Placement is filed under the bare tag instead of its full name. Selection is tested first and
// wins if a name fits both.
UniqueId KeyOfClip(const Clip& clip) {
    const UniqueId id(clip.name);
    for (const UniqueId& use : {UniqueId::Create<Tags::Selection>(), UniqueId::Create<Tags::Placement>()}) {
        if (id.Is(use)) return use;
    }
    return id;
}

}  // namespace

// --- model and clips ---

void VisualBuildingInstance::NotifyNewId() {
    AskFor<BuildingResourceInstanceHasUpdated>(*this);
    AskFor<AnimationResourceInstanceHasUpdated>(*this);
}

// Unlike ClearVisual, this lets go of the library too. ClearVisual keeps it so that a new model
// can be given its clips without another request.
void VisualBuildingInstance::ClearIdDependencies() {
    ClearVisual();
    animationLibrary.reset();
}

void VisualBuildingInstance::ClearVisual() {
    // The values in this map belong to the model that is about to go, so they must not outlive it.
    fullBodyAnimations.clear();
    // The model may be destroyed already, together with the building.
    if (assetData.IsReadable())
        UnregisterUniqueIdLocationMessage::Send(locationId, assetData->CenteredTransform());
    if (assetData) assetData->Object().Destroy();
    assetData = nullptr;
}

// The model and the library may come in either order. Whichever is second finds the other in place
// and triggers PrepareAnimationLibrary; a new model later does so again, since its own clip map
// starts empty.
void VisualBuildingInstance::Assign(const std::shared_ptr<ResourceReference>& reference) {
    if (auto* model = dynamic_cast<SceneObjectResourceReference*>(reference.get())) {
        AssignModel(*model);
    } else if (auto* library =
                   dynamic_cast<ScriptableObjectResourceReference<AnimationLibrary>*>(reference.get())) {
        animationLibrary = library->GetHandle();
    } else {
        return;
    }
    if (assetData && animationLibrary) PrepareAnimationLibrary();
    WakeUp();
}

// The order matters: ClearVisual unregisters the old location with the old locationId and
// transform, so both must still be untouched when it runs. After that the new model takes over
// assetData and registers under the new id.
void VisualBuildingInstance::AssignModel(SceneObjectResourceReference& reference) {
    SceneObject& model = reference.Instantiate(&Object());
    ClearVisual();  // only now, so that a model that both ids share stays loaded
    assetData = model.Get<VisualAssetData>();
    animatorProxy = &model.Add<VisualAnimatorProxy>();
    animatorProxy->Init(*assetData, [this] { DoPlacementAction(); });
    assetData->Init(animatorController);
    currentVisualState = BuildingState::None;  // the new animator has to be told everything

    locationId = GetUniqueId().AddTag(Tags::WorldLocation);
    RegisterUniqueIdLocationMessage::Send(locationId, assetData->CenteredTransform());
    Reset(model.GetTransform());
    RebuildColliderLookup();
    RefreshPlacementColor();
    assetData->InitGrouper(*grouper);
    dependencyClearanceTimeout = 0;
    // Assign fills the clip map after this call, so a listener that is called at once finds the
    // model in place but no clips yet.
    GameActionMessage::Broadcast<Tags::BuildingInstantiated>(Bus(), {GetUniqueId()});
}

// Needs both the model and the library; Assign checks for them.
void VisualBuildingInstance::PrepareAnimationLibrary() {
    fullBodyAnimations.clear();
    const AnimationLibrary& library = *animationLibrary->Resource();
    for (const auto& clip : library.standardClips) {
        const UniqueId key = KeyOfClip(*clip);
        // The first clip with a key wins, and a later one isn't added to the model either. Two
        // differently named clips that both fall under Selection count as duplicates here.
        if (fullBodyAnimations.contains(key)) {
            DebugTools::LogError("ANIMATION LIBRARY: '{0}.asset' seems to have the same animation twice: {1}",
                                 animationLibrary->Name(), clip->name);
            continue;
        }
        fullBodyAnimations.try_emplace(key, assetData->AddFullBodyClip(clip));
    }
    // Additive clips get no key, so TryPlayAnimation can't start them.
    for (const auto& clip : library.additiveClips) assetData->AddAdditiveClip(clip);
}

// Returns false for an id without a clip. assetData needs no test: the map has entries only after
// PrepareAnimationLibrary, and ClearVisual empties it before it drops the model.
bool VisualBuildingInstance::TryPlayAnimation(const UniqueId& id) {
    const auto clip = fullBodyAnimations.find(id);
    if (clip == fullBodyAnimations.end()) return false;
    assetData->PlayBlendTree(clip->second, BlendTime);
    return true;
}

void VisualBuildingInstance::SetMaxLod(int maxLod) {
    WakeUp();
    if (assetData) assetData->SetMaxLod(maxLod);
}

// --- looks ---

void VisualBuildingInstance::UpdateMaterials() {
    // Needs a model. Changes of colour, highlight and lock just set areMaterialsDirty, so several
    // of them can be written to the model in one go here.
    assetData->Apply(propertyBlock);
    assetData->SetKeywordStatus(ConstsShader::HIGHLIGHT_KEYWORD, isHighlighted);
    assetData->SetKeywordStatus(ConstsShader::LOCKED_KEYWORD, isLocked);
    areMaterialsDirty = false;
}

// The props get the colour in their own block at once, while the building's block waits for
// UpdateMaterials.
void VisualBuildingInstance::SetOverlayColor(const Color& color) {
    propertyBlock.SetColor(ConstsShader::SHADER_PLACEMENT_COLOR, color);
    propBatchableController->PropertyBlock().ContentT1().SetColor(ConstsShader::SHADER_PLACEMENT_COLOR,
                                                                  color);
    areMaterialsDirty = true;
}

// The building that the player deals with keeps its own colours, unless it can't stand where it is.
void VisualBuildingInstance::RefreshPlacementColor() {
    // Set before any colour is chosen, because a new model or a changed highlight needs
    // UpdateMaterials even if no entry fits the building.
    areMaterialsDirty = true;
    if (nextVisualState == BuildingState::Ghost && isOutOfPlace)
        return SetOverlayColor(invalidFootprintColor.WithAlpha(1));
    // The alpha is the strength of the overlay: a ghost in a valid place or a highlighted building
    // gets 0, another building gets 1. A ghost out of place has already left with the invalid
    // colour, highlighted or not.
    const bool standsOut = nextVisualState == BuildingState::Ghost || isHighlighted;
    if (const VisualBuildingSetupData* type = buildingsColors->Find(GetUniqueId()))
        SetOverlayColor(type->colorSetup.overlayColor.WithAlpha(standsOut ? 0 : 1));
}

void VisualBuildingInstance::SetShowBehind(bool isShown) {
    grouper->SetStatus(ConstsFilter::ShowBehindWallId, isShown);
    grouper->ApplyActiveGroups();
}

void VisualBuildingInstance::RefreshLockedStatus(bool propertyIsOwned) {
    if (!property || !property->LayerBelow() || !layerWorld) return;
    // This runs in every frame, and an unlock is never taken back.
    wasUnlocked = wasUnlocked || (propertyIsOwned && layerWorld->IsUnlocked());
    // Ownership counts anew each time, the unlock is remembered: a property that is lost locks the
    // building again, and one that is regained frees it without asking the layer's world.
    const bool locked = !propertyIsOwned || !wasUnlocked;
    // Marks the materials only on a real change; otherwise they would be written again in every
    // frame.
    if (std::exchange(isLocked, locked) != locked) areMaterialsDirty = true;
}

void VisualBuildingInstance::Select(bool isSelecting) {
    WakeUp();
    buildingIsSelected = isHighlighted = isSelecting;
    RefreshPlacementColor();
    if (isSelecting) PlaySelection();
}

void VisualBuildingInstance::ActivateSelectAnimation() {
    TryPlayAnimation(UniqueId::Create<Tags::Selection>());
}

void VisualBuildingInstance::LandAnew() {
    TryPlayAnimation(UniqueId::Create<Tags::Placement>());
}

void VisualBuildingInstance::PlaySelection() {
    ActivateSelectAnimation();
    propBatchableController->PlayAnimation(UniqueId::Create<Tags::Selection>());
}

// The need colour goes in directly, past RefreshPlacementColor, which brings the usual one back
// when the time is up.
void VisualBuildingInstance::StartNeedHighlight(float duration) {
    isHighlighted = true;
    SetOverlayColor(needDistributionColor);
    PlaySelection();
    GetTweens().DelayedCall(this, duration, [this] {
        // Falls back to the selection and not to false, so a building that was selected in the
        // meantime stays highlighted.
        isHighlighted = buildingIsSelected;
        RefreshPlacementColor();
    });
}

}  // namespace Velmora
