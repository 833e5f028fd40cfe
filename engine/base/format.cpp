#include "engine/base/format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

namespace Velmora {

namespace {

// A number as written: its digits without leading zeros, and how many of them stand before the point.
struct Digits {
    bool negative = false;
    std::string digits;
    int point = 0;

    char At(int place) const {  // 0 is the last digit before the point, 1 the first after it
        const int index = point - 1 + place;
        return index >= 0 && index < static_cast<int>(digits.size()) ? digits[index] : '0';
    }

    void RoundTo(int decimals) {
        const int kept = point + decimals;
        const bool up = kept >= 0 && kept < static_cast<int>(digits.size()) && digits[kept] >= '5';
        digits.resize(std::clamp(kept, 0, static_cast<int>(digits.size())));
        if (up) {
            int i = kept - 1;
            while (i >= 0 && digits[i] == '9') digits[i--] = '0';
            if (i >= 0) {
                digits[i]++;
            } else {
                digits.insert(digits.begin(), '1');
                point++;
            }
        }
        digits.resize(digits.find_last_not_of('0') + 1);
        if (digits.empty()) *this = {};  // "-0.00" would look odd
    }
};

Digits DigitsOf(std::uint64_t magnitude, bool negative) {
    if (magnitude == 0) return {};
    const std::string digits = std::to_string(magnitude);
    return {negative, digits, static_cast<int>(digits.size())};
}

template <class Number>
std::string Shortest(Number value, std::chars_format form) {
    char buffer[64];
    return {buffer, std::to_chars(buffer, std::end(buffer), value, form).ptr};
}

Digits DigitsOf(double value, bool single) {
    if (value == 0) return {};
    const double magnitude = std::abs(value);
    const std::string text = single ? Shortest(static_cast<float>(magnitude), std::chars_format::scientific)
                                    : Shortest(magnitude, std::chars_format::scientific);
    const auto exponent = text.find('e');
    std::string digits = text.substr(0, exponent);
    std::erase(digits, '.');
    return {value < 0, digits, std::stoi(text.substr(exponent + 1)) + 1};
}

std::string WriteFixed(Digits number, int decimals, bool grouped) {
    number.RoundTo(decimals);
    std::string text = number.negative ? "-" : "";
    for (int place = std::min(1 - number.point, 0); place <= 0; place++) {
        text += number.At(place);
        if (grouped && place < 0 && place % 3 == 0) text += ',';
    }
    if (decimals > 0) text += '.';
    for (int place = 1; place <= decimals; place++) text += number.At(place);
    return text;
}

std::string WritePicture(Digits number, std::string_view picture) {
    if (picture.find('%') != std::string_view::npos) number.point += 2;
    const auto point = std::min(picture.find('.'), picture.size());
    const auto before = picture.substr(0, point);
    const auto after = picture.substr(point);
    const auto isPlace = [](char c) { return c == '0' || c == '#'; };
    const auto places = [&](std::string_view part) {
        return static_cast<int>(std::count_if(part.begin(), part.end(), isPlace));
    };
    const int decimals = places(after);
    number.RoundTo(decimals);
    const auto firstPlace = before.find_first_of("0#");
    const bool grouped =
        firstPlace != std::string_view::npos && before.find(',', firstPlace) != std::string_view::npos;

    std::string text = number.negative ? "-" : "";
    int place = 1 - places(before);
    const auto writePlace = [&](int at) {
        text += number.At(at);
        if (grouped && at < 0 && at % 3 == 0) text += ',';
    };
    bool started = false;
    for (const char c : before) {
        if (!isPlace(c)) {
            if (c != ',') text += c;
            continue;
        }
        if (!started) {  // digits that the picture has no place for stand before its first
            for (int more = 1 - number.point; more < place; more++) writePlace(more), started = true;
        }
        started = started || c == '0' || place >= 1 - number.point;
        if (started) writePlace(place);
        place++;
    }

    // Trailing places marked # fall away with their zeros, and the point with the last of them.
    int written = 0;
    place = 0;
    for (const char c : after) {
        if (!isPlace(c)) continue;
        place++;
        if (c == '0' || place <= static_cast<int>(number.digits.size()) - number.point) written = place;
    }
    place = 0;
    for (const char c : after) {
        if (isPlace(c)) {
            if (++place <= written) text += number.At(place);
        } else if (c != '.' || written > 0) {
            text += c;
        }
    }
    return text;
}

[[noreturn]] void ThrowForm(std::string_view form) {
    throw FormatError("\"" + std::string(form) + "\" is no form for this value");
}

// The letter of a standard form and its count of digits: "X8".
struct Standard {
    char letter;
    std::optional<int> count;
};

std::optional<Standard> ReadStandard(std::string_view form) {
    const auto isLetter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    if (form.empty() || form.size() > 4 || !isLetter(form[0])) return std::nullopt;
    if (form.size() == 1) return Standard{form[0], std::nullopt};
    int count = 0;
    const auto read = std::from_chars(form.data() + 1, form.data() + form.size(), count);
    if (read.ec != std::errc() || read.ptr != form.data() + form.size()) return std::nullopt;
    return Standard{form[0], count};
}

std::string WriteNumber(Digits number, std::string_view form) {
    const auto standard = ReadStandard(form);
    if (!standard) return WritePicture(std::move(number), form);
    const int decimals = standard->count.value_or(2);
    switch (standard->letter) {
        case 'F':
        case 'f':
            return WriteFixed(std::move(number), decimals, false);
        case 'N':
        case 'n':
            return WriteFixed(std::move(number), decimals, true);
        case 'P':
        case 'p':
            number.point += 2;
            return WriteFixed(std::move(number), decimals, true) + " %";
        default:
            ThrowForm(form);
    }
}

std::string PadLeft(std::string text, int width, char filling) {
    if (static_cast<int>(text.size()) < width) text.insert(0, width - text.size(), filling);
    return text;
}

std::string WriteWhole(std::uint64_t value, bool isSigned, int size, std::string_view form) {
    const bool negative = isSigned && static_cast<std::int64_t>(value) < 0;
    const std::uint64_t magnitude = negative ? 0 - value : value;
    const auto standard = form.empty() ? Standard{'D', 0} : ReadStandard(form).value_or(Standard{});
    switch (standard.letter) {
        case 'D':
        case 'd':
        case 'G':
        case 'R':
            return (negative ? "-" : "") +
                   PadLeft(std::to_string(magnitude), standard.count.value_or(0), '0');
        case 'X':
        case 'x': {
            if (size < 8) value &= (std::uint64_t{1} << size * 8) - 1;
            char buffer[16];
            std::string text(buffer, std::to_chars(buffer, std::end(buffer), value, 16).ptr);
            if (standard.letter == 'X') {
                for (char& c : text) c = c >= 'a' ? static_cast<char>(c - 'a' + 'A') : c;
            }
            return PadLeft(std::move(text), standard.count.value_or(0), '0');
        }
        default:
            return WriteNumber(DigitsOf(magnitude, negative), form);
    }
}

std::string WriteReal(double value, bool single, std::string_view form) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    std::string text;
    if (form.empty() || form == "G") {
        // As many digits as the type holds for sure, so that 0.1 + 0.2 reads "0.3".
        char buffer[64];
        text.assign(
            buffer,
            std::to_chars(buffer, std::end(buffer), value, std::chars_format::general, single ? 7 : 15).ptr);
    } else if (form == "R") {
        char buffer[64];
        text.assign(buffer, single ? std::to_chars(buffer, std::end(buffer), static_cast<float>(value)).ptr
                                   : std::to_chars(buffer, std::end(buffer), value).ptr);
    } else {
        return WriteNumber(DigitsOf(value, single), form);
    }
    std::replace(text.begin(), text.end(), 'e', 'E');
    return text == "-0" ? "0" : text;
}

// Reads a whole number at the start of the text and takes it away; nothing when there is none.
std::optional<int> TakeNumber(std::string_view& text) {
    int number = 0;
    const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    if (read.ec != std::errc()) return std::nullopt;
    text.remove_prefix(read.ptr - text.data());
    return number;
}

constexpr int WidestItem = 1000;

}  // namespace

