/*
 * Keeps a table of effect templates by id and clones one into the world for each SpawnVFX message
 * that names it. On creation the controller makes a parent for its effects and asks for libraries;
 * Assign then fills the table from each library it is given. GetSizeToId makes the id of a landing
 * effect, which callers put into the message.
 */
#include "world/effects/particle_vfx_controller.h"

#include "core/ids/unique_id.h"
#include "core/log/debug_tools.h"
#include "core/scene/transform_extensions.h"
#include "engine/assets/field_kinds.h"
#include "engine/effects/particle_system.h"
#include "messages/city_visuals.h"
#include "world/effects/particle_system_library_resource_service_provider.h"

namespace Velmora {

void ParticleSystemLibrary::Describe(Description& library) {
    library.Add<&ParticleSystemLibrary::particleSystems>();
}

Vector2Int ParticleVFXController::GetSizeToIdSize(const Vector2Int& size) {
    return {std::min(size.x, size.y), std::max(size.x, size.y)};
}

UniqueId ParticleVFXController::GetSizeToId(const Vector2Int& size) {
    const Vector2Int ordered = GetSizeToIdSize(size);
    // After the ordering x is the shorter side and y the longer, so these two tests cover both
    // sides. 3 by 2 gives VFX_Placement_Width2_Length3, and 10 by 2 gives the empty id.
    if (ordered.x < 1 || ordered.y > 9) return {};
    return UniqueId(Format("VFX_Placement_Width{0}_Length{1}", ordered.x, ordered.y));
}

UniqueId ParticleVFXController::GetUniqueId() const {
    return UniqueId::Create<Tags::VFX, Tags::Placement>("Building");
}

void ParticleVFXController::SetUniqueId(const UniqueId&) {
    throw StateError("The id of the effects' controller is fixed");
}

void ParticleVFXController::SetupCommunicatorCallback() {
    On(&ParticleVFXController::OnSpawnVFX);
    On<GetVFXInstance>([] {});
}

void ParticleVFXController::OnCreated() {
    Reset(GetTransform());
    activeParent = &CreateEmptyChild(Object(), "Active parent");
    ParticleSystemResourceInstanceHasUpdated request;
    request.Init(*this);
    Send(std::move(request));
}

// References to other kinds of resources are ignored. The handle of a library stays in libraries
// until OnDestroyed.
void ParticleVFXController::Assign(const std::shared_ptr<ResourceReference>& reference) {
    auto* library = dynamic_cast<ScriptableObjectResourceReference<ParticleSystemLibrary>*>(reference.get());
    if (!library) return;
    const UniqueId placementFilter = UniqueId::Create<Tags::VFX, Tags::Placement, Tags::SizeTag>();
    for (const auto& effect : libraries.emplace_back(library->GetHandle()).Resource()->particleSystems) {
        UniqueId id(effect->Root().Name());
        // Building effects are stored under the filtered id, so a message has to use that form to
        // find them.
        if (id.Is(Tags::Building)) id = placementFilter.Filter(id);
        // An effect whose name gives no id is skipped silently. Of two with the same id the first
        // stays, across libraries too.
        if (!id.IsEmpty() && !particleBlueprints.try_emplace(id, effect).second)
            DebugTools::LogError("Two effects have the id {0}", id);
    }
}

void ParticleVFXController::OnSpawnVFX(const SpawnVFX& message) {
    const auto blueprint = particleBlueprints.find(message.vfxUniqueId);
    // The empty id ends here as well, since Assign stores no effect under it.
    if (blueprint == particleBlueprints.end()) {
        return DebugTools::LogError("Couldn't find particle system that matches the uniqueId: {0}",
                                    message.vfxUniqueId);
    }
    // In place and in shape before it wakes, since it plays at once.
    std::unique_ptr<SceneObject> effect = Clone(blueprint->second->Root());
    effect->GetTransform().SetLocalPosition(message.position);
    effect->GetTransform().SetLocalRotation(message.rotation);
    effect->GetTransform().SetLocalScale(message.scale);
    // The mesh is replaced only if the message brings one and the root itself has a
    // ParticleSystem; otherwise the template's own mesh stays.
    if (const Ref<ParticleSystem> emitter = effect->Get<ParticleSystem>(); emitter && message.mesh)
        emitter->mesh = message.mesh;
    // The world takes ownership here. Position, rotation and scale were set as local values, so
    // they count relative to whichever parent is chosen.
    Application::Current().GetWorld().Adopt(
        std::move(effect), &*(message.parentTransform ? message.parentTransform : activeParent));
}

}  // namespace Velmora
