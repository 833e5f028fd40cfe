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
    // The records that were asked for: filled, or clean where nothing was stored.
    const AppSaveList& Records() const;
    template <class T>
    std::vector<std::shared_ptr<T>> GetAll() const {
        std::vector<std::shared_ptr<T>> found;
        for (const auto& record : Records())
            if (auto typed = std::dynamic_pointer_cast<T>(record)) found.push_back(std::move(typed));
        return found;
    }
    // The first of its class; throws when none was asked for.
    template <class T>
    T& Get() const {
        const auto found = GetAll<T>();
        if (found.empty()) throw KeyError("No " + std::string(TypeName<T>()) + " was asked for");
        return *found.front();
    }
};

// Records to be filled with what was saved.
struct LoadDataRequest : RequestMessageFor<LoadDataResponse>, ILoadContainer {
    AppSaveList appSaves;
    const AppSaveList& AppSaves() const override { return appSaves; }
    void RefreshSave(std::size_t index, std::shared_ptr<AppSave> save) override {
        appSaves.at(index) = std::move(save);
    }
};

inline const AppSaveList& LoadDataResponse::Records() const {
    return RequestAs<LoadDataRequest>().appSaves;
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
