/*
 * Ties the player's saved record to the two copying steps, from and to a Player.
 */
#pragma once

#include "data/save/protocol_app_save.h"
#include "schema/save/player/player_save.h"

namespace Velmora {

class Player;

class PlayerAppSave : public ProtocolAppSave<PlayerSave> {
public:
    void AddToSave(const Player& player);
    void LoadTo(Player& player) const;
};

}  // namespace Velmora
