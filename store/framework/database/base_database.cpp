/*
 * Builds the set of table components once, on the first Initialize; a clear lets the next
 * Initialize build it again.
 */
#include "store/framework/database/base_database.h"

namespace Velmora {

void BaseDatabase::Initialize() {
    if (initialized) return;
    InitializeDatabaseComponents();
    initialized = true;
}

void BaseDatabase::ClearDatabaseComponents() {
    initialized = false;
    databaseComponents.clear();
}

void BaseDatabase::LoadResourceData() {
    for (const auto& [type, component] : databaseComponents) component->LoadResourceData();
}

}  // namespace Velmora
