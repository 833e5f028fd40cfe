#pragma once

#include "core/messaging/message.h"

namespace Velmora {

// The cutscene that introduces the world map has ended.
struct MapIntroFinished : BroadcastMessage {};

}  // namespace Velmora
