/*
 * Declares four debug pages, each bound through DebugMenuPageOf to the type its Draw receives. The
 * base gets only a title; what a page shows is read from the object passed to Draw, so the pages
 * hold no state.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "features/events/event_service.h"
#include "features/events/leaderboards/local_leaderboard_provider.h"

namespace Velmora {

class EventServiceMenuPage : public DebugMenuPageOf<EventService> {
public:
    EventServiceMenuPage() : DebugMenuPageOf("Event Service") {}
    void Draw(EventService& service, DebugMenuContext& context) override;
};

class EventGameplayServiceMenuPage : public DebugMenuPageOf<EventGameplayService> {
public:
    EventGameplayServiceMenuPage() : DebugMenuPageOf("Event Gameplay Service") {}
    void Draw(EventGameplayService& service, DebugMenuContext& context) override;
};

class LeaderboardServiceEntryMenuPage : public DebugMenuPageOf<LeaderboardService> {
public:
    LeaderboardServiceEntryMenuPage() : DebugMenuPageOf("Leaderboard Service") {}
    void Draw(LeaderboardService& service, DebugMenuContext& context) override;
};

// Bound to a single provider instead of a service; its page can also add the test leaderboard to
// that provider's scene object.
class LeaderboardLocalEntryMenuPage : public DebugMenuPageOf<LocalLeaderboardProvider> {
public:
    LeaderboardLocalEntryMenuPage() : DebugMenuPageOf("Local Leaderboards") {}
    void Draw(LocalLeaderboardProvider& provider, DebugMenuContext& context) override;
};

}  // namespace Velmora
