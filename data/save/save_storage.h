#pragma once

#include <map>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "data/save/pak_save.h"
#include "engine/files/files.h"

namespace Velmora {

// What writing a save does to the disk. Tests put one in place that runs full or loses its power.
class SaveDisk {
public:
    virtual ~SaveDisk() = default;
    virtual void CreateFolder(const Path& folder) { Velmora::CreateFolder(folder); }
    virtual void Write(const Path& file, std::string_view content) { WriteFile(file, content); }
    virtual void Flush(const Path& folder) { FlushFolder(folder); }
    virtual void Move(const Path& from, const Path& to) { Velmora::Move(from, to); }
    virtual void DeleteFolder(const Path& folder) { Velmora::DeleteFolder(folder); }
    virtual std::uintmax_t Room(const Path& folder) { return std::filesystem::space(folder).available; }
};

// The saves on this device. Each player has a folder, and in it
//
//   AUTOSAVE0               the last save
//   AUTOSAVE1               the one before
//   AUTOSAVE0~, AUTOSAVE1~  one being written and one on its way out; left over when that was interrupted
//   AUTOSAVE0-unreadable-1  was set aside before anything could be written over it
//
// Part of the application, so that a restart of the game interrupts no write. All but the constructor runs
// as jobs of the application.
class SaveStorage {
public:
    static constexpr char CURRENT[] = "AUTOSAVE0";
    static constexpr char PREVIOUS[] = "AUTOSAVE1";
    static constexpr int ATTEMPTS = 3;

    SaveStorage() : SaveStorage(std::make_unique<SaveDisk>()) {}
    explicit SaveStorage(std::unique_ptr<SaveDisk> disk) : disk(std::move(disk)) {}

    // Once this returns, the save outlives a power cut. At every moment before that, one of the two folders
    // holds a whole save. Throws when it can't be done: then the last save is still there, and the one before
    // unless the disk is full.
    void Write(const Path& player, std::span<const PakSave> packs);

    // Really not there. A folder that can't be looked at may hold a player's progress.
    static bool IsAbsent(const Path& folder);

    // The packs of one folder; none when there is no folder. Throws when something is wrong with them.
    std::vector<PakSave> Read(const Path& folder) const;

    // The next save sets this folder aside in place of writing over it.
    void MarkAsUnreadable(const Path& folder) { unreadable.insert(folder); }

    std::unique_ptr<SaveDisk> disk;

private:
    void TryWriting(const Path& player, std::span<const PakSave> packs);
    void MakeRoom(const Path& player, std::span<const PakSave> packs);
    void SetAsideIfUnreadable(const Path& folder);

    std::set<Path> unreadable;
    // What no disk wanted to take, by folder. The game reads its save anew when the player travels, and
    // mustn't fall back to an old one then.
    std::map<Path, std::vector<PakSave>> unwritten;
};

// One whole save from what could still be read of several, the newest first: a record that one has lost may
// stand in the next, and doubtful ones count last. Empty when nothing is left.
std::vector<PakSave> MergeSalvaged(std::span<const std::vector<PakSave>> saves);

}  // namespace Velmora
