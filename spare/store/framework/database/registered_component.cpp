/*
 * Registers components that load themselves, and passes the result of a load to the callbacks that
 * wait for it.
 */
#include "spare/store/framework/database/registered_component.h"

#include "engine/device/backend_client.h"
#include "spare/store/framework/backend/error_report.h"
#include "spare/store/framework/framework_debug_tools.h"

namespace Velmora {

ServiceDatabaseComponent::ServiceDatabaseComponent(std::string_view filename)
    : BaseDatabaseComponent(filename) {
    DatabaseLoader::RegisterDatabaseComponent(*this);
}

void ServiceDatabaseComponent::OnServiceLoaded() {
    // Set before the callbacks run, because they may ask IsLoaded, as the loader's check does.
    isLoaded = true;
    loadComplete.CallAndClear();
}

void ServiceDatabaseComponent::OnServiceLoadFailure(const BackendError& error) {
    FrameworkDebugTools::LogError(GenerateErrorReport(error));
    isLoaded = false;
    // The callbacks stay, for an attempt that succeeds.
    PendingCallbacks<> copy = loadComplete;
    // Clears only the copy.
    copy.CallAndClear();
}

}  // namespace Velmora
