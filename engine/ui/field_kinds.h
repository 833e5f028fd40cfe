#pragma once

// What texts write for interface elements. Only files that define a Describe function need this header.

#include "engine/assets/field_kinds.h"
#include "engine/graphics/texture.h"
#include "engine/ui/alignment.h"
#include "engine/ui/label_style.h"

namespace Velmora {

// A picture by its name; a missing one is shown as a loud stand-in (engine/ui/sprites.h).
template <>
struct FieldKind<Sprite> {
    static void Read(Sprite& value, const TextNode& text, FieldContext&);
    static std::string Write(const Sprite& value);
};

// A text style by its name.
template <>
struct FieldKind<std::shared_ptr<const LabelStyle>> {
    static void Read(std::shared_ptr<const LabelStyle>& value, const TextNode& text, FieldContext&);
    static std::string Write(const std::shared_ptr<const LabelStyle>& value);
};

// One number for all four, or [left, bottom, right, top].
template <>
struct FieldKind<Edges> {
    static void Read(Edges& value, const TextNode& text, FieldContext&) {
        Detail::ReadNumbers(text, &value.left, 4);
    }
    static std::string Write(const Edges& value) { return Detail::WriteNumbers(&value.left, 4); }
};

}  // namespace Velmora
