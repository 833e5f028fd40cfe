#pragma once

#include "engine/base/ordered_set.h"
#include "messages/entities.h"
#include "screens/hud/city_rest.h"

namespace Velmora {

// Some services cost money besides their card, and have no sign in the city that says so. Once the card is there, the
// player is told, in each visit until he has looked at it among his lots.
class DeedNews : public CommunicatorBehaviour {
public:
    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override;

    GameEntityPtr news;
    OrderedSet<UniqueId> told;
    CityRest rest;
};

}  // namespace Velmora
