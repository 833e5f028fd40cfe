#pragma once

#include "spare/core/log/debug_tools_no_console.h"

namespace Velmora {

// Reports a fault of a visual to developer tools, without writing to the log.
struct DebugVisual : DebugToolsNoConsole {
    static void LogError(std::string_view errorKey, const SceneObject* source, std::string_view errorText) {
        Report(errorKey, source, errorText);
    }
};

}  // namespace Velmora
