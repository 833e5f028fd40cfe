/*
 * Translates between the master pack and what it stands for: a glossary of ids and one time stamp
 * for each game pack. Pack writes the glossary first and then a small entry per file name; the
 * constructor tells the entries apart by their names, so their order doesn't matter to it.
 * ValidateSavesAgainstMasterTimestamps compares the stamps with the packs at hand, so they must
 * have been read or added before.
 */
#include "data/save/master_pak_save.h"

#include "data/save/save_settings.h"
#include "engine/base/bytes.h"
#include "engine/base/format.h"
#include "engine/base/log.h"
#include "engine/base/ordered_set.h"
#include "engine/base/string_hash.h"

namespace Velmora {
namespace {

constexpr std::string_view GlossaryTag = "GLOSSARYV2";
constexpr std::string_view OldGlossaryTag = "GLOSSARY";  // with the names themselves; no longer written
constexpr std::string_view StampExtension = ".timestamp";

// Each distinct name is written once and the ids refer to it by hash. Two ids with the same name
// and one tag each give one name and two records of 12 bytes: tag count, tag hash, name hash.
std::string PackGlossary(const std::vector<UniqueId>& ids) {
    OrderedSet<std::string> names;
    for (const auto& id : ids) names.insert(id.Name());

    ByteWriter writer;
    writer.Write(static_cast<std::uint32_t>(names.size()));
    for (const auto& name : names) writer.WriteText(name);
    writer.Write(static_cast<std::uint32_t>(ids.size()));
    for (const auto& id : ids) {
        const auto& tags = id.GetTagContainer().Tags();
        writer.Write(static_cast<std::int32_t>(tags.Count()));
        for (const Tag tag : tags) writer.Write(tag.Hash());
        writer.Write(StableStringHash(id.Name()));
    }
    return writer.Bytes();
}

// Without a name table, as under the old tag, the name itself follows the tags of each id. Both
// forms have to be read in exactly the order in which they were written, as nothing marks where an
// id begins.
std::vector<UniqueId> ReadGlossary(std::string_view data, bool hasNameTable) {
    ByteReader reader(data);
    std::unordered_map<std::int32_t, std::string_view> names;
    if (hasNameTable) {
        for (auto left = reader.Read<std::uint32_t>(); left > 0; --left) {
            const auto name = reader.ReadText();
            names[StableStringHash(name)] = name;
        }
    }

    std::vector<UniqueId> ids;
    for (auto left = reader.Read<std::uint32_t>(); left > 0; --left) {
        UniqueId id;
        bool isComplete = true;
        for (auto tags = reader.Read<std::int32_t>(); tags > 0; --tags) {
            // The hash is read even after an earlier tag has failed. A short-circuiting && would
            // skip it and leave the reader in the middle of this id.
            isComplete &= id.AddTagWithHash(reader.Read<std::int32_t>(), true);
        }
        if (hasNameTable) {
            const auto name = names.find(reader.Read<std::int32_t>());
            if (name == names.end())
                throw InvalidPackError("The glossary lacks a name that one of its ids has");
            id.SetName(name->second);
        } else {
            id.SetName(reader.ReadText());
        }
        // An id with an unknown tag is reported but kept with the tags that were found, while a
        // missing name above ends the whole reading.
        if (!isComplete) {
            WriteLog(LogSeverity::Error, Format("UniqueId loading failed: Could only load: '{0}'", id));
        }
        // Content that moved to another tag is known both as it was stored and as it is today.
        if (id.Is(Tags::IReplaceWithParentTag)) {
            // The stored form is added before FixTags changes the id, so three stored ids of which
            // one has moved give four.
            ids.push_back(id);
            id.FixTags();
        }
        ids.push_back(id);
    }
    return ids;
}

}  // namespace

MasterPakSave::MasterPakSave(const PakSave& pack) {
    for (const auto& entry : pack.rawDatas) {
        if (entry.name == GlossaryTag || entry.name == OldGlossaryTag) {
            const auto ids = ReadGlossary(*entry.byteData, entry.name == GlossaryTag);
            idGlossary.insert(idGlossary.end(), ids.begin(), ids.end());
        } else {
            ByteReader reader(*entry.byteData);
            // Cuts at the last dot: "SaveData000.vlmpak.timestamp" becomes "SaveData000.vlmpak",
            // the file name that the validation looks for.
            AddFile(entry.name.substr(0, entry.name.rfind('.')), reader.Read<std::int64_t>());
        }
    }
}

void MasterPakSave::AddFile(std::string filename, std::int64_t timestamp) {
    fileStamps.push_back({std::move(filename), timestamp});
}

PakSave MasterPakSave::Pack(std::int64_t timestamp) const {
    PakSave pack{.filename = Format(SaveSettings::MASTER_PACK_NAME_FORMAT, "Master"),
                 .headerTag = std::string(PakSave::MASTER_TAG),
                 .timestamp = timestamp};
    const auto add = [&](std::string name, std::string bytes) {
        pack.rawDatas.push_back(
            {.format = RawSave::FormatType::Byte, .name = std::move(name), .byteData = std::move(bytes)});
    };
    // Written even without ids, then as two zero counts of four bytes each.
    add(std::string(GlossaryTag), PackGlossary(idGlossary));
    for (const auto& stamp : fileStamps) {
        ByteWriter writer;
        writer.Write(stamp.timestamp);
        add(stamp.filename + std::string(StampExtension), writer.Bytes());
    }
    return pack;
}

// The stamps have to be equal; a newer pack is refused as well. If the master says 500 for a pack
// that carries 400, the two come from different saves. A master without stamps accepts everything.
bool MasterPakSave::ValidateSavesAgainstMasterTimestamps(std::span<const PakSave> packs) const {
    for (const auto& stamp : fileStamps) {
        const auto pack = std::ranges::find(packs, stamp.filename, &PakSave::filename);
        if (pack == packs.end()) {
            WriteLog(LogSeverity::Warning,
                     Format("<SaveService>This save file is missing {0}.", stamp.filename));
            return false;
        }
        if (pack->timestamp != stamp.timestamp) {
            WriteLog(LogSeverity::Warning,
                     Format("<SaveService>THIS FILESAVE '{0}' TIMESTAMP IS WRONG: {1:X8} != {2:X8}",
                            pack->filename, pack->timestamp, stamp.timestamp));
            return false;
        }
    }
    return true;
}

}  // namespace Velmora
