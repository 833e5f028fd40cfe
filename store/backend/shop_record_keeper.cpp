/*
 * Decides at load which copy of the shop record counts, and spreads changes to the others. Load
 * asks the backend, and Choose compares its answer with the save and the file. Save puts each
 * change into the save's text at once; Write takes it to the file and queues the upload, unless a
 * hold delays both.
 */
#include "store/backend/shop_record_keeper.h"

#include "data/save/local_save_service_provider.h"
#include "store/bridges/communication_bridge.h"
#include "store/shop/player_shop_data.h"

namespace Velmora {
namespace {

// Kept by the application, so it can be set without a keeper and reaches whichever one loads next.
struct FullReset {
    bool isPending = false;
};

std::string& TextInSave() {
    return Application::Current().Get<ShopRecordInSave>().json;
}

}  // namespace

ShopRecordKeeper::ShopRecordKeeper() {
    const Path saves = LocalSaveServiceProvider::GameSavePath();
    if (!saves.empty()) access.SetPlayerDataFolder(saves);
}

void ShopRecordKeeper::Load(std::function<void(std::shared_ptr<PlayerShopData>)> loaded) {
    BackendPlayerDataAccess::LoadPlayerDatasFromCloud(
        {Key},
        [self = Ref(this), loaded](const BackendTexts& backend) {
            if (self) loaded(self->Choose(backend));
        },
        [self = Ref(this), loaded] {
            if (!self) return;
            // Nothing sets this back, so this keeper uploads no changes from here on.
            self->isBackendCopyUnknown = true;
            loaded(self->Choose({}));
        });
}

std::shared_ptr<PlayerShopData> ShopRecordKeeper::Choose(const BackendTexts& backend) {
    const auto read = [](const BackendTexts& texts) {
        return BackendPlayerDataAccess::Deserialize<PlayerShopData>(texts, Key);
    };
    const auto remote = read(backend), local = read(access.LoadDataSavedLocally({Key}));
    auto chosen = TextInSave().empty() ? nullptr : read({{Key, TextInSave()}});
    if (!chosen) {
        const bool isLocalNewer = local && (!remote || local->dataRevision > remote->dataRevision);
        chosen = isLocalNewer ? local : remote;
    }
    // The exchange uses up the request, so it resets one load only. The empty record is made from
    // the revision of the one it replaces, or from 0.
    if (std::exchange(Application::Current().Get<FullReset>().isPending, false))
        chosen = PlayerShopData::EmptyAfter(chosen ? chosen->dataRevision : 0);
    if (!chosen) return std::make_shared<PlayerShopData>();

    TextInSave() = WriteJson(*chosen);
    // Compares records written anew, so mere differences in the layout of the stored JSON don't
    // cause a save.
    const auto isUpToDate = [](const auto& copy) { return copy && WriteJson(*copy) == TextInSave(); };
    if (!isUpToDate(remote) || !isUpToDate(local)) Save(*chosen);
    return chosen;
}

void ShopRecordKeeper::StartOverAtNextLoad() {
    Application::Current().Get<FullReset>().isPending = true;
}

void ShopRecordKeeper::Save(const PlayerShopData& record) {
    TextInSave() = WriteJson(record);
    // During a hold only the save's text changes; the write at its end takes the latest text.
    if (!isHeld) Write(TextInSave());
}

void ShopRecordKeeper::HoldUntilGameIsSaved() {
    isHeld = true;
    CommunicationBridge::Instance().SaveGame([self = Ref(this), number = ++gameSaves] {
        // Only the newest hold may end the waiting: after two calls the first callback brings 1
        // while gameSaves is 2, and is ignored.
        if (!self || number != self->gameSaves) return;
        self->isHeld = false;
        self->Write(TextInSave());
    });
}

void ShopRecordKeeper::Write(const std::string& text) {
    access.PersistDataLocally({{Key, text}});
    // What couldn't be read may be the newer copy; the next boot compares them.
    if (isBackendCopyUnknown) return;
    // Only the first waiting change starts the timer; later ones replace the text. Changes at 0,
    // 0.5 and 1.5 seconds make one upload at 2 seconds, with the last text.
    if (!std::exchange(textToUpload, text)) pendingUpload = StartRoutine(UploadLater());
}

Routine ShopRecordKeeper::UploadLater() {
    co_await RealSeconds(SAVE_TO_CLOUD_BUFFER_TIME);
    // Cleared first, because UploadNow stops this handle and would otherwise stop the routine it
    // is running in.
    pendingUpload = {};
    UploadNow();
}

void ShopRecordKeeper::UploadNow() {
    pendingUpload.Stop();
    // Taking the text out means that a second call sends nothing.
    if (const auto text = std::exchange(textToUpload, std::nullopt))
        BackendPlayerDataAccess::SavePlayerDatasToCloud({{Key, *text}});
}

}  // namespace Velmora
