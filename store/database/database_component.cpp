/*
 * Fills a table from JSON or authored text through the virtual Read, and marks it loaded once Read
 * has returned.
 */
#include "store/database/database_component.h"

#include "data/packing/packed_text.h"
#include "engine/assets/assets.h"
#include "engine/assets/text_asset.h"

namespace Velmora {

std::string LoadResourceFile(std::string_view path, std::string_view filename) {
    try {
        const std::string key = std::string(path).append(filename);
        return DecodeResourceText(Application::Current().Get<Assets>().Get<TextAsset>(key)->text);
    } catch (const Error&) {
        // The empty text makes LoadFromJSON refuse the table, so a missing file takes the same
        // path as a broken one.
        return {};
    }
}

bool BaseDatabaseComponent::LoadFromJSON(std::string_view jsonString) {
    try {
        FieldContext context{.isJson = true};
        Read(TextNode::ParseJson(jsonString, filename), context);
        // Not reached when parsing or reading throws, so a refused replacement leaves an already
        // loaded table marked as loaded.
        return isLoaded = true;
    } catch (const Error& error) {
        DebugTools::LogRefusal("The table {0} is broken and was not taken: {1}", filename, error.what());
        return false;
    }
}

void BaseDatabaseComponent::LoadResourceData() {
    if (!LoadFromJSON(LoadResourceFile(RESOURCES_DEFAULT_DATABASE_PATH, filename)))
        DebugTools::LogError("The built-in table {0} is missing or broken", filename);
}

void BaseDatabaseComponent::LoadAuthored(const TextNode& text) {
    // Not marked as JSON, unlike in LoadFromJSON, and errors go through to the caller.
    FieldContext context;
    Read(text, context);
    isLoaded = true;
}

}  // namespace Velmora
