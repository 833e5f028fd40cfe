/*
 * Chooses the single cards a rotation sells until the next UTC midnight and puts them in display
 * order. GenerateItems takes the rotation's entry from the caller's timers, replaces it when its
 * end is not the coming midnight, and binds the saved items to the cards it was handed. If none of
 * them binds, Draw adds new ones through weighted rolls. The entry is shared between the timers
 * and day, so whatever Draw adds lands in the saved state too, while items is a sorted copy
 * rebuilt on each call.
 */
#include "simulation/modules/shop/daily_rotation_module.h"

#include <algorithm>
#include <climits>
#include <deque>

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "engine/maths/random.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/equivalences.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {
namespace {

// The row is borrowed from weightData, so a Candidates must not outlive the Draw call that built
// it. The cards are shuffled once and then taken from the front.
struct Candidates {
    const ShopDailyRotationWeightData* row;
    std::deque<GameEntityPtr> cards;
};

bool IsMaxedOut(const GameEntity& card) {
    return card.Require<UpgradeModule>().IsMaxedOrHasEnoughCardForMaxLevel(card.Require<CardModule>());
}

bool Fits(const GameEntity& card, const ShopDailyRotationWeightData& row) {
    // A row of some other category gets a null pointer here and therefore fits no card.
    const UniqueId* category = row.category == CategoryType::Residential  ? &ConstsFilter::Residential
                               : row.category == CategoryType::Business   ? &ConstsFilter::Business
                               : row.category == CategoryType::Decoration ? &ConstsFilter::Decoration
                                                                          : nullptr;
    return category && card.ContentId().Is(*category) &&
           RarityEquivalence::ConvertToEnum(card.Require<InfoModule>().Tier()) == row.rarity;
}

// Needs at least one row, since the search ends one before the last. That last row is the answer
// when no earlier running sum reaches the roll, so the result can be dereferenced. With weights 5,
// 2 and 1 and a random value of 0.75, the roll is 6, the sums run 5, 7, and the second row is
// taken.
std::vector<Candidates>::iterator Roll(std::vector<Candidates>& rows) {
    std::uint32_t total = 0;
    for (const Candidates& each : rows) total += each.row->weight;
    const auto roll = static_cast<std::uint32_t>(SharedRandom().Value() * static_cast<float>(total));
    std::uint32_t sum = 0;
    return std::find_if(rows.begin(), rows.end() - 1,
                        [&](const Candidates& each) { return (sum += each.row->weight) >= roll; });
}

std::string NameOf(const ShopDailyRotationItem& item) {
    std::string name;
    if (item.card) LocalizationService::TryGetStaticValue(item.card->Require<InfoModule>().Name(), name);
    return name;
}

// Currency is compared before cost, so costs rise only within one currency. Names are looked up
// only when currency, cost and rarity all tie.
bool ShopDailyRotationItemComparer(const ShopDailyRotationItem& x, const ShopDailyRotationItem& y) {
    const auto order = std::tie(x.currency, x.cost, x.rarity) <=> std::tie(y.currency, y.cost, y.rarity);
    return order != 0 ? order < 0 : CompareNames(NameOf(x), NameOf(y)) < 0;
}

}  // namespace

std::shared_ptr<CountdownTimer> CountdownToEpoch(std::int64_t utcEpochSeconds) {
    const auto timer = std::make_shared<CountdownTimer>();
    const std::int64_t now = TimeService::UtcNowEpochSeconds();
    // Clamping in 64 bits comes before the cast, so the difference fits an int: a moment already
    // past gives 0, and one too far ahead gives INT_MAX.
    timer->SetCountdownDuration(static_cast<int>(std::clamp(utcEpochSeconds, now, now + INT_MAX) - now));
    return timer;
}

TableRows<PackedContent> ShopDailyRotationItem::PackedContent() const {
    return {std::make_shared<Velmora::PackedContent>(ownerId.RawValue(), cardId.RawValue(),
                                                     PACKED_CONTENT_QUANTITY)};
}

bool ShopDailyRotationItem::IsCardAvailableForPurchase() const {
    if (card) return !IsMaxedOut(*card);
    DebugTools::LogError(
        "ShopDailyRotationItem card is null or has not been initialized, make sure to call SetCard before "
        "calling this method");
    return false;
}

void ShopDailyRotationItemModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(weightData);
    identifier.Join(shopLayouts, IdentifierStatus::Optional);
}

std::int64_t ShopDailyRotationItemModule::NextUTCMidnight() {
    constexpr std::int64_t secondsPerDay = 24 * 60 * 60;
    // The division drops the time of day: 100000 is in day 1, so the result is 2 * 86400 = 172800.
    // Exactly at midnight it gives the following midnight, not the current one.
    return (TimeService::UtcNowEpochSeconds() / secondsPerDay + 1) * secondsPerDay;
}

void ShopDailyRotationItemModule::GenerateItems(
    OrderedMap<UniqueId, std::shared_ptr<ShopDailyRotationTimer>>& timers,
    const std::vector<GameEntityPtr>& availableCards) {
    // A reference, so that the new day assigned below is stored in the caller's map.
    auto& entry = timers[GetUniqueId()];
    // Also when the day lies ahead, because the clock did.
    if (!entry || entry->endEpoch != NextUTCMidnight()) {
        entry = std::make_shared<ShopDailyRotationTimer>();
        entry->endEpoch = NextUTCMidnight();
    }
    day = entry;
    day->timer = CountdownToEpoch(day->endEpoch);

    bool hasCards = false;
    for (auto& [cardId, item] : day->itemLookup) {
        const auto card = std::ranges::find(availableCards, cardId, &GameEntity::ContentId);
        // A saved item whose card is not among those given stays in the lookup without a card, and
        // can bind again on a later call.
        item.card = card != availableCards.end() ? *card : nullptr;
        item.ownerId = GetUniqueId();
        hasCards |= item.card != nullptr;
    }
    // This covers a fresh day and also a saved one with none of its cards at hand. In the second
    // case the new items join the old ones, which stay in the lookup.
    if (!hasCards) Draw(availableCards);

    items.clear();
    for (const auto& [cardId, item] : day->itemLookup) items.push_back(item);
    std::ranges::stable_sort(items, ShopDailyRotationItemComparer);
    auto layout = shopLayouts.begin();
    for (ShopDailyRotationItem& item : items) {
        // An item without a card uses up no layout: with two layouts and the second of three items
        // lacking a card, the first and third get them.
        if (item.card && layout != shopLayouts.end()) item.shopLayout = *layout++;
    }
}

void ShopDailyRotationItemModule::Draw(const std::vector<GameEntityPtr>& availableCards) {
    std::vector<Candidates> rows;
    for (const auto& row : weightData) {
        std::deque<GameEntityPtr> cards;
        for (const GameEntityPtr& card : availableCards) {
            if (Fits(*card, *row) && !IsMaxedOut(*card)) cards.push_back(card);
        }
        const int count = static_cast<int>(cards.size());
        // Each place swaps with a random one from itself onward. The upper bound of Range has to
        // be exclusive, because cards[count] does not exist.
        for (int i = 0; i < count; ++i) std::swap(cards[i], cards[SharedRandom().Range(i, count)]);
        if (count > 0) rows.push_back({row.get(), std::move(cards)});
    }
    // Stops early when the candidates run out, so four layouts and three cards give three items at
    // most.
    for (std::size_t pick = 0; pick < shopLayouts.size() && !rows.empty(); ++pick) {
        const auto rolled = Roll(rows);
        // Copied, because pop_front below destroys the element it came from.
        const GameEntityPtr card = rolled->cards.front();
        day->itemLookup.try_emplace(card->ContentId(),
                                    ShopDailyRotationItem{.category = rolled->row->category,
                                                          .rarity = rolled->row->rarity,
                                                          .currency = rolled->row->currency,
                                                          .cost = rolled->row->cost,
                                                          .cardId = card->ContentId(),
                                                          .ownerId = GetUniqueId(),
                                                          .card = card});
        rolled->cards.pop_front();
        // An emptied row has to go before the next roll, which reads the front card of whichever
        // row it lands on.
        if (rolled->cards.empty()) rows.erase(rolled);
    }
}

}  // namespace Velmora
