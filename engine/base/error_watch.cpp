#include "engine/base/error_watch.h"

#include <algorithm>

namespace Velmora {

namespace {

std::vector<ErrorWatch*>& Watches() {
    static auto& watches = *new std::vector<ErrorWatch*>;
    return watches;
}

bool Contains(const LogEntry& entry, const std::string& text) {
    return entry.text.find(text) != std::string::npos || entry.trace.find(text) != std::string::npos;
}

}  // namespace

ErrorWatch::ErrorWatch()
    : listener([this](const LogEntry& entry) {
          const std::lock_guard guard(lock);
          const auto isSame = [&](const LogEntry& known) {
              return known.severity == entry.severity && known.text == entry.text &&
                     known.trace == entry.trace;
          };
          if (std::ranges::none_of(entries, isSame)) entries.push_back(entry);
      }) {
    if (!Watches().empty()) excused = Watches().back()->excused;
    Watches().push_back(this);
}

ErrorWatch::~ErrorWatch() {
    std::erase(Watches(), this);
}

void ErrorWatch::Expect(std::string_view text) {
    for (ErrorWatch* watch : Watches()) watch->expected.emplace_back(text);
    Excuse(text);
}

void ErrorWatch::Excuse(std::string_view text) {
    for (ErrorWatch* watch : Watches()) watch->excused.emplace_back(text);
}

std::vector<std::string> ErrorWatch::Complaints() const {
    const std::lock_guard guard(lock);
    std::vector<std::string> complaints;
    for (const LogEntry& entry : entries) {
        if (entry.severity < LogSeverity::Error) continue;
        if (std::ranges::any_of(excused, [&](const auto& text) { return Contains(entry, text); })) continue;
        std::string complaint = "Unexpected error in the log: " + entry.text;
        if (!entry.trace.empty()) complaint += " (" + entry.trace + ")";
        if (std::ranges::find(complaints, complaint) == complaints.end()) complaints.push_back(complaint);
    }
    for (const std::string& text : expected) {
        if (std::ranges::none_of(entries, [&](const auto& entry) { return Contains(entry, text); }))
            complaints.push_back("Expected in the log, but missing: " + text);
    }
    return complaints;
}

}  // namespace Velmora
