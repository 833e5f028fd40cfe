#pragma once

#include "messages/gameplay.h"

namespace Velmora {

// What screens tell the tutorials and hear of them. TutorialSkipped is in gameplay.h.
struct PauseTutorialProcess : DirectMessage {};
struct ResumeTutorialProcess : DirectMessage {};
struct TutorialStarted : BroadcastMessage {};
struct DisableTutorialUX : GameplayMessage {};  // a tutorial has stopped

}  // namespace Velmora
