#pragma once

#include <compare>
#include <cstdint>

namespace Velmora {

// How well an id matches a pattern, best first.
enum class TagMatchResultType : std::int32_t {
    Equal,              // same number of tags, every one asked for found, same name
    MatchFullWithName,  // more tags than asked for, same name
    MatchExact,         // no name was asked for, but there is one
    MatchFull,          // more tags than asked for
    MatchPartial,       // only some of the tags
    MatchFail
};

struct TagMatchResult {
    TagMatchResultType resultType = TagMatchResultType::Equal;

    constexpr TagMatchResult(TagMatchResultType resultType) : resultType(resultType) {}

    constexpr bool IsEqual() const { return resultType == TagMatchResultType::Equal; }
    constexpr bool MatchExactly() const { return resultType < TagMatchResultType::MatchFull; }
    constexpr bool MatchFully() const {
        return resultType <= TagMatchResultType::MatchFull;
    }  // the usual question
    constexpr bool MatchPartially() const { return resultType < TagMatchResultType::MatchFail; }
    constexpr bool MatchFail() const { return resultType == TagMatchResultType::MatchFail; }

    explicit constexpr operator bool() const { return IsEqual(); }

    // Better is less, so "at least fully" reads: result <= TagMatchResultType::MatchFull.
    friend constexpr auto operator<=>(const TagMatchResult&, const TagMatchResult&) = default;
};

}  // namespace Velmora
