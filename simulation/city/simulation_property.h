#pragma once

#include <memory>
#include <vector>

#include "core/city/city_layers.h"
#include "core/messaging/message_owner.h"
#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "schema/database/neighbourhood_type.h"
#include "simulation/city/doober_displayable.h"
#include "simulation/city/need_distribution.h"
#include "simulation/city/property_lock_state.h"
#include "simulation/city/simulation_metrics.h"
#include "simulation/city/simulation_property_need.h"
#include "simulation/player/wallet.h"

namespace Velmora {

class EvaluationParameters;
class GameActionCache;
class IBuffController;
class PropertyModule;
class SimulationCity;
class SimulationNeighbourhood;

// One plot of a city: its buildings serve each other's needs and earn rent into the plot's own wallet.
//
// Nothing ticks. What was earned since the wallet's time stamp is worked out on demand, and is banked before
// every change of production, so that each stretch of time is paid at the rate that it had.
class SimulationProperty : public Tracked,
                           public IProperty,
                           public IDooberDisplayable,
                           public ISimulationMetrics,
                           public MessageOwner {
public:
    static constexpr CurrencyType::Enum GENERATED_CURRENCY_TYPE = CurrencyType::SoftCurrency;
    using NeedPools = OrderedMap<UniqueId, SimulationPropertyNeed>;

    // A utility, a railroad or a plot to build on, as its id says.
    static std::shared_ptr<SimulationProperty> Create(const UniqueId& id);
    explicit SimulationProperty(const UniqueId& id = {}) : uniqueId(id) {}

    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override { uniqueId = id; }
    std::string OwnerName() const override { return uniqueId.RawValue(); }
    Ref<SimulationNeighbourhood> Neighbourhood() const { return neighbourhood; }
    void SetNeighbourhood(Ref<SimulationNeighbourhood> owner) { neighbourhood = owner; }
    const IBuffController* BuffController() const;  // nullptr until the city has it
    GameActionCache& MessageCache() const;

    // --- its card, which arrives some frames after the city's start ---

    void SetPropertyEntity(GameEntityPtr cardEntity);
    const GameEntityPtr& Entity() const { return entity; }
    CardModule* Card() const { return cardModule; }
    int Level() const override;
    int GetLevelCountUntilMaxLevel() const;
    NeighbourhoodType::Enum Type() const;
    bool IsPropertyOwned() const;
    PropertyLockState LockState() const { return lockState; }
    virtual void UpdatePropertyState();
    Event<> onEntityUpdate;  // after each UpdatePropertyState

    // --- buildings ---

    const SimulationBuildings& Buildings() const { return buildings; }
    // These two bank the rent and rebuild. The building has been through its Init.
    virtual void RegisterBuilding(const std::shared_ptr<SimulationBuilding>& building);
    virtual void UnregisterBuilding(const std::shared_ptr<SimulationBuilding>& building);
    // Between these two nothing is rebuilt.
    void StartRegisteringBuildings() { delayRentRebuilt = true; }
    void StopRegisteringBuildings();
    // Needs, rents and metrics, from the buildings and the levels of the cards.
    void RebuildRentProduction();

    // --- rent ---

    bool GeneratesRent() const { return !buildings.empty(); }
    int CalculateProduction() const { return production; }  // per hour, without boosts
    float HourlyCurrencyProductionNoBuff() const { return static_cast<float>(production); }
    float BaseHourlyCurrencyProduction() const { return static_cast<float>(baseBuildingProduction); }
    float GetRentBonusFactor() const;         // what a railroad or utility adds to the city's factor
    float GetRentProductionTimeSpan() const;  // hours of rent that it holds without the bonus of its colour
    std::uint64_t GetRentCapacity() const { return capacity; }
    std::uint64_t GetMoneyGeneratedSinceLastAction(DateTime now) const;
    std::uint64_t GetMaxRentFillRateInSeconds() const;  // from empty to full
    float GetSecondsUntilFull() const;                  // from what is banked; -1 for never

    std::uint64_t RentCurrentlyCollectable() const override;
    std::uint64_t MaxRentCollectable() const override { return GetRentCapacity(); }
    float RentGenerationRate() const override { return HourlyCurrencyProduction(); }
    bool IsRentCollectable() const override;
    bool IsMaxRentCapacity() const override;
    void CollectMoney() override;

    // Rent beyond the capacity is lost. Does nothing before the city earns: see SimulationCity::IsEarning.
    void GenerateRentIntoWallet();
    void UpdateRentProductionAndWallet();
    // Tells the missions once for each time that the wallet has filled up.
    void OnUpdate();
    bool CanSendFullRentGameActionMessage() const {
        return !sentGameActionMessageForFullRent && IsMaxRentCapacity();
    }

    // What the world saves and restores.
    Velmora::Wallet& Wallet() { return wallet; }
    const Velmora::Wallet& Wallet() const { return wallet; }
    DateTime LastWalletChangeTimestamp() const { return lastWalletChangeTimestamp; }
    void SetLastWalletChangeTimestamp(DateTime time);

    // --- needs ---

    const NeedPools& GetNeedPools() const { return needPools; }
    std::uint32_t PropertyDecorationBonus() const { return decorationBonus; }
    int TotalBasePopulation() const { return totalBasePopulation; }
    int TotalNeedsSupplied() const { return totalNeedsSupplied; }
    int TotalNeedsRequired() const { return totalNeedsRequired; }
    float TotalNeedsSatisfaction() const;
    const PropertyNeedDistribution& NeedDistribution() const { return needDistribution; }
    void CalculateNeedDistribution();

    void FillSupplyNeedsReport(std::vector<EvaluationParameters>& payloads) const;
    void FillBuildingNeedExchangeReport(const UniqueId& verb,
                                        std::vector<EvaluationParameters>& payloads) const;

    // Previews run on a scratch property and send nothing. It shares the buildings of the original, whose
    // needs therefore show the preview until the next one or the next rebuild; their rent stays.
    void CopyBuildingsAndNeighbourhoodTo(SimulationProperty& destination) const;
    void TemporaryRecalculation();
    void TemporaryRegistration(const std::shared_ptr<SimulationBuilding>& building,
                               BuildingEvaluatedStatus status);

    std::string PrintDebugReview() const;
    std::string PrintDebugReviewPerBuilding() const;

private:
    struct Earnings {
        double base = 0;
        double boosts = 0;
    };

    SimulationCity* City() const;
    bool IsBound() const;  // has its card, and a city with constants

    Earnings EarningsUntil(DateTime now) const;
    void CalculateCurrencyProduction();

    void MatchNeeds();
    void BroadcastNeedsMessages();
    void SendNeedExchangeGameActionMessages();
    void SendNeedExchangeNotFulFilledGameActionMessage(const SimulationBuilding& building);

    void CalculateMetrics();
    void PerformWealthCalculation();
    void PerformEfficiencyCalculation();
    void PerformPopulationCalculation();
    void CalculateTilesOccupied();

    UniqueId uniqueId;
    Ref<SimulationNeighbourhood> neighbourhood;
    GameEntityPtr entity;
    PropertyModule* propertyModule = nullptr;
    CardModule* cardModule = nullptr;
    PropertyLockState lockState = PropertyLockState::None;
    SimulationBuildings buildings;
    bool delayRentRebuilt = false;

    Velmora::Wallet wallet;
    DateTime lastWalletChangeTimestamp;
    Earnings unpaidFractions;  // of a coin; without them frequent banking would earn nothing
    int buildingProduction = 0;
    int baseBuildingProduction = 0;
    int production = 0;  // with the city's factor
    std::uint64_t capacity = 0;
    bool sentGameActionMessageForFullRent = false;
    mutable int rentBonusFactorLevel = -1;
    mutable float rentBonusFactorValue = 0;

    NeedPools needPools;
    PropertyNeedDistribution needDistribution;
    std::uint32_t decorationBonus = 0;
    int totalBasePopulation = 0;
    int totalNeedsSupplied = 0;
    int totalNeedsRequired = 0;
};

// Nothing can be built here. Owning it raises the rent of the whole city.
class SimulationRentedProperty : public SimulationProperty {
public:
    using SimulationProperty::SimulationProperty;
    void UpdatePropertyState() override;
    void RegisterBuilding(const std::shared_ptr<SimulationBuilding>&) override {}
    void UnregisterBuilding(const std::shared_ptr<SimulationBuilding>&) override {}
};

class SimulationRailroad final : public SimulationRentedProperty {
public:
    using SimulationRentedProperty::SimulationRentedProperty;
};

class SimulationUtility final : public SimulationRentedProperty {
public:
    using SimulationRentedProperty::SimulationRentedProperty;
};

}  // namespace Velmora
