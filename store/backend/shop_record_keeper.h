#pragma once

#include "engine/routine/routine.h"
#include "store/backend/store_backend.h"

namespace Velmora {

class PlayerShopData;

// Keeps the player's shop record in two places: in a file beside the game's saves, written at every change, and
// at the backend, written once for all changes of two seconds.
class ShopRecordKeeper : public Tracked {
public:
    static constexpr const char* Key = "GameStoreData";
    static constexpr double SAVE_TO_CLOUD_BUFFER_TIME = 2;

    ShopRecordKeeper();
    ~ShopRecordKeeper() override { pendingUpload.Stop(); }

    // The copy with the higher revision; between equals the backend's. One that can't be read counts as missing.
    void Load(std::function<void(std::shared_ptr<PlayerShopData>)> loaded);
    void Save(const PlayerShopData& record);
    void UploadNow();  // if a change is waiting

private:
    std::shared_ptr<PlayerShopData> Choose(const BackendTexts& backend);
    Routine UploadLater();

    BackendPlayerDataAccess access;
    std::optional<std::string> textToUpload;
    RoutineHandle pendingUpload;
    bool isBackendCopyUnknown = false;
};

}  // namespace Velmora
