#pragma once

#include <memory>
#include <vector>

#include "core/city/city_layers.h"
#include "core/ids/identifiable.h"
#include "messages/entities.h"
#include "simulation/city/simulation_need.h"

namespace Velmora {

class CardModule;
class ProductionBoostModule;
class ResidentialProfitModule;
class SimulationProperty;
class UnlockabilityModule;

// A building card that stands on a property. A business provides needs, a residence consumes them and earns
// the more the fuller they are, a decoration strengthens the businesses. Its property does the recalculating.
class SimulationBuilding final : public Tracked,
                                 public IBuildingOf<SimulationProperty>,
                                 public IIdentifiable {
public:
    void Init(GameEntityPtr cardEntity, int tilesCount);

    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override { uniqueId = id; }
    Ref<SimulationProperty> Property() const override { return property; }
    void SetProperty(Ref<SimulationProperty> newProperty) { property = newProperty; }

    const GameEntityPtr& Entity() const { return entity; }
    CardModule& Card() const { return *cardModule; }
    const ResidentialProfitModule* ProfitModule() const { return profitModule; }  // of a residence
    NeedUsage BuildingNeedUsage() const { return needUsage; }
    int TilesOccupied() const { return tilesOccupied; }
    bool IsUnlocked() const;
    bool IsLandmark() const;

    // A building that was never unlocked has none.
    const std::vector<SimulationNeed>& Needs() const { return needs; }
    std::vector<SimulationNeed>& Needs() { return needs; }
    float GetNeedsFilledPercentage() const;  // 0 to 1
    std::uint32_t TotalNeedFulfilled() const;
    bool AreNeedsFulfilled() const;

    int RentPerHour() const { return rentPerHour; }
    int BaseRentPerHour() const { return baseRentPerHour; }  // with empty needs

    std::uint32_t GetDecorationBonus() const;  // what it gives
    std::uint32_t AppliedDecorationBonus() const { return appliedDecorationBonus; }
    bool ImbuedByDecorationBonus() const {
        return !needs.empty() && needs.front().NeedDecorationBonus() != 0;
    }

    // The steps of its property's rebuild, in this order.
    void RebuildNeeds();
    void ApplyDecorationBonus(std::uint32_t bonus);
    void RebuildCurrencyProduction();

private:
    UniqueId uniqueId;
    Ref<SimulationProperty> property;
    GameEntityPtr entity;
    CardModule* cardModule = nullptr;
    const UnlockabilityModule* unlockModule = nullptr;
    const INeedDependent* needDependentModule = nullptr;
    const ResidentialProfitModule* profitModule = nullptr;
    const ProductionBoostModule* boostModule = nullptr;
    NeedUsage needUsage = NeedUsage::None;
    int tilesOccupied = 0;

    std::vector<SimulationNeed> needs;
    int rentPerHour = 0;
    int baseRentPerHour = 0;
    int reportedRentPerHour = -1;
    std::uint32_t appliedDecorationBonus = 0;
};

using SimulationBuildings = std::vector<std::shared_ptr<SimulationBuilding>>;

}  // namespace Velmora
