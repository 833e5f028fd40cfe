/*
 * Reads and writes a player's save folders through background jobs. ProcessSave and ProcessLoad
 * are polled: the first call starts a job on the shared SaveStorage and keeps its future, later
 * calls ask whether it is done, and the one that finds it done takes the result, which empties the
 * future for the next round. A player's folder must be set before either runs, so OnCreated begins
 * with a default one. The AUTOSAVE0 provider writes and publishes its folder for GameSavePath; the
 * other one reads the previous save.
 */
#include "data/save/local_save_service_provider.h"

#include "core/time/time_service.h"
#include "data/save/save_helper.h"
#include "data/save/save_service.h"
#include "data/save/save_storage.h"
#include "engine/app/jobs.h"
#include "engine/base/enum.h"
#include "engine/files/folders.h"

namespace Velmora {
namespace {

constexpr char Nobody[] = "Default";

struct CurrentGameSavePath {
    Path path;
};

// A player's id comes from the backend.
bool IsPlainFolderName(const std::string& name) {
    // The id becomes a single folder below SAVE_FOLDER_PATH, so "..", or a separator as in "a/b",
    // would lead elsewhere. The length 3 has to be given: without it the set would end before the
    // null character.
    return !name.empty() && name != "." && name != ".." &&
           name.find_first_of(std::string_view("/\\\0", 3)) == name.npos;
}

// SaveStorage is looked up on the calling thread and the job holds a reference to it, so the
// storage has to outlive the job.
template <class Work>
auto RunJob(Work work) {
    Application& application = Application::Current();
    return application.GetJobs().Run(
        [work = std::move(work), &storage = application.Get<SaveStorage>()] { return work(storage); });
}

// Answers whether the job is done, and starts it the first time. It never counts as done in that same call: only a
// busy machine lets the other thread be so quick, and a run with a seed has to take the same frames each time.
template <class Result, class Start>
bool IsJobDone(std::future<Result>& job, const Start& start) {
    if (job.valid()) return IsDone(job);
    job = start();
    return false;
}

}  // namespace

Path LocalSaveServiceProvider::GameSavePath() {
    return Application::Current().Get<CurrentGameSavePath>().path;
}

void LocalSaveServiceProvider::OnCreated() {
    Register();
    SetPlayerSaveDirectory(Nobody);
}

void LocalSaveServiceProvider::SetPlayerSaveDirectory(const std::string& player) {
    if (!IsPlainFolderName(player)) throw ArgumentError("'" + player + "' can't be a player's folder");
    Application& application = Application::Current();
    gameSavePath = application.Get<Folders>().persistentData / SAVE_FOLDER_PATH / player;
    if (loadMode == LocalFolders::AUTOSAVE0) application.Get<CurrentGameSavePath>().path = gameSavePath;
}

Path LocalSaveServiceProvider::Folder() const {
    return gameSavePath /
           (loadMode == LocalFolders::AUTOSAVE0 ? SaveStorage::CURRENT : SaveStorage::PREVIOUS);
}

// Without the futures the next call starts a new job instead of taking a result from before the
// restart.
void LocalSaveServiceProvider::OnSoftRestart() {
    SaveServiceProvider::OnSoftRestart();
    writing = {};
    reading = {};
}

bool LocalSaveServiceProvider::ProcessSave(const Packs& packs) {
    // Reports success at once, since this provider has nothing to write.
    if (loadMode != LocalFolders::AUTOSAVE0) return true;
    const bool isDone = IsJobDone(writing, [&] {
#if VELMORA_DEVELOPER
        // Stands inside the start function and resets the request, so one request gives one backup
        // however often the save is polled.
        if (std::exchange(backupSnapshotRequested, false)) {
            const Path folder =
                gameSavePath / SaveHelper::GetBackupName("BACKUP", false, TimeService::CurrentTime());
            RunJob([folder, packs](SaveStorage&) {
                CreateFolder(folder);
                for (const PakSave& pack : *packs) WriteFile(folder / pack.filename, pack.GetFileData());
            });
        }
#endif
        return RunJob(
            [player = gameSavePath, packs](SaveStorage& storage) { storage.Write(player, *packs); });
    });
    // get() also rethrows what the job threw, so a failed write shows up here, in the caller.
    if (isDone) writing.get();
    return isDone;
}

bool LocalSaveServiceProvider::ProcessLoad(std::vector<PakSave>& packs) {
    const bool isDone = IsJobDone(reading, [&] {
        return RunJob([folder = Folder()](SaveStorage& storage) { return storage.Read(folder); });
    });
    if (isDone) packs = reading.get();
    return isDone;
}

// Folder() is worked out before the job starts, so a change of player in the meantime can't move
// the mark to another folder.
void LocalSaveServiceProvider::LoadHasFailed() {
    SaveServiceProvider::LoadHasFailed();
    RunJob([folder = Folder()](SaveStorage& storage) { storage.MarkAsUnreadable(folder); });
}

std::vector<PakSave> LocalSaveServiceProvider::Salvage() const {
    return SaveStorage::IsAbsent(Folder()) ? std::vector<PakSave>()
                                           : SaveHelper::LoadAllPakSave(Folder(), true);
}

#if VELMORA_DEVELOPER
void LocalSaveServiceProvider::ResetAllDatas(bool makeSave) {
    if (loadMode != LocalFolders::AUTOSAVE0) return;
    const DateTime now = TimeService::CurrentTime();
    const Path kept =
        Format("{0}_{1}-{2}-{3}-{4}", gameSavePath.string(), now.Year(), now.Month(), now.Day(), now.Hour());
    RunJob([makeSave, player = gameSavePath, kept](SaveStorage&) {
        if (makeSave && FolderExists(player)) {
            // The name goes down to the hour only. A second reset within that hour meets the
            // folder of the first, which has to make room for the move.
            DeleteFolder(kept);
            Move(player, kept);
        }
        DeleteFolder(player);
    });
}
#endif

void LocalSaveManagerServiceProvider::CreateLocalSaveServiceProviders() {
    for (const auto mode : EnumValues<LocalSaveServiceProvider::LocalFolders>()) {
        SceneObject& object =
            Application::Current().GetWorld().Create("LocalSaveServiceProvider_" + EnumName(mode));
        // Inactive until loadMode is set, because OnCreated already depends on it: with the
        // default AUTOSAVE0 the second provider would publish its folder too.
        object.SetActive(false);
        object.SetParent(&Object());
        object.Add<LocalSaveServiceProvider>().loadMode = mode;
        object.SetActive(true);
    }
}

// The new providers stand on the default folder again, so SetPlayerSaveDirectory has to follow
// once the player is known.
void LocalSaveManagerServiceProvider::ClearAndRestart() {
    for (const auto& child : Object().Children()) child->Destroy();
    CreateLocalSaveServiceProviders();
}

}  // namespace Velmora
