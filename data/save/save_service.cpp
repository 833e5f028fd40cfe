#include "data/save/save_service.h"

#include <algorithm>

#include "core/log/debug_tools.h"
#include "core/messaging/display_message_popup_request.h"
#include "core/time/time_service.h"
#include "data/save/save_storage.h"
#include "data/save/save_transaction.h"
#include "engine/base/guard.h"
#include "messages/backend.h"

namespace Velmora {
namespace {

constexpr double LongestTransaction = 10;  // seconds
constexpr double LongestTransactionAtQuit = 2;
constexpr int FramesForRecords = 4;

double Now() {
    return Application::Current().GetClock().FrameRealTime();
}

std::int64_t TimestampOf(const std::vector<PakSave>& packs) {
    const auto master = std::ranges::find_if(packs, &PakSave::IsMaster);
    return master == packs.end() ? 0 : master->timestamp;
}

// A full reset restarts the game, and the restart ends the service that was asked for it.
struct FullReset {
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
        if (access == Access::LastSave) return;
        OpenTransactions& open = openTransactions[begin.owner];
        if (Now() >= open.deadline) open.count = 0;
        ++open.count;
        open.deadline = Now() + LongestTransaction;
    });
    On(&SaveService::OnCommitSaveTransaction);
}

void SaveService::OnUpdate() {
    if (access == Access::Playing && !IsWorking() && Now() >= nextMandatorySave) SendMandatorySave();
    if (framesForRecords > 0) --framesForRecords;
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
    isCleanLoadDemanded = true;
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
    openTransactions.clear();  // nothing is granted any more once loading was announced
    TaskLoadingMessage::SendStatusUpdate<SaveService>(LoadingTrackingStatus::StartedLoading);
}

void SaveService::BeginLastSave() {
    if (access != Access::Playing) return;
    access = Access::LastSave;
    isLastSaveAsked = false;
    // Frames go on until this save is done, so a purchase under way can still be completed.
    for (auto& [owner, open] : openTransactions)
        open.deadline = std::min(open.deadline, Now() + LongestTransactionAtQuit);
}

void SaveService::FollowLastSave() {
    if (access != Access::LastSave || IsWorking() || !savingRequests.empty()) return;
    if (!isLastSaveAsked) {
        isLastSaveAsked = true;
        patienceWithAnswers.Begin();
        SendMandatorySave();
        return;
    }
    // It may be that nobody has anything to store.
    if (isMandatorySavePending && !patienceWithAnswers.CanTrigger()) return;
    access = Access::Closed;
    TaskLoadingMessage::SendStatusUpdate<SaveService>(LoadingTrackingStatus::Finished);
}

void SaveService::OnPlayerLoggedIn(const PlayerLoggedIn& login) {
    for (auto& provider : GetAllValidProviders()) provider.SetPlayerSaveDirectory(login.playerId);
}

// --- requests ---

void SaveService::OnSaveDataMessage(SaveDataMessage& message) {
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
    const auto open = openTransactions.find(request.owner);
    if (open != openTransactions.end() && --open->second.count <= 0) openTransactions.erase(open);
    if (!IsSavingAllowed()) return Reply(request);
    AddRequest(OperationType::Saving, Keep(request));
    SendMandatorySave();
    framesForRecords = FramesForRecords;
}

bool SaveService::HasOpenTransaction() const {
    return std::ranges::any_of(openTransactions,
                               [now = Now()](const auto& open) { return now < open.second.deadline; });
}

bool SaveService::IsSavingHeldBack() const {
    return framesForRecords > 0 || HasOpenTransaction();
}

void SaveService::OnLoadDataRequest(LoadDataRequest& request) {
    if (access == Access::Closed) throw StateError("Loading is not allowed right now");
    AddRequest(OperationType::Loading, Keep(request));
}

void SaveService::AddRequest(OperationType type, std::shared_ptr<ISaveContainer> request) {
    if (type == OperationType::Saving) isMandatorySavePending = false;
    (type == OperationType::Saving ? savingRequests : loadingRequests).push_back(std::move(request));
    if (operation.LockedOperation() == type) patience.Begin();
}

// --- one operation after the other ---

void SaveService::AdvanceOperation() {
    if (phase == Phase::Idle) {
        if (savingRequests.empty() && loadingRequests.empty()) return;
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
        if (isSaving && IsSavingHeldBack()) return;
        const bool isOver = longestWait.CanTrigger();
        if (!patience.CanTrigger() && !isOver) return;
        phase = Phase::Working;
        isSaving ? StartSaving() : StartLoading();
    }
    if (AreProvidersWorking()) return;

    const bool success = isSaving ? HasSaved() : FinishLoading();
    if (isSaving && success) storedTimestamp = TimestampOf(operation.PackedSaves());
    if (isSaving || success) SendOperationResponse(success);
    ReportOperation(false);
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
        provider.Advance();
        isAnyWorking |= provider.IsWorking();
    }
    return isAnyWorking;
}

void SaveService::SendOperationResponse(bool success) {
    for (const auto& container : operation.Requests()) {
        const auto request = std::dynamic_pointer_cast<RequestMessage>(container);
        if (!request) continue;
        const auto response = request->GetResponse();
        response->As<ISaveResponse>()->success = success;
        Send(response);
    }
}

// --- saving ---

