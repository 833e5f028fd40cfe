#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>

#include "simulation/modules/needs/need_module.h"

namespace Velmora {

// One need of a placed building: a business provides up to its maximum, a residence is filled up to it.
class SimulationNeed {
public:
    SimulationNeed(NeedDependency needData, std::uint32_t maxValue)
        : needData(std::move(needData)), baseMaxValue(maxValue) {}

    const NeedDependency& NeedData() const { return needData; }
    UniqueId GetUniqueId() const { return needData.data->NeedUniqueIdT(); }
    const std::string& Name() const { return needData.info->name; }  // key of a text

    std::uint32_t NeedBaseMaxValue() const { return baseMaxValue; }
    std::uint32_t NeedDecorationBonus() const { return decorationBonus; }
    std::uint32_t NeedTotalMaxValue() const { return baseMaxValue + decorationBonus; }
    std::uint32_t NeedCurrentValue() const { return currentValue; }
    std::uint32_t NeedToFill() const { return NeedTotalMaxValue() - currentValue; }
    bool IsFilled() const { return NeedToFill() == 0; }
    // What a business offers, or what a residence gets.
    std::uint32_t GetNeedValue() const {
        if (needData.usage == NeedUsage::Provide) return NeedTotalMaxValue();
        return needData.usage == NeedUsage::Consume ? currentValue : 0;
    }

    void UpdateValues(std::uint32_t maxValue) {
        baseMaxValue = maxValue;
        decorationBonus = 0;
        currentValue = 0;
    }
    void ApplyDecorationBonus(std::uint32_t bonus) { decorationBonus = bonus; }
    void Reset() { currentValue = 0; }
    // Returns what didn't fit.
    std::uint32_t FillNeed(std::uint32_t value) {
        const std::uint32_t taken = std::min(value, NeedToFill());
        currentValue += taken;
        return value - taken;
    }

    // Whether the missions have yet to hear of the current value.
    bool IsCurrentValueDirty() const { return reportedValue != currentValue; }
    void MarkAsReported() { reportedValue = currentValue; }

private:
    NeedDependency needData;
    std::uint32_t baseMaxValue;
    std::uint32_t decorationBonus = 0;
    std::uint32_t currentValue = 0;
    std::optional<std::uint32_t> reportedValue;
};

}  // namespace Velmora
