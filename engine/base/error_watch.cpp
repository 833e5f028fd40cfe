#include "engine/base/error_watch.h"

#include <algorithm>

namespace Velmora {

namespace {

std::vector<ErrorWatch*>& Watches() {
    static auto& watches = *new std::vector<ErrorWatch*>;
    return watches;
}

bool Contains(const LogEntry& entry, std::string_view text) {
    return entry.text.find(text) != std::string::npos || entry.trace.find(text) != std::string::npos;
}

}  // namespace

ErrorWatch::ErrorWatch()
    : listener([this](const LogEntry& entry) {
          const std::lock_guard guard(lock);
          std::erase_if(missing, [&](const auto& text) { return Contains(entry, text); });
          latest.push_back(entry);
          if (latest.size() > 1000) latest.pop_front();
          const auto isSame = [&](const LogEntry& known) {
              return known.text == entry.text && known.trace == entry.trace;
          };
          if (entry.severity >= LogSeverity::Error && std::ranges::none_of(errors, isSame))
              errors.push_back(entry);
      }) {
    if (!Watches().empty()) excused = Watches().back()->excused;
    Watches().push_back(this);
}

ErrorWatch::~ErrorWatch() {
    std::erase(Watches(), this);
}

void ErrorWatch::Expect(std::string_view text) {
    Excuse(text);
    for (ErrorWatch* watch : Watches()) {
        const std::lock_guard guard(watch->lock);
        const auto hasIt = [&](const LogEntry& entry) { return Contains(entry, text); };
        if (std::ranges::none_of(watch->latest, hasIt) && std::ranges::none_of(watch->errors, hasIt))
            watch->missing.emplace_back(text);
    }
}

void ErrorWatch::Excuse(std::string_view text) {
    for (ErrorWatch* watch : Watches()) watch->excused.emplace_back(text);
}

std::vector<std::string> ErrorWatch::Complaints() const {
    const std::lock_guard guard(lock);
    std::vector<std::string> complaints;
    for (const LogEntry& entry : errors) {
        if (std::ranges::any_of(excused, [&](const auto& text) { return Contains(entry, text); })) continue;
        std::string complaint = "Unexpected error in the log: " + entry.text;
        if (!entry.trace.empty()) complaint += " (" + entry.trace + ")";
        if (std::ranges::find(complaints, complaint) == complaints.end()) complaints.push_back(complaint);
    }
    for (const std::string& text : missing) complaints.push_back("Expected in the log, but missing: " + text);
    return complaints;
}

}  // namespace Velmora
