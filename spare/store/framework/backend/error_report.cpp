/*
 * Builds the log text of a backend error; the values of one detail share a line, joined by commas,
 * and each detail brings its own leading line break.
 */
#include "spare/store/framework/backend/error_report.h"

#include "core/text/string_extensions.h"
#include "engine/device/backend_client.h"

namespace Velmora {

std::string GenerateErrorReport(const BackendError& error) {
    std::string report = Format("{0}: {1}", error.error, error.errorMessage);
    for (const auto& [name, details] : error.errorDetails)
        report += Format("\n{0}: {1}", name, StringExtensions::Concatenate(details, ", "));
    return report;
}

}  // namespace Velmora
