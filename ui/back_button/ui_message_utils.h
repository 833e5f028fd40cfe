#pragma once

namespace Velmora::UIMessageUtils {

// Asks the player whether to leave the game.
void SendCloseAppRequest();

}  // namespace Velmora::UIMessageUtils
