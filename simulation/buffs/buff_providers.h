#pragma once

#include "messages/buffs.h"
#include "simulation/buffs/buff_service_provider.h"

namespace Velmora {

struct GetAllCityMetricsResponse;

// Raises the rent of properties. Rent is worked out from time stamps, so a boost that has ended stays until
// every property has banked it.
class BuffBoostRentServiceProvider final : public BuffServiceProvider, public IBuffBoostRent {
public:
    BuffType::Enum BuffHandled() const override { return BuffType::RentProduction; }
    // One for all cities becomes one for each city that has any wealth.
    void AddBuff(float value, const UniqueId& filter, const UniqueId& city, TimeSpan duration) override;
    void RemoveAllBuffs() override;

    std::uint64_t RetrieveBoostedRent(const GameEntity& entity, std::uint64_t initialRent) const override {
        return Apply(entity, initialRent);
    }
    double EvaluateCurrencyGenerated(const GameEntity& entity, int productionPerHour,
                                     DateTime lastGenerationTime, DateTime currentTime) const override;
    bool TryGetActiveBuff(const GameEntity& entity, float& value) const override {
        return SumOfValues(entity, value);
    }

protected:
    void SetupCommunicatorCallback() override;
    bool OnBuffEndedTimeReached(const BuffInstance& buff) override;

private:
    void OnCityMetrics(const GetAllCityMetricsResponse& response);
    void OnRentProductionUpdated();

    bool isWaitingForRentProductionUpdate = false;
};

// Changes the coins that upgrades cost.
class BuffUpgradeCostServiceProvider final : public BuffServiceProvider, public IBuffUpgradeCost {
public:
    BuffType::Enum BuffHandled() const override { return BuffType::UpgradeCost; }
    Price Evaluate(const GameEntity& entity, std::uint64_t initialCost) const override;
};

}  // namespace Velmora
