#pragma once

namespace Velmora {

class GameEntity;
class WorldProperty;

// How much a card's new building would bring on a lot, from 0 to 1. Shops serve the homes on their own lot: a home wants
// the shops that it needs, a shop homes that lack what it sells, and a park, which helps shops, homes that they can't fill.
float UseOnLot(const GameEntity& card, const WorldProperty& lot);

}  // namespace Velmora
