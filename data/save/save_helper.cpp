/*
 * Reads the packs of a folder and compares them with stored checksums, turns packs into base64
 * text and back, and makes backup names. Files and records share one form of checksum line, which
 * GetChecksums writes and LoadAllPakSave looks up as text. A normal load ends at the first bad
 * pack, while a salvage passes it on in parts.
 */
#include "data/save/save_helper.h"

#include <zlib.h>

#include "data/save/save_settings.h"
#include "engine/base/format.h"
#include "engine/base/guard.h"
#include "schema/message/base64.h"
#include "schema/message/descriptor.h"
#include "schema/message/message.h"

namespace Velmora::SaveHelper {
namespace {

// The closing line break keeps a name from matching the beginning of a longer one: the line of
// "CitySave" isn't found in that of "CitySave2".
std::string ChecksumLine(std::string_view name, std::string_view file) {
    const auto sum = crc32_z(0, reinterpret_cast<const Bytef*>(file.data()), file.size());
    return Format("{0:x8} {1}\n", static_cast<std::uint32_t>(sum), name);
}

// What is left of a damaged pack: the entries that still have their checksums, and the others.
void AddSalvaged(PakSave pack, const std::string& sums, std::vector<PakSave>& packs) {
    // The header of a damaged file may say anything, so the time is dropped and the tag follows
    // from the file name.
    pack.timestamp = 0;
    if (pack.filename == Format(SaveSettings::MASTER_PACK_NAME_FORMAT, "Master"))
        pack.headerTag = PakSave::MASTER_TAG;
    else
        pack.headerTag = PakSave::GAME_TAG;
    // Copied before the erasing below, so it holds all entries that were read, even those whose
    // checksums fit.
    PakSave doubtful = pack;
    doubtful.isDoubtful = true;
    std::erase_if(pack.rawDatas, [&](const RawSave& entry) {
        return sums.find(ChecksumLine(entry.name, *entry.byteData)) == sums.npos;
    });
    // GetChecksums writes no lines for a master's records, so nothing could vouch for them and a
    // master is passed on as doubtful alone.
    if (!pack.IsMaster()) packs.push_back(std::move(pack));
    packs.push_back(std::move(doubtful));
}

// "PlayerSave", or with an owner "Paris_CitySave".
const MessageDescriptor* FindRecordType(std::string_view name) {
    // The whole name is tried first, then what follows each underscore, since an owner's name may
    // contain some: "New_York_CitySave", "York_CitySave", "CitySave".
    while (true) {
        if (const auto* const type = FindMessage(Format("Velmora.{0}", name))) return type;
        const auto owner = name.find('_');
        if (owner == name.npos) return nullptr;
        name.remove_prefix(owner + 1);
    }
}

}  // namespace

std::vector<PakSave> LoadAllPakSave(const Path& folder, bool isSalvage) {
    const auto sumFile = folder / CHECKSUM_FILE;
    const auto sums = FileExists(sumFile) ? ReadFile(sumFile) : std::string();

    std::vector<PakSave> packs;
    for (const auto& path : ListFiles(folder, Format("*{0}", SaveSettings::PACK_EXTENSION))) {
        PakSave pack{.filename = path.filename().string()};
        const auto read = [&] {
            const auto file = ReadFile(path);
            pack.SetFileData(file);
            // This comes after SetFileData, so that a pack with a wrong checksum already holds its
            // entries for the salvage.
            if (!sums.empty() && sums.find(ChecksumLine(pack.filename, file)) == sums.npos) {
                throw InvalidPackError(Format("'{0}' is damaged", pack.filename));
            }
        };
        if (!isSalvage) read();
        if (isSalvage && !Guard("salvaging a save", read, pack.filename))
            AddSalvaged(std::move(pack), sums, packs);
        else
            packs.push_back(std::move(pack));
    }
    return packs;
}

std::string GetChecksums(std::span<const PakSave> packs) {
    std::string sums;
    for (const auto& pack : packs) sums += ChecksumLine(pack.filename, pack.GetFileData());
    for (const auto& pack : packs) {
        if (pack.IsMaster()) continue;
        for (const RawSave& entry : pack.rawDatas) sums += ChecksumLine(entry.name, entry.byteData.value());
    }
    return sums;
}

std::string SaveToString(const PakSave& pack) {
    return ToBase64(pack.GetFileData());
}

PakSave LoadPakSave(std::string filename, std::string_view text) {
    const auto file = FromBase64(text);
    if (!file) throw InvalidPackError(Format("The text of '{0}' isn't base64", filename));
    PakSave pack{.filename = std::move(filename)};
    pack.SetFileData(*file);
    return pack;
}

void CheckRecords(const PakSave& pack) {
    for (const RawSave& record : pack.rawDatas) {
        // Names without a known type are passed over. The others are parsed into a throwaway
        // message, just for the error this may raise.
        if (const auto* const type = FindRecordType(record.name)) type->New()->MergeFrom(*record.byteData);
    }
}

// Numbers aren't padded, so the names don't sort by time, and two backups within one minute get
// the same name.
std::string GetBackupName(std::string_view name, bool insertBefore, DateTime now) {
    const auto date =
        Format("{0}-{1}-{2}-{3}-{4}", now.Year(), now.Month(), now.Day(), now.Hour(), now.Minute());
    return insertBefore ? Format("{0}-{1}", date, name) : Format("{0}-{1}", name, date);
}

std::string CleanBackupName(std::string_view name) {
    const std::string_view extension = SaveSettings::PACK_EXTENSION;
    // The date contains hyphens itself, so the search needs the extension or the pack name next to
    // the hyphen. A plain name matches neither and stays as it is.
    if (const auto end = name.find(std::string(extension) + "-"); end != name.npos) {
        name = name.substr(0, end + extension.size());
    } else if (const auto start = name.find(std::string("-") + SaveSettings::PACK_NAME); start != name.npos) {
        name = name.substr(start + 1);
    }
    return std::string(name);
}

}  // namespace Velmora::SaveHelper