void SaveService::StartSaving() {
    isPacked = Guard("packing a save", [this] {
        for (auto& request : std::exchange(savingRequests, {})) operation.AddSavesToOperation(request);
        operation.Save(TimeService::UtcNowTime().Ticks());
    });
    if (!isPacked) return;
    isStoredSaveKnown = true;
    isSalvaged = false;
    loadingProvider = nullptr;
    const auto packs = operation.SharePackedSaves();
    for (auto& provider : GetAllValidProviders()) provider.StartSaving(packs);
}

bool SaveService::HasSaved() const {
    bool hasSaved = isPacked && GetFirstValidProvider();
    for (auto& provider : GetAllValidProviders()) hasSaved &= provider.HasSaved();
    return hasSaved;
}

// --- loading ---

void SaveService::StartLoading() {
    if (std::exchange(isCleanLoadDemanded, false)) {
        operation.ProcessCleanDemand();
        isStoredSaveKnown = false;
        isSalvaged = false;
        loadingProvider = nullptr;
    }
    if (isStoredSaveKnown) return;
    for (auto& provider : GetAllValidProviders()) provider.StartLoading();
}

bool SaveService::FinishLoading() {
    for (auto& request : std::exchange(loadingRequests, {})) operation.AddSavesToOperation(request);

    if (isStoredSaveKnown) {
        if (TryLoading(isSalvaged)) return true;
        // A record that nobody had asked for before can't be read.
        if (!loadingProvider)
            return Salvage(operation.PackedSaves(), false);  // newer than what providers loaded
        loadingProvider->LoadHasFailed();
    }
    isStoredSaveKnown = TryLoadingFromProviders() || SalvageFromProviders();
    if (isStoredSaveKnown) storedTimestamp = TimestampOf(operation.PackedSaves());
    return isStoredSaveKnown;
}

bool SaveService::TryLoading(bool isSalvage) {
    try {
        operation.Load(isSalvage);
        return true;
    } catch (const std::exception& error) {
        DebugTools::LogError("<SaveService>{0}", error.what());
        return false;
    }
}

bool SaveService::TryLoadingFromProviders() {
    bool isAnyInvalid = false;
    for (auto& provider : GetAllValidProviders()) {
        const auto timestamp = provider.LoadedTimestamp();
        if (timestamp != SaveServiceProvider::TIMESTAMP_SAYS_SOLE_DATA_TO_LOAD) {
            operation.StayNewerThan(timestamp);
        }
    }
    while (SaveServiceProvider* provider = NewestProvider()) {
        loadingProvider = provider;
        operation.SetPackedSaves(provider->RetrieveLoadedDatas());
        operation.ProcessNukeDemand();
        if (TryLoading()) return true;
        provider->LoadHasFailed();
    }
    loadingProvider = nullptr;
    operation.SetPackedSaves({});
    for (auto& provider : GetAllValidProviders()) isAnyInvalid |= provider.HasInvalidData();
    return !isAnyInvalid && TryLoading();  // a new player
}

SaveServiceProvider* SaveService::NewestProvider() const {
    SaveServiceProvider* newest = nullptr;
    for (auto& provider : GetAllValidProviders()) {
        if (provider.LoadedTimestamp() < 0) continue;
        // The backend's copy has no checksums, so it loses a tie.
        const auto rank = [](const SaveServiceProvider& any) {
            return std::pair(any.LoadedTimestamp(), !any.IsBackendCopy());
        };
        if (!newest || rank(provider) > rank(*newest)) newest = &provider;
    }
    return newest;
}

bool SaveService::SalvageFromProviders() {
    std::vector<std::vector<PakSave>> saves;
    bool isAnyOutOfReach = false;
    for (auto& provider : GetAllValidProviders())
        isAnyOutOfReach |=
            !Guard("salvaging a save", [&] { saves.push_back(provider.Salvage()); }, provider.Name());
    return Salvage(MergeSalvaged(saves), isAnyOutOfReach);
}

bool SaveService::Salvage(const std::vector<PakSave>& packs, bool isAnyOutOfReach) {
    for (auto& provider : GetAllValidProviders()) {
        isAnyOutOfReach |= provider.IsBackendCopy() && provider.HasInvalidData();
        provider.LoadHasFailed();
    }
    if (packs.empty() && isAnyOutOfReach) {
        // A new game would replace what may still be repaired, on the backend or in a folder that can't be read.
        DebugTools::LogErrorWithAnalytics(
            ErrorCode::CorruptedSave,
            "<SaveService>An invalid save was detected, and the backend had no data to load");
        ShowSaveMessage("DATACORRUPTION", [] { Application::Current().Quit(); });
        Broadcast(PauseLoadingScreenWindow{});
        access = Access::Closed;
        return false;
    }
    DebugTools::LogErrorWithAnalytics(
        packs.empty() ? ErrorCode::SaveWasReset : ErrorCode::CorruptedSave,
        "<SaveService>No whole save is left: the game goes on with what can be read");
    ShowSaveMessage(packs.empty() ? "DATACORRUPTION" : "DATARESCUE");
    operation.SetPackedSaves(packs);
    operation.ProcessNukeDemand();
    isSalvaged = true;
    return TryLoading(true);
}

void SaveService::ShowSaveMessage(const std::string& keys, std::function<void()> onClosed) {
    Send(DisplayMessagePopupRequest{.titleKey = keys + "_TITLE",
                                    .descriptionKey = keys + "_MESSAGE",
                                    .onCompleteCallback = std::move(onClosed)});
}

}  // namespace Velmora
