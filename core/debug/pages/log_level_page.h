/*
 * Chooses the log level and the tags to filter, both kept by DebugTools; the page holds no state
 * and asks for them anew on every Draw. A press therefore changes DebugTools at once.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "core/log/debug_tools.h"
#include "engine/base/enum.h"

namespace Velmora {

// What is written to the log.
class LogLevelPage : public DebugMenuPage {
public:
    LogLevelPage() : DebugMenuPage("Debug Log Level") {}

    void Draw(DebugMenuContext& context) override {
        for (const LogLevel level : EnumValues<LogLevel>()) {
            const std::string name = EnumName(level);
            // The current level is a label, so only the others can be pressed.
            if (level == DebugTools::GetLogLevel())
                context.AddLabel(name + " <- Current log Level");
            else if (context.AddButton(name))
                DebugTools::SetLogLevel(level);
        }
        const auto filter = context.AddCategory("Log Tag Filter");
        if (!filter) return;
        std::vector<std::string> tags = DebugTools::AllLogTags();
        // Sorted so that a button keeps its place whatever order the tags arrive in.
        std::ranges::sort(tags);
        for (const std::string& tag : tags) {
            const bool isFiltered = DebugTools::FilteredLogTags().contains(tag);
            const auto color = context.DoColor(isFiltered ? Color(0.5f, 0.5f, 0.5f) : White);
            // The tag is handed over apart from the text, which changes with each press.
            if (context.AddButton(tag, (isFiltered ? "[ON] " : "[OFF] ") + tag))
                DebugTools::ToggleFilter(tag);
        }
    }
};

}  // namespace Velmora
