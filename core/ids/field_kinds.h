#pragma once

#include "core/ids/unique_id.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

// Authored fields hold ids by their text.
template <>
struct FieldKind<UniqueId> {
    static void Read(UniqueId& value, const TextNode& text, FieldContext&) { value = UniqueId(text.Word()); }
    static std::string Write(const UniqueId& value) { return value.RawValue(); }
};

}  // namespace Velmora
