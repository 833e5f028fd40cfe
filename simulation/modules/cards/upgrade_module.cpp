/*
 * Answers what the next upgrade of a card costs in money and copies, and whether the player can
 * pay for it. The costs are in two lists, indexed by the level that the upgrade starts from. The
 * shorter list and the card's own limit together decide where upgrades end. The two public status
 * methods first check what their kind of card needs, then share the check of copies and money.
 * MinimalUpgradeCount lets a subclass hold copies back from that check.
 */
#include "simulation/modules/cards/upgrade_module.h"

#include <algorithm>
#include <climits>

#include "engine/base/format.h"
#include "messages/buffs.h"
#include "schema/database/upgrade_card_cost_per_level.h"
#include "schema/database/upgrade_cost_per_level.h"
#include "schema/database/upgrade_infos.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {
namespace {

std::uint64_t CostAt(const std::vector<std::uint64_t>& costs, int level, const GameEntity& card) {
    if (level < 1 || level > std::ssize(costs)) {
        throw IndexError(Format("{0} has no upgrade from level {1}", card.ContentId(), level));
    }
    // Levels count from 1: the entry at index 0 is the price for going from level 1 to 2.
    return costs[level - 1];
}

}  // namespace

void UpgradeModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(upgradeInfos);
    // The UpgradeInfos row names the two cost rows by id, so both are joined through it.
    identifier.JoinBy<UpgradeInfos>(upgradeCostPerLevel, &UpgradeInfos::CurrencyCostUniqueIdT);
    identifier.JoinBy<UpgradeInfos>(upgradeCardCostPerLevel, &UpgradeInfos::CardCostUniqueIdT);
}

std::uint64_t UpgradeModule::CurrencyCostAt(int level) const {
    return CostAt(upgradeCostPerLevel->upgradeCostList, level, Owner());
}

std::uint64_t UpgradeModule::CardCostAt(int level) const {
    return CostAt(upgradeCardCostPerLevel->upgradeCardCostList, level, Owner());
}

int UpgradeModule::LevelsInTable() const {
    // An upgrade needs both prices, so with lists of 10 and 8 entries only 8 levels count.
    return static_cast<int>(std::min(upgradeCostPerLevel->upgradeCostList.size(),
                                     upgradeCardCostPerLevel->upgradeCardCostList.size()));
}

Price UpgradeModule::GetCurrencyCost(const ICardLeveling& card, const IBuffController* buffController) const {
    const std::uint64_t cost = CurrencyCostAt(card.Level());
    return buffController ? buffController->UpgradeCost().Evaluate(Owner(), cost) : Price{cost, cost};
}

std::uint64_t UpgradeModule::GetCardCost(const ICardLeveling& card, int offset) const {
    return CardCostAt(card.Level() + offset);
}

std::uint64_t UpgradeModule::GetCumulativeCurrencyCostOfLevel(const ICardLeveling& card, int offset) const {
    std::uint64_t sum = 0;
    // The card's own level is left out, as its price is for the next upgrade. Costs of 100, 200
    // and 400 at level 3 give 300, and 700 with an offset of 1.
    for (int level = 1; level < card.Level() + offset; ++level) sum += CurrencyCostAt(level);
    return sum;
}

CardUpgradeStatus UpgradeModule::GetBuildingCardUpgradeStatus(const ICardLeveling& card,
                                                              std::uint64_t softCurrencyAmount,
                                                              int buildingsPlaced,
                                                              const IBuffController* buffController) const {
    if (buildingsPlaced < 1) return CardUpgradeStatus::BuildingNotPlaced;
    return GetCardUpgradeStatus(card, softCurrencyAmount, buffController);
}

CardUpgradeStatus UpgradeModule::GetPropertyCardUpgradeStatus(const ICardLeveling& card,
                                                              std::uint64_t softCurrencyAmount,
                                                              bool purchased,
                                                              const IBuffController* buffController) const {
    if (!purchased) return CardUpgradeStatus::UpgradeNotAvailable;
    return GetCardUpgradeStatus(card, softCurrencyAmount, buffController);
}

