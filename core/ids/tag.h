#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

namespace Velmora {

enum class TagNumber : std::uint16_t {
    NoTag,
#define MARKER(name) name,
#define TAG(name, ...) name,
#include "core/ids/tag_table.inc"
#undef TAG
#undef MARKER
    End
};

// One word of the vocabulary of which ids are made, or a marker that groups such words. Tags are plain
// values, good as template arguments too: UniqueId::Create<Tags::Resource, Tags::Soft, Tags::Currency>().
struct Tag {
    TagNumber number = TagNumber::NoTag;

    std::string_view Name() const;
    std::string_view ToString() const { return Name(); }
    std::int32_t Hash() const;  // of its name, as saves store it
    Tag Parent() const;         // none for the root and for markers

    explicit constexpr operator bool() const { return number != TagNumber::NoTag; }
    constexpr bool operator==(const Tag&) const = default;
};

namespace Tags {

#define MARKER(name) inline constexpr Tag name{TagNumber::name};
#define TAG(name, ...) inline constexpr Tag name{TagNumber::name};
#include "core/ids/tag_table.inc"
#undef TAG
#undef MARKER

}  // namespace Tags

}  // namespace Velmora

template <>
struct std::hash<Velmora::Tag> {
    std::size_t operator()(Velmora::Tag tag) const { return static_cast<std::size_t>(tag.number); }
};
