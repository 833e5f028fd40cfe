/*
 * Fills one table from JSON, from the copy shipped with the game, from authored text or through a
 * service. LoadResourceData goes through LoadFromJSON, which calls the callbacks waiting in
 * loadComplete whether or not the text could be read. A service load parks its callback first, and
 * one of the two OnService methods calls it.
 */
#include "store/framework/database/database_component.h"

#include "engine/device/backend_client.h"
#include "store/framework/backend/error_report.h"
#include "store/framework/database/database_loader.h"
#include "store/framework/framework_debug_tools.h"

namespace Velmora {

BaseDatabaseComponent::BaseDatabaseComponent(std::string_view filename, LoadType loadType, bool registers)
    : filename(filename), loadType(loadType) {
    // The derived part is not built yet here, so registration cannot reach its Read.
    if (registers) DatabaseLoader::RegisterDatabaseComponent(*this);
}

bool BaseDatabaseComponent::LoadFromJSON(std::string_view jsonString) {
    bool wasRead = false;
    try {
        FieldContext context{.isJson = true};
        // An Error thrown here skips the assignment below, so isLoaded keeps what an earlier load
        // gave it.
        Read(TextNode::ParseJson(jsonString, filename), context);
        wasRead = isLoaded = true;
    } catch (const Error& error) {
        FrameworkDebugTools::LogWarning("The table {0} is broken and was not taken: {1}", filename,
                                        error.what());
    }
    loadComplete.CallAndClear();
    return wasRead;
}

void BaseDatabaseComponent::LoadResourceData() {
    if (!LoadFromJSON(
            DatabaseLoader::LoadResourceFile(DatabaseLoader::RESOURCES_DEFAULT_DATABASE_PATH, filename)))
        FrameworkDebugTools::LogError("The built-in table {0} is missing or broken", filename);
}

void BaseDatabaseComponent::LoadAuthored(const TextNode& text) {
    FieldContext context;
    Read(text, context);
    isLoaded = true;
}

void BaseDatabaseComponent::LoadFromService(std::function<void()> callback) {
    loadComplete.Add(std::move(callback));
}

void BaseDatabaseComponent::OnServiceLoaded() {
    isLoaded = true;
    loadComplete.CallAndClear();
}

void BaseDatabaseComponent::OnServiceLoadFailure(const BackendError& error) {
    FrameworkDebugTools::LogError(GenerateErrorReport(error));
    isLoaded = false;
    // The callbacks stay, for an attempt that succeeds.
    PendingCallbacks<> copy = loadComplete;
    copy.CallAndClear();
}

}  // namespace Velmora
