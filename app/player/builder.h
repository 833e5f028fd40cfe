#pragma once

#include "app/player/projects.h"

namespace Velmora {

class PlayerHands;

// Carries projects out, one touch at a time: each call goes on from the screen that it finds.
class CityBuilder {
public:
    explicit CityBuilder(PlayerHands& hands) : hands(hands) {}

    std::optional<CityProject> NextProject() const { return NextCityProject(moved); }
    void BeginSitting() { moved.clear(); }

    void Begin(const CityProject& project);  // in the city
    // These two return false when the player has nothing to do on that screen.
    bool UseBuildMenu();
    bool UseLotList();
    void PutDown(const GameEntityPtr& card);

private:
    std::optional<CityProject> ProjectAtHand(std::initializer_list<CityProject::Kind> kinds) const;
    void TapLot(const GameEntityPtr& card);
    void PickUp(const GameEntityPtr& card);

    PlayerHands& hands;
    std::vector<GameEntityPtr> moved;  // in this sitting, or given up
    UniqueId lotToLeave;               // for the building in the hand
    GameEntityPtr judged;              // its first place was noted
    std::size_t failedDrops = 0, failedGrips = 0;
};

}  // namespace Velmora