std::string FormatArgument::ToText(std::string_view form) const {
    switch (kind) {
        case Kind::Bool:
            return whole ? "True" : "False";
        case Kind::Character:
            return std::string(1, static_cast<char>(whole));
        case Kind::Signed:
        case Kind::Unsigned:
            return WriteWhole(whole, kind == Kind::Signed, size, form);
        case Kind::Real:
            return WriteReal(real, size == sizeof(float), form);
        case Kind::Text:
            return std::string(text);
        case Kind::Object:
            return object.toText(object.value, form);
    }
    return {};
}

std::string FormatList(std::string_view format, std::span<const FormatArgument> arguments) {
    const auto fail = [&](const std::string& why) {
        throw FormatError(why + " in \"" + std::string(format) + "\"");
    };
    std::string result;
    std::string_view rest = format;
    while (true) {
        const auto brace = rest.find_first_of("{}");
        result += rest.substr(0, brace);
        if (brace == std::string_view::npos) return result;
        const char kind = rest[brace];
        rest.remove_prefix(brace + 1);
        if (!rest.empty() && rest[0] == kind) {
            result += kind;
            rest.remove_prefix(1);
            continue;
        }
        const auto end = rest.find('}');
        if (kind == '}' || end == std::string_view::npos) fail("A lone brace");

        std::string_view item = rest.substr(0, end);
        rest.remove_prefix(end + 1);
        const auto number = TakeNumber(item);
        if (!number || *number < 0) fail("An item without a number");
        if (*number >= static_cast<int>(arguments.size()))
            fail("No value for item " + std::to_string(*number));
        int width = 0;
        if (item.starts_with(',')) {
            item.remove_prefix(1);
            while (item.starts_with(' ')) item.remove_prefix(1);
            const auto given = TakeNumber(item);
            if (!given || std::abs(*given) > WidestItem) fail("A wrong width");
            width = *given;
        }
        if (!item.empty() && item[0] != ':') fail("A wrong item");
        std::string text = arguments[*number].ToText(item.empty() ? item : item.substr(1));
        if (width < 0 && static_cast<int>(text.size()) < -width) text.resize(-width, ' ');
        result += PadLeft(std::move(text), width, ' ');
    }
}

}  // namespace Velmora
