#pragma once

#include <span>

#include "data/save/pak_save.h"
#include "engine/base/date_time.h"
#include "engine/files/files.h"

namespace Velmora::SaveHelper {

// The packs of a folder. Throws when one is damaged; a salvage logs that and takes what can be read.
std::vector<PakSave> LoadAllPakSave(const Path& folder, bool isSalvage = false);

// The checksums of the packs' files and of their records, to be kept in the file CHECKSUM_FILE beside them: most damage would
// still read as a save. A folder without that file is fine. Write it before the master, so that a save which
// was interrupted is never taken for a whole one, nor a whole one for damaged.
inline constexpr char CHECKSUM_FILE[] = "SaveData.checksums";
std::string GetChecksums(std::span<const PakSave> packs);

// A pack as text, which is how the backend keeps it.
std::string SaveToString(const PakSave& pack);
PakSave LoadPakSave(std::string filename, std::string_view text);

// Throws when a record isn't the message that its name stands for. Where there are no checksums this finds damage before
// anything is taken from the save, also in records that are asked for much later than others.
void CheckRecords(const PakSave& pack);

// "2024-5-1-14-30-SaveData000.vlmpak" or "SaveData000.vlmpak-2024-5-1-14-30", and back to the plain name.
std::string GetBackupName(std::string_view name, bool insertBefore, DateTime now);
std::string CleanBackupName(std::string_view name);

}  // namespace Velmora::SaveHelper
