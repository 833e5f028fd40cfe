#pragma once

#include <cstdint>
#include <memory>

#include "core/messaging/message.h"
#include "engine/base/date_time.h"

namespace Velmora {

class GameEntity;
struct Price;

// What the active buffs do to the rent of a property, given as its card.
class IBuffBoostRent {
public:
    virtual ~IBuffBoostRent() = default;
    virtual std::uint64_t RetrieveBoostedRent(const GameEntity& entity, std::uint64_t initialRent) const = 0;
    // The rent that boosts have added between two times, with its fraction.
    virtual double EvaluateCurrencyGenerated(const GameEntity& entity, int productionPerHour,
                                             DateTime lastGenerationTime, DateTime currentTime) const = 0;
    // The value is the sum of the boosts that apply: 0.5 for half as much again.
    virtual bool TryGetActiveBuff(const GameEntity& entity, float& value) const = 0;
};

// What the active buffs do to the coins that the upgrade of a card costs.
class IBuffUpgradeCost {
public:
    virtual ~IBuffUpgradeCost() = default;
    virtual Price Evaluate(const GameEntity& entity, std::uint64_t initialCost) const = 0;
};

// Keep it: it always knows the current buffs. Without its provider a part changes nothing.
class IBuffController {
public:
    virtual ~IBuffController() = default;
    virtual const IBuffUpgradeCost& UpgradeCost() const = 0;
    virtual const IBuffBoostRent& BoostRent() const = 0;
};

struct BuffControllerResponse : ResponseMessage {
    std::shared_ptr<const IBuffController> buffController;
};
struct BuffControllerRequest : RequestMessageFor<BuffControllerResponse> {};

// Starts the buff of a card that was drawn.
struct SetupBuffFromChanceCard : DirectMessage {
    std::shared_ptr<GameEntity> chanceCardEntity;
};

}  // namespace Velmora
