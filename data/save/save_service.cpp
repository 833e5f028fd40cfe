/*
 * Collects requests to save and to load and works them off, one operation at a time. Message
 * handlers change `access`, which decides whether saves are accepted, and put requests into two
 * queues. OnUpdate drives the rest: it sends the regular call for records, follows a last save and
 * advances the operation. That goes from Idle to Waiting, where more requests may join, and to
 * Working, where the providers are advanced until none is busy. Then the senders get their answers
 * and the operation is released.
 */
#include "data/save/save_service.h"

#include "core/log/debug_tools.h"
#include "core/messaging/display_message_popup_request.h"
#include "core/time/time_service.h"
#include "data/save/save_transaction.h"
#include "engine/base/guard.h"
#include "messages/backend.h"
#include "messages/game_session.h"

namespace Velmora {
namespace {

double Now() {
    return Application::Current().GetClock().FrameRealTime();
}

// A full reset restarts the game, and the restart ends the service that was asked for it.
struct FullReset {
    // Stays set until the prerequisite notice of a loading, which hands it to the operation first
    // and clears it afterwards.
    bool isDemanded = false;
    static FullReset& Current() { return Application::Current().Get<FullReset>(); }
};

}  // namespace

void SaveService::SetupCommunicatorCallback() {
    On(&SaveService::OnForceNukeSave);
    On<GameLoadingFirstTimeLoadingNotice>([this] { OnLoadingBegins(); });
    On<GameLoadingPrerequisiteNotice>([this] {
        OnLoadingBegins();
        FullReset::Current().isDemanded = false;
    });
    OnAny<GameLoadingFinishedNotice, GameLoadingLoadVisualCityFinalizeNotice>([this] { OnGameIsPlayable(); });
    On(&SaveService::OnGameLoadingSaveNotice);
    On(&SaveService::OnPlayerLoggedIn);
    On(&SaveService::OnLoadDataRequest);
    On(&SaveService::OnSaveDataMessage);
    On(&SaveService::OnSaveDataRequest);
    On<BeginSaveTransaction>([this](const BeginSaveTransaction& begin) {
        // A transaction begun during the last save could hold that save back again.
        if (access != Access::LastSave) transactions.Begin(begin.owner);
    });
    On(&SaveService::OnCommitSaveTransaction);
}

void SaveService::OnUpdate() {
    // A call that falls due during an operation is sent once that is over, and the next 15 seconds
    // count from then.
    if (access == Access::Playing && !IsWorking() && Now() >= nextMandatorySave) SendMandatorySave();
    transactions.OnFrame();
    FollowLastSave();
    AdvanceOperation();
}

// --- when what is allowed ---

void SaveService::OnForceNukeSave(const ForceNukeSave&) {
    FullReset::Current().isDemanded = true;
}

void SaveService::OnLoadingBegins() {
    access = Access::Loading;
    operation.CleanDataOnNextLoad(FullReset::Current().isDemanded);
    storedSave.ForgetBeforeLoading();
}

void SaveService::OnGameIsPlayable() {
    access = Access::Playing;
    nextMandatorySave = Now() + MANDATORY_SAVE_TIMER_SECONDS;
}

void SaveService::SendMandatorySave() {
    nextMandatorySave = Now() + MANDATORY_SAVE_TIMER_SECONDS;
    isMandatorySavePending = true;
    Broadcast(MandatorySaveMessage{});
}

void SaveService::OnGameLoadingSaveNotice(const GameLoadingSaveNotice&) {
    if (!IsSavingAllowed()) {  // loading broke off: there is nothing whole to save
        access = Access::Closed;
        return;
    }
    access = Access::LastSave;
    isLastSaveAsked = false;
    transactions.Clear();  // nothing is granted any more once loading was announced
    TaskLoadingMessage::SendStatusUpdate<SaveService>(LoadingTrackingStatus::StartedLoading);
}

void SaveService::BeginLastSave() {
    if (access != Access::Playing) return;
    // Its receivers run before access changes, so to them the game still counts as being played.
    Broadcast(Synchronous(SessionEndsNotice{}));
    access = Access::LastSave;
    isLastSaveAsked = false;
    // Frames go on until this save is done, so a purchase under way can still be completed.
    transactions.HurryUp();
}

void SaveService::FollowLastSave() {
    // Runs in each frame of a last save. Work under way and queued saves are finished first, then
    // everybody is asked once. An answer fills savingRequests, which brings the method back to
    // this line until the answer is stored.
    if (access != Access::LastSave || IsWorking() || !savingRequests.empty()) return;
    if (!isLastSaveAsked) {
        isLastSaveAsked = true;
        patienceWithAnswers.Begin();
        SendMandatorySave();
        return;
    }
    // It may be that nobody has anything to store.
    if (isMandatorySavePending && !patienceWithAnswers.CanTrigger()) return;
    // From here on saves are refused, but loads are still served.
    access = Access::Loading;
    TaskLoadingMessage::SendStatusUpdate<SaveService>(LoadingTrackingStatus::Finished);
}

void SaveService::OnPlayerLoggedIn(const PlayerLoggedIn& login) {
    for (auto& provider : GetAllValidProviders()) provider.SetPlayerSaveDirectory(login.playerId);
}

// --- requests ---

void SaveService::OnSaveDataMessage(SaveDataMessage& message) {
    // Nobody waits for an answer to a plain message, so it is dropped where a request would get a
    // reply.
    if (IsSavingAllowed()) AddRequest(OperationType::Saving, Keep(message));
}

void SaveService::OnSaveDataRequest(SaveDataRequest& request) {
    if (IsSavingAllowed()) {
        AddRequest(OperationType::Saving, Keep(request));
    } else {
        Reply(request);  // which says that it failed
    }
}

void SaveService::OnCommitSaveTransaction(CommitSaveTransactionRequest& request) {
    // Ended even when the save is refused below, or it would go on holding back later ones.
    transactions.End(request.owner);
    if (!IsSavingAllowed()) return Reply(request);
    AddRequest(OperationType::Saving, Keep(request));
    // Must follow AddRequest, which clears isMandatorySavePending: the other way round the commit
    // itself would pass for an answer to this call.
    SendMandatorySave();
}

void SaveService::OnLoadDataRequest(LoadDataRequest& request) {
    AddRequest(OperationType::Loading, Keep(request));
}

void SaveService::AddRequest(OperationType type, std::shared_ptr<ISaveContainer> request) {
    // Whatever is to be saved counts as an answer, whether or not the call prompted it.
    if (type == OperationType::Saving) isMandatorySavePending = false;
    (type == OperationType::Saving ? savingRequests : loadingRequests).push_back(std::move(request));
    if (operation.LockedOperation() == type) patience.Begin();
}

// --- one operation after the other ---

void SaveService::AdvanceOperation() {
    if (phase == Phase::Idle) {
        // While access is Closed, loads stay in their queue until a loading begins.
        const bool canLoad = access != Access::Closed && !loadingRequests.empty();
        if (savingRequests.empty() && !canLoad) return;
        operation.TryLockingOperation(savingRequests.empty() ? OperationType::Loading
                                                             : OperationType::Saving);
        patience.Begin();
        longestWait.Begin();
        phase = Phase::Waiting;
        ReportOperation(true);
        return;
    }
    const bool isSaving = operation.LockedOperation() == OperationType::Saving;
    if (phase == Phase::Waiting) {
        // Asked before the timers, so an open transaction can delay a save beyond longestWait.
        if (isSaving && transactions.HoldSavingBack()) return;
        const bool isOver = longestWait.CanTrigger();
        if (!patience.CanTrigger() && !isOver) return;
        phase = Phase::Working;
        isSaving ? StartSaving() : storedSave.StartLoading(GetAllValidProviders());
    }
    // Reached in the same frame in which the work was started. If packing failed, no provider was
    // given anything to do, and the failure is answered below.
    if (AreProvidersWorking()) return;

    const bool success = isSaving ? HasSaved() : FinishLoading();
    // The phase stays Working while an older save is being loaded, so the next frames advance the
    // providers and come to FinishLoading again.
    if (storedSave.IsLookingFurther()) return;
    if (isSaving && success) storedSave.OnSaved();
    // A failed load gets no answer: ReportDamage has closed the service by then, and the game
    // quits with its message.
    if (isSaving || success) SendOperationResponse(success);
    ReportOperation(false);
    // Released last, since the answers need the operation's requests and the report needs its
    // type.
    operation.ReleaseOperation();
    phase = Phase::Idle;
}

void SaveService::ReportOperation(bool isActive) {
    const auto type = operation.LockedOperation();
    const auto status =
        isActive ? LoadingTrackingStatus::HasLoadedPrerequisite : LoadingTrackingStatus::Finished;
    if (type == OperationType::Saving) {
        TaskLoadingMessage::SendStatusUpdate<SaveService, SaveServiceTags::Save>(status);
    } else {
        TaskLoadingMessage::SendStatusUpdate<SaveService, SaveServiceTags::Load>(status);
    }
    Broadcast(SaveServiceOperationStatusChange{.operationType = type, .isActive = isActive});
}

bool SaveService::AreProvidersWorking() {
    bool isAnyWorking = false;
    for (auto& provider : GetAllValidProviders()) {
        // Advanced before it is asked, and without a shortcut after the first busy one, so the
        // providers work side by side.
        provider.Advance();
        isAnyWorking |= provider.IsWorking();
    }
    return isAnyWorking;
}

void SaveService::SendOperationResponse(bool success) {
    for (const auto& container : operation.Requests()) {
        const auto request = std::dynamic_pointer_cast<RequestMessage>(container);
        // Plain messages travel in the same list but have no response to fill.
        if (!request) continue;
        const auto response = request->GetResponse();
        response->As<ISaveResponse>()->success = success;
        Send(response);
    }
}

// --- saving ---

void SaveService::StartSaving() {
    isPacked = Guard("packing a save", [this] {
        // The queue is emptied before packing can fail, so the same requests aren't tried again.
        // Requests that come later wait for the next operation.
        for (auto& request : std::exchange(savingRequests, {})) operation.AddSavesToOperation(request);
        operation.Save(TimeService::UtcNowTime().Ticks());
    });
    if (!isPacked) return;
    storedSave.OnPacked();
    const auto packs = operation.SharePackedSaves();
    for (auto& provider : GetAllValidProviders()) provider.StartSaving(packs);
}

bool SaveService::HasSaved() const {
    // Without a valid provider the loop has nothing to refuse, and a save stored nowhere would
    // count as done.
    bool hasSaved = isPacked && GetFirstValidProvider();
    for (auto& provider : GetAllValidProviders()) hasSaved &= provider.HasSaved();
    return hasSaved;
}

// --- loading ---

bool SaveService::FinishLoading() {
    // Taken only now that the providers are done, so requests that arrived during their work are
    // served too. On a second pass the queue holds just the newcomers.
    for (auto& request : std::exchange(loadingRequests, {})) operation.AddSavesToOperation(request);
    const StoredSave::Result result = storedSave.Load(GetAllValidProviders());
    // As long as an older save may turn up, the damage isn't final and the player isn't told.
    if (result != StoredSave::Result::Whole && !storedSave.IsLookingFurther()) ReportDamage(result);
    return result != StoredSave::Result::OutOfReach;
}

void SaveService::ReportDamage(StoredSave::Result result) {
    if (result == StoredSave::Result::OutOfReach) {
        DebugTools::LogErrorWithAnalytics(
            ErrorCode::CorruptedSave,
            "<SaveService>An invalid save was detected, and the backend had no data to load");
        ShowSaveMessage("DATACORRUPTION", [self = Ref(this)] {
            // The service may be gone by the time the message is closed; the program quits either
            // way.
            if (self) self->storedSave.OnLossRead();
            Application::Current().Quit();
        });
        Broadcast(PauseLoadingScreenWindow{});
        access = Access::Closed;
        return;
    }
    const bool isLost = result == StoredSave::Result::Lost;
    DebugTools::LogErrorWithAnalytics(
        isLost ? ErrorCode::SaveWasReset : ErrorCode::CorruptedSave,
        "<SaveService>No whole save is left: the game goes on with what can be read");
    ShowSaveMessage(isLost ? "DATALOSS" : "DATARESCUE");
}

void SaveService::ShowSaveMessage(const std::string& keys, std::function<void()> onClosed) {
    Send(DisplayMessagePopupRequest{.titleKey = keys + "_TITLE",
                                    .descriptionKey = keys + "_MESSAGE",
                                    .onCompleteCallback = std::move(onClosed)});
}

}  // namespace Velmora
