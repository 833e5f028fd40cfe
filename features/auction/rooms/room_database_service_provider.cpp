/*
 * Carries one record of rooms between its user and the app's save system. Loading keeps the record
 * in memory and hands it to a waiting callback; saving wraps a copy that stays here until the save
 * system collects it.
 */
#include "features/auction/rooms/room_database_service_provider.h"

namespace Velmora {

void RoomDatabaseServiceProvider::LoadData(DataLoaded callback) {
    if (roomDatabase) return callback(*roomDatabase);
    // Only one callback can wait: a second call before the record arrives replaces the first.
    dataLoaded = std::move(callback);
}

void RoomDatabaseServiceProvider::SaveData(const RoomDatabase& record) {
    roomAppSave = NewSave<RoomDatabaseAppSave>();
    roomAppSave->data = record;
    dataSavePending = true;
}

bool RoomDatabaseServiceProvider::HasRequestForNotice(const GameLoadingNotice& notice) const {
    return !roomDatabase && notice.As<GameLoadingPrerequisiteNotice>();
}

bool RoomDatabaseServiceProvider::LoadData(AppSave& save) {
    const auto* record = dynamic_cast<const RoomDatabaseAppSave*>(&save);
    if (!record) return false;
    roomDatabase = record->data;
    if (const DataLoaded callback = std::exchange(dataLoaded, nullptr)) callback(*roomDatabase);
    return true;
}

void RoomDatabaseServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<RoomDatabaseAppSave>());
}

void RoomDatabaseServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Handing the save over empties the slot, so the same save isn't collected twice.
    if (roomAppSave) saves.push_back(std::exchange(roomAppSave, nullptr));
}

}  // namespace Velmora
