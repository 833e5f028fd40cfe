#pragma once

#include "engine/maths/rounding.h"
#include "schema/database/production_boost_data.h"
#include "schema/database/residential_profit_data.h"
#include "schema/rows/levels.h"
#include "simulation/entities/module.h"

namespace Velmora {

inline int ValueForLevel(const ProductionBoostData& boost, int level) {
    return LastSetAtLevel(boost.bonusPerLevel, level);
}
inline int GainForNextLevel(const ProductionBoostData& boost, int level) {
    return ValueForLevel(boost, level + 1) - ValueForLevel(boost, level);
}

// What a decoration adds to each need that the businesses of its property provide.
class ProductionBoostModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(boostData); }

    const ProductionBoostData& Data() const { return *boostData; }

private:
    TableRow<ProductionBoostData> boostData;
};

// The hourly rent of a residence: its minimum with empty needs, its maximum with full ones.
class ResidentialProfitModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(residentialProfit); }

    const ResidentialProfitData& GetResidentialProfitData() const { return *residentialProfit; }
    int GetMinProductionForLevel(int level) const {
        return LastSetAtLevel(residentialProfit->minProductionPerLevel, level);
    }
    int GetMaxProductionForLevel(int level) const {
        return LastSetAtLevel(residentialProfit->maxProductionPerLevel, level);
    }
    // The fill of the needs goes from 0 to 1.
    int GetNeedProductionForLevel(int level, float fill) const {
        return Truncate<int>(
            static_cast<float>(GetMaxProductionForLevel(level) - GetMinProductionForLevel(level)) * fill);
    }
    int GetRent(int level, float fill) const {
        return GetMinProductionForLevel(level) + GetNeedProductionForLevel(level, fill);
    }

private:
    TableRow<ResidentialProfitData> residentialProfit;
};

}  // namespace Velmora
