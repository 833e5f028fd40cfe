/*
 * Learns what is being handled by throwing it again, so it must be called from within a catch
 * block; with no exception in hand, the bare throw ends the process.
 */
#include "engine/base/guard.h"

#include <exception>
#include <string>

#include "engine/base/log.h"

namespace Velmora {

void ReportCaughtError(std::string_view doing, std::string_view whom) {
    std::string what = "unknown error";
    try {
        throw;
    } catch (const std::exception& error) {
        what = error.what();
    } catch (...) {
    }
    std::string trace = "in " + std::string(doing);
    if (!whom.empty()) trace += " of " + std::string(whom);
    WriteLog(LogSeverity::Exception, what, trace);
}

}  // namespace Velmora
