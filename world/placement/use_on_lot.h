#pragma once

#include <memory>

namespace Velmora {

class GameEntity;
class WorldProperty;

// The rent an hour that a lot would earn more with a card's new building. Shops and parks earn by the homes on their own
// lot.
int RentGainOnLot(const std::shared_ptr<GameEntity>& card, const WorldProperty& lot);

// To compare lots: that rent; and one that nobody needs yet is still better among homes than without any.
float UseOnLot(const std::shared_ptr<GameEntity>& card, const WorldProperty& lot);

}  // namespace Velmora
