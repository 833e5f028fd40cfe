#pragma once

#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

// An asset by its key: pictures, meshes, sounds, templates, other data.
template <class T>
struct FieldKind<std::shared_ptr<T>> {
    static void Read(std::shared_ptr<T>& value, const TextNode& text, FieldContext&) {
        value = nullptr;
        if (text.IsEmpty() || text.Word().empty()) return;
        try {
            value = Application::Current().Get<Assets>().Get<std::remove_const_t<T>>(text.Word());
        } catch (const AssetError& error) {
            text.Fail(error.what());
        }
    }
    static std::string Write(const std::shared_ptr<T>& value) { return value ? "set" : "none"; }
};

}  // namespace Velmora
