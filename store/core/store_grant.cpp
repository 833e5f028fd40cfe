/*
 * Turns the content lines of an item into a packed reward for the game and a matching list for the
 * ceremony, making the random draws on the way. ProcessReward handles a line by its type, and a
 * content gacha calls it again for what it has drawn. Both results must be filled together, or the
 * player would be shown something else than what arrives. All lines of a grant share one budget of
 * steps.
 */
#include "store/core/store_grant.h"

#include "store/core/content_overrider.h"
#include "store/database/game_store_database.h"
#include "store/database/table_text.h"

namespace Velmora {
namespace {

constexpr int MaxGachaDepth = 8;

std::vector<StoreCardData> Matching(const CardSet& set, const std::vector<StoreCardData>& cards,
                                    const std::vector<StoreCardData>& ignored) {
    std::vector<StoreCardData> matching;
    for (const StoreCardData& card : cards) {
        if (set.ValidateCardUniqueIdMatch(card, ignored, false)) matching.push_back(card);
    }
    return matching;
}

}  // namespace

int StoreGrant::Spend(std::uint64_t steps) {
    // The test comes before the subtraction because stepsLeft is unsigned and would wrap. What
    // passes is at most 5000, so the cast to int can't lose anything.
    if (steps > stepsLeft) throw ArgumentError(Format("{0} gives too many things at once", itemName));
    stepsLeft -= steps;
    return static_cast<int>(steps);
}

void StoreGrant::ProcessReward(const GameStoreContentStaticData& line, int depth) {
    // A replacement takes the place of the whole line: its type and count are ignored, and each
    // listed card comes once.
    if (const auto replacement =
            overrider ? overrider->TryOverrideContent(itemName, line.name) : std::nullopt) {
        usedMissionIds.insert(replacement->missionId);
        for (const std::string& id : replacement->cardIds) AddCard(id, 1);
        return;
    }

    const std::uint64_t count = line.CalculateTotalCount(&snapshot);
    if (count == 0) return;
    if (CurrencyOfReward(line.rewardType)) {
        packedReward.Add(line.rewardType, count);
        rewardsContent.AddCurrency(line.rewardType, count);
    } else if (line.rewardType == StoreRewardType::Card) {
        for (const std::string& id : line.items) AddCard(id, count);
    } else if (line.rewardType == StoreRewardType::CardGacha) {
        DrawCards(line, count);
    } else if (line.rewardType == StoreRewardType::ItemContentGacha) {
        DrawContents(line, count, depth);
    }
}

void StoreGrant::AddCard(const std::string& id, std::uint64_t copies) {
    const std::string card = TableText::Trim(id);
    rewardsContent.AddCardFromList(card, cards, Spend(copies));
    packedReward.Add(StoreRewardType::Card, copies, card);
}

void StoreGrant::DrawCards(const GameStoreContentStaticData& line, std::uint64_t count) {
    WeightedItems<std::string> entries = ParseWeightedItemStringArray(line.items);
    // With a count of 3 and a named card as the only entry, three picks add 3 copies each, 9 in
    // all, for 3 + 9 = 12 steps.
    for (int picksLeft = Spend(count); picksLeft > 0 && !entries.empty();) {
        const std::string entry = *GachaModule::TryGetRandomWeightedItems(entries);
        const std::optional<CardSet> set = CardSet::TryParseCardSet(entry);
        if (!set) {
            AddCard(entry, count);  // a named card comes as often as the line has picks, at each pick
        } else if (!TryDrawFrom(*set, entry)) {
            // A set without any card to give is removed and costs no pick; the loop ends early
            // once no entry is left.
            std::erase_if(entries, [&](const auto& other) { return other.item == entry; });
            continue;
        }
        --picksLeft;
    }
}

// A card is repeated only when the set has no other.
bool StoreGrant::TryDrawFrom(const CardSet& set, [[maybe_unused]] const std::string& text) {
    // Cards added by name aren't in cardsGiven, so a set may still draw them.
    std::vector<StoreCardData> candidates = Matching(set, cards, cardsGiven);
    if (candidates.empty()) candidates = Matching(set, cardsGiven, {});
    const std::optional<StoreCardData> card = GachaModule::TryGetRandomItem(candidates);
    if (!card) return false;
    DEV_LOG(Format("Valid cards for {0} : {1}", text, candidates.size()));
    DEV_LOG("Card selected: " + card->uniqueId);
    cardsGiven.push_back(*card);
    packedReward.Add(StoreRewardType::Card, 1, card->uniqueId);
    rewardsContent.AddCard(*card);
    return true;
}

void StoreGrant::DrawContents(const GameStoreContentStaticData& line, std::uint64_t count, int depth) {
    // The lines of the item itself have depth 0, so eight nested draws pass and a ninth, at depth
    // 8, throws.
    if (depth >= MaxGachaDepth) throw ArgumentError(Format("The content {0} draws itself", line.name));
    const WeightedItems<std::string> entries = ParseWeightedItemStringArray(line.items);
    for (const std::string& reference : GachaModule::GetRandomWeightedItems(entries, Spend(count))) {
        if (const auto drawn = GameStoreDatabase::Current().TryGetItemContentData(reference))
            ProcessReward(*drawn, depth + 1);
    }
}

}  // namespace Velmora
