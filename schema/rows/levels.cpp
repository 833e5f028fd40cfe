/*
 * Logs an error that names the owner and the level without a value.
 */
#include "schema/rows/levels.h"

#include <fmt/format.h>

#include "engine/base/log.h"

namespace Velmora {

void LogMissingLevel(std::string_view owner, int level) {
    WriteLog(LogSeverity::Error, fmt::format("{} has no value for level {}", owner, level));
}

}  // namespace Velmora
