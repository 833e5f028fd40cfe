#pragma once

#include "engine/assets/authored_kind.h"
#include "engine/assets/field_kinds.h"

namespace Velmora {

// Teaches the assets to read a described record from texts: settings, libraries. Everybody gets the same
// object.
//
//   AddRecordKind<RenderingSettings>(assets, ".settings.yaml");
//   assets.Get<RenderingSettings>("RenderingSettings");
template <class T>
void AddRecordKind(Assets& assets, const std::string& ending) {
    AddAuthoredKind<T>(assets, ending, [](const TextNode& text, const std::string&) {
        auto record = std::make_shared<T>();
        FieldContext context;
        FieldKind<T>::Read(*record, text, context);
        return record;
    });
}

}  // namespace Velmora
