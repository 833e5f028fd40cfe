#pragma once

#include "engine/assets/assets.h"
#include "engine/assets/field_kinds.h"
#include "engine/files/files.h"

namespace Velmora {

// Teaches the assets to read a described record from texts: settings, libraries. Everybody gets the same
// object.
//
//   AddRecordKind<RenderingSettings>(assets, ".settings.yaml");
//   assets.Get<RenderingSettings>("RenderingSettings");
template <class T>
void AddRecordKind(Assets& assets, std::string ending) {
    assets.AddKind<T>({std::move(ending)}, [](const std::string& path) {
        auto record = std::make_shared<T>();
        FieldContext context;
        FieldKind<T>::Read(*record, TextNode::Parse(ReadFile(path), path), context);
        return record;
    });
}

}  // namespace Velmora
