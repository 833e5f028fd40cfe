#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace Velmora {

enum class LogSeverity { Trace, Info, Warning, Error, Exception };

struct LogEntry {
    LogSeverity severity;
    std::string text;
    std::string trace;  // where it came from, as far as known; may be empty
};

// The raw log of the whole process, usable from any thread. Game code writes through its own tools on top.
void WriteLog(LogSeverity severity, std::string_view text, std::string_view trace = {});

// Listens to every entry until the listener object goes. Listeners run on the thread that logs.
class LogListener {
public:
    explicit LogListener(std::function<void(const LogEntry&)> listener);
    LogListener(const LogListener&) = delete;
    ~LogListener();
};

// Whether entries are also printed to the console; on by default.
void SetLogPrinted(bool printed);

}  // namespace Velmora
