/*
 * Routes messages to the engine's log, with the level, tags and filters kept in one shared State.
 * Errors, refusals and exception reports go straight to WriteLog, while the developer functions
 * pass through Write, which drops messages below the level or caught by a filter and collects a
 * tag from the rest. On request a listener also stacks up the exceptions that the log reports,
 * until they are flushed.
 */
#include "core/log/debug_tools.h"

#include <cmath>
#include <memory>

#include "core/analytics/analytics_message.h"
#include "engine/base/log.h"

namespace Velmora::DebugTools {

namespace {

struct StackedException {
    std::string text;
    std::string trace;
};

struct State {
    LogLevel level = LogLevel::Normal;
    OrderedSet<std::string> allTags;
    OrderedSet<std::string> filteredTags;
    std::unique_ptr<LogListener> exceptionListener;
    std::vector<StackedException> exceptions;
};

State& TheState() {
    static State& state = *new State;  // errors are still logged while the program ends
    return state;
}

std::string FormatOrKeep(std::string_view format, std::span<const FormatArgument> arguments) {
    try {
        return FormatList(format, arguments);
    } catch (const std::exception&) {
        return std::string(format);  // what went wrong in the game matters more than the wrong format
    }
}

}  // namespace

void LogError(std::string_view message) {
    WriteLog(LogSeverity::Error, message);
}

void Detail::LogFormattedError(std::string_view format, std::span<const FormatArgument> arguments) {
    LogError(FormatOrKeep(format, arguments));
}

void Detail::LogFormattedRefusal(std::string_view format, std::span<const FormatArgument> arguments) {
    WriteLog(LogSeverity::Warning, FormatOrKeep(format, arguments));
}

void Detail::LogFormattedException(std::string_view kind, std::string_view format,
                                   std::span<const FormatArgument> arguments) {
    std::string text(kind);
    try {
        text += " : " + FormatList(format, arguments);
    } catch (const std::exception& error) {
        // This replaces the whole line, so the kind, the unformatted text and the reason why
        // formatting failed all show.
        text = Format("Exception : {0} : Message = {1} : Exception = {2}", kind, format, error.what());
    }
    LogError(text);
}

void LogErrorWithAnalytics(ErrorCode code, std::string_view details) {
    LogError(details);
    SendGameErrorAnalytics(code, details);
}

void SendGameErrorAnalytics(ErrorCode code, std::string_view details) {
    AnalyticsMessage::Send(std::make_shared<AnalyticsGameError>(code, std::string(details)));
}

LogLevel GetLogLevel() {
    return TheState().level;
}
void SetLogLevel(LogLevel level) {
    TheState().level = level;
}

std::vector<std::string> AllLogTags() {
    return {TheState().allTags.begin(), TheState().allTags.end()};
}
const OrderedSet<std::string>& FilteredLogTags() {
    return TheState().filteredTags;
}

std::string ToggleFilter(std::string_view tag) {
    auto& tags = TheState().filteredTags;
    // Erasing 0 entries means the tag wasn't filtered yet, so it is added instead.
    if (tags.erase(tag) == 0) tags.insert(std::string(tag));
    std::string filter;
    // The first tag gets the opening bracket and later ones a bar, so A and B give (A|B). With
    // nothing filtered the result stays empty, without brackets.
    for (const auto& filtered : tags) filter += (filter.empty() ? "(" : "|") + filtered;
    return filter.empty() ? filter : filter + ")";
}

void EnableExceptionStack(bool enable) {
    State& state = TheState();
    if (!enable) {
        // Dropping the listener ends the collecting, but what is stacked already stays until a
        // flush.
        state.exceptionListener.reset();
    } else if (!state.exceptionListener) {
        // Enabling twice keeps the one listener, so no exception is stacked double.
        state.exceptionListener = std::make_unique<LogListener>([&state](const LogEntry& entry) {
            // LogException writes with severity Error, so its lines don't end up on this stack.
            if (entry.severity == LogSeverity::Exception)
                state.exceptions.push_back({entry.text, entry.trace});
        });
    }
}

bool HasStackedExceptions() {
    return !TheState().exceptions.empty();
}

// Without a sink the stack is just emptied.
void FlushExceptionStack(std::string* sink) {
    if (sink) {
        for (const auto& [text, trace] : TheState().exceptions) *sink += text + "\n" + trace + "\n";
    }
    TheState().exceptions.clear();
}

std::string ColorCodeMessage(std::string_view text, Color color) {
    const auto byte = [](float part) {
        // Clamping keeps each part within two hex digits: 0.5 gives 127.5, which rounds to 128 and
        // prints as 80, while 1.7 counts as 1 and prints as FF.
        return static_cast<int>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
    };
    return Format("<color=#{0:X2}{1:X2}{2:X2}>{3}</color>", byte(color.r), byte(color.g), byte(color.b),
                  text);
}
std::string ColorField(std::string_view fieldName) {
    return ColorCodeMessage(fieldName, {0, 1, 0});
}
std::string ColorOwner(std::string_view name) {
    return ColorCodeMessage(name, {0, 1, 1});
}

#if VELMORA_DEVELOPER

namespace {

// Two number signs in a row silence a message while nothing else is filtered.
bool IsFiltered(std::string_view message) {
    const auto& tags = TheState().filteredTags;
    if (tags.empty()) return message.find("##") != std::string_view::npos;
    return std::any_of(tags.begin(), tags.end(),
                       [&](const auto& tag) { return message.find(tag) != std::string_view::npos; });
}

// Accepts only letters between the angle brackets. A colour mark fails at its equals sign and the
// search goes on from the next opening bracket, so a coloured header yields the sender's type if
// that is all letters. Without a match the result is empty.
std::string FirstTag(std::string_view message) {
    for (auto open = message.find('<'); open != std::string_view::npos; open = message.find('<', open + 1)) {
        auto end = open + 1;
        while (end < message.size() && ((message[end] | 32) >= 'a' && (message[end] | 32) <= 'z')) end++;
        if (end > open + 1 && end < message.size() && message[end] == '>') {
            return std::string(message.substr(open, end + 1 - open));
        }
    }
    return {};
}

void Write(LogSeverity severity, std::string_view message, LogLevel priority) {
    // At level None only messages of priority None pass, since the others compare lower. A message
    // stopped here doesn't add its tag either.
    if (priority < TheState().level || IsFiltered(message)) return;
    if (std::string tag = FirstTag(message); !tag.empty()) TheState().allTags.insert(std::move(tag));
    WriteLog(severity, message);
}

}  // namespace

void Log(std::string_view message, LogLevel priority) {
    Write(LogSeverity::Info, message, priority);
}
void Log(std::string_view message, Color color, LogLevel priority) {
    Log(ColorCodeMessage(message, color), priority);
}
void LogWarning(std::string_view message, LogLevel priority) {
    Write(LogSeverity::Warning, message, priority);
}

void Log(const LogSender& sender, std::string_view message, LogLevel priority) {
    // Write tests the level again, but testing it here first saves building a header for a message
    // that would be dropped.
    if (priority >= GetLogLevel()) Log(sender.Header(message), priority);
}
void LogWarning(const LogSender& sender, std::string_view message, LogLevel priority) {
    if (priority >= GetLogLevel()) LogWarning(sender.Header(message), priority);
}
void LogErrorOf(const LogSender& sender, std::string_view message) {
    // Errors ignore the level and the filters, so the header is built without a check.
    LogError(sender.Header(message));
}

#endif

}  // namespace Velmora::DebugTools
