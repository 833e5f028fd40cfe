/*
 * Answers how much the advance between two glyphs changes, straight from the bytes of a font's
 * GPOS table. The constructor goes from the features tagged "kern" through their lookups and keeps
 * the offset of each pair table. Find asks those tables in the order kept, by way of FindIn, which
 * uses Covers to look up the left glyph and ClassOf where pairs are grouped by class. Offsets
 * count from the start of data, and reads beyond its end give 0, so with an empty table the loops
 * don't run and Find returns 0.
 */
#include "engine/graphics/kerning.h"

#include <bit>

namespace Velmora {

namespace {

constexpr std::uint32_t PairAdjustment = 2, Extension = 9;
constexpr std::uint32_t KernTag = 'k' << 24 | 'e' << 16 | 'r' << 8 | 'n';

// A value record holds one number for each set bit; the third bit is the change of the advance.
std::size_t ValueSize(std::uint32_t format) {
    return static_cast<std::size_t>(std::popcount(format & 0xFF)) * 2;
}
// The values lie in the order of their bits, so the advance follows those of the two lowest bits:
// format 5 has it 2 bytes in, format 4 at the very start.
std::size_t AdvancePlace(std::uint32_t format) {
    return ValueSize(format & 3);
}

}  // namespace

Kerning::Kerning(std::vector<std::uint8_t> table) : data(std::move(table)) {
    const std::size_t features = Read16(6), lookups = Read16(8);
    std::vector<std::uint32_t> used;
    for (std::uint32_t i = 0; i < Read16(features); ++i) {
        const std::size_t record = features + 2 + std::size_t{i} * 6;
        if (Read32(record) != KernTag) continue;
        const std::size_t feature = features + Read16(record + 4);
        for (std::uint32_t k = 0; k < Read16(feature + 2); ++k)
            used.push_back(Read16(feature + 4 + std::size_t{k} * 2));
    }
    std::ranges::sort(used);  // each script names them anew
    // Only equal neighbours are dropped here, hence the sort before it, which also makes Find try
    // the lookups by rising index.
    used.erase(std::ranges::unique(used).begin(), used.end());
    for (const std::uint32_t index : used) {
        const std::size_t lookup = lookups + Read16(lookups + 2 + std::size_t{index} * 2);
        for (std::uint32_t k = 0; k < Read16(lookup + 4); ++k) {
            std::size_t part = lookup + Read16(lookup + 6 + std::size_t{k} * 2);
            std::uint32_t type = Read16(lookup);
            // An extension wraps a table of another type. The 32-bit distance counts from the
            // wrapper itself, so the type must be read before part moves on.
            if (type == Extension) {
                type = Read16(part + 2);
                part += Read32(part + 4);
            }
            if (type == PairAdjustment) pairTables.push_back(part);
        }
    }
}

int Kerning::Covers(std::size_t table, std::uint32_t glyph) const {
    const bool ranges = Read16(table) == 2;
    const std::uint32_t count = Read16(table + 2);
    for (std::uint32_t i = 0; i < count; ++i) {
        if (!ranges) {
            if (Read16(table + 4 + std::size_t{i} * 2) == glyph) return static_cast<int>(i);
            continue;
        }
        const std::size_t range = table + 4 + std::size_t{i} * 6;
        // A range stores the place of its first glyph: if 40 to 45 start at place 7, glyph 42 has
        // place 9.
        if (glyph >= Read16(range) && glyph <= Read16(range + 2))
            return static_cast<int>(Read16(range + 4) + glyph - Read16(range));
    }
    return -1;
}

std::uint32_t Kerning::ClassOf(std::size_t table, std::uint32_t glyph) const {
    if (Read16(table) == 1) {
        const std::uint32_t first = Read16(table + 2);
        return glyph >= first && glyph < first + Read16(table + 4)
                   ? Read16(table + 6 + std::size_t{glyph - first} * 2)
                   : 0;
    }
    for (std::uint32_t i = 0; i < Read16(table + 2); ++i) {
        const std::size_t range = table + 4 + std::size_t{i} * 6;
        if (glyph >= Read16(range) && glyph <= Read16(range + 2)) return Read16(range + 4);
    }
    return 0;
}

bool Kerning::FindIn(std::size_t table, std::uint32_t left, std::uint32_t right, int& result) const {
    const int place = Covers(table + Read16(table + 2), left);
    // This is needed for class tables too: ClassOf gives 0 for a glyph it doesn't know, so a left
    // glyph foreign to the table would otherwise get the values of row 0.
    if (place < 0) return false;
    const std::uint32_t first = Read16(table + 4), second = Read16(table + 6);
    const std::size_t size = ValueSize(first) + ValueSize(second);
    auto take = [&](std::size_t record) {
        // The number is signed: 0xFFCE means -50. A pair without an advance still counts as found,
        // with 0, and ends the search in Find.
        result = first & 4 ? static_cast<std::int16_t>(Read16(record + AdvancePlace(first))) : 0;
        return true;
    };
    if (Read16(table) == 2) {  // by classes of letters
        const std::uint32_t row = ClassOf(table + Read16(table + 8), left),
                            column = ClassOf(table + Read16(table + 10), right);
        const std::uint32_t columns = Read16(table + 14);
        if (row >= Read16(table + 12) || column >= columns) return false;
        // Row after row: with 5 columns and records of 2 bytes, row 2 and column 3 make record 13,
        // which starts 26 bytes after the 16 of the header.
        return take(table + 16 + (std::size_t{row} * columns + column) * size);
    }
    const std::size_t pairs = table + Read16(table + 10 + static_cast<std::size_t>(place) * 2);
    for (std::uint32_t i = 0; i < Read16(pairs); ++i) {
        // Each record opens with the right glyph in 2 bytes, and its values follow.
        const std::size_t record = pairs + 2 + i * (2 + size);
        if (Read16(record) == right) return take(record + 2);
    }
    return false;
}

int Kerning::Find(std::uint32_t left, std::uint32_t right) const {
    int result = 0;
    for (const std::size_t table : pairTables) {
        if (FindIn(table, left, right, result)) return result;  // the first table that knows the pair decides
    }
    return 0;
}

}  // namespace Velmora
