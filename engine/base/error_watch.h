#pragma once

#include <mutex>
#include <string>
#include <vector>

#include "engine/base/log.h"

namespace Velmora {

// The engine logs an error and goes on. A test or a headless run keeps one of these, to fail for it all the same.
class ErrorWatch {
public:
    ErrorWatch();
    ~ErrorWatch();

    // Tells all watches that exist now: the log must hold an entry that contains this text, and errors that
    // contain it are meant. It doesn't matter whether the entry comes before or after the call.
    static void Expect(std::string_view text);
    // The same for an error that may or may not come.
    static void Excuse(std::string_view text);

    // The errors and exceptions that nobody expected, and the expected texts that never came.
    std::vector<std::string> Complaints() const;

private:
    mutable std::mutex lock;
    std::vector<LogEntry> entries;  // each once: a run may last for days
    std::vector<std::string> expected;
    std::vector<std::string> excused;  // those too, and what older watches expected when this one began
    LogListener listener;
};

}  // namespace Velmora
