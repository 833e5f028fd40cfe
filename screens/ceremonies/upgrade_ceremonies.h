#pragma once

#include <optional>
#include <vector>

#include "screens/ceremonies/base_ceremony.h"
#include "simulation/modules/needs/need_module.h"

namespace Velmora {

class CardModule;
class GameEntity;
class SimulationBuilding;
class SimulationNeed;
class UnlockabilityModule;

// Make an upgrade's ceremony before its request is handled: the data is the card as it was before. A value that the
// card doesn't have, such as the rent of a decoration, is empty.

class UpgradeCeremonyData {
public:
    const std::shared_ptr<GameEntity> entity;
    const CardModule& cardModule;  // the live card
    const UniqueId cardUniqueId;
    const int levelPreUpgrade;
    std::uint64_t wealthValue = 0;

    const std::vector<NeedDependency>& GetNeedDependencies() const { return needDependencies; }
    std::optional<int> TryGetPreUpgradeDecorationBonus() const { return DecorationBonusAt(levelPreUpgrade); }
    std::optional<int> TryGetPostUpgradeDecorationBonus() const {
        return DecorationBonusAt(levelPreUpgrade + 1);
    }

protected:
    explicit UpgradeCeremonyData(std::shared_ptr<GameEntity> card);

private:
    std::optional<int> DecorationBonusAt(int level) const;
    std::vector<NeedDependency> needDependencies;
};

// Of a building's or a property's card.
class CardUpgradeCeremonyData : public UpgradeCeremonyData {
public:
    explicit CardUpgradeCeremonyData(std::shared_ptr<GameEntity> card);

    std::string cardName;  // a text key
    int cardTier = 0;
    const UnlockabilityModule* unlockabilityModule = nullptr;
    int copiesCountPreUpgrade = 0;
    std::uint64_t copiesNeedPreUpgrade = 0;   // for this upgrade
    std::uint64_t copiesNeedPostUpgrade = 0;  // for the next one; 0 when there is none
    std::uint64_t experienceValue = 0;
    int instancesCount = 0, maxInstancesPreUpgrade = 0, maxInstancesPostUpgrade = 0;  // of a building
    std::uint64_t rentCapacity = 0, rentPerHour = 0;                                  // of a property

    int GetCopiesCountPostUpgrade() const {
        return copiesCountPreUpgrade - static_cast<int>(copiesNeedPreUpgrade);
    }
    int GetInstanceUpgradeAmount() const { return maxInstancesPostUpgrade - maxInstancesPreUpgrade; }
    bool MaxInstanceCountWillIncrease() const { return GetInstanceUpgradeAmount() > 0; }
    bool HasResidentialProfitData() const { return TryGetMaxIncome().has_value(); }
    bool HasStatsToIncrease() const { return !GetNeedDependencies().empty() || HasResidentialProfitData(); }

    std::optional<int> TryGetPreUpgradeBaseIncome() const { return BaseIncomeAt(levelPreUpgrade); }
    std::optional<int> TryGetPostUpgradeBaseIncome() const { return BaseIncomeAt(levelPreUpgrade + 1); }
    std::optional<int> TryGetMaxIncome() const;
    std::optional<int> TryGetIncomeUpgradeAmount() const;
    std::optional<std::uint64_t> TryGetPreUpgradeRentPerHour() const {
        return RentPerHourAt(levelPreUpgrade);
    }
    std::optional<std::uint64_t> TryGetPostUpgradeRentPerHour() const {
        return RentPerHourAt(levelPreUpgrade + 1);
    }
    std::optional<std::uint64_t> TryGetPreUpgradeMaxRent() const { return MaxRentAt(levelPreUpgrade); }
    std::optional<std::uint64_t> TryGetPostUpgradeMaxRent() const { return MaxRentAt(levelPreUpgrade + 1); }

private:
    std::optional<int> BaseIncomeAt(int level) const;
    std::optional<std::uint64_t> RentPerHourAt(int level) const;
    std::optional<std::uint64_t> MaxRentAt(int level) const;
};

// Of a building that stands in the city.
class BuildingUpgradeCeremonyData : public UpgradeCeremonyData {
public:
    BuildingUpgradeCeremonyData(std::shared_ptr<GameEntity> card, Ref<SimulationBuilding> building);

    int GetUpgradedIncomeWithBonus() const;  // the building's rent as it is now
    static std::uint32_t GetCurrentNeedValue(const SimulationNeed& need);
    int TryGetPostUpgradeNeedsValue(std::size_t index) const;  // 0 beyond the card's needs

private:
    Ref<SimulationBuilding> building;
};

// Is played by a card or a panel on screen. One that finds none, since its card has left meanwhile, ends by itself.
class UpgradeCeremony : public BaseCeremony {
public:
    void TakeOver() { isTakenOver = true; }  // from now on whoever plays it has to complete it

protected:
    UpgradeCeremony() : BaseCeremony(CeremonyType::CardUpgrade) {}

private:
    void OnUpdateCeremony() override;

    static constexpr double LongestWait = 3;  // seconds

    double secondsWaited = 0;
    bool isTakenOver = false;
};

class CardUpgradeCeremony : public UpgradeCeremony {
public:
    explicit CardUpgradeCeremony(std::shared_ptr<GameEntity> card) : data(std::move(card)) {}
    const CardUpgradeCeremonyData& GetCeremonyData() const { return data; }

private:
    void OnStartCeremony() override {
        Broadcast(Synchronous(UpgradeCardCeremonyStarted{.cardId = data.cardUniqueId}));
    }
    const CardUpgradeCeremonyData data;
};

class BuildingUpgradeCeremony : public UpgradeCeremony {
public:
    BuildingUpgradeCeremony(std::shared_ptr<GameEntity> card, Ref<SimulationBuilding> building)
        : data(std::move(card), building) {}
    const BuildingUpgradeCeremonyData& GetCeremonyData() const { return data; }

private:
    void OnStartCeremony() override { Broadcast(UpgradeCardCeremonyStarted{.cardId = data.cardUniqueId}); }
    const BuildingUpgradeCeremonyData data;
};

}  // namespace Velmora
