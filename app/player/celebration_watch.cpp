#include "app/player/celebration_watch.h"

#include <algorithm>

#include "app/player/observe.h"
#include "core/log/debug_tools.h"
#include "engine/base/enum.h"
#include "engine/base/log.h"
#include "engine/input/input.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "features/tutorials/ux/tutorial_popup.h"
#include "messages/city_levels.h"
#include "screens/ceremonies/ceremony_queue_service.h"

namespace Velmora {

namespace {

using Queue = CeremonyQueueServiceProvider;

constexpr double Moment = 1;  // in which whatever waited for the party would have come

// What covers the city by itself now, or nothing. Between two ceremonies there is a moment with none.
std::string WindowOnScreen() {
    if (const std::shared_ptr<ICeremony> playing = Queue::Playing()) {
        if (playing->GetCeremonyType() != CeremonyType::PlayerLevelUp)
            return std::string(EnumName(playing->GetCeremonyType()));
        return Observe::IsOpen(View::LevelUpView) ? "the party" : "";
    }
    const auto lesson = Observe::Word("tutorial") == "none" ? nullptr : Observe::First<TutorialPopupUI>();
    const auto text = lesson ? lesson->Object().Find("Panel/Bubble/Text") : nullptr;
    // Between two celebrations a lesson that waits for their end is hidden.
    return text && CanvasGroup::OpacityAt(*text) > 0 ? "\"" + text->Get<Label>()->Text() + "\"" : "";
}

}  // namespace

void CelebrationWatch::SetupCommunicatorCallback() {
    On<CityLevelUpdateMessage>([this](const auto& update) { Begin(update.level); });
}

void CelebrationWatch::Begin(int newLevel) {
    End();
    level = newLevel;
    city = Observe::Word("city");
}

void CelebrationWatch::OnLateUpdate() {
    if (level == 0) return;
    const std::string window = WindowOnScreen();
    const bool hasBegun = !windows.empty() || window == "the party";
    if (!hasBegun) return;
    // What comes after the player's next touch in the free city has been asked for.
    const bool isFree = window.empty() && Queue::IsIdle();
    if (isFree && Observe::Is("in city") && !Application::Current().Get<Input>().Touches().empty())
        return End();
    if (!window.empty() && window != shown) windows.push_back(window);
    shown = window;
    freeSeconds = isFree ? freeSeconds + Application::Current().GetClock().DeltaTime() : 0;
    if (freeSeconds >= Moment) End();
}

void CelebrationWatch::End() {
    if (!windows.empty()) {
        std::string list;
        for (const std::string& window : windows) list += (list.empty() ? "" : ", ") + window;
        const std::string text =
            Format("Level {0} of {1} brought {2} windows: {3}", level, city, windows.size(), list);
        // Levels that were reached at one go are celebrated one after the other.
        const auto parties = std::max<std::ptrdiff_t>(std::ranges::count(windows, "the party"), 1);
        if (std::ssize(windows) > parties * MostWindows)
            DebugTools::LogError(text);
        else
            WriteLog(LogSeverity::Info, text);
    }
    level = 0;
    windows.clear();
    shown.clear();
    freeSeconds = 0;
}

}  // namespace Velmora
