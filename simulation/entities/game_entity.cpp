/*
 * Builds an entity from its template and one piece of content. Create makes the bare entity, then
 * AddModules takes each module through a fixed order: instantiate, set the owner, Join,
 * Initialize. Start follows once the whole list is complete.
 */
#include "simulation/entities/game_entity.h"

#include "core/log/debug_tools.h"
#include "engine/base/enum.h"
#include "simulation/entities/game_entity_template.h"

namespace Velmora {

namespace {

// Fills the fields that a module's Join names.
class CompositeInitializer final : public ICompositeIdentifier {
public:
    explicit CompositeInitializer(const CompositeContent& content) : content(content) {}

private:
    bool Add(TypeJoint, const RetrieveJoinData& retrieve) override {
        // The content is already at hand, so the field is filled during the Join call itself.
        // Initialize can rely on it right after.
        retrieve(content);
        return true;
    }

    const CompositeContent& content;
};

}  // namespace

std::string ToString(GameEntityTypes type) {
    return EnumName(type);
}

GameEntityPtr GameEntity::Create(const GameEntityTemplate& entityTemplate, const CompositeContent& content) {
    // The shared pointer must own the entity before AddModules runs, or shared_from_this() would
    // throw in a module's Initialize. The constructor is private, which rules out make_shared.
    const GameEntityPtr entity(new GameEntity(entityTemplate, content.GetUniqueId()));
    entity->AddModules(entityTemplate, content);
    return entity;
}

GameEntity::GameEntity(const GameEntityTemplate& entityTemplate, const UniqueId& contentId)
    : contentId(contentId), templateId(entityTemplate.Id()), type(entityTemplate.EntityType()) {}

void GameEntity::AddModules(const GameEntityTemplate& entityTemplate, const CompositeContent& content) {
    CompositeInitializer initializer(content);
    modules.reserve(entityTemplate.Modules().size());
    for (const auto& [moduleType, instantiate] : entityTemplate.Modules()) {
        std::unique_ptr<Module> module = instantiate();
        module->owner = this;
        module->Join(initializer);
        // A module enters the list only after its own Initialize, so there it finds just the
        // modules listed before it in the template. One that fails is destroyed at the end of this
        // pass, and the entity goes on without it.
        if (const ModuleInitResult result = module->Initialize(content)) {
            modules.push_back({moduleType, std::move(module)});
        } else {
            DebugTools::LogError(
                "Could not initialize module of type {0} when instantiating a entity with id '{1}'.\nReason: "
                "{2}",
                moduleType->Name(), contentId, result.FailureReason());
        }
    }
    // A separate loop, so that Start can look up any module of the entity, whatever its place in
    // the template.
    for (const auto& entry : modules) entry.module->Start();
}

std::string GameEntity::ToString() const {
    return Format("UniqueId:{0}, Template:{1}", contentId, templateId);
}

void GameEntity::ThrowMissing(std::string_view moduleName) const {
    throw KeyError(Format("The entity '{0}' has no {1}", contentId, moduleName));
}

}  // namespace Velmora
