/*
 * Runs the life of a component group: create once, load each, clear to start again.
 */
#include "store/database/base_database.h"

namespace Velmora {

void BaseDatabase::Initialize() {
    if (initialized) return;
    InitializeDatabaseComponents();
    // Set last, so an exception while creating leaves the group uninitialized.
    initialized = true;
}

// Pointers from Components or GetDatabaseComponent must not be used after this.
void BaseDatabase::ClearDatabaseComponents() {
    initialized = false;
    databaseComponents.clear();
}

void BaseDatabase::LoadResourceData() {
    for (const auto& [type, component] : databaseComponents) component->LoadResourceData();
}

std::vector<BaseDatabaseComponent*> BaseDatabase::Components() const {
    std::vector<BaseDatabaseComponent*> components;
    for (const auto& [type, component] : databaseComponents) components.push_back(component.get());
    return components;
}

}  // namespace Velmora
