/*
 * Registers the four event and leaderboard pages with the debug menu under the one name
 * "EVNT:Events".
 */
#include "core/debug/debug_notebook.h"
#include "features/events/debug/event_pages.h"

namespace Velmora {

void RegisterFeaturesEventsDebugComponents() {
    RegisterDebugPages<EventServiceMenuPage, EventGameplayServiceMenuPage, LeaderboardServiceEntryMenuPage,
                       LeaderboardLocalEntryMenuPage>("EVNT:Events");
}

}  // namespace Velmora
