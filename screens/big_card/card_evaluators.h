#pragma once

#include <memory>

#include "messages/cards.h"
#include "messages/currency.h"
#include "screens/big_card/stat_components.h"

namespace Velmora {

class CardModule;
class IBuffController;
class SimulationProperty;
class UpgradeModule;

enum class CardBuildStatus { Buildable, MaxInstancesReached, InsufficientFunds, Built };

// Works out all that the big card says about a card. It reads the live card and wallet, and keeps no figures.
class CardEvaluator {
public:
    CardEvaluator(std::shared_ptr<GameEntity> card, std::shared_ptr<IPlayerProxy> player,
                  std::shared_ptr<const IBuffController> buffs);
    virtual ~CardEvaluator() = default;

    virtual void UpdateStats(StatEvaluator& panel) const = 0;
    virtual bool HasBeenBuiltOrPurchased() const = 0;
    virtual CardBuildStatus GetBuildStatus() const = 0;
    virtual CardUpgradeStatus GetUpgradeStatus() const = 0;

    bool CanBuild() const { return GetBuildStatus() == CardBuildStatus::Buildable; }
    bool CanUpgrade() const { return GetUpgradeStatus() == CardUpgradeStatus::Upgradable; }
    bool IsMaxLevel() const;
    bool HasEnoughCardsToUpgrade() const;
    int GetNumberOfUpgradesAvailable() const;
    int SpareCopies() const;  // which an upgrade may take
    int CopiesForUpgrade() const;
    Price GetUpgradeCost() const;
    Price GetBuildCost() const;

protected:
    std::uint64_t Coins() const;

    // The next level is looked up only for a card that can be upgraded: the tables end with the highest one.
    template <class ValueAt>
    StatGain Gain(int level, ValueAt valueAt) const {
        if (!CanUpgrade()) return {};
        return static_cast<std::int64_t>(valueAt(level + 1)) - static_cast<std::int64_t>(valueAt(level));
    }

    const std::shared_ptr<GameEntity> cardEntity;
    const std::shared_ptr<IPlayerProxy> playerProxy;
    const std::shared_ptr<const IBuffController> buffController;
    const CardModule& cardModule;
    const UpgradeModule* const upgradeModule;  // none for a card that has only one level
};

class BuildingCardEvaluator final : public CardEvaluator {
public:
    using CardEvaluator::CardEvaluator;

    void UpdateStats(StatEvaluator& panel) const override;
    bool HasBeenBuiltOrPurchased() const override;
    CardBuildStatus GetBuildStatus() const override;
    CardUpgradeStatus GetUpgradeStatus() const override;
};

class PropertyCardEvaluator final : public CardEvaluator {
public:
    PropertyCardEvaluator(std::shared_ptr<GameEntity> card, std::shared_ptr<IPlayerProxy> player,
                          std::shared_ptr<const IBuffController> buffs, Ref<SimulationProperty> property);

    void UpdateStats(StatEvaluator& panel) const override;
    bool HasBeenBuiltOrPurchased() const override;
    CardBuildStatus GetBuildStatus() const override;
    CardUpgradeStatus GetUpgradeStatus() const override;

private:
    const Ref<SimulationProperty> simulationProperty;
};

}  // namespace Velmora
