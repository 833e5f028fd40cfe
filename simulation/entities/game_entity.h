#pragma once

#include <memory>
#include <type_traits>
#include <vector>

#include "engine/base/type.h"
#include "simulation/entities/game_entity_types.h"
#include "simulation/entities/module.h"

namespace Velmora {

class GameEntityTemplate;
using GameEntityPtr = std::shared_ptr<GameEntity>;

// One piece of content at run time: its id and the modules that its template lists. The template service
// makes entities (messages/entities.h); each request gets new ones.
class GameEntity : public std::enable_shared_from_this<GameEntity> {
public:
    struct TypedModule {
        const Velmora::Type* type;
        std::unique_ptr<Module> module;
    };

    // Modules can take shared_from_this() of their owner from Initialize on.
    static GameEntityPtr Create(const GameEntityTemplate& entityTemplate, const CompositeContent& content);
    GameEntity(const GameEntity&) = delete;

    const UniqueId& ContentId() const { return contentId; }
    const UniqueId& TemplateId() const { return templateId; }
    GameEntityTypes Type() const { return type; }
    const std::vector<TypedModule>& Modules() const { return modules; }
    std::string ToString() const;

    // The first module that is an M, or nullptr. M may be a base class or an interface.
    template <class M>
    M* GetModule() const {
        for (const auto& [moduleType, module] : modules) {
            if constexpr (std::is_final_v<M>) {
                if (moduleType == &TypeOf<M>()) return static_cast<M*>(module.get());
            } else if (M* found = dynamic_cast<M*>(module.get())) {
                return found;
            }
        }
        return nullptr;
    }
    // The same for a module that the entity's template is known to have. Throws when it is missing.
    template <class M>
    M& Require() const {
        M* module = GetModule<M>();
        if (!module) ThrowMissing(TypeName<M>());
        return *module;
    }
    // All modules that are an M, in the template's order.
    template <class M>
    std::vector<M*> GetAllModulesFromAny() const {
        std::vector<M*> all;
        for (const auto& entry : modules) {
            if (M* found = dynamic_cast<M*>(entry.module.get())) all.push_back(found);
        }
        return all;
    }

    // By content id, in the order in which people expect names.
    static int Compare(const GameEntity& x, const GameEntity& y) {
        return UniqueId::Compare(x.contentId, y.contentId);
    }

private:
    GameEntity(const GameEntityTemplate& entityTemplate, const UniqueId& contentId);
    void AddModules(const GameEntityTemplate& entityTemplate, const CompositeContent& content);
    [[noreturn]] void ThrowMissing(std::string_view moduleName) const;

    const UniqueId contentId;
    const UniqueId templateId;
    const GameEntityTypes type;
    std::vector<TypedModule> modules;
};

// Hash and equality by content, for sets and maps. An absent entity equals nothing.
struct GameEntityEqualityComparer {
    bool operator()(const GameEntityPtr& x, const GameEntityPtr& y) const {
        return x && y && x->ContentId().Match(y->ContentId()).MatchExactly();
    }
    std::size_t operator()(const GameEntityPtr& entity) const {
        return entity ? std::hash<UniqueId>()(entity->ContentId()) : 0;
    }
};

}  // namespace Velmora
