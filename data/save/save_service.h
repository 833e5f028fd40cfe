#pragma once

#include <vector>

#include "core/services/service_communicator_behaviour.h"
#include "core/time/time_out_ticker.h"
#include "data/save/open_transactions.h"
#include "data/save/operation_content.h"
#include "data/save/stored_save.h"

namespace Velmora {

struct CommitSaveTransactionRequest;
struct PlayerLoggedIn;

// What loading knows the work of the save service by.
namespace SaveServiceTags {
struct Save {};
struct Load {};
}  // namespace SaveServiceTags

// The one place through which progress is stored and comes back. Whoever keeps records sends them in a
// SaveDataMessage, or asks for them with a LoadDataRequest; what comes within a few frames is done together,
// saves before loads.
//
// While the game is played, everybody is asked for records every 15 seconds. From the beginning of loading
// until the game is playable nothing is saved: it would be a half-loaded game.
class SaveService : public ServiceCommunicatorBehaviour<SaveService, SaveServiceProvider> {
    using Base = ServiceCommunicatorBehaviour;

public:
    static constexpr double MANDATORY_SAVE_TIMER_SECONDS = 15;

    enum class Phase {
        Idle,
        Waiting,  // for more of the same
        Working   // until every provider is done, with the disk too
    };
    Phase GetPhase() const { return phase; }
    bool IsWorking() const { return phase != Phase::Idle; }
    void SendMandatorySave();
    // Before the program ends: everybody is asked for records once more, unless the game is loading.
    void BeginLastSave();
    bool IsInLastSave() const { return access == Access::LastSave; }
    bool HasOpenTransaction() const { return transactions.IsAnyOpen(); }
    bool IsSavingAllowed() const { return access == Access::Playing || access == Access::LastSave; }
    std::int64_t StoredTimestamp() const { return storedSave.Timestamp(); }

    void OnUpdate() override;

private:
    enum class Access {
        Closed,   // before the first loading, for which requests wait
        Loading,  // from the end of the last save on: nothing may be saved
        Playing,
        LastSave  // before the game restarts or the player travels
    };

    void SetupCommunicatorCallback() override;
    void OnForceNukeSave(const ForceNukeSave&);
    void OnLoadingBegins();
    void OnGameIsPlayable();
    void OnGameLoadingSaveNotice(const GameLoadingSaveNotice&);
    void OnPlayerLoggedIn(const PlayerLoggedIn& login);
    void OnSaveDataMessage(SaveDataMessage& message);
    void OnSaveDataRequest(SaveDataRequest& request);
    void OnLoadDataRequest(LoadDataRequest& request);
    void OnCommitSaveTransaction(CommitSaveTransactionRequest& request);

    void AddRequest(OperationType type, std::shared_ptr<ISaveContainer> request);
    void FollowLastSave();

    void AdvanceOperation();
    void ReportOperation(bool isActive);
    bool AreProvidersWorking();
    void SendOperationResponse(bool success);

    void StartSaving();
    bool HasSaved() const;

    bool FinishLoading();  // false when the game can't go on
    void ReportDamage(StoredSave::Result result);
    void ShowSaveMessage(const std::string& keys, std::function<void()> onClosed = {});

    OperationContent operation;
    StoredSave storedSave{operation};
    OpenTransactions transactions;
    Phase phase = Phase::Idle;
    TimeOutTicker patience{1};      // begins anew with each request of the same kind
    TimeOutTicker longestWait{30};  // but somebody may send one in every frame
    std::vector<std::shared_ptr<ISaveContainer>> savingRequests;
    std::vector<std::shared_ptr<ISaveContainer>> loadingRequests;
    bool isPacked = false;

    Access access = Access::Closed;
    double nextMandatorySave = 0;
    bool isMandatorySavePending = false;  // nobody has answered it yet
    bool isLastSaveAsked = false;
    TimeOutTicker patienceWithAnswers{10};
};

}  // namespace Velmora
