#pragma once

#include "core/debug/debug_menu_page.h"
#include "simulation/missions/mission_service.h"

namespace Velmora {

// The missions of each group with their objectives, and a button that takes each to its next status.
class MissionServiceMenuPage : public DebugMenuPageOf<MissionService> {
public:
    explicit MissionServiceMenuPage(bool useShortVersion = false)
        : DebugMenuPageOf(useShortVersion ? "Mission Cheats" : "Mission Service"),
          useShortVersion(useShortVersion) {}
    void Draw(MissionService& service, DebugMenuContext& context) override;

private:
    void DrawStatus(MissionServiceProvider& group, MissionStatus status, DebugMenuContext& context) const;
    bool DrawMission(const GameEntity& mission, MissionStatus status, DebugMenuContext& context) const;

    const bool useShortVersion;
};

// The buttons alone.
class MissionCheatsMenuPage : public MissionServiceMenuPage {
public:
    MissionCheatsMenuPage() : MissionServiceMenuPage(true) {}
};

}  // namespace Velmora
