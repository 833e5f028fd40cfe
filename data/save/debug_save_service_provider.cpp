/*
 * In developer builds, lets loading take a save from a folder instead of the player's own.
 * Creation registers the provider and scans the folder, which sets isActive and fills one list
 * with text files and one with folders of packs. ProcessLoad makes loading wait until one of them
 * is selected and then reads it in the matching way. That a save was taken is noted in the
 * application and not in the provider, so a provider created later doesn't wait again.
 */
#if VELMORA_DEVELOPER

#include "data/save/debug_save_service_provider.h"

#include <sstream>

#include "data/save/save_helper.h"
#include "data/save/save_service.h"
#include "data/save/save_settings.h"
#include "engine/files/folders.h"

namespace Velmora {
namespace {

// Becomes the content of the marker file. Whoever changes how LoadBackend reads must change this
// description too.
constexpr char HelpText[] = R"(Rename this file to choose what the game loads:
  DEBUG_SAVE_STATUS_IS-ON.txt   loading waits until a save was chosen in the developer menu
  DEBUG_SAVE_STATUS_IS-OFF.txt  the game loads the player's own save

Saves that can be chosen lie beside this file:
  a folder with the pack files of a save, or
  a text file with the packs as the backend keeps them:
    SaveData.TableOfContent
    the names of the packs, separated by ;
    (an empty line)
    then for each pack its file name, its base64 text, and an empty line
)";

// Outlives restarts of the game, which load as well.
struct LoadedDebugSave {
    bool isConsumed = false;
};

std::vector<std::string> ReadLines(const Path& file) {
    std::istringstream text(ReadFile(file));
    std::vector<std::string> lines;
    for (std::string line; std::getline(text, line);) {
        // Files with Windows line ends leave a '\r' here, and an empty line would then no longer
        // count as empty.
        if (line.ends_with('\r')) line.pop_back();
        lines.push_back(line);
    }
    return lines;
}

// Also the dump of a save that the backend set aside as invalid, so that it shows in the list.
bool IsValidDistantSave(const Path& file) {
    // The marker files match *.txt too, so they are left out by name.
    if (file.filename().string().starts_with(DebugSaveServiceProvider::DEBUG_SAVE_FILE)) return false;
    return std::ranges::any_of(ReadLines(file), [](const std::string& line) {
        return line.starts_with(SaveSettings::TABLE_OF_CONTENT_KEY) ||
               line.starts_with("INVALID_SAVE_BACKUP");
    });
}

// The key of the table, the names of all packs, an empty line; then for each pack its name, its text, an
// empty line.
std::vector<PakSave> LoadBackend(const Path& file) {
    const auto lines = ReadLines(file);
    // A file can be listed because of a later line and still give no packs here, as only the first
    // line is tested.
    if (lines.empty() || !lines[0].starts_with(SaveSettings::TABLE_OF_CONTENT_KEY)) return {};
    std::vector<PakSave> packs;
    for (std::size_t line = 3; line < lines.size(); line += 3) {
        const std::string& key = lines[line];  // the backend puts "A/" or "B/" before the file's name
        // Extra empty lines at the end don't count as a pack.
        if (key.empty()) break;
        // "A/x" becomes "x". Without a slash, rfind gives npos, and npos + 1 is 0, so the whole
        // name stays. If the file ends after a name, at() throws.
        packs.push_back(SaveHelper::LoadPakSave(SaveHelper::CleanBackupName(key.substr(key.rfind('/') + 1)),
                                                lines.at(line + 1)));
    }
    return packs;
}

}  // namespace

void DebugSaveServiceProvider::OnCreated() {
    Register();
    RefreshDebugSaveStatus();
}

void DebugSaveServiceProvider::RefreshDebugSaveStatus() {
    // The lists are built anew, and a choice made from the old ones is dropped with them.
    selectedSave.clear();
    foundBackendSaves.clear();
    foundLocalSaves.clear();
    const Path folder = Application::Current().Get<Folders>().persistentData / DEBUG_PATH;
    // Read before the check for the folder, so isActive is up to date even when there is nothing
    // to list.
    isActive = FileExists(folder / Format("{0}ON.txt", DEBUG_SAVE_FILE));
    if (!FolderExists(folder)) return;
    for (const Path& file : ListFiles(folder, "*.txt")) {
        if (IsValidDistantSave(file)) foundBackendSaves.push_back(file);
    }
    for (const Path& save : ListFolders(folder)) {
        // The master pack is what marks a folder as a save.
        if (FileExists(save / Format(SaveSettings::MASTER_PACK_NAME_FORMAT, "Master")))
            foundLocalSaves.push_back(save);
    }
}

void DebugSaveServiceProvider::CheckDebugStatus(bool isOn) {
    const Path folder = Application::Current().Get<Folders>().persistentData / DEBUG_PATH;
    CreateFolder(folder);
    // Removes the opposite marker before writing the new one, so that the two don't contradict
    // each other at the next scan.
    DeleteFile(folder / Format("{0}{1}.txt", DEBUG_SAVE_FILE, isOn ? "OFF" : "ON"));
    WriteFile(folder / Format("{0}{1}.txt", DEBUG_SAVE_FILE, isOn ? "ON" : "OFF"), HelpText);
    // Takes effect at once, without another scan.
    isActive = isOn;
}

bool DebugSaveServiceProvider::DebugSaveIsAvailable() const {
    return isActive && !Application::Current().Get<LoadedDebugSave>().isConsumed;
}

bool DebugSaveServiceProvider::ProcessLoad(std::vector<PakSave>& packs) {
    // True with packs untouched lets loading go on without this provider; false below makes it
    // wait for a choice.
    if (!DebugSaveIsAvailable()) return true;
    if (selectedSave.empty()) return false;
    // Noted before reading, so a save that throws or turns out empty is used up too and doesn't
    // hold up the next loading.
    Application::Current().Get<LoadedDebugSave>().isConsumed = true;
    packs = FolderExists(selectedSave) ? SaveHelper::LoadAllPakSave(selectedSave) : LoadBackend(selectedSave);
    return true;
}

}  // namespace Velmora

#endif
