#pragma once

#include <string_view>

#include "engine/base/format.h"

// The framework's own log lines, each with the time in front.
namespace Velmora::FrameworkDebugTools {

enum class LogLevel { LowPriority, Normal };
void SetMinimumLogLevel(LogLevel level);  // Normal at first

void LogLowPriority(std::string_view message);
void Log(std::string_view message);
void LogWarning(std::string_view message);
void LogError(std::string_view message);

template <class First, class... Rest>
void LogLowPriority(std::string_view format, const First& first, const Rest&... rest) {
    LogLowPriority(Format(format, first, rest...));
}
template <class First, class... Rest>
void Log(std::string_view format, const First& first, const Rest&... rest) {
    Log(Format(format, first, rest...));
}
template <class First, class... Rest>
void LogWarning(std::string_view format, const First& first, const Rest&... rest) {
    LogWarning(Format(format, first, rest...));
}
template <class First, class... Rest>
void LogError(std::string_view format, const First& first, const Rest&... rest) {
    LogError(Format(format, first, rest...));
}

// For support: copies the framework's save files into a folder named after the moment.
inline constexpr std::string_view DUMP_FOLDER = "Dump";
void DumpLogAndSaveFiles();

}  // namespace Velmora::FrameworkDebugTools