CardUpgradeStatus UpgradeModule::GetCardUpgradeStatus(const ICardLeveling& card,
                                                      std::uint64_t softCurrencyAmount,
                                                      const IBuffController* buffController) const {
    // Copies come before money, so a card that is short of both reports InsufficientCards. The
    // highest level isn't checked here, and a level beyond the lists throws from CostAt.
    if (!HasEnoughCardsAt(card.Level(), card.CopiesCount())) return CardUpgradeStatus::InsufficientCards;
    if (softCurrencyAmount < GetCurrencyCost(card, buffController).finalCost) {
        return CardUpgradeStatus::InsufficientFunds;
    }
    return CardUpgradeStatus::Upgradable;
}

int UpgradeModule::GetUsefulCopies(const ICardLeveling& card) const {
    // Levels without a price today will want copies again when they have one.
    if (LevelsInTable() < card.MaxLevel()) return INT_MAX;
    // With copy costs of 2, 4 and 8, a highest level of 3 and one copy held back, a card at level
    // 1 can use 1 + 2 + 4 = 7. The 8 is never added, since level 3 is the end.
    int copies = MinimalUpgradeCount();
    for (int level = card.Level(); !IsMaxLevel(card, level); ++level)
        copies += static_cast<int>(CardCostAt(level));
    return copies;
}

// Each copy counts, or a card won would seem lost. Those that don't pay for an upgrade yet show nowhere.
int UpgradeModule::GetUpgradeTokenCount(const ICardLeveling& card) const {
    if (!HasEnoughCardsToUpgrade(card)) return 0;
    return std::min(card.CopiesCount() - MinimalUpgradeCount(), card.MaxLevel() - card.Level());
}

// A removed building without a copy would be gone for good, so the price never takes the last one.
bool UpgradeModule::HasEnoughCardsAt(int level, int cardCount) const {
    // A building at a cost of 3 needs 4 copies, one being held back. Even a cost of 0 asks for one
    // copy beyond those.
    return cardCount - MinimalUpgradeCount() >= std::max(static_cast<int>(CardCostAt(level)), 1);
}

bool UpgradeModule::HasEnoughCardsToUpgrade(const ICardLeveling& card, int additionalCards) const {
    // The level has to be checked first, because CardCostAt throws for a level beyond the lists.
    return !IsMaxLevel(card, card.Level()) &&
           HasEnoughCardsAt(card.Level(), card.CopiesCount() + additionalCards);
}

int UpgradeModule::GetNumUpgradesAvailable(const ICardLeveling& card) const {
    int copies = card.CopiesCount();
    int count = 0;
    for (int level = card.Level(); level < LevelsInTable(); ++level) {
        if (!HasEnoughCardsAt(level, copies)) continue;
        copies -= static_cast<int>(CardCostAt(level));
        ++count;
    }
    return count;
}

bool UpgradeModule::IsMaxedOrHasEnoughCardForMaxLevel(const ICardLeveling& card, int additionalCards) const {
    return IsMaxLevel(card, additionalCards + card.Level() + GetNumUpgradesAvailable(card));
}

bool UpgradeModule::IsMaxLevel(const ICardLeveling& card, int level) const {
    // Where the lists end before the card's own limit, they win: 8 priced levels and a MaxLevel of
    // 10 make level 8 the highest.
    return level >= std::min(LevelsInTable(), card.MaxLevel());
}

bool CanBeUpgraded(const GameEntity& card, int furtherCopies) {
    const auto* upgrade = card.GetModule<UpgradeModule>();
    // An entity with an UpgradeModule must have a CardModule too; without the first, Require is
    // never reached.
    return upgrade && upgrade->HasEnoughCardsToUpgrade(card.Require<CardModule>(), furtherCopies);
}

}  // namespace Velmora
