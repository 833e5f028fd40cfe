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
    // After a grant. The game saves price and goods about a second later; a kill in between must not leave a
    // record of a purchase that the game has forgotten.
    void HoldUntilGameIsSaved();
    void UploadNow();  // if a change is waiting
    // With a full reset of the game, or the new player would find offers sold out and the story's cards given.
    static void StartOverAtNextLoad();

private:
    std::shared_ptr<PlayerShopData> Choose(const BackendTexts& backend);
    void Write(const std::string& text);
    Routine UploadLater();

    BackendPlayerDataAccess access;
    int holds = 0;
    std::optional<std::string> heldText;
    std::optional<std::string> textToUpload;
    RoutineHandle pendingUpload;
    bool isBackendCopyUnknown = false;
};

}  // namespace Velmora
