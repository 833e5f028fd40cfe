#pragma once

#include <memory>
#include <vector>

#include "engine/base/ordered_map.h"
#include "messages/rewards.h"

namespace Velmora {

class GameEntity;
class IInventory;

enum class CardPackOpeningCategoryTypes { Building, Property, Resource, CardPack };

// One card of a pack's summary.
struct CardPackRewardData {
    UniqueId id;
    CardPackOpeningCategoryTypes category = CardPackOpeningCategoryTypes::Building;
    std::shared_ptr<GameEntity> entity;  // none for resources and packs
    std::uint64_t amountReceived = 0;
    bool isUpgradeToken = false;  // a further copy of a building
};

// Sorts what a pack held for display: cards by rarity, each copy of a building by itself, then resources, then packs.
class CardPackOpeningRewards {
public:
    using Inventories = std::vector<std::shared_ptr<const IInventory>>;

    // A reward that is no card, resource or pack is logged and left out.
    void InitializeRewards(const std::vector<Reward>& rewards, const Inventories& inventories,
                           const OrderedMap<UniqueId, int>& previousCardAmounts);
    const std::vector<CardPackRewardData>& GetCardPackRewardDataList() const {
        return cardPackRewardDataList;
    }
    void Clean() { cardPackRewardDataList.clear(); }

private:
    void AddCard(const std::shared_ptr<GameEntity>& card, std::uint64_t amount, bool isNew);

    std::vector<CardPackRewardData> cardPackRewardDataList;
};

}  // namespace Velmora
