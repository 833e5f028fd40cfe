#pragma once

#include <memory>
#include <vector>

#include "features/auction/auction_content.h"

namespace Velmora {

class GameEntity;
class RoomContentParameterModule;

// Which of the player's property cards the next rooms offer, and at what prices.
namespace MerchandiseSelection {

using Properties = std::vector<std::shared_ptr<GameEntity>>;

// Each property at most once, those that the player lacks first. Fewer than wanted when too few are on offer.
Properties ChooseProperties(const Properties& inventory, const RoomContentParameterModule& roomContent,
                            int cityLevel, int wanted);

// One copy of each, dearer the further the player has come with the card.
std::vector<AuctionContent> CalculateProperties(const Properties& chosen);

}  // namespace MerchandiseSelection

}  // namespace Velmora
