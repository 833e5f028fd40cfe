/*
 * Lets described fields name an asset by its key. A shared_ptr field gets the asset at once, an
 * AssetReference just the key after a check that such an asset exists; both report a missing one
 * through the text's Fail.
 */
#pragma once

#include "engine/app/application.h"
#include "engine/assets/asset_reference.h"
#include "engine/assets/assets.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

// An asset by its key: pictures, meshes, sounds, templates, other data.
template <class T>
struct FieldKind<std::shared_ptr<T>> {
    static void Read(std::shared_ptr<T>& value, const TextNode& text, FieldContext&) {
        // Cleared first, so an empty text leaves no earlier asset behind.
        value = nullptr;
        if (text.IsEmpty() || text.Word().empty()) return;
        try {
            // Asks for the type without const, so shared_ptr<const T> and shared_ptr<T> get the
            // same asset.
            value = Application::Current().Get<Assets>().Get<std::remove_const_t<T>>(text.Word());
        } catch (const AssetError& error) {
            text.Fail(error.what());
        }
    }
    static std::string Write(const std::shared_ptr<T>& value) { return value ? "set" : "none"; }
};

// The same, but the asset is loaded later.
template <class T>
struct FieldKind<AssetReference<T>> {
    static void Read(AssetReference<T>& value, const TextNode& text, FieldContext&) {
        value = AssetReference<T>(text.IsEmpty() ? std::string() : text.Word());
        if (value.Key().empty() || Application::Current().Get<Assets>().Has<T>(value.Key())) return;
        text.Fail("there is no " + std::string(TypeName<T>()) + " '" + value.Key() + "'");
    }
    static std::string Write(const AssetReference<T>& value) { return value.Key(); }
};

}  // namespace Velmora
