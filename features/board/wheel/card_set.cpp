/*
 * Draws the cards of one day and settles the order in which they will be won. The pool is first
 * sorted into categories by the filters of the setup, then each slot fills its places by weighted
 * draws from them. The categories are shared by all slots of one call and count what was drawn, so
 * earlier draws make a card that is nearly complete less likely later. The win order comes last,
 * since it consists of indices into the finished list.
 */
#include "features/board/wheel/card_set.h"

#include "core/util/random_choice.h"
#include "features/board/wheel/stillyard_modules.h"
#include "simulation/entities/weighted_selection_helpers.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"

namespace Velmora {

namespace {

constexpr int FILTER_RETRIES = 5;  // for a whole slot
constexpr float PURCHASE_WEIGHT = 2, MAXED_WEIGHT = 0.01f, DEFAULT_WEIGHT = 1;

// A card that lacks either module never counts as maxed. The extra copies are treated as if the
// player owned them already.
bool IsMaxed(const GameEntity& entity, int extraCopies) {
    const auto* card = entity.GetModule<CardModule>();
    const auto* upgrade = entity.GetModule<UpgradeModule>();
    return card && upgrade && upgrade->IsMaxedOrHasEnoughCardForMaxLevel(*card, extraCopies);
}

// A card of one category, and how often it was drawn from there.
struct EntityProxy {
    // Copies drawn so far count as owned: a card that needs two more falls to 0.01 after its
    // second draw. The weight stays above zero, so it can still fill a place when nothing better
    // is left.
    float Weight() const {
        if (IsMaxed(*entity, selectCount)) return MAXED_WEIGHT;
        const auto* card = entity->GetModule<CardModule>();
        return card && !card->Purchased() ? PURCHASE_WEIGHT : DEFAULT_WEIGHT;
    }

    GameEntityPtr entity;
    int selectCount = 0;
};

struct Category {
    // A card that matches two filters has a proxy, and so a count, in both categories.
    std::vector<std::shared_ptr<EntityProxy>> available;
    std::vector<GameEntityPtr> fallback;  // can't be won, but fill a place on the wheel
};

struct WinProxy {
    float Weight() const { return weight; }

    // A weighted draw that finds nothing to pick yields this -1, which GenerateCardWinOrder checks
    // for.
    int index = -1;
    float weight = 0;
};

OrderedMap<UniqueId, Category> SortIntoCategories(const StillyardSlotSetupModule& setup,
                                                  const std::vector<GameEntityPtr>& pool) {
    OrderedMap<UniqueId, Category> categories;
    for (const UniqueId& filter : setup.IdentifiedFilters()) {
        // Creates the entry even when no card matches, so a filter without cards has an empty
        // category.
        Category& category = categories[filter];
        for (const GameEntityPtr& card : pool) {
            if (!WeightedSelectionHelpers::ValidateFilterForEntity(filter, *card)) continue;
            if (CanCardBeSelected(*card))
                category.available.push_back(std::make_shared<EntityProxy>(card));
            else
                category.fallback.push_back(card);
        }
    }
    return categories;
}

// Turns to the fallback when nothing can be won, and gives null when that is empty too. Fallback
// draws aren't counted, as those cards have no proxy.
GameEntityPtr DrawFrom(const Category& category) {
    if (category.available.empty())
        return category.fallback.empty() ? nullptr : RandomSelect(category.fallback);
    const auto proxy =
        category.available.size() == 1 ? category.available[0] : RandomSelectWeighted(category.available);
    if (!proxy) return nullptr;
    ++proxy->selectCount;
    return proxy->entity;
}

void FillSlot(const StillyardSlotSetupProxy& slot, OrderedMap<UniqueId, Category>& categories,
              StillyardCardSet& set) {
    const auto& entries = slot.weigthedEntries;
    // With a single entry another try would give the same category, so there is none. The tries
    // are shared by all places of the slot and are spent on categories without a winnable card.
    // Once the five are gone, a place takes what its draw gives, even a fallback card.
    int retries = entries.size() > 1 ? FILTER_RETRIES : 0;
    for (int place = 0; place < slot.slotCount; ++place) {
        TableRow<WeigthedSelectionEntry> entry;
        do {
            entry = entries.size() == 1 ? entries[0] : RandomSelectWeighted(entries);
        } while (entry && categories[entry->EntryUniqueIdT()].available.empty() && retries-- > 0);
        // Both lists grow together or not at all, so slotIds[i] belongs to cards[i]. A place
        // without a card leaves no gap.
        if (const GameEntityPtr card = entry ? DrawFrom(categories[entry->EntryUniqueIdT()]) : nullptr) {
            set.cards.push_back(card);
            set.slotIds.push_back(entry->UniqueIdT());
        }
    }
}

std::vector<int> GenerateCardWinOrder(const StillyardSlotSetupModule& setup,
                                      const std::vector<GameEntityPtr>& cards) {
    std::vector<WinProxy> left;
    for (const GameEntityPtr& card : cards)
        left.push_back({static_cast<int>(left.size()), setup.GetWeightForEntityWinOrder(*card)});
    // Cards without a weight are taken from the front once the weighted ones are gone, so their
    // order comes from this shuffle. With weights 0, 3 and 1, index 0 is last, and 1 comes before
    // 2 three times out of four.
    Shuffle(left);

    std::vector<int> order;
    while (!left.empty()) {
        const int picked = RandomSelectWeighted(left).index;
        order.push_back(picked >= 0 ? picked : left.front().index);  // those without a weight come last
        left.erase(std::ranges::find(left, order.back(), &WinProxy::index));
    }
    return order;
}

}  // namespace

bool CanCardBeSelected(const GameEntity& card) {
    const auto* unlock = card.GetModule<UnlockabilityModule>();
    // A card without an unlock condition counts as unlocked. The 0 means that just the copies
    // really owned matter here.
    return (!unlock || unlock->Satisfied()) && !IsMaxed(card, 0);
}

StillyardCardSet GenerateCardSet(const StillyardSlotSetupModule& setup,
                                 const std::vector<GameEntityPtr>& pool) {
    auto categories = SortIntoCategories(setup, pool);
    StillyardCardSet set;
    for (const StillyardSlotSetupProxy& slot : setup.SlotSetupProxies()) FillSlot(slot, categories, set);
    set.winOrder = GenerateCardWinOrder(setup, set.cards);
    return set;
}

}  // namespace Velmora
