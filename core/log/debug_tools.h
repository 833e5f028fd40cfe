#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/log/error_code.h"
#include "engine/base/format.h"
#include "engine/base/ordered_set.h"
#include "engine/base/type.h"
#include "engine/maths/color.h"

#if VELMORA_DEVELOPER
#include "core/log/log_header.h"
#endif

// How game code writes to the log:
//
//   DebugTools::LogError("No price for {0}", id);             in every build
//   DEV_LOG(this, Format("{0} rents collected", count));      only while developing
//   DEV_LOG_WARNING(this, "Slow frame", LogLevel::Verbose);
//
// In a player's build the DEV_ forms are gone together with their arguments.
#if VELMORA_DEVELOPER
#define DEV_ONLY(...) __VA_ARGS__
#else
#define DEV_ONLY(...) static_cast<void>(0)
#endif
#define DEV_LOG(...) DEV_ONLY(::Velmora::DebugTools::Log(__VA_ARGS__))
#define DEV_LOG_WARNING(...) DEV_ONLY(::Velmora::DebugTools::LogWarning(__VA_ARGS__))
#define DEV_LOG_ERROR(...) DEV_ONLY(::Velmora::DebugTools::LogErrorOf(__VA_ARGS__))

namespace Velmora {

// How important a message is, and how important it must be to be written. None as a level silences all but
// messages of that priority.
enum class LogLevel { Verbose, LowPriority, Normal, None };

namespace DebugTools {

// Errors. None of these ever throws: a text that can't be formatted is written as it stands.
void LogError(std::string_view message);
template <class First, class... Rest>
void LogError(std::string_view format, const First& first, const Rest&... rest);

// A refusal that a player can cause in ordinary play, such as too little money: a warning in every build.
template <class... Arguments>
void LogRefusal(std::string_view format, const Arguments&... arguments);

// These reach analytics too, as "gameError". The second form names its sender while developing, and only
// sends in a player's build.
void LogErrorWithAnalytics(ErrorCode code, std::string_view details);
template <class Sender>
void LogErrorWithAnalytics(ErrorCode code, std::string_view details);
void SendGameErrorAnalytics(ErrorCode code, std::string_view details = {});

// One line that names a kind of error; throws nothing.
template <class Kind, class... Arguments>
void LogException(std::string_view format, const Arguments&... arguments);

// The level starts at Normal.
LogLevel GetLogLevel();
void SetLogLevel(LogLevel level);

// The first word in angle brackets of each written message, such as "<Wallet>" in the header of a sender, is
// a tag. Messages that hold a filtered tag aren't written. Returns the filter as "(<One>|<Two>)".
std::vector<std::string> AllLogTags();
const OrderedSet<std::string>& FilteredLogTags();
std::string ToggleFilter(std::string_view tag);

// Keeps what the engine reports as exceptions, text and trace on lines of their own, until they are asked
// for.
void EnableExceptionStack(bool enable);
bool HasStackedExceptions();
void FlushExceptionStack(std::string* sink = nullptr);

// Colour marks as the game's texts and log views read them: "<color=#FF0000>text</color>".
std::string ColorCodeMessage(std::string_view text, Color color);
// Green for the name of a field, cyan for that of its owner.
std::string ColorField(std::string_view fieldName);
std::string ColorOwner(std::string_view name);

#if VELMORA_DEVELOPER
// Use these through the macros above. The sender is an object or a TypeOf<...>().
void Log(std::string_view message, LogLevel priority = LogLevel::Normal);
void Log(const LogSender& sender, std::string_view message, LogLevel priority = LogLevel::Normal);
void Log(std::string_view message, Color color, LogLevel priority = LogLevel::Normal);
void LogWarning(std::string_view message, LogLevel priority = LogLevel::Normal);
void LogWarning(const LogSender& sender, std::string_view message, LogLevel priority = LogLevel::Normal);
void LogErrorOf(const LogSender& sender, std::string_view message);
#endif

namespace Detail {
void LogFormattedError(std::string_view format, std::span<const FormatArgument> arguments);
void LogFormattedRefusal(std::string_view format, std::span<const FormatArgument> arguments);
void LogFormattedException(std::string_view kind, std::string_view format,
                           std::span<const FormatArgument> arguments);
}  // namespace Detail

template <class First, class... Rest>
void LogError(std::string_view format, const First& first, const Rest&... rest) {
    const FormatArgument arguments[] = {FormatArgument(first), FormatArgument(rest)...};
    Detail::LogFormattedError(format, arguments);
}

template <class... Arguments>
void LogRefusal(std::string_view format, const Arguments&... arguments) {
    const std::initializer_list<FormatArgument> list = {FormatArgument(arguments)...};
    Detail::LogFormattedRefusal(format, {list.begin(), list.size()});
}

template <class Sender>
void LogErrorWithAnalytics(ErrorCode code, std::string_view details) {
    DEV_ONLY(LogErrorOf(TypeOf<Sender>(), details));
    SendGameErrorAnalytics(code, details);
}

template <class Kind, class... Arguments>
void LogException(std::string_view format, const Arguments&... arguments) {
    const std::initializer_list<FormatArgument> list = {FormatArgument(arguments)...};
    Detail::LogFormattedException(TypeName<Kind>(), format, {list.begin(), list.size()});
}

}  // namespace DebugTools

}  // namespace Velmora
