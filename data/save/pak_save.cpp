/*
 * Turns a pack into the bytes of its file and back. Writing collects data and table side by side,
 * because a table row needs the place its entry gets, and puts the header in front once both sizes
 * are known. Reading goes from the header to the table and cuts the entries out of the data by its
 * rows. A row that doesn't fit the data is skipped and reported after the loop.
 */
#include "data/save/pak_save.h"

#include "engine/base/bytes.h"
#include "engine/base/date_time.h"
#include "engine/base/format.h"

namespace Velmora {

// Tag 4, time stamp 8, place and size of the table 4 each. It must change together with the writes
// in GetFileData.
static constexpr std::size_t HeaderSize = 20;

std::string PakSave::GetFileData() const {
    ByteWriter data, table;
    for (const auto& save : rawDatas) {
        table.WriteText(save.name);
        // The entry isn't appended yet, so this is where it starts: entries of 5 and 7 bytes get
        // the places 20 and 25, and the table comes at 32.
        table.Write(static_cast<std::uint32_t>(HeaderSize + data.Size()));
        table.Write(static_cast<std::uint32_t>(save.Size()));
        data.WriteBytes(save.byteData.value());
    }

    ByteWriter file;
    file.WriteBytes(headerTag);
    file.Write(timestamp);
    file.Write(static_cast<std::uint32_t>(HeaderSize + data.Size()));
    file.Write(static_cast<std::uint32_t>(table.Size()));
    file.WriteBytes(data.Bytes());
    file.WriteBytes(table.Bytes());
    return file.Bytes();
}

void PakSave::SetFileData(std::string_view file) {
    rawDatas.clear();
    ByteReader header(file);
    // Faults of the header are thrown last, so that a salvage still gets the entries.
    const std::string tag(header.ReadBytes(4));
    const auto stamp = header.Read<std::int64_t>();
    const bool hasTag = tag == GAME_TAG || tag == MASTER_TAG;
    const bool hasStamp = stamp >= 0 && stamp <= DateTime::Max().Ticks();
    if (hasTag) headerTag = tag;
    if (hasStamp) timestamp = stamp;
    const auto checkHeader = [&] {
        if (!hasTag) throw InvalidPackError(Format("SAVE HEADER FOR '{0}':'{1}' IS INVALID", filename, tag));
        if (!hasStamp) throw InvalidPackError(Format("'{0}' was saved at no time of the calendar", filename));
    };

    const auto tableStart = header.Read<std::uint32_t>();
    const auto tableSize = header.Read<std::uint32_t>();
    if (tableStart < HeaderSize || tableStart > file.size()) checkHeader();
    if (tableStart < HeaderSize)
        throw InvalidPackError(Format("The table of '{0}' lies in its header", filename));
    ByteReader table(file);
    table.MoveTo(tableStart);

    // Entries lie back to back. A table that asks for more than there is would make a small file a large
    // load.
    std::size_t left = tableStart - HeaderSize;
    bool isWhole = file.size() - tableStart == tableSize;  // or else it was cut off between two entries
    while (!table.IsAtEnd()) {
        const std::string name(table.ReadText());
        const auto place = table.Read<std::uint32_t>();
        const auto length = table.Read<std::uint32_t>();
        // Comparing with a difference avoids place + length, which could overflow 32 bits. With
        // the table at 32, an entry at 25 may have 7 bytes.
        if (place < HeaderSize || place > tableStart || length > tableStart - place || length > left) {
            isWhole = false;
            continue;
        }
        left -= length;
        rawDatas.push_back({.format = RawSave::FormatType::Byte,
                            .name = name,
                            .byteData = std::string(file.substr(place, length))});
    }
    checkHeader();
    if (!isWhole) throw InvalidPackError(Format("The table of '{0}' doesn't fit its data", filename));
}

}  // namespace Velmora
