/*
 * Writes the packs of a save into a new folder and then renames folders, so the last save is moved
 * only after the new one is complete and flushed. Write makes up to three attempts and may delete
 * the save before the last one between them to make room. When the last attempt fails, the packs
 * stay in memory, where Read looks before it turns to the disk. MergeSalvaged uses none of this
 * state: it builds one new save from the records that several others still yield.
 */
#include "data/save/save_storage.h"

#include <algorithm>
#include <ranges>

#include "data/save/master_pak_save.h"
#include "data/save/operation_content.h"
#include "data/save/save_helper.h"
#include "engine/base/format.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"

namespace Velmora {

void SaveStorage::Write(const Path& player, std::span<const PakSave> packs) {
    const Path current = player / CURRENT;
    for (int attempt = 1;; ++attempt) {
        try {
            TryWriting(player, packs);
            // Read prefers the packs kept from an earlier failure, so they must go once the disk
            // holds newer ones.
            unwritten.erase(current);
            return;
        } catch (const std::exception& error) {
            WriteLog(LogSeverity::Warning, Format("<SaveService>Writing failed: {0}", error.what()));
            if (attempt < ATTEMPTS) {
                Guard("making room for a save", [&] { MakeRoom(player, packs); });
                continue;
            }
            unwritten[current].assign(packs.begin(), packs.end());
            // Half a save helps nobody, and others need the room.
            Guard("clearing up after a save", [&] { disk->DeleteFolder(current.string() + "~"); });
            throw;
        }
    }
}

void SaveStorage::TryWriting(const Path& player, std::span<const PakSave> packs) {
    const Path current = player / CURRENT, previous = player / PREVIOUS;
    const Path coming = current.string() + "~", going = previous.string() + "~";

    // Asked before anything is created below the player's folder, after which the answer would be
    // no.
    const bool isNewPlayer = !FolderExists(player);
    disk->DeleteFolder(coming);
    disk->DeleteFolder(going);
    disk->CreateFolder(coming);
    for (const PakSave& pack : packs) {
        if (pack.IsMaster()) disk->Write(coming / SaveHelper::CHECKSUM_FILE, SaveHelper::GetChecksums(packs));
        disk->Write(coming / pack.filename, pack.GetFileData());
    }
    // Without this, a power cut after the moves could leave AUTOSAVE0 with files whose content
    // never reached the disk.
    disk->Flush(coming);

    SetAsideIfUnreadable(current);
    if (FolderExists(current)) {
        SetAsideIfUnreadable(previous);
        if (FolderExists(previous)) disk->Move(previous, going);
        // From here until the last move, AUTOSAVE1 is the last save. If that move fails, the next
        // attempt finds no AUTOSAVE0 and so leaves AUTOSAVE1 in place.
        disk->Move(current, previous);
    }
    disk->Move(coming, current);
    disk->Flush(player);
    if (isNewPlayer) {
        disk->Flush(player.parent_path());
        disk->Flush(player.parent_path().parent_path());
    }
    Guard("deleting an old save", [&] { disk->DeleteFolder(going); });
}

// A player whose disk is full would lose all that he does from now on. The save before the last one takes about as
// much room as a new one needs, and may go while the last one is whole.
void SaveStorage::MakeRoom(const Path& player, std::span<const PakSave> packs) {
    const Path current = player / CURRENT, previous = player / PREVIOUS;
    // Without AUTOSAVE0, AUTOSAVE1 may be the only save there is.
    if (!FolderExists(current) || unreadable.contains(current) || unreadable.contains(previous)) return;
    disk->DeleteFolder(current.string() + "~");
    constexpr std::uintmax_t Block = 4096;  // files take whole ones
    std::uintmax_t needed = 2 * Block;      // for the folder and the checksums
    // The extra block covers the rounding up: packs of 900 and 100 bytes give 8192 + 4996 + 4196 =
    // 17384 bytes.
    for (const PakSave& pack : packs) needed += pack.GetFileData().size() + Block;
    if (disk->Room(player) >= needed) return;

    const std::vector<PakSave> last = SaveHelper::LoadAllPakSave(current);
    const auto master = std::ranges::find_if(last, &PakSave::IsMaster);
    // It has an entry for each of the others, and the ids.
    if (master != last.end() && master->rawDatas.size() == last.size()) disk->DeleteFolder(previous);
}

void SaveStorage::SetAsideIfUnreadable(const Path& folder) {
    if (!unreadable.contains(folder)) return;
    if (FolderExists(folder)) {
        Path aside;
        for (int number = 1; aside.empty() || FolderExists(aside); ++number) {
            aside = Format("{0}-unreadable-{1}", folder.string(), number);
        }
        disk->Move(folder, aside);
    }
    // Comes after the move, so that a move that throws leaves the mark for the next attempt.
    unreadable.erase(folder);
}

bool SaveStorage::IsAbsent(const Path& folder) {
    std::error_code error;
    return std::filesystem::status(folder, error).type() == std::filesystem::file_type::not_found;
}

std::vector<PakSave> SaveStorage::Read(const Path& folder) const {
    if (const auto kept = unwritten.find(folder); kept != unwritten.end()) return kept->second;
    if (IsAbsent(folder)) return {};
    auto packs = SaveHelper::LoadAllPakSave(folder);
    // An empty answer would pass for a new player's.
    if (packs.empty()) throw InvalidPackError(Format("'{0}' has lost its packs", folder.string()));
    return packs;
}

std::vector<PakSave> MergeSalvaged(std::span<const std::vector<PakSave>> saves) {
    OrderedMap<std::string, RawSave> records;
    OrderedSet<UniqueId> ids;
    std::int64_t timestamp = 0;
    // The first record of a name wins, so one from an older save goes before a doubtful one from
    // the newest.
    for (const bool isDoubtful : {false, true}) {
        for (const PakSave& pack : saves | std::views::join) {
            if (pack.isDoubtful != isDoubtful) continue;
            if (pack.IsMaster()) {
                Guard("salvaging a glossary", [&] {
                    const MasterPakSave master(pack);
                    for (const UniqueId& id : master.IdGlossary()) ids.insert(id);
                });
                continue;
            }
            timestamp = std::max(timestamp, pack.timestamp);
            for (const RawSave& record : pack.rawDatas) records.try_emplace(record.name, record);
        }
    }
    if (records.empty()) return {};

    std::vector<RawSave> list;
    for (auto& [name, record] : records) list.push_back(std::move(record));
    auto packs = BakePacks(std::move(list), timestamp);
    MasterPakSave master;
    for (const UniqueId& id : ids) master.AddUniqueId(id);
    for (const PakSave& pack : packs) master.AddFile(pack.filename, pack.timestamp);
    packs.push_back(master.Pack(timestamp));
    return packs;
}

}  // namespace Velmora
