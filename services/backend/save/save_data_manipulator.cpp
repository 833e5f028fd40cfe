/*
 * Turns a save into keys and values for the backend's storage, and back. SetSaveData puts the
 * packs into the next of seven folders and queues the list of their keys behind them, so the list
 * is the sign that a copy is complete. A load goes through ContentIsLoaded until it is true, then
 * GetSaveData. If that throws, TurnToOlderCopy rules the folder out, and the same two calls work
 * on olderCopy instead of tableOfContent until a new copy or a login returns to the list.
 */
#include "services/backend/save/save_data_manipulator.h"

#include "core/log/debug_tools.h"
#include "core/text/string_extensions.h"
#include "core/time/time_service.h"
#include "data/save/master_pak_save.h"
#include "data/save/save_helper.h"
#include "data/save/save_settings.h"
#include "engine/base/guard.h"
#include "engine/files/preferences.h"

namespace Velmora {

namespace {

constexpr const char* INVALID_SAVE_COUNT = "INVALID_SAVE_COUNT";
constexpr std::string_view CopyFolders = "ABCDEFG";  // each is written over in its turn
constexpr std::size_t NoFolder = std::string_view::npos;
constexpr char LAST_FOLDER_KEY[] = "BACKEND_SAVE_FOLDER";  // where this device's last copy went

// "C/name" gives 2. A key without a slash in second place, or with an unknown letter before it,
// gives NoFolder, since find's npos is the same value.
std::size_t FolderOf(const std::string& key) {
    return key.find('/') == 1 ? CopyFolders.find(key.front()) : NoFolder;
}

std::string KeyIn(std::size_t folder, const std::string& filename) {
    return std::string{CopyFolders[folder], '/'} + filename;
}

// Packs and lists that were sent before the login may arrive after it. So the first copy goes behind all that this
// device has begun since the listed one, and leaves room for one of another device.
std::size_t FolderAfterLogin(std::size_t listed) {
    // With 2 listed and 4 begun last, step is 3 and the copy goes to 5. With nothing begun since,
    // step 1 is raised to 2. A step of 7 would lead back to the listed copy itself, so 2 is taken.
    // The sum may pass the last folder; the caller takes the remainder.
    const auto last = static_cast<std::size_t>(
        Application::Current().Get<Preferences>().GetInt(LAST_FOLDER_KEY, static_cast<int>(listed)));
    const std::size_t step = (last + CopyFolders.size() - listed) % CopyFolders.size() + 1;
    return listed + (step == CopyFolders.size() ? 2 : std::max<std::size_t>(step, 2));
}

std::string MasterName() {
    return Format(SaveSettings::MASTER_PACK_NAME_FORMAT, "Master");
}

// It begins with the year.
bool IsSnapshotKey(const std::string& key) {
    return std::isdigit(static_cast<unsigned char>(key.front()));
}

}  // namespace

SaveDataManipulator::SaveDataManipulator()
    : BackendDataManipulator(StringPairType::UserTitle, SaveSettings::TABLE_OF_CONTENT_KEY) {}

void SaveDataManipulator::SetLoginData(const std::string& value) {
    BackendDataManipulator::SetLoginData(value);
    tableOfContent = SplitKeys(value);
    isListFromLogin = true;
    ReturnToListedCopy();
}

// The backend's own count of bad copies is read along with the copy. No load waits for it.
bool SaveDataManipulator::ContentIsLoaded() {
    // Two rounds: first the masters of the folders not yet ruled out, then the packs that the
    // newest of them names. If none can be read, olderCopy stays empty, and GetSaveData throws.
    if (isListDamaged && olderCopy.empty()) {
        std::vector<std::string> masters;
        for (std::size_t folder = 0; folder < CopyFolders.size(); ++folder) {
            if (!damagedFolders.contains(folder)) masters.push_back(KeyIn(folder, MasterName()));
        }
        if (!AreLoaded(masters)) return false;
        olderCopy = FindOlderCopy(masters);
    }
    const bool isLoaded = AreLoaded(KeysInUse());
    if (!isLoaded) LoadKeyData(INVALID_SAVE_COUNT);
    return isLoaded;
}

// Each copy's master names its packs.
std::vector<std::string> SaveDataManipulator::FindOlderCopy(const std::vector<std::string>& masters) const {
    std::vector<std::string> newest;
    std::int64_t timestamp = 0;
    for (const std::string& key : masters) {
        const StringPair* const pair = Storage().GetData(key);
        if (!pair || pair->value.empty()) continue;
        const auto read = [&] {
            const PakSave pack = SaveHelper::LoadPakSave(MasterName(), pair->value);
            if (pack.timestamp <= timestamp) return;
            const MasterPakSave master(pack);
            std::vector<std::string> keys{key};
            for (const auto& stamp : master.FileStamps())
                keys.push_back(KeyIn(FolderOf(key), stamp.filename));
            // Set after the master has been read to its end, so an exception on the way leaves the
            // best one found so far.
            newest = std::move(keys);
            timestamp = pack.timestamp;
        };
        Guard("reading an older copy", read, key);
    }
    return newest;
}

bool SaveDataManipulator::TurnToOlderCopy() {
    const std::vector<std::string>& keys = KeysInUse();
    // No keys after the list was given up: the last search found nothing. No keys before that
    // means a missing list, and then no folder is ruled out.
    if (keys.empty() && isListDamaged) return false;
    bool hasMaster = false, hasPacks = false;
    for (const std::string& key : keys) {
        if (!IsMissing(key)) (key.ends_with(MasterName()) ? hasMaster : hasPacks) = true;
    }
    isAnyRepairable |= hasMaster && hasPacks;  // neither is of use without the other
    // keys refers to olderCopy or tableOfContent itself, so it has to be read before the clear
    // below.
    if (!keys.empty()) damagedFolders.insert(FolderOf(keys.front()));
    olderCopy.clear();
    return isListDamaged = true;
}

bool SaveDataManipulator::IsEveryCopyGone() const {
    for (std::size_t folder = 0; folder < CopyFolders.size(); ++folder) {
        if (!damagedFolders.contains(folder) && !IsMissing(KeyIn(folder, MasterName()))) return false;
    }
    return !isAnyRepairable;
}

// An answer that hasn't come is no proof of loss, so the value counts only once it is up to date.
// That check also comes before GetData's result is used.
bool SaveDataManipulator::IsMissing(const std::string& key) const {
    return Storage().IsDataUpToDate(key) && Storage().GetData(key)->value.empty();
}

void SaveDataManipulator::ReturnToListedCopy() {
    isListDamaged = isAnyRepairable = false;
    damagedFolders.clear();
    olderCopy.clear();
}

// The list goes out behind the packs, so its status speaks for the whole copy.
bool SaveDataManipulator::IsUploading() const {
    return HasEither(Storage().GetStatus(ContentKey()),
                     BackendDataStatus::NeedUpload | BackendDataStatus::PendingUpload);
}

void SaveDataManipulator::SetSaveData(const std::vector<PakSave>& packs) {
    const std::size_t listed = tableOfContent.empty() ? NoFolder : FolderOf(tableOfContent.front());
    // Without a listed copy the last folder, 6, stands for it; so unless the list is from a login,
    // the next is 7 % 7 = 0.
    const std::size_t present = listed == NoFolder ? CopyFolders.size() - 1 : listed;
    const std::size_t next = (isListFromLogin ? FolderAfterLogin(present) : present + 1) % CopyFolders.size();
    OrderedMap<std::string, std::string> copy;
    for (const PakSave& pack : packs) {
        if (pack.filename.empty()) throw StateError("SAVE HATH NOT NAMETH");
        std::string data = SaveHelper::SaveToString(pack);
        // Nothing but the local copy has been filled yet, so leaving here, like the exception
        // above, keeps list and storage as they were.
        if (data.size() > MAX_BACKEND_SAVE_DATA_SIZE_LIMIT) {
            DebugTools::LogError("Data exceeds max container size for Key {0}", pack.filename);
            return;
        }
        copy[KeyIn(next, pack.filename)] = std::move(data);
    }
    Preferences& preferences = Application::Current().Get<Preferences>();
    // Noted before the upload, for FolderAfterLogin has to know of copies that never got their
    // list out.
    preferences.SetInt(LAST_FOLDER_KEY, static_cast<int>(next));
    preferences.Save();
    std::vector<std::string> keys;
    for (auto& [key, data] : copy) {
        Storage().Erase(key);  // in case it was to be removed
        Storage().Set(key, std::move(data), BackendDataStatus::NeedUpload);
        keys.push_back(key);
    }
    // Old packs in folders stay for late lists; snapshots have no folder and go.
    for (const std::string& old : tableOfContent) {
        if (FolderOf(old) == NoFolder) Storage().Mark(old, BackendDataStatus::NeedRemoval);
    }
    tableOfContent = std::move(keys);
    isListFromLogin = false;
    ReturnToListedCopy();
    UploadTableOfContent();
}

void SaveDataManipulator::InvalidateSaves() {
    for (const std::string& old : tableOfContent) Storage().Mark(old, BackendDataStatus::NeedRemoval);
    tableOfContent.clear();
    UploadTableOfContent();
}

void SaveDataManipulator::UploadTableOfContent() {
    Storage().Erase(ContentKey());  // and to the end: uploads keep this order
    Storage().Set(ContentKey(), StringExtensions::Concatenate(tableOfContent, ";"),
                  BackendDataStatus::NeedUpload);
}

std::vector<PakSave> SaveDataManipulator::GetSaveData() const {
    std::vector<PakSave> packs;
    bool isWhole = !isListDamaged || !olderCopy.empty();
    bool isAnyLost = false;
    for (const std::string& key : KeysInUse()) {
        if (IsSnapshotKey(key)) continue;
        const StringPair* const pair = Storage().GetData(key);
        if (!pair || pair->value.empty()) {
            isAnyLost = true;  // the master pack tells whether it matters
            continue;
        }
        try {
            // "B/SaveData000.vlmpak" loses its first two characters; a key without a slash stays
            // whole, as npos + 1 is 0.
            packs.push_back(SaveHelper::LoadPakSave(key.substr(key.find('/') + 1), pair->value));
            SaveHelper::CheckRecords(packs.back());
        } catch (const Error& error) {
            DebugTools::LogError("{0}: {1}", key, error.what());
            // The loop goes on, so that the log names the other bad packs too; the ones read are
            // then thrown away.
            isWhole = false;
        }
    }
    // Only who has no list may be a new player.
    if (!isWhole || (packs.empty() && isAnyLost)) throw InvalidPackError("ProcessLoad failed from backend");
    return packs;
}

#if VELMORA_DEVELOPER
void SaveDataManipulator::SetSnapshot(const std::vector<PakSave>& packs) {
    const DateTime now = TimeService::CurrentTime();
    for (const PakSave& pack : packs) {
        const std::string key = SaveHelper::GetBackupName(pack.filename, true, now);
        Storage().Erase(key);  // in case it was to be removed
        Storage().Set(key, SaveHelper::SaveToString(pack), BackendDataStatus::NeedUpload);
        if (!std::ranges::count(tableOfContent, key)) tableOfContent.push_back(key);
    }
    UploadTableOfContent();
}
#endif

}  // namespace Velmora
