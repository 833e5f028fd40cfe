/*
 * Turns the references in store rows into requirements and contents, and works out how much a
 * content line gives. Lookups go through the current GameStoreDatabase; amounts come from the
 * row's scale columns and a player snapshot.
 */
#include "store/database/store_records.h"

#include "store/bridges/player_data_bridge.h"
#include "store/database/game_store_database.h"

namespace Velmora {
namespace {

// None and numbers outside the enum give no value, which the caller treats as no growth.
std::optional<float> ScaleOf(ScaleType type, const PlayerDataSnapshot& snapshot) {
    switch (type) {
        case ScaleType::PlayerLevel:
            return static_cast<float>(snapshot.CurrentCityLevel());
        case ScaleType::RentPerHourTotal:
            return snapshot.rentPerHourTotal;
        case ScaleType::RentPerHourCurrentCity:
            return snapshot.rentPerHourCurrentCity;
        default:
            return std::nullopt;
    }
}

}  // namespace

const ShopRequirements& ResolvedRequirements::Get(int shopId, int itemId,
                                                  const std::vector<std::string>& references) const {
    const GameStoreDatabase& tables = GameStoreDatabase::Current();
    // exchange stores the new revision and returns the old one. From 3 to 4 the list is rebuilt;
    // the next call finds 4 and reuses it.
    if (std::exchange(tablesRevision, tables.Revision()) != tables.Revision())
        requirements = tables.ParseAndGetRequirementsData(shopId, itemId, references);
    return requirements;
}

ShopContents StoreItemRow::GetItemContent() const {
    return GameStoreDatabase::Current().ParseAndGetItemContentData(itemContent);
}

ShopContents GameStoreCardPackStaticData::GetPityContent() const {
    return GameStoreDatabase::Current().ParseAndGetItemContentData(pityContent);
}

std::uint64_t StoreContentRow::CalculateTotalCount(const PlayerDataSnapshot* snapshot) const {
    // Also keeps a negative multiplier from turning into a huge unsigned number below.
    if (countMultiplier <= 0) return 0;
    std::optional<float> scale = snapshot ? ScaleOf(scaleType, *snapshot) : std::nullopt;
    if (!scale) return static_cast<std::uint64_t>(std::max(0, baseCount)) * countMultiplier;
    if (scaleLimit > 0) scale = std::min(*scale, scaleLimit);
    // At scale 50 with full-from 100 this gives 50 * 0.25 = 12.5; base 100 and factor 2 then make
    // 125.
    if (*scale < scaleFullFrom) *scale *= std::pow(*scale / scaleFullFrom, 2.0f);

    const float bonus = std::floor(scaleFactor * *scale);
    const float total = (static_cast<float>(baseCount) + bonus) * static_cast<float>(countMultiplier);
    // The cap keeps the conversion within 64 bits.
    return total > 0 ? static_cast<std::uint64_t>(std::min(total, 1e18f)) : 0;
}

std::uint64_t StoreContentRow::GetCount() const {
    return CalculateTotalCount(&PlayerDataBridge::LatestPlayerDataSnapshot());
}

}  // namespace Velmora
