/*
 * Lets loading take a save from a developer folder instead of the player's own. OnCreated finds
 * the folder and scans it; the scan reads the marker file for on or off and lists what can be
 * chosen. ProcessLoad then holds loading back until SelectSave has named a save, and hands over
 * its packs. Once packs were delivered, isConsumed keeps this provider out of later loadings.
 */
#include "data/save/debug/debug_save_service_provider.h"

#include <algorithm>

#include "data/save/save_helper.h"
#include "data/save/save_service.h"
#include "data/save/save_settings.h"
#include "engine/app/application.h"
#include "engine/base/guard.h"
#include "engine/files/folders.h"

namespace Velmora {

namespace {

// CheckDebugStatus writes this into the marker file. The layout it describes must stay the one
// that LoadBackend reads.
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

std::vector<std::string> LinesOf(const Path& file) {
    std::vector<std::string> lines;
    std::string content = ReadFile(file);
    std::erase(content, '\r');
    for (std::size_t begin = 0; begin < content.size();) {
        // A last line without a line break ends at the end of the text. A final line break adds no
        // empty line, since begin then equals the size.
        const std::size_t end = std::min(content.find('\n', begin), content.size());
        lines.push_back(content.substr(begin, end - begin));
        begin = end + 1;
    }
    return lines;
}

std::vector<PakSave> LoadBackend(const Path& file) {
    std::vector<PakSave> packs;
    const std::vector<std::string> lines = LinesOf(file);
    if (lines.empty() || !lines[0].starts_with(SaveSettings::TABLE_OF_CONTENT_KEY)) return packs;
    for (std::size_t i = 3; i < lines.size(); i += 3) {
        // A name on the very last line has no text after it, and reading on would leave the
        // vector.
        if (i + 1 == lines.size()) throw InvalidPackError(lines[i] + " has no content in " + file.string());
        packs.push_back(SaveHelper::LoadPakSave(SaveHelper::CleanBackupName(lines[i]), lines[i + 1]));
    }
    return packs;
}

}  // namespace

void DebugSaveServiceProvider::OnCreated() {
    SaveServiceProvider::OnCreated();
    lookupFolder = Application::Current().Get<Folders>().persistentData / DEBUG_PATH;
    // Needs lookupFolder, so it comes after the line that sets it.
    RefreshDebugSaveStatus();
}

void DebugSaveServiceProvider::RefreshDebugSaveStatus() {
    // A new scan also drops a choice that wasn't loaded yet.
    selectedSave.clear();
    foundSaves.clear();
    isActive = FileExists(lookupFolder / (std::string(DEBUG_SAVE_FILE) + "ON.txt"));
    if (!FolderExists(lookupFolder)) return;
    Guard("looking for developer saves", [this] {
        for (const Path& file : ListFiles(lookupFolder, "*.txt")) {
            if (IsValidDistantSave(file)) foundSaves.push_back(file);
        }
        // A folder counts as a save when it holds the master pack; the other packs aren't looked
        // at.
        const std::string master = Format(SaveSettings::MASTER_PACK_NAME_FORMAT, "Master");
        for (const Path& folder : ListFolders(lookupFolder)) {
            if (FileExists(folder / master)) foundSaves.push_back(folder);
        }
    });
}

void DebugSaveServiceProvider::CheckDebugStatus(bool isOn) {
    const auto file = [&](bool on) {
        return lookupFolder / (std::string(DEBUG_SAVE_FILE) + (on ? "ON.txt" : "OFF.txt"));
    };
    CreateFolder(lookupFolder);
    // The opposite marker goes first, so that ON and OFF don't lie side by side.
    DeleteFile(file(!isOn));
    WriteFile(file(isOn), HelpText);
    isActive = isOn;
}

bool DebugSaveServiceProvider::IsValidDistantSave(const Path& file) {
    if (!FileExists(file) || file.extension() != ".txt") return false;
    // The marker files end in .txt as well and must not show up as saves.
    if (file.filename().string().starts_with(DEBUG_SAVE_FILE)) return false;
    return std::ranges::any_of(LinesOf(file), [](const std::string& line) {
        return line.starts_with(SaveSettings::TABLE_OF_CONTENT_KEY) ||
               line.starts_with("INVALID_SAVE_BACKUP");
    });
}

// False means wait and ask again. True with packs untouched means that this provider has nothing
// to add.
bool DebugSaveServiceProvider::ProcessLoad(std::vector<PakSave>& packs) {
    if (!DebugSaveIsAvailable()) return true;
    if (selectedSave.empty()) return false;  // until somebody chooses
    // Empties the choice before reading, so if reading throws, the next attempt waits for a new
    // choice instead of failing on the same save.
    const Path save = std::exchange(selectedSave, {});
    packs = FolderExists(save) ? SaveHelper::LoadAllPakSave(save) : LoadBackend(save);
    // A save without packs doesn't use up the one chance of this run.
    isConsumed = !packs.empty();
    return true;
}

}  // namespace Velmora
