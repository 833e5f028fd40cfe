/*
 * Sends the game's packs to the backend with a waiting time between two uploads, and brings them
 * back at a start. SetManipulators has to come first, since saving, loading and OnUpdate use
 * saveManipulator. A save goes to SetSaveData and starts the countdown; a load asks
 * ContentIsLoaded again and again until the packs are there or patience is over. Two values in
 * Preferences outlive the run: the rest of the countdown, and a mark that tells a player who never
 * had a copy from one whose list is lost.
 */
#include "services/backend/save/backend_save_service_provider.h"

#include "core/messaging/message_service.h"
#include "data/save/local_save_service_provider.h"
#include "engine/files/preferences.h"
#include "messages/backend.h"
#include "services/backend/data/metadata_manipulator.h"
#include "services/backend/save/save_data_manipulator.h"

namespace Velmora {

namespace {
constexpr double SAVE_REMAINING_TIME_OPERATION_FREQUENCY = 10;  // seconds
}  // namespace

void BackendSaveServiceProvider::SetManipulators(std::shared_ptr<MetadataManipulator> metadata,
                                                 std::shared_ptr<SaveDataManipulator> save) {
    metadataManipulator = std::move(metadata);
    saveManipulator = std::move(save);
    patience.Begin();
    saveManipulator->ContentIsLoaded();  // begins to download the copy, while the tables are waited for
    previousRemainingTime =
        Application::Current().Get<Preferences>().GetInt(TIME_REMAINING_KEY, SaveCooldown());
}

// Until the metadata has a payload, the validated defaults give the number. It is asked for anew
// at each use, so a payload that comes later changes the next countdown.
int BackendSaveServiceProvider::SaveCooldown() const {
    LoadingMetadataPayload usual;
    usual.Validate();
    return metadataManipulator->Payload().value_or(usual).saveCooldownInSeconds;
}

bool BackendSaveServiceProvider::ProcessSave(const Packs& packs) {
    if (IsCoolingDown() || saveManipulator->IsUploading())
        return true;  // the next save holds this one's changes
    saveManipulator->SetSaveData(*packs);
#if VELMORA_DEVELOPER
    // After SetSaveData, which replaces the list of keys and marks listed snapshots for removal.
    if (std::exchange(backupSnapshotRequested, false)) saveManipulator->SetSnapshot(*packs);
#endif
    // With 120 seconds left from the last run and a cooldown of 300, the first upload goes out at
    // once and is followed by a wait of 120, later ones by 300.
    saveCooldownTracker.SetCountdownDuration(std::min(previousRemainingTime, SaveCooldown()));
    previousRemainingTime = SaveCooldown();
    return true;
}

// False means to ask again, and an exception that this provider has no save to offer.
bool BackendSaveServiceProvider::ProcessLoad(std::vector<PakSave>& packs) {
    if (saveManipulator->ContentIsLoaded()) {
        packs = saveManipulator->GetSaveData();
        if (packs.empty() && !IsNewPlayer())
            throw StateError("The backend has lost the list of the player's copies");
        return true;
    }
    // The copy may be the newer save. But a backend that stays silent must not keep the player out.
    if (!patience.IsOver()) return false;
    for (const auto& provider : SaveService::Instance()->GetAllValidProviders()) {
        if (provider.IsBackendCopy()) continue;
        if (provider.IsWorking()) return false;
        if (provider.LoadedTimestamp() >= 0)
            throw StateError("The backend doesn't answer, and the device's own save counts");
    }
    // A new game would replace the copy.
    if (!std::exchange(isPlayerTold, true)) Bus().Broadcast(LoginFailed{});
    return false;
}

// The mark holds a player's id, so one left by another player on this device doesn't count.
bool BackendSaveServiceProvider::IsNewPlayer() const {
    return Application::Current().Get<Preferences>().GetText(NEW_PLAYER_KEY) ==
           LocalSaveServiceProvider::PlayerId();
}

bool BackendSaveServiceProvider::BeginLoadingOlder() {
    if (!saveManipulator->TurnToOlderCopy()) return false;
    patience.Begin();  // the backend has just answered
    StartLoading();
    return true;
}

bool BackendSaveServiceProvider::IsSaveGone() const {
    return saveManipulator->IsEveryCopyGone();
}

void BackendSaveServiceProvider::OnUpdate() {
    elapsedTimeUpdate += Application::Current().GetClock().UnscaledDeltaTime();
    if (elapsedTimeUpdate <= SAVE_REMAINING_TIME_OPERATION_FREQUENCY) return;
    elapsedTimeUpdate = 0;
    Preferences& preferences = Application::Current().Get<Preferences>();
    const bool hasCopy = !saveManipulator->TableOfContent().empty() && !saveManipulator->IsUploading();
    if (hasCopy && IsNewPlayer()) {
        preferences.Delete(NEW_PLAYER_KEY);
        preferences.Save();
    }
    if (!IsCoolingDown()) return;
    preferences.SetInt(TIME_REMAINING_KEY,
                       static_cast<int>(saveCooldownTracker.TimeRemaining().TotalSeconds()));
    preferences.Save();
}

#if VELMORA_DEVELOPER
// An empty list passes in ProcessLoad for a new player alone, so the mark is set again.
void BackendSaveServiceProvider::ResetAllDatas(bool) {
    saveManipulator->InvalidateSaves();
    Application::Current().Get<Preferences>().SetText(NEW_PLAYER_KEY, LocalSaveServiceProvider::PlayerId());
    Application::Current().Get<Preferences>().Save();
}

bool BackendSaveServiceProvider::IsResetting() const {
    return saveManipulator->IsUploading();
}
#endif

}  // namespace Velmora
