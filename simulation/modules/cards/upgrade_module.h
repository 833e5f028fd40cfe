#pragma once

#include "messages/cards.h"
#include "messages/currency.h"
#include "simulation/entities/module.h"

namespace Velmora {

class IBuffController;
class ICardLeveling;
struct UpgradeCardCostPerLevel;
struct UpgradeCostPerLevel;
struct UpgradeInfos;

// What it costs to raise a card by one level: coins and copies of the card. Costs beyond the tables throw
// IndexError, so ask IsMaxLevel first. Without a buff controller there are no discounts.
class UpgradeModule : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;

    virtual int MinimalUpgradeCount() const { return 0; }  // copies that the card keeps for itself

    Price GetCurrencyCost(const ICardLeveling& card, const IBuffController* buffController) const;
    std::uint64_t GetCardCost(const ICardLeveling& card, int offset = 0) const;
    // Of all upgrades from level 1 to the card's level plus the offset, without discounts.
    std::uint64_t GetCumulativeCurrencyCostOfLevel(const ICardLeveling& card, int offset = 0) const;

    CardUpgradeStatus GetBuildingCardUpgradeStatus(const ICardLeveling& card,
                                                   std::uint64_t softCurrencyAmount, int buildingsPlaced,
                                                   const IBuffController* buffController) const;
    CardUpgradeStatus GetPropertyCardUpgradeStatus(const ICardLeveling& card,
                                                   std::uint64_t softCurrencyAmount, bool purchased,
                                                   const IBuffController* buffController) const;

    int GetUsefulCopies(const ICardLeveling& card) const;  // until the highest level
    // For badges: the copies that upgrades can take.
    int GetUpgradeTokenCount(const ICardLeveling& card) const;
    bool HasEnoughCardsToUpgrade(const ICardLeveling& card, int additionalCards = 0) const;
    bool IsMaxedOrHasEnoughCardForMaxLevel(const ICardLeveling& card, int additionalCards = 0) const;
    bool IsMaxLevel(const ICardLeveling& card, int level) const;

private:
    CardUpgradeStatus GetCardUpgradeStatus(const ICardLeveling& card, std::uint64_t softCurrencyAmount,
                                           const IBuffController* buffController) const;
    int GetNumUpgradesAvailable(const ICardLeveling& card) const;
    bool HasEnoughCardsAt(int level, int cardCount) const;
    std::uint64_t CurrencyCostAt(int level) const;
    std::uint64_t CardCostAt(int level) const;
    int LevelsInTable() const;

    TableRow<UpgradeInfos> upgradeInfos;
    TableRow<UpgradeCostPerLevel> upgradeCostPerLevel;
    TableRow<UpgradeCardCostPerLevel> upgradeCardCostPerLevel;
};

// Whether its copies, and perhaps some more, pay for the next level. Never for a card that has no upgrades.
bool CanBeUpgraded(const GameEntity& card, int furtherCopies = 0);

// One copy is the building itself.
class BuildingUpgradeModule final : public UpgradeModule {
public:
    int MinimalUpgradeCount() const override { return 1; }
};

}  // namespace Velmora
