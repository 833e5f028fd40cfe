#pragma once

#include <string_view>

namespace Velmora::GameplayUtils {

// Opens the loading screen and has the game load anew. Analytics reports the action: who wanted it.
void SendSoftRestart(std::string_view loadedFrom, std::string_view action);

}  // namespace Velmora::GameplayUtils
