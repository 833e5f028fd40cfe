#include "spare/store/framework/framework_debug_tools.h"

#include "engine/base/log.h"
#include "engine/files/files.h"
#include "spare/store/framework/saves/save_system.h"
#include "spare/store/framework/time/time_utils.h"

namespace Velmora::FrameworkDebugTools {

namespace {

struct Settings {
    LogLevel minimumLogLevel = LogLevel::Normal;
};

void Write(LogSeverity severity, std::string_view message) {
    WriteLog(severity, Format("[{0:HH:mm:ss}] {1}", TimeUtils::DeviceUtcNow(), message));
}

}  // namespace

void SetMinimumLogLevel(LogLevel level) {
    Application::Current().Get<Settings>().minimumLogLevel = level;
}

void LogLowPriority(std::string_view message) {
    if (Application::Current().Get<Settings>().minimumLogLevel == LogLevel::LowPriority) Log(message);
}

void Log(std::string_view message) {
    Write(LogSeverity::Info, message);
}

void LogWarning(std::string_view message) {
    Write(LogSeverity::Warning, message);
}

void LogError(std::string_view message) {
    Write(LogSeverity::Error, message);
}

void DumpLogAndSaveFiles() {
    const std::string name = TimeUtils::DeviceUtcNow().ToLocal().ToString("MM-dd-yyyy HH_mm_ss");
    const Path folder = SaveSystem::BaseSavePath() / DUMP_FOLDER / name;
    CreateFolder(folder);
    if (!FolderExists(SaveSystem::SavePath())) return;
    for (const Path& file : ListFiles(SaveSystem::SavePath())) CopyFile(file, folder / file.filename());
}

}  // namespace Velmora::FrameworkDebugTools
