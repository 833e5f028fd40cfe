#pragma once

#include "engine/routine/routine.h"
#include "store/backend/store_backend.h"

namespace Velmora {

class PlayerShopData;

// What the game's next save has in it as the shop record: a purchase is stored in one step with what it gave. The
// application has one, because saves go on between two boots of the store.
struct ShopRecordInSave {
    std::string json;
};

// Keeps the player's shop record in three places: in the game's save; in a file beside it, written at every
// change; and at the backend, written once for all changes of two seconds.
class ShopRecordKeeper : public Tracked {
public:
    static constexpr const char* Key = "GameStoreData";
    static constexpr double SAVE_TO_CLOUD_BUFFER_TIME = 2;

    ShopRecordKeeper();
    ~ShopRecordKeeper() override { pendingUpload.Stop(); }

    // The one in the game's save, since that has the goods of just these purchases: the backend may have heard of
    // one on another device whose save it hasn't got yet. Without it the copy with the highest revision; between
    // equals the backend's. One that can't be read counts as missing.
    void Load(std::function<void(std::shared_ptr<PlayerShopData>)> loaded);
    void Save(const PlayerShopData& record);
    // With a grant. File and backend hear of a purchase once the game has stored it; after a kill they would
    // know of one that the game has forgotten.
    void HoldUntilGameIsSaved();
    void UploadNow();  // if a change is waiting
    // With a full reset of the game, or the new player would find offers sold out and the story's cards given.
    static void StartOverAtNextLoad();

private:
    std::shared_ptr<PlayerShopData> Choose(const BackendTexts& backend);
    void Write(const std::string& text);
    Routine UploadLater();

    BackendPlayerDataAccess access;
    int gameSaves = 0;  // that it has waited for
    bool isHeld = false;
    std::optional<std::string> textToUpload;
    RoutineHandle pendingUpload;
    bool isBackendCopyUnknown = false;
};

}  // namespace Velmora
