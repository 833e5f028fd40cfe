#include "core/text/string_extensions.h"

#include <array>
#include <utility>

namespace Velmora {

namespace {

// Where a line may break in a text on one line, and the same with the break.
constexpr std::array<std::pair<std::string_view, std::string_view>, 4> breaks = {
    {{", {", ",\n{"},
     {"[ {", "[\n{"},
     {", \"", ",\n\""},
     {"\", \"", "\",\t\""}}};  // a tab is read, never written

}  // namespace

std::string StringExtensions::ReplaceAll(std::string text, std::string_view from, std::string_view to) {
    for (std::size_t i = text.find(from); i != std::string::npos; i = text.find(from, i + to.size())) {
        text.replace(i, from.size(), to);
    }
    return text;
}

std::string StringExtensions::MakeJsonReadable(std::string text) {
    for (const auto& [joined, broken] : breaks) text = ReplaceAll(std::move(text), joined, broken);
    return text;
}

std::string StringExtensions::MakeJsonUnreadable(std::string text) {
    for (const auto& [joined, broken] : breaks) text = ReplaceAll(std::move(text), broken, joined);
    return text;
}

}  // namespace Velmora
