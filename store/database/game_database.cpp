/*
 * Creates and fills both databases on first use, since each Current goes through Loaded, which
 * returns quickly once they exist.
 */
#include "store/database/game_database.h"

namespace Velmora {
namespace {

template <class T>
T& Loaded() {
    GameDatabase::Instance().CreateAndInitializeDatabases();
    return *GameDatabase::Instance().GetDatabase<T>();
}

}  // namespace

void GameDatabase::CreateAndInitializeDatabases() {
    if (!databases.empty()) return;
    databases.push_back(std::make_unique<GameStoreDatabase>());
    databases.push_back(std::make_unique<InterstitialDatabase>());
    for (const auto& database : databases) database->Initialize();
    // Loading walks over the components, so they have to be created by the loop above first.
    for (const auto& database : databases) database->LoadResourceData();
}

GameStoreDatabase& GameStoreDatabase::Current() {
    return Loaded<GameStoreDatabase>();
}

InterstitialDatabase& InterstitialDatabase::Current() {
    return Loaded<InterstitialDatabase>();
}

}  // namespace Velmora
