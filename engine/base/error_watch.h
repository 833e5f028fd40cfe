#pragma once

#include <deque>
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
    // contain it are meant. The entry may come after the call, or be among the last thousand before it.
    static void Expect(std::string_view text);
    // The same for an error that may or may not come.
    static void Excuse(std::string_view text);

    // The errors and exceptions that nobody expected, and the expected texts that never came.
    std::vector<std::string> Complaints() const;

private:
    mutable std::mutex lock;
    // A run may last for days, so it keeps each error once and of all else only the latest.
    std::vector<LogEntry> errors;
    std::deque<LogEntry> latest;
    std::vector<std::string> missing;  // expected, and not in the log yet
    std::vector<std::string> excused;  // those too, and what older watches expected when this one began
    LogListener listener;
};

}  // namespace Velmora
