#pragma once

#include <span>

#include "core/ids/unique_id.h"
#include "data/save/pak_save.h"

namespace Velmora {

// The pack that holds a save together: it knows the time stamps of all others, so that a mixture of two saves
// is noticed, and the ids whose hashes stand in the records.
//   "GLOSSARYV2"  number of names (uint32), the names; number of ids (uint32), per id the number of its tags
//                 (int32), their hashes and the hash of its name (int32 each)
//   one entry per pack, "SaveData000.vlmpak.timestamp": its time stamp (int64)
class MasterPakSave {
public:
    struct MasterTimestamp {
        std::string filename;
        std::int64_t timestamp;
    };

    MasterPakSave() = default;

    // Reading one makes its ids known to the whole game. After an error of a pack's content nothing is built.
    explicit MasterPakSave(const PakSave& pack);

    void AddFile(std::string filename, std::int64_t timestamp);
    void AddUniqueId(UniqueId id) { idGlossary.push_back(id); }

    const std::vector<MasterTimestamp>& FileStamps() const { return fileStamps; }
    const std::vector<UniqueId>& IdGlossary() const { return idGlossary; }

    PakSave Pack(std::int64_t timestamp) const;

    // Whether every pack that it knows is there, from the same save. Further packs are welcome.
    bool ValidateSavesAgainstMasterTimestamps(std::span<const PakSave> packs) const;

private:
    std::vector<MasterTimestamp> fileStamps;
    std::vector<UniqueId> idGlossary;
};

}  // namespace Velmora
