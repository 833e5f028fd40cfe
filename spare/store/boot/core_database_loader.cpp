/*
 * Loads the game's tables as one step of the boot and resolves the step's task when the relay
 * reports the end. The handler both sends that message and listens for it.
 */
#include "spare/store/boot/core_database_loader.h"

#include "spare/store/framework/database/database_loader.h"
#include "store/database/game_database.h"

namespace Velmora {

DatabaseLoaderHandler::DatabaseLoaderHandler() {
    MessageRelay::Register<DatabaseEvent>(*this);
}

void DatabaseLoaderHandler::Load() {
    GameDatabase::Instance().CreateAndInitializeDatabases();
    MessageRelay::Dispatch(DatabaseEvent::LocalLoadComplete, {true});
}

void DatabaseLoaderHandler::HandleMessage(RelayMessage message, const RelayData&) {
    // Either message ends the wait.
    if (message == DatabaseEvent::LocalLoadComplete || message == DatabaseEvent::SystemServiceLoadComplete)
        databaseLoadFinished();
}

void CoreDatabaseLoader::CoreItemInitializeTask(ScenarioTask task) {
    handler.emplace();
    // Added before Load, which sends the message that this waits for.
    handler->databaseLoadFinished.Add([this, task] {
        handler->databaseLoadFinished.Clear();
        task.Resolve();
    });
    handler->Load();
}

}  // namespace Velmora
