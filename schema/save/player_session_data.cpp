#include "schema/save/player_session_data.h"

#include "schema/save/player/player_save.h"

namespace Velmora {

void PlayerSessionData::SetDefaults() {
    // Stands in until the player service knows better.
    playerId = "LocalPlayer";
    name = "Player";
    picture = PlayerSave::defaultPicture;
    lastOpenedContext = "AC";
}

}  // namespace Velmora
