#pragma once

#include <string>
#include <string_view>

namespace Velmora {

class StringExtensions {
public:
    static std::string ReplaceAll(std::string text, std::string_view from, std::string_view to);

    // Breaks the lines of a JSON text that stands on one line, for people; and joins them again.
    static std::string MakeJsonReadable(std::string text);
    static std::string MakeJsonUnreadable(std::string text);

    // Joins texts with a separator, in reverse order if asked for, without those that the condition ignores.
    template <class Texts, class Condition>
    static std::string Concatenate(const Texts& texts, std::string_view separator, bool inverse,
                                   Condition ignore) {
        std::string result;
        bool isFirst = true;
        for (const auto& text : texts) {
            if (ignore(text)) continue;
            const std::string_view between = isFirst ? std::string_view() : separator;
            isFirst = false;
            if (inverse)
                result.insert(0, std::string(text).append(between));
            else
                result.append(between).append(text);
        }
        return result;
    }
    template <class Texts>
    static std::string Concatenate(const Texts& texts, std::string_view separator = {},
                                   bool inverse = false) {
        return Concatenate(texts, separator, inverse, [](std::string_view) { return false; });
    }
};

}  // namespace Velmora
