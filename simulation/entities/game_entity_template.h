#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/type.h"
#include "simulation/entities/game_entity_types.h"
#include "simulation/entities/module.h"

namespace Velmora {

// The recipe of one kind of entity. Content chooses it with the templateId of its BasicInfos.
class GameEntityTemplate {
public:
    struct ModuleFactory {
        const Type* type;
        std::function<std::unique_ptr<Module>()> instantiate;
    };

    // CityLevel gets the id TEMPLATE_CITY_LEVEL.
    explicit GameEntityTemplate(GameEntityTypes entityType);
    // The id is the tag TEMPLATE and this name.
    GameEntityTemplate(GameEntityTypes entityType, std::string_view name);
    GameEntityTemplate(GameEntityTypes entityType, const UniqueId& id) : id(id), entityType(entityType) {}

    template <class... Modules>
    GameEntityTemplate& With() {
        (Add({&TypeOf<Modules>(), [] { return std::make_unique<Modules>(); }}), ...);
        return *this;
    }
    // One module whose constructor takes arguments.
    template <class M, class First, class... Rest>
    GameEntityTemplate& With(First first, Rest... rest) {
        Add({&TypeOf<M>(), [=] { return std::make_unique<M>(first, rest...); }});
        return *this;
    }
    void Add(ModuleFactory factory);  // throws when the template has such a module already

    const UniqueId& Id() const { return id; }
    GameEntityTypes EntityType() const { return entityType; }
    const std::vector<ModuleFactory>& Modules() const { return modules; }

    // What the database has to join for this template; nullptr when two modules join the same rows.
    std::shared_ptr<const CompositeIdentifier> DefineIdentifier() const;

private:
    UniqueId id;
    GameEntityTypes entityType;
    std::vector<ModuleFactory> modules;
};

}  // namespace Velmora
