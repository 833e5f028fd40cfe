#pragma once

#include "messages/gameplay.h"

namespace Velmora {

// What screens tell the tutorials and hear of them. TutorialSkipped is in gameplay.h.
struct PauseTutorialProcess : DirectMessage {};
struct ResumeTutorialProcess : DirectMessage {};
struct TutorialStarted : BroadcastMessage {};
struct DisableTutorialUX : GameplayMessage {};  // a tutorial has stopped

// Orders to the elements of the interface whose id matches fully.
struct ShowUIComponent : GameplayMessage {
    UniqueId uiComponentID;
};
struct HideUIComponent : GameplayMessage {
    UniqueId uiComponentID;
};
struct ShowAllUIComponents : GameplayMessage {};

}  // namespace Velmora
