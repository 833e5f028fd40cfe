#pragma once

#include "data/game_data/game_data_service.h"
#include "data/save/protocol_app_save.h"
#include "schema/save/auction_house/room_database.h"

namespace Velmora {

class RoomDatabaseAppSave : public ProtocolAppSave<RoomDatabase> {};

// Loads and saves the record of all local rooms for the daemon.
class RoomDatabaseServiceProvider : public GameDataServiceProvider {
public:
    using DataLoaded = std::function<void(const RoomDatabase&)>;

    void LoadData(DataLoaded callback);  // calls back once, as soon as the record is there
    void SaveData(const RoomDatabase& record);

    int Priority() const override { return 0; }
    bool HasRequestForNotice(const GameLoadingNotice& notice) const override;
    bool LoadData(AppSave& save) override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    void RetrieveSaveData(AppSaveList& saves) override;

private:
    std::shared_ptr<RoomDatabaseAppSave> roomAppSave;  // waits to be collected
    std::optional<RoomDatabase> roomDatabase;          // as it was loaded
    DataLoaded dataLoaded;
};

}  // namespace Velmora
