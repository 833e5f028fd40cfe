#pragma once

#include "engine/scene/field_kinds.h"

namespace Velmora {

// Records with a Describe function as JSON, its fields as members of the same names. Enumerations are numbers
// there. Reading changes the members that the text has and leaves the others as they are.
//
//   const std::string text = WriteJson(score);
//   ReadJson(text, score);   // throws a TextError when the text is broken

template <class Record>
std::string WriteJson(const Record& record) {
    return Detail::ToJson(record);
}

template <class Record>
void ReadJson(std::string_view text, Record& record) {
    FieldContext context{.isJson = true};
    FieldKind<Record>::Read(record, TextNode::ParseJson(text, "JSON"), context);
}

}  // namespace Velmora
