#pragma once

#include <cstdint>
#include <memory>

#include "core/time/countdown_timer.h"
#include "engine/base/ordered_map.h"
#include "schema/database/card_random_selection/shop_daily_rotation_weight_data.h"
#include "schema/database/packed_content.h"
#include "schema/database/shop_layout.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

// One card of the day.
struct ShopDailyRotationItem {
    static constexpr std::uint64_t PACKED_CONTENT_QUANTITY = 1;

    CategoryType::Enum category{};
    RarityType::Enum rarity{};
    ShopCurrencyType::Enum currency{};
    std::uint32_t cost = 0;
    UniqueId cardId;
    bool purchased = false;  // saved, but a card may be bought again and again

    UniqueId ownerId;                 // of the rotation
    GameEntityPtr card;               // none while the player is in another city
    TableRow<ShopLayout> shopLayout;  // only with a card

    TableRows<Velmora::PackedContent> PackedContent() const;
    bool IsCardAvailableForPurchase() const;  // as long as further copies are of use
};

// The day of one rotation, as it is saved.
struct ShopDailyRotationTimer {
    OrderedMap<UniqueId, ShopDailyRotationItem> itemLookup;  // by card
    std::int64_t endEpoch = 0;                               // UTC
    std::shared_ptr<const CountdownTimer> timer;
};

// Single cards that change at midnight UTC, as many as it has rows of ShopLayout.
class ShopDailyRotationItemModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;

    UniqueId GetUniqueId() const { return Owner().ContentId(); }
    // Takes the running day from the timers, or draws a new one and enters it.
    void GenerateItems(OrderedMap<UniqueId, std::shared_ptr<ShopDailyRotationTimer>>& timers,
                       const std::vector<GameEntityPtr>& availableCards);
    const std::vector<ShopDailyRotationItem>& Items() const { return items; }  // cheapest first
    const std::shared_ptr<ShopDailyRotationTimer>& GetTimer() const { return day; }

    static std::int64_t NextUTCMidnight();

private:
    void Draw(const std::vector<GameEntityPtr>& availableCards);

    TableRows<ShopDailyRotationWeightData> weightData;
    TableRows<ShopLayout> shopLayouts;
    std::vector<ShopDailyRotationItem> items;
    std::shared_ptr<ShopDailyRotationTimer> day;
};

// A countdown that is reached already if the moment has passed.
std::shared_ptr<CountdownTimer> CountdownToEpoch(std::int64_t utcEpochSeconds);

}  // namespace Velmora
