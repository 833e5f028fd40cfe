/*
 * Asks the backend for title data by key and keeps the latest answer in one of two maps, one for
 * versions and one for files. Both public requests go through Ask, which stores the texts before
 * it calls back, so a callback can read its own answer from the map.
 */
#include "spare/store/framework/database/database_service.h"

#include "spare/store/framework/backend/backend_manager.h"
#include "spare/store/framework/database/database_loader.h"

namespace Velmora {

BackendDatabaseService::BackendDatabaseService() {
    using namespace DatabaseLoader;
    for (const std::string_view key : {DATABASE_VERSION, ANDROID_MIN_VERSION, IOS_MIN_VERSION, VERSION_INFO,
                                       SAVE_VERSION, CLOUDSCRIPT_MAP})
        versionKeyList.emplace_back(key);
}

void BackendDatabaseService::GetDatabaseVersion(Callback callback) {
    Ask(versionKeyList, &BackendDatabaseService::databaseVersionMap, std::move(callback));
}

void BackendDatabaseService::GetDatabaseFiles(const std::vector<std::string>& dbFilenames,
                                              Callback callback) {
    Ask(dbFilenames, &BackendDatabaseService::databaseMap, std::move(callback));
}

// Each caller gets the answer to its own question: two of them may ask for different files.
void BackendDatabaseService::Ask(const std::vector<std::string>& keys,
                                 DatabaseTexts BackendDatabaseService::* map, Callback callback) {
    const auto finish = [self = Ref(this), map, callback](const DatabaseTexts& texts, bool success) {
        // An answer that arrives after the service is gone is dropped, and its callback isn't
        // called.
        if (!self) return;
        (*self).*map = texts;
        if (callback) callback(success);
    };
    // A failure stores an empty map, so texts of an earlier answer don't outlive it.
    BackendManager::Instance().GetDatabaseFiles(
        keys, [finish](const BackendTexts& texts) { finish(texts, true); },
        [finish](const BackendError&) { finish({}, false); });
}

}  // namespace Velmora
