#include "store/backend/shop_record_keeper.h"

#include "data/save/local_save_service_provider.h"
#include "store/bridges/communication_bridge.h"
#include "store/shop/player_shop_data.h"

namespace Velmora {
namespace {

struct FullReset {
    bool isPending = false;
};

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
            self->isBackendCopyUnknown = true;
            loaded(self->Choose({}));
        });
}

std::shared_ptr<PlayerShopData> ShopRecordKeeper::Choose(const BackendTexts& backend) {
    std::shared_ptr<PlayerShopData> local;
    access.LoadAndDeserializePlayerDataFromLocal<PlayerShopData>(Key, [&](auto record) { local = record; });
    const auto remote = BackendPlayerDataAccess::Deserialize<PlayerShopData>(backend, Key);
    if (std::exchange(Application::Current().Get<FullReset>().isPending, false)) {
        local = PlayerShopData::EmptyAfter(
            std::max(local ? local->dataRevision : 0, remote ? remote->dataRevision : 0));
    }
    if (!remote && !local) return std::make_shared<PlayerShopData>();
    if (remote && local && remote->dataRevision == local->dataRevision) return remote;

    const auto newer = !local || (remote && remote->dataRevision > local->dataRevision) ? remote : local;
    if (newer == local)
        Save(*local);
    else
        access.SerializeAndSavePlayerDataToLocal(Key, *remote);
    return newer;
}

void ShopRecordKeeper::StartOverAtNextLoad() {
    Application::Current().Get<FullReset>().isPending = true;
}

void ShopRecordKeeper::Save(const PlayerShopData& record) {
    if (holds > 0)
        heldText = WriteJson(record);
    else
        Write(WriteJson(record));
}

void ShopRecordKeeper::HoldUntilGameIsSaved() {
    ++holds;
    CommunicationBridge::Instance().WaitForGameSave([self = Ref(this)] {
        if (!self || --self->holds > 0) return;
        if (const auto text = std::exchange(self->heldText, std::nullopt)) self->Write(*text);
    });
}

void ShopRecordKeeper::Write(const std::string& text) {
    access.PersistDataLocally({{Key, text}});
    // What couldn't be read may be the newer copy; the next boot compares them.
    if (isBackendCopyUnknown) return;
    if (!std::exchange(textToUpload, text)) pendingUpload = StartRoutine(UploadLater());
}

Routine ShopRecordKeeper::UploadLater() {
    co_await RealSeconds(SAVE_TO_CLOUD_BUFFER_TIME);
    pendingUpload = {};
    UploadNow();
}

void ShopRecordKeeper::UploadNow() {
    pendingUpload.Stop();
    if (const auto text = std::exchange(textToUpload, std::nullopt))
        BackendPlayerDataAccess::SavePlayerDatasToCloud({{Key, *text}});
}

}  // namespace Velmora
