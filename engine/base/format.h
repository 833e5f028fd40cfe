#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/error.h"

namespace Velmora {

// A format text that can't be carried out: an item without a value, a lone brace, a form unknown to the
// value.
struct FormatError : Error {
    using Error::Error;
};

// One value for Format: a number, a bool, a text, or anything that has ToString(), ToString(form), or a free
// function ToString(value) beside its type. It refers to the value and must not outlive it.
class FormatArgument {
public:
    FormatArgument(std::same_as<bool> auto value) : kind(Kind::Bool), whole(value) {}
    FormatArgument(std::same_as<char> auto value) : kind(Kind::Character), whole(value) {}
    template <std::integral Number>
        requires(!std::same_as<Number, bool> && !std::same_as<Number, char>)
    FormatArgument(Number value)
        : kind(std::is_signed_v<Number> ? Kind::Signed : Kind::Unsigned),
          size(sizeof(Number)),
          whole(static_cast<std::uint64_t>(value)) {}
    FormatArgument(float value) : kind(Kind::Real), size(sizeof(float)), real(value) {}
    FormatArgument(double value) : kind(Kind::Real), size(sizeof(double)), real(value) {}
    FormatArgument(std::string_view value) : kind(Kind::Text), text(value) {}
    FormatArgument(const std::string& value) : FormatArgument(std::string_view(value)) {}
    FormatArgument(const char* value)
        : FormatArgument(value ? std::string_view(value) : std::string_view()) {}

    template <class Object>
        requires(std::is_class_v<Object> || std::is_enum_v<Object>)
    FormatArgument(const Object& value) : kind(Kind::Object), object{&value, &ObjectText<Object>} {}

    // The value as text; what the form may be stands with Format.
    std::string ToText(std::string_view form = {}) const;

private:
    enum class Kind : std::uint8_t { Bool, Character, Signed, Unsigned, Real, Text, Object };
    struct ObjectView {
        const void* value;
        std::string (*toText)(const void* value, std::string_view form);
    };

    template <class Object>
    static std::string ObjectText(const void* value, std::string_view form) {
        const Object& object = *static_cast<const Object*>(value);
        if constexpr (requires { object.ToString(form); }) {
            return std::string(object.ToString(form));
        } else if constexpr (requires { object.ToString(); }) {
            return std::string(object.ToString());
        } else {
            return std::string(ToString(object));
        }
    }

    Kind kind;
    std::uint8_t size = 0;  // in bytes: a negative number in hexadecimal has as many digits as its type
    union {
        std::uint64_t whole;
        double real;
        std::string_view text;
        ObjectView object;
    };
};

// Puts values into a text: "{0} of {1:F2}". "{{" and "}}" stand for single braces. An item may ask for a
// width, {0,8} to the right and {0,-8} to the left. The same everywhere in the world: point for decimals,
// comma for thousands. Forms of numbers, n being how many digits:
//   Dn  whole number with leading zeros        Xn  hexadecimal, xn in small letters
//   Fn  n decimals (2)                         Nn  the same with thousands grouped
//   Pn  percentage, "12.50 %" for 0.125        R   shortest text that reads back as the same number
//   0.00, #.##, #,##0, 0%  a picture: 0 is always written, # only where there is a digit
// Halves round away from zero, as players expect of what they read.
std::string FormatList(std::string_view format, std::span<const FormatArgument> arguments);

template <class... Arguments>
std::string Format(std::string_view format, const Arguments&... arguments) {
    const std::initializer_list<FormatArgument> list = {FormatArgument(arguments)...};
    return FormatList(format, {list.begin(), list.size()});
}

// One value alone: ToText(12.5, "0.00") is "12.50".
inline std::string ToText(const FormatArgument& value, std::string_view form = {}) {
    return value.ToText(form);
}

}  // namespace Velmora
