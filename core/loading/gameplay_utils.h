#pragma once

#include <string_view>

namespace Velmora::GameplayUtils {

// Opens the loading screen and has the game load anew. Analytics reports the action: who wanted it.
void SendSoftRestart(std::string_view loadedFrom, std::string_view action);

// Tells the player that a part of the game couldn't be loaded, such as a scene. The log has the reason.
void SendLoadingFailed(std::string_view what);

}  // namespace Velmora::GameplayUtils
