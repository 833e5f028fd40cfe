#include "content/compiler/numbers.h"

#include <algorithm>
#include <sstream>

namespace Velmora::Authoring {

static constexpr std::uint64_t gap = 1024;

ThingNumbers::ThingNumbers(const std::string& text) {
    std::istringstream lines(text);
    std::uint64_t number;
    for (std::string id; lines >> number >> id;) numbers[id] = number;
}

// Of the numbers that are there already, the most that can stay: a longest rising selection.
static std::vector<bool> SelectRising(const std::vector<std::uint64_t>& numbers) {
    std::vector<std::size_t>
        ends;  // ends[n]: where the rising selection of n + 1 numbers with the lowest end ends
    std::vector<std::size_t> before(numbers.size());
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        if (numbers[i] == 0) continue;
        const auto place =
            std::ranges::lower_bound(ends, numbers[i], {}, [&](std::size_t end) { return numbers[end]; });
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
    const std::vector<bool> kept = SelectRising(arranged);

    std::uint64_t last = 0;
    for (std::size_t i = 0; i < ids.size();) {
        if (kept[i]) {
            last = arranged[i++];
            continue;
        }
        std::size_t end = i;
        while (end < ids.size() && !kept[end]) ++end;
        // Spread the new ones evenly over the gap; where it is too small, what follows has to move, too.
        const std::uint64_t count = end - i;
        const std::uint64_t next = end < ids.size() ? arranged[end] : last + (count + 1) * gap;
        const std::uint64_t step = std::clamp<std::uint64_t>((next - last) / (count + 1), 1, gap);
        for (; i < end; ++i) arranged[i] = last += step;
        for (; end < ids.size() && arranged[end] <= last; ++end) arranged[end] = ++last;
        i = end;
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
