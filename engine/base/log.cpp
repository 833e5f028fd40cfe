/*
 * Prints entries to stderr and passes them to the registered listeners, all under one lock that
 * stays held while listeners run. The lock is recursive, so a listener may log, or add and remove
 * listeners, on its own thread. Each LogListener is registered under its own address, by which its
 * destructor finds it again.
 */
#include "engine/base/log.h"

#include <algorithm>
#include <cstdio>
#include <mutex>
#include <vector>

#include "engine/base/guard.h"

namespace Velmora {

namespace {

struct Listening {
    const LogListener* key;
    std::function<void(const LogEntry&)> listener;
};

struct Log {
    std::recursive_mutex lock;
    std::vector<Listening> listeners;
    bool printed = true;
    bool writing = false;
};

Log& TheLog() {
    static Log& log = *new Log;  // outlives every static object
    return log;
}

// In the order of LogSeverity, whose value is the index.
constexpr const char* Names[] = {"trace", "info", "warning", "error", "exception"};

}  // namespace

void WriteLog(LogSeverity severity, std::string_view text, std::string_view trace) {
    Log& log = TheLog();
    std::lock_guard guard(log.lock);
    const LogEntry entry{severity, std::string(text), std::string(trace)};
    if (log.printed) {
        std::fprintf(stderr, "[%s] %s%s%s\n", Names[static_cast<int>(severity)], entry.text.c_str(),
                     entry.trace.empty() ? "" : "\n    ", entry.trace.c_str());
    }
    if (log.writing) return;  // a listener that logs doesn't hear itself
    log.writing = true;
    AtScopeEnd done([&] { log.writing = false; });
    // A copy, since a listener may add or remove listeners while it runs, which would upset a walk
    // over the original.
    const auto listeners = log.listeners;
    // When a listener throws, Guard logs that through WriteLog, which stops at the writing flag
    // before reaching any listener; the remaining ones still get this entry.
    for (const auto& listening : listeners) Guard("log listener", [&] { listening.listener(entry); });
}

LogListener::LogListener(std::function<void(const LogEntry&)> listener) {
    std::lock_guard guard(TheLog().lock);
    TheLog().listeners.push_back({this, std::move(listener)});
}

LogListener::~LogListener() {
    std::lock_guard guard(TheLog().lock);
    std::erase_if(TheLog().listeners, [this](const auto& listening) { return listening.key == this; });
}

void SetLogPrinted(bool printed) {
    std::lock_guard guard(TheLog().lock);
    TheLog().printed = printed;
}

}  // namespace Velmora
