#include "world/rendering/material_instance_orderer.h"

#include "core/log/debug_tools.h"
#include "core/util/type_to_id.h"

namespace Velmora {

int MaterialInstanceOrderer::Band::Take(bool fromEnd) {
    const int slot = fromEnd ? high : low;
    if (low < high) fromEnd ? --high : ++low;
    return slot;
}

Ref<MaterialInstanceOrderer> MaterialInstanceOrderer::Instance() {
    struct Slot {
        Ref<MaterialInstanceOrderer> instance;
    };
    Application& application = Application::Current();
    auto& instance = application.Get<Slot>().instance;
    if (!instance && !application.IsQuitting()) {
        SceneObject& object = application.GetWorld().Create("MaterialInstanceOrderer");
        application.GetWorld().Keep(object);
        instance = &object.Add<MaterialInstanceOrderer>();
    }
    return instance;
}

void MaterialInstanceOrderer::Register(MeshRenderer& renderer, MaterialInstanceSettings settings) {
    if (const auto orderer = Instance()) orderer->Order(renderer, settings);
}

void MaterialInstanceOrderer::Register(const std::vector<Ref<MeshRenderer>>& renderers,
                                       MaterialInstanceSettings settings) {
    for (const Ref<MeshRenderer>& renderer : renderers) {
        if (renderer) Register(*renderer, settings);
    }
}

std::vector<Ref<MeshRenderer>> MaterialInstanceOrderer::Register(SceneObject& object,
                                                                 MaterialInstanceSettings settings) {
    std::vector<Ref<MeshRenderer>> found = object.GetAllBelow<MeshRenderer>();
    Register(found, settings);
    return found;
}

void MaterialInstanceOrderer::Order(MeshRenderer& renderer, MaterialInstanceSettings settings) {
    const auto complain = [&](std::string_view text) {
        const SceneObject* parent = renderer.Object().Parent();
        DebugTools::LogError(text, parent ? parent->Name() : "", renderer.Name());
    };
    if (renderer.materials.empty() || !renderer.materials.front())
        return complain("Material is null for Renderer:{0}.{1}");
    if (!renderer.mesh) return complain("Filter is null for Renderer:{0}.{1}");

    std::shared_ptr<Material>& material = renderer.materials.front();
    const std::int64_t key = TypeToId::ConvertToId(renderer.mesh.get(), material.get());
    if (const auto known = instances.find(key); known != instances.end()) {
        material = known->second;
        return;
    }
    Band* band = ChooseBand(renderer, settings);
    if (!band) return;
    const int queue = band->Take(HasEither(settings, MaterialInstanceSettings::AddFromEnd));
    material = material->MakeInstance();
    material->SetRenderQueue(queue);
    std::string name = material->Name();
    constexpr std::string_view InstanceMark = "(Instance)";
    const std::size_t mark = name.rfind(InstanceMark);
    if (mark != std::string::npos)
        material->SetName(name.replace(mark, InstanceMark.size(), "Q:" + std::to_string(queue)));
    instances[key] = material;
}

MaterialInstanceOrderer::Band* MaterialInstanceOrderer::ChooseBand(const MeshRenderer& renderer,
                                                                   MaterialInstanceSettings settings) {
    const int queue = renderer.materials.front()->GetShader().renderQueue;
    if (queue >= 3000 && queue <= 3999) return &bands.transparent;
    if (renderer.shadows == ShadowCasting::Only) return &bands.shadow;
    if (queue < 2000 || queue > 2449) return nullptr;
    return HasEither(settings, MaterialInstanceSettings::BackgroundOpaque) ? &bands.background
                                                                           : &bands.opaque;
}

void MaterialInstanceOrderer::OnContextChange() {
    bands = {};
    instances.clear();
}

}  // namespace Velmora
