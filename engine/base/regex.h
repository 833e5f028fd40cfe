#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Velmora {

struct RegexMatch {
    std::size_t start;  // in bytes
    std::vector<std::string_view>
        groups;  // parts of the text; 0 is the whole match, a repeated group has its last

    std::string_view Text() const { return groups.front(); }
    std::string_view LastGroup() const { return groups.back(); }
};

// A regular expression in Perl's grammar, over UTF-8. "$" is only the very end of the text. Compile each one
// once and keep it; it can be used from any thread.
class Regex {
public:
    explicit Regex(std::string_view pattern);

    // The first match, or the first at or after a place in the text.
    std::optional<RegexMatch> Match(std::string_view text, std::size_t from = 0) const;

    // All matches, each searched from the end of the one before.
    std::vector<RegexMatch> Matches(std::string_view text) const;

    bool IsMatch(std::string_view text) const { return Match(text).has_value(); }

    std::string Replace(std::string_view text,
                        const std::function<std::string(const RegexMatch&)>& replacement) const;

private:
    std::shared_ptr<void> code;
};

}  // namespace Velmora
