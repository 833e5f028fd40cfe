#pragma once

#include "core/save/save_messages.h"

namespace Velmora {

// These enclose a change that several services make over several frames. Nothing is stored in between, so a game
// that is killed comes back with all of the change or with none of it. Transactions may overlap.
// Restarts and journeys wait for their end, so begin one only while LoadingProcessService::IsPlayable.
//
//   Send(Synchronous(BeginSaveTransaction{.owner = this}));
//   ... pay, grant, and wait for the answers ...
//   Send(CommitSaveTransactionRequest(this));
struct BeginSaveTransaction : DirectMessage {
    const void* owner = nullptr;  // a commit that comes too late ends nobody else's
};

// Everybody is asked for records. Answered once they are stored, or with `success` false.
struct CommitSaveTransactionRequest : RequestMessageFor<SaveDataResponse>, ISaveContainer {
    explicit CommitSaveTransactionRequest(const void* owner = nullptr) : owner(owner) {}

    const void* owner;
    AppSaveList appSaves;
    const AppSaveList& AppSaves() const override { return appSaves; }
};

}  // namespace Velmora
