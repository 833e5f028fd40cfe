#pragma once

#include "engine/base/event.h"
#include "spare/store/framework/message_relay.h"
#include "store/boot/core_item.h"

namespace Velmora {

// Loads the tables that ship with the game, and says on the relay that it has.
class DatabaseLoaderHandler : public IMessageObserver {
public:
    DatabaseLoaderHandler();
    void Load();
    void HandleMessage(RelayMessage message, const RelayData& data) override;

    Event<> databaseLoadFinished;
};

class CoreDatabaseLoader : public Tracked, public ICoreItem {
public:
    void CoreItemInitializeTask(ScenarioTask task) override;
    void CoreItemDestroy() override { handler.reset(); }

private:
    std::optional<DatabaseLoaderHandler> handler;
};

}  // namespace Velmora
