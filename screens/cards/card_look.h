#pragma once

#include "core/ids/unique_id.h"
#include "screens/cards/card_states.h"
#include "simulation/modules/needs/need_module.h"

namespace Velmora {

class GameEntity;

// The figure below a card's name.
struct CardFigure {
    enum class Kind { None, Rent, MaxRent, Wealth, Needs, Boost, RentBonus, FillTime };

    Kind kind = Kind::None;
    std::string titleKey;  // may be empty
    std::string amount;    // coins, points or percent
    float minutes = 0;     // of FillTime
    bool isGain = false;   // what the next level adds
    std::vector<NeedDependency> needs;
    int level = 1;  // that the needs are shown for
};

// All that a card shows. Draw it with CardUI::Show; nothing remains of what the card showed before.
struct CardLook {
    enum class Body { Building, Lot, Service };  // a service: a station or a public utility

    Body body = Body::Building;
    CardVisualState state = CardVisualState::Purchased;
    CardVisualState medal = CardVisualState::Purchased;  // whose colour the level has
    std::string nameKey, bandKey;                        // a band says why the card can't be used
    std::vector<std::string> bandItems;
    UniqueId picture, icon, colors, city;  // a property shows the arms of its city
    int level = 1, stars = 0;
    CardFigure figure;
    bool isGrey = false, isNew = false, showsLevel = true, showsLocator = false;

    bool IsToken() const { return state == CardVisualState::UpgradeToken; }
    bool IsProperty() const { return body != Body::Building; }
};

// What an entity's card looks like in a place. A residence can show its needs in place of its wealth.
CardLook LookOf(const GameEntity& entity, CardContext context, bool prefersNeeds = false);

}  // namespace Velmora
