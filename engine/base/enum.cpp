#include "engine/base/enum.h"

#include <algorithm>

namespace Velmora::Detail {

namespace {

// "... [values = <Velmora::Side::Left, (Velmora::Side)1>]": calls back with each value's place and its name,
// which is empty where the compiler could only write a number.
template <class Function>
void ForEachName(std::string_view spelled, Function function) {
    constexpr std::string_view start = "values = <";
    spelled = spelled.substr(spelled.find(start) + start.size());
    if (spelled.starts_with('>')) return;
    int depth = 0;
    std::size_t begin = 0, place = 0;
    for (std::size_t i = 0; i < spelled.size() && depth >= 0; i++) {
        const char c = spelled[i];
        if (c == '<' || c == '(') depth++;
        if (c == '>' || c == ')') depth--;
        if (depth > 0 || (depth == 0 && c != ',')) continue;
        std::string_view name = spelled.substr(begin, i - begin);
        name = name.substr(std::min(name.find_last_of(":) ") + 1, name.size()));
        const bool isNumber = name.empty() || name[0] == '-' || (name[0] >= '0' && name[0] <= '9');
        function(place++, isNumber ? std::string_view() : name);
        begin = i + 1;
    }
}

}  // namespace

EnumTable::EnumTable(std::string_view spelled, std::int64_t first, std::string_view spelledBits) {
    ForEachName(spelled, [&](std::size_t place, std::string_view name) {
        if (!name.empty())
            enumerators.push_back({first + static_cast<std::int64_t>(place), std::string(name)});
    });
    flags = false;
    ForEachName(spelledBits, [&](std::size_t place, std::string_view name) {
        flags = true;
        const auto value = static_cast<std::int64_t>(std::uint64_t{1} << place);
        const bool known =
            std::any_of(enumerators.begin(), enumerators.end(),
                        [&](const Enumerator& enumerator) { return enumerator.value == value; });
        if (!name.empty() && !known) enumerators.push_back({value, std::string(name)});
    });
}

std::string EnumTable::Name(std::int64_t value) const {
    for (const auto& enumerator : enumerators) {
        if (enumerator.value == value) return enumerator.name;
    }
    if (!flags || value == 0) return std::to_string(value);
    // The largest named parts first, so that a named combination wins over its single flags.
    std::string text;
    std::int64_t rest = value;
    for (auto part = enumerators.rbegin(); part != enumerators.rend(); ++part) {
        if (part->value == 0 || (rest & part->value) != part->value) continue;
        rest &= ~part->value;
        text = text.empty() ? part->name : part->name + ", " + text;
    }
    return rest == 0 ? text : std::to_string(value);
}

std::optional<std::int64_t> EnumTable::Parse(std::string_view text) const {
    std::int64_t value = 0;
    while (true) {
        const auto comma = flags ? text.find(',') : std::string_view::npos;
        const auto name = text.substr(0, comma);
        const auto found =
            std::find_if(enumerators.begin(), enumerators.end(),
                         [&](const Enumerator& enumerator) { return enumerator.name == name; });
        if (found == enumerators.end()) return std::nullopt;
        value |= found->value;
        if (comma == std::string_view::npos) return value;
        text.remove_prefix(comma + 1);
        while (text.starts_with(' ')) text.remove_prefix(1);
    }
}

}  // namespace Velmora::Detail
