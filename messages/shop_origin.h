#pragma once

namespace Velmora {

// Where the shop leads back to. What is called `visitedFrom` beside it is a text for analytics.
enum class ShopOrigin { Hud, Missions, AuctionHouse, Minigame };

}  // namespace Velmora
