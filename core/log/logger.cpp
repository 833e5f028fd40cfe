/*
 * Keeps log lines in entries, each stamped with the local time of day.
 */
#include "core/log/logger.h"

#include "engine/app/application.h"
#include "engine/base/date_time.h"
#include "engine/base/format.h"

namespace Velmora {

#if VELMORA_DEVELOPER
void Logger::Log(std::string_view text) {
    // The clock counts in UTC, so the time is converted before its hour is read.
    const DateTime now = DateTime(Application::Current().GetClock().UtcTicks(), DateTimeKind::Utc).ToLocal();
    entries.push_back(Format("[{0}:{1}:{2}] - {3}\n", now.Hour(), now.Minute(), now.Second(), text));
}
#endif

}  // namespace Velmora
