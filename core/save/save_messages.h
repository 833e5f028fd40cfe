#pragma once

#include "core/messaging/message.h"
#include "core/save/save_container.h"

namespace Velmora {

// Records to be stored. A record isn't changed any more once it was handed over.
struct SaveDataMessage : DirectMessage, ISaveContainer {
    AppSaveList appSaves;
    const AppSaveList& AppSaves() const override { return appSaves; }
};

struct ISaveResponse {
    bool success = false;
};

// The same for senders that want to know when their records are stored.
struct SaveDataResponse : ResponseMessage, ISaveResponse {};
struct SaveDataRequest : RequestMessageFor<SaveDataResponse>, ISaveContainer {
    AppSaveList appSaves;
    const AppSaveList& AppSaves() const override { return appSaves; }
};

struct LoadDataRequest;
struct LoadDataResponse : ResponseMessage, ISaveResponse {
    std::shared_ptr<const LoadDataRequest> Request() const;
};

// Records to be filled with what was saved.
struct LoadDataRequest : RequestMessageFor<LoadDataResponse>, ILoadContainer {
    AppSaveList appSaves;
    const AppSaveList& AppSaves() const override { return appSaves; }
    void RefreshSave(std::size_t index, std::shared_ptr<AppSave> save) override {
        appSaves.at(index) = std::move(save);
    }
};

inline std::shared_ptr<const LoadDataRequest> LoadDataResponse::Request() const {
    return std::static_pointer_cast<const LoadDataRequest>(OriginalRequest());
}

// Everybody who keeps records is to hand them over now.
struct MandatorySaveMessage : BroadcastMessage {};

// Deletes the player's progress.
struct ForceNukeSave : DirectMessage {};

struct SaveServiceOperationStatusChange : BroadcastMessage {
    OperationType operationType = OperationType::None;
    bool isActive = false;
};

struct SavePendingNotice : BroadcastMessage {};

}  // namespace Velmora
