#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace Velmora::Authoring {

// The number of each thing, from which the guids of its rows follow. The database sorts rows by guid, so the
// numbers rise in the order of the text; saved games and live updates know rows by guid, so a thing keeps its
// number for good, even when its block is moved. New things get numbers out of the gaps.
class ThingNumbers {
public:
    // One "NUMBER ID" a line, as Text() gives it. Throws an ArgumentError for a double number.
    explicit ThingNumbers(const std::string& text = {});

    // Gives a number to each of these things, which stand in the order of the text, and forgets all others.
    // Throws an ArgumentError when a gap is too small.
    void Arrange(const std::vector<std::string>& ids);

    // The row guid of the thing's index-th row of one type.
    std::uint64_t Guid(const std::string& id, int index) const {
        return numbers.at(id) * rowsPerThing + index;
    }

    std::string Text() const;

    static constexpr std::uint64_t rowsPerThing = 4096;

private:
    std::map<std::string, std::uint64_t> numbers;
};

}  // namespace Velmora::Authoring
