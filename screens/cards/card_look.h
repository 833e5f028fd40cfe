#pragma once

#include <map>
#include <optional>

#include "core/ids/unique_id.h"
#include "screens/cards/card_states.h"
#include "simulation/modules/needs/need_module.h"

namespace Velmora {

class GameEntity;
class UnlockabilityModule;

// Why a card is locked: a text key, and the city level or the mission that it waits for.
struct CardLockReason {
    std::string key;
    int cityLevel = 0;
    UniqueId mission;

    std::vector<std::string> Items() const;  // for the text
    static CardLockReason Of(const UnlockabilityModule& unlockability);
};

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

    static std::string TitleOf(Kind kind, bool isGain = false);
};

// What a look can force on a card, or keep off it, whatever else it says.
enum class CardFeature {
    Greyscale,
    NewBanner,
    Level,
    LevelUpgrade,  // the gain of an upgrade, and what a token brings
    LevelGain,     // "+1" in the medal
    Visual,
    PropertyImage,  // the ground and the arms behind a lot
    Icon,
    Status,
    Banner,  // the medal, and that of a token
    TokenBanner,
    FindItIcon,
    Stats,
    StatBackground,
    PropertyToken,
    RailroadUtilityToken,
    BuildingToken
};

// All that a card shows. Draw it with CardUI::Show; nothing remains of what the card showed before.
struct CardLook {
    enum class Body { Building, Lot, Service };  // a service: a station or a public utility

    Body body = Body::Building;
    CardVisualState state = CardVisualState::Purchased;
    CardVisualState medal = CardVisualState::Purchased;  // whose colour the level has
    std::string nameKey;
    CardLockReason lockReason;           // of a locked card
    UniqueId id, picture, icon, colors;  // a property shows the arms of its id's city
    int level = 1, stars = 0;
    CardFigure figure;
    std::optional<float> statOpacity;  // of the ground below the figure, in place of the usual one
    std::string copiesKey;             // of a token that brings no upgrade yet: why
    std::vector<std::string> copies;   // for that text
    bool isNew = false, showsLevel = true, showsLocator = false;
    std::map<CardFeature, bool> forced;

    bool IsToken() const { return state == CardVisualState::UpgradeToken; }
    bool BringsUpgrade() const { return copiesKey.empty(); }
    bool IsProperty() const { return body != Body::Building; }
    bool IsUnavailable() const {
        return state == CardVisualState::Locked || state == CardVisualState::FindMe;
    }
    bool IsGrey() const { return Has(CardFeature::Greyscale, IsUnavailable()); }
    bool Has(CardFeature feature, bool isUsual) const;
};

// What an entity's card looks like in a place. A residence can show its needs or its rent in place of its wealth.
CardLook LookOf(const GameEntity& entity, CardContext context,
                CardFigure::Kind figureOfHome = CardFigure::Kind::Wealth);

}  // namespace Velmora
