#include "schema/save/city_problems/city_problems_save.h"

#include "core/ids/consts_filter.h"

namespace Velmora {

void CityProblemsSave::Upgrade(std::uint32_t from) {
    if (from < 1 || from > 3) return;
    // Each problem takes a slot of its city.
    for (const auto hash : activeCityProblemUniqueIds) {
        const UniqueId problem(hash);
        if (problem.IsEmpty()) continue;  // content that is gone; the id has logged it
        const auto cityId = ConstsFilter::City.Filter(problem).GetHashCode();
        auto city = std::ranges::find(cityDatas, cityId, &CityDataSave::citydId);
        if (city == cityDatas.end()) {
            city = cityDatas.emplace(cityDatas.end());
            city->citydId = cityId;
        }
        city->slotDatas.emplace_back().activeProblem = hash;
    }
    activeCityProblemUniqueIds.clear();
    version = from + 1;
}

}  // namespace Velmora
