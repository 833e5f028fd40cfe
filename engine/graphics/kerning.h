#pragma once

#include <cstdint>
#include <vector>

namespace Velmora {

// The distances between pairs of letters, as modern font files hold them (their "GPOS" table); the font
// library itself reads only the older kind of table.
class Kerning {
public:
    Kerning() = default;
    explicit Kerning(std::vector<std::uint8_t> table);

    // In font units, between two glyphs by their number in the file.
    int Find(std::uint32_t left, std::uint32_t right) const;

private:
    // Reading beyond the end gives 0, so a broken file does no harm.
    std::uint32_t Read16(std::size_t at) const {
        return at + 2 <= data.size() ? static_cast<std::uint32_t>(data[at] << 8 | data[at + 1]) : 0;
    }
    std::uint32_t Read32(std::size_t at) const { return Read16(at) << 16 | Read16(at + 2); }
    int Covers(std::size_t table, std::uint32_t glyph) const;  // its place in a list of glyphs, or -1
    std::uint32_t ClassOf(std::size_t table, std::uint32_t glyph) const;
    bool FindIn(std::size_t table, std::uint32_t left, std::uint32_t right, int& result) const;

    std::vector<std::uint8_t> data;
    std::vector<std::size_t> pairTables;
};

}  // namespace Velmora
