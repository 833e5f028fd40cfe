/*
 * Adds up the seconds in which the game is visible. The finished stretches are in before, and a
 * running one is measured from visibleSince.
 */
#include "simulation/player/play_time.h"

#include "engine/app/application.h"
#include "engine/files/preferences.h"

namespace Velmora {
namespace {

constexpr std::string_view TOTAL_PLAY_TIME_KEY = "totalPlayTime";

// Not the game's clock, which jumps when the server's time arrives.
double Now() {
    return Application::Current().GetClock().RealTime();
}

}  // namespace

PlayTime::PlayTime() : before(Application::Current().Get<Preferences>().GetFloat(TOTAL_PLAY_TIME_KEY)) {
    if (Application::Current().HasFocus()) visibleSince = Now();
}

// With 100 seconds before and a stretch from 50 to now at 60, the total is 110.
double PlayTime::Total() const {
    return before + (visibleSince ? Now() - *visibleSince : 0);
}

int PlayTime::Seconds() const {
    return static_cast<int>(Total());
}

void PlayTime::SetVisible(bool isVisible) {
    // Must come first, as the next line overwrites the start of the running stretch.
    before = Total();
    visibleSince = isVisible ? std::optional(Now()) : std::nullopt;
}

void PlayTime::Store() const {
    Application::Current().Get<Preferences>().SetFloat(TOTAL_PLAY_TIME_KEY, static_cast<float>(Total()));
}

}  // namespace Velmora
