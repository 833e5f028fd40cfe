#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "data/save/raw_save.h"
#include "engine/base/error.h"
#include "engine/base/flags.h"

namespace Velmora {

// A pack file whose content can't be what a save wrote.
struct InvalidPackError : Error {
    using Error::Error;
};

// What a save says about a pack to those who store it.
enum class PakSaveStatus : std::uint8_t {
    Nothing = 0,
    IsDirty = 1,  // must be written
    IsValid = 2,  // a pack of that name was stored before
};
template <>
inline constexpr bool isFlags<PakSaveStatus> = true;

// One file of a save: named entries behind a header.
//   header   tag (4 letters), time stamp (int64), place and size of the table of content (uint32 each)
//   data     of all entries, back to back
//   table    per entry its name (uint32 length, letters), place in the file and length (uint32 each)
struct PakSave {
    static constexpr std::string_view GAME_TAG = "TRBS";    // its entries are save records
    static constexpr std::string_view MASTER_TAG = "TRBM";  // see MasterPakSave

    std::string filename;
    PakSaveStatus status = PakSaveStatus::Nothing;
    std::string headerTag{GAME_TAG};
    std::int64_t timestamp = 0;  // when the content was saved: ticks, UTC
    std::vector<RawSave> rawDatas;
    bool isDoubtful = false;  // found by a salvage: nothing vouches for its entries

    bool IsMaster() const { return headerTag == MASTER_TAG; }

    std::string GetFileData() const;

    // Reads a whole file. After an error the pack holds those entries that could be read.
    void SetFileData(std::string_view file);
};

}  // namespace Velmora
