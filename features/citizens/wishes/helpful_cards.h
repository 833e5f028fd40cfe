#pragma once

#include <memory>

#include "core/ids/unique_id.h"
#include "engine/base/ref.h"

namespace Velmora {

class GameEntity;
class IInventory;
class WorldCity;
class WorldProperty;
enum class GameEntityTypes : std::int32_t;

// What the player has at hand to serve a need: the cards that the need's shortcut offers to build, to move or to
// upgrade.
class HelpfulCards {
public:
    void Set(Ref<WorldCity> playersCity) { city = playersCity; }
    void Set(std::shared_ptr<const IInventory> playersCards) { cards = std::move(playersCards); }

    // Whether a card of that type could bring so much more of the need to a lot, as that is.
    bool CanBring(float amount, const UniqueId& need, const UniqueId& lot, GameEntityTypes type) const;

private:
    bool Helps(const GameEntity& card, float amount, const UniqueId& need, const WorldProperty& lot) const;

    Ref<WorldCity> city;
    std::shared_ptr<const IInventory> cards;
};

}  // namespace Velmora
