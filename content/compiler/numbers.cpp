/*
 * Assigns sparse numbers to things and keeps those given before. The constructor reads a saved
 * list, Arrange fits it to the present order of the text, and Text writes it out again. Arrange
 * has SelectRising pick the known numbers that already rise; they serve as fixed points, and new
 * things are spread between them.
 */
#include "content/compiler/numbers.h"

#include <algorithm>
#include <set>
#include <sstream>

#include "engine/base/error.h"
#include "engine/base/format.h"

namespace Velmora::Authoring {

// The widest step between new numbers, which leaves room for later things: a first Arrange of
// three things gives 1024, 2048 and 3072.
static constexpr std::uint64_t Gap = 1024;

ThingNumbers::ThingNumbers(const std::string& text) {
    std::istringstream lines(text);
    std::uint64_t number;
    std::map<std::uint64_t, std::string> owners;
    for (std::string id; lines >> number >> id;) {
        // A merge of two branches may leave a line twice, which does no harm.
        const std::string& owner = owners.emplace(number, id).first->second;
        if (owner != id)
            throw ArgumentError(Format("{0} and {1} both have the number {2}", owner, id, number));
        if (numbers.emplace(id, number).first->second != number) throw ArgumentError(id + " has two numbers");
    }
    // Reading stops at the first word that doesn't fit, so a stop before the end means a malformed
    // line, such as a merge marker.
    if (!lines.eof()) throw ArgumentError("Each line must hold a number and an id");
}

// Of the numbers that are there already, those that stand in order: a longest rising selection.
static std::vector<bool> SelectRising(const std::vector<std::uint64_t>& numbers) {
    // ends[n]: where the rising selection of n + 1 numbers with the lowest end ends
    std::vector<std::size_t> ends;
    std::vector<std::size_t> before(numbers.size());
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        if (numbers[i] == 0) continue;
        // The number replaces the first end that isn't lower, or lengthens the selection if all
        // are lower. For 3072, 1024, 2048 the ends go from {3072} to {1024} to {1024, 2048}.
        const auto place =
            std::ranges::lower_bound(ends, numbers[i], {}, [&](std::size_t end) { return numbers[end]; });
        // An index that points to itself marks the start of a selection; the walk back below stops
        // there.
        before[i] = place == ends.begin() ? i : *std::prev(place);
        if (place == ends.end())
            ends.push_back(i);
        else
            *place = i;
    }
    std::vector<bool> selected(numbers.size());
    if (ends.empty()) return selected;
    for (std::size_t i = ends.back();; i = before[i]) {
        selected[i] = true;
        if (before[i] == i) return selected;
    }
}

void ThingNumbers::Arrange(const std::vector<std::string>& ids) {
    std::vector<std::uint64_t> arranged;
    for (const std::string& id : ids) arranged.push_back(numbers.contains(id) ? numbers.at(id) : 0);
    const std::vector<bool> inOrder = SelectRising(arranged);
    std::set<std::uint64_t> taken;
    // Numbers that are about to be forgotten count as taken too, so no new thing inherits one in
    // the same call.
    for (const auto& [id, number] : numbers) taken.insert(number);

    std::uint64_t last = 0;
    for (std::size_t i = 0; i < ids.size();) {
        if (inOrder[i]) {
            last = arranged[i++];
            continue;
        }
        std::size_t end = i;
        while (end < ids.size() && !inOrder[end]) ++end;
        // Spread the new ones evenly over the gap.
        const std::uint64_t next = end < ids.size() ? arranged[end] : UINT64_MAX;
        // Two new things between 1024 and 2048 get a step of 1024 / 3 = 341, hence 1365 and 1706.
        const std::uint64_t step = std::clamp<std::uint64_t>((next - last) / (end - i + 1), 1, Gap);
        for (; i < end; ++i) {
            // A thing that was moved out of order keeps its number, though it no longer rises with
            // its neighbours.
            if (arranged[i] != 0) continue;
            last += step;
            while (taken.contains(last)) ++last;
            if (last >= next) {
                throw ArgumentError(
                    Format("No number is free for {0} before {1}: write it elsewhere", ids[i], ids[end]));
            }
            arranged[i] = last;
        }
    }

    numbers.clear();
    for (std::size_t i = 0; i < ids.size(); ++i) numbers[ids[i]] = arranged[i];
}

std::string ThingNumbers::Text() const {
    std::vector<std::pair<std::uint64_t, std::string>> sorted;
    for (const auto& [id, number] : numbers) sorted.emplace_back(number, id);
    std::ranges::sort(sorted);
    std::string text;
    for (const auto& [number, id] : sorted) text += std::to_string(number) + " " + id + "\n";
    return text;
}

}  // namespace Velmora::Authoring
