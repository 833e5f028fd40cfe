/*
 * Carries out a provider's pending operation in steps. StartSaving or StartLoading sets it and
 * forgets earlier loads, and Advance then calls the subclass until it reports the end or throws.
 * Afterwards hasSaved or loadedTimestamp tells the result. A load counts only if its packs fit
 * their master.
 */
#include "data/save/save_service_provider.h"

#include <algorithm>

#include "data/save/master_pak_save.h"
#include "data/save/save_service.h"
#include "engine/base/guard.h"

namespace Velmora {

void SaveServiceProvider::StartSaving(Packs packs) {
    pendingOperation = OperationType::Saving;
    savesToProcess = std::move(packs);
    hasSaved = false;
    loadsToProcess.clear();  // older from now on
    loadedTimestamp = TIMESTAMP_SAYS_NO_DATA;
}

void SaveServiceProvider::StartLoading() {
    pendingOperation = OperationType::Loading;
    loadsToProcess.clear();
    loadedTimestamp = TIMESTAMP_SAYS_NO_DATA;
}

void SaveServiceProvider::OnSoftRestart() {
    pendingOperation = OperationType::None;
    savesToProcess = nullptr;
    loadsToProcess.clear();
}

void SaveServiceProvider::Advance() {
    if (!IsWorking()) return;
    const bool isSaving = pendingOperation == OperationType::Saving;
    bool isDone = false;
    const bool isFine = Guard(
        isSaving ? "saving" : "loading",
        [&] {
            isDone = isSaving ? ProcessSave(savesToProcess) : ProcessLoad(loadsToProcess);
            // Checked inside the guard, so packs that don't belong together fail the load just as
            // a read error does.
            if (isDone && !isSaving) FinishLoading();
        },
        Name());
    if (isFine && !isDone) return;

    pendingOperation = OperationType::None;
    savesToProcess = nullptr;
    hasSaved = isSaving && isFine;
    if (!isSaving && !isFine) {
        // Packs read before the error must not be retrieved as if they were a save.
        loadsToProcess.clear();
        LoadHasFailed();
    }
}

void SaveServiceProvider::FinishLoading() {
    // Finding nothing is no error: the time stamp keeps saying that there is no data.
    if (loadsToProcess.empty()) return;
    const auto master = std::ranges::find_if(loadsToProcess, &PakSave::IsMaster);
    if (master == loadsToProcess.end() ||
        !MasterPakSave(*master).ValidateSavesAgainstMasterTimestamps(loadsToProcess)) {
        throw InvalidPackError("The packs don't make a whole save");
    }
    loadedTimestamp = TimestampOf(*master);
}

}  // namespace Velmora
