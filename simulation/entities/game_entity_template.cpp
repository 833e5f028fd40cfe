/*
 * Holds the recipe of an entity: an id and an ordered list of module factories. The same factories
 * serve two ends, since DefineIdentifier makes throwaway modules to learn which rows to join, and
 * GameEntity makes the ones that stay.
 */
#include "simulation/entities/game_entity_template.h"

#include <algorithm>

#include "core/ids/name_regex.h"
#include "core/text/upper_case.h"
#include "engine/base/format.h"

namespace Velmora {

namespace {

std::string NameOf(GameEntityTypes entityType) {
    // The words are separated before the case changes, because the capitals mark where they begin:
    // CityLevel becomes City_Level, then CITY_LEVEL.
    return ToUpperAscii(NameRegex::UnderscoreSeparateWords(ToString(entityType)));
}

}  // namespace

GameEntityTemplate::GameEntityTemplate(GameEntityTypes entityType)
    : GameEntityTemplate(entityType, NameOf(entityType)) {}

GameEntityTemplate::GameEntityTemplate(GameEntityTypes entityType, std::string_view name)
    : GameEntityTemplate(entityType, UniqueId::Create<Tags::TEMPLATE>(name)) {}

void GameEntityTemplate::Add(ModuleFactory factory) {
    // The exact type is compared, so a base class and a class derived from it can both be in one
    // template.
    if (std::ranges::find(modules, factory.type, &ModuleFactory::type) != modules.end()) {
        throw KeyError(Format("The template '{0}' has a {1} already", id, factory.type->Name()));
    }
    modules.push_back(std::move(factory));
}

std::shared_ptr<const CompositeIdentifier> GameEntityTemplate::DefineIdentifier() const {
    const auto identifier = std::make_shared<CompositeIdentifier>(id);
    // Each module lives only for this statement. Its Join must therefore work on a freshly
    // constructed module, without an owner or content.
    for (const ModuleFactory& factory : modules) factory.instantiate()->Join(*identifier);
    return identifier->ConfirmAllJoinSucceeded() ? identifier : nullptr;
}

}  // namespace Velmora
