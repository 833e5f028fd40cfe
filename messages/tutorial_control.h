#pragma once

#include <vector>

#include "core/ids/unique_id.h"
#include "messages/gameplay.h"

namespace Velmora {

// What screens tell the tutorials and hear of them. TutorialSkipped is in gameplay.h.
struct PauseTutorialProcess : DirectMessage {};
struct ResumeTutorialProcess : DirectMessage {};
struct TutorialStarted : BroadcastMessage {};
struct DisableTutorialUX : GameplayMessage {};  // a tutorial has stopped

// What a tutorial shows gives way while the player drags a building.
struct HideTutorialUX : GameplayMessage {};
struct ShowTutorialUX : GameplayMessage {};

// To the build menu: its open tab shows this card first.
struct RepositionCardAsFirst : DirectMessage {
    UniqueId cardId;
    bool showsRent = false;         // on the cards of houses and hotels, in place of their wealth
    std::vector<UniqueId> needs{};  // of several such cards, one that asks for any of these or supplies it
    std::vector<UniqueId> lots{};   // that lack those, most first: a shop for them begins there
};

// Orders to the elements of the interface whose id matches fully.
struct ShowUIComponent : GameplayMessage {
    UniqueId uiComponentID;
};
struct HideUIComponent : GameplayMessage {
    UniqueId uiComponentID;
};
struct ShowAllUIComponents : GameplayMessage {};

}  // namespace Velmora
