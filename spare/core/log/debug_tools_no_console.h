#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace Velmora {

class SceneObject;

// Base of reporters that write no log: developer tools show their last text, or listen to all of them.
class DebugToolsNoConsole {
public:
    using LogAction = std::function<void(std::string_view errorKey, const SceneObject* source,
                                         std::string_view text, std::string_view errorText)>;
    static inline LogAction logAction;
    static inline std::string lastLoggedAction;

protected:
    static void Report(std::string_view errorKey, const SceneObject* source, std::string_view errorText) {
        lastLoggedAction = errorText;
        if (logAction) logAction(errorKey, source, {}, errorText);
    }
};

}  // namespace Velmora
