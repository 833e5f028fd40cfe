/*
 * Turns the rewards of a pack into the list of entries that its summary shows. Amounts are first
 * added up by id in three buckets, for cards, resources and packs. Only the cards are then looked
 * up in the inventories, sorted by tier and split into copies. Resources and packs follow them
 * with an amount but no entity.
 */
#include "screens/card_packs/card_pack_opening_rewards.h"

#include <algorithm>

#include "core/ids/unique_id.h"
#include "core/log/debug_tools.h"
#include "messages/cards.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

namespace {

using Category = CardPackOpeningCategoryTypes;
using Amounts = OrderedMap<UniqueId, std::uint64_t>;

// The first inventory that holds the id wins, and null inventories are passed over. The caller has
// to cope with a null result.
GameEntityPtr FindCard(const CardPackOpeningRewards::Inventories& inventories, const UniqueId& id) {
    for (const auto& inventory : inventories) {
        if (inventory && inventory->AllCards().contains(id)) return inventory->AllCards().at(id);
    }
    DebugTools::LogError("reward '{0}' is not present in the inventory of the player", id);
    return nullptr;
}

}  // namespace

void CardPackOpeningRewards::InitializeRewards(const std::vector<Reward>& rewards,
                                               const Inventories& inventories,
                                               const OrderedMap<UniqueId, int>& previousCardAmounts) {
    // Without this a second pack would be appended to the entries of the one before.
    Clean();
    Amounts cardAmounts, resources, packs;
    for (const Reward& reward : rewards) {
        const bool isResource = reward.id.Is(Tags::Resource);
        const bool isPack = reward.id.Is(Tags::Pack);  // packs have further tags
        // The resource tag is tested first and decides if an id has both. An id with neither tag
        // goes to the cards, where FindCard logs it if no inventory knows it.
        Amounts& bucket = isResource ? resources : isPack ? packs : cardAmounts;
        bucket[reward.id] += reward.value;
    }

    std::vector<GameEntityPtr> cards;
    for (const auto& [id, amount] : cardAmounts) {
        // The lookup runs before the amount is tested, so an unknown id is logged even if its
        // amount is zero.
        if (const GameEntityPtr card = FindCard(inventories, id); card && amount > 0) cards.push_back(card);
    }
    // Lowest tier first. The sort is stable, so cards of one tier stay in the order in which the
    // bucket gave them.
    std::ranges::stable_sort(cards, {},
                             [](const GameEntityPtr& card) { return card->Require<InfoModule>().Tier(); });
    for (const GameEntityPtr& card : cards) {
        const UniqueId id = card->ContentId();
        // The previous amounts must date from before the pack was granted, or no card would count
        // as new. A missing id and an amount of zero both mean that the player had none.
        AddCard(card, cardAmounts[id], !previousCardAmounts.contains(id) || previousCardAmounts.at(id) == 0);
    }
    for (const Amounts* bucket : {&resources, &packs}) {
        for (const auto& [id, amount] : *bucket)
            cardPackRewardDataList.push_back({id, Category::Resource, nullptr, amount});
    }
}

// Three copies of a new building give three entries of 1, with isUpgradeToken false, true, true;
// if the player had it already, all three are true. A property stays one entry with its whole
// amount, and its isUpgradeToken keeps the default false.
void CardPackOpeningRewards::AddCard(const GameEntityPtr& card, std::uint64_t amount, bool isNew) {
    if (card->Type() == GameEntityTypes::Property)
        return cardPackRewardDataList.push_back({card->ContentId(), Category::Property, card, amount});
    for (std::uint64_t copy = 0; copy < amount; ++copy)
        cardPackRewardDataList.push_back(
            {card->ContentId(), Category::Building, card, 1, copy > 0 || !isNew});
}

}  // namespace Velmora
