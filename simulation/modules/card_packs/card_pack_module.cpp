/*
 * Draws the random cards of a pack and measures how often rewards come out of it. SetEntityPool
 * sorts the cards on offer by tier and category, and FillRewardContent draws from that sorting:
 * rarity guarantees first, category guarantees next, fillers last. The draws collect in the
 * report, one list for each kind, before their merged sum goes to the container. The pool must be
 * set before a fill, because without one no draw yields a card. EvaluateOdds builds the rewards of
 * the entity's RewardModule again and again and averages what it counts.
 */
#include "simulation/modules/card_packs/card_pack_module.h"

#include <algorithm>

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "engine/base/enum.h"
#include "engine/maths/random.h"
#include "schema/database/card_pack_data.h"
#include "schema/database/card_random_selection/category_guarantee_data.h"
#include "schema/database/card_random_selection/weight_per_category_data.h"
#include "schema/database/copy_per_rarity_data.h"
#include "schema/database/filler_card_data.h"
#include "schema/database/rarity_based_data.h"
#include "schema/rows/rewards.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {
namespace {

// A card belongs to the first of these that it carries.
constexpr std::pair<CategoryType::Enum, Tag> categories[] = {
    {CategoryType::Residential, Tags::Residential}, {CategoryType::Business, Tags::Business},
    {CategoryType::Decoration, Tags::Decoration},   {CategoryType::Utility, Tags::Utility},
    {CategoryType::Railroad, Tags::Railroad},       {CategoryType::Property, Tags::Property}};

// nullptr without rows; the first row when nothing has any weight.
template <class Row, class Weight>
const Row* PickByWeight(const TableRows<Row>& rows, const Weight& weightOf) {
    if (rows.empty()) return nullptr;
    float sum = 0;
    for (const auto& row : rows) sum += static_cast<float>(weightOf(*row));
    // The first row whose running total reaches the target wins. Weights 1, 3 and 6 with a random
    // value of 0.35 give a target of 3.5; the totals run 1, 4, so the second row is picked.
    const float target = sum * SharedRandom().Value();
    float total = 0;
    for (const auto& row : rows) {
        total += static_cast<float>(weightOf(*row));
        if (total >= target) return row.get();
    }
    return rows.back().get();
}

int RandomIndex(const std::vector<UniqueId>& cards) {
    // Range leaves out its upper bound, so the result is a valid index as long as the list isn't
    // empty.
    return SharedRandom().Range(0, static_cast<int>(cards.size()));
}

}  // namespace

void CardPackModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(cardPackData);
    identifier.Join(copyPerRarityData, IdentifierStatus::Optional);
    identifier.Join(fillerCardData, IdentifierStatus::Optional);
    identifier.Join(rarityBasedData, IdentifierStatus::Optional);
    identifier.Join(categoryGuaranteeData, IdentifierStatus::Optional);
    identifier.Join(weightPerCategoryData, IdentifierStatus::Optional);
}

ModuleInitResult CardPackModule::Initialize(const CompositeContent& content) {
    report.id = content.GetUniqueId();
    // Without a table to draw from the pack is still valid, but proceduralContentValid stays false
    // and FillRewardContent adds nothing.
    if (rarityBasedData.empty() && categoryGuaranteeData.empty() && weightPerCategoryData.empty())
        return true;
    // FillRewardContent and DrawCopies dereference these two rows without a check and rely on this
    // flag.
    proceduralContentValid = copyPerRarityData && fillerCardData;
    if (proceduralContentValid) return true;
    return ModuleInitResult::Failure("A pack that draws cards needs CopyPerRarityData and FillerCardData");
}

std::uint64_t CardPackModule::GetBaseCardCount() const {
    std::uint64_t count = fillerCardData ? fillerCardData->count : 0;
    for (const auto& row : categoryGuaranteeData) count += row->count;
    // Despite its name, guaranteedRarity is a number of cards; the tier is in rarity.
    for (const auto& row : rarityBasedData) count += row->guaranteedRarity;
    return count;
}

bool CardPackModule::CanSkipCeremony() const {
    return cardPackData->skipCeremony;
}

void CardPackModule::SetEntityPool(const std::vector<GameEntityPtr>& entityPool) {
    report.entities.clear();
    cardPerRarityDictionary.clear();  // a filler of a tier that only another city has would be lost
    for (const GameEntityPtr& entity : entityPool) {
        const UniqueId& id = entity->ContentId();
        report.entities.push_back(id);
        CardRaritySorting& sorting = cardPerRarityDictionary[entity->Require<InfoModule>().Tier()];
        sorting.allCards.push_back(id);
        // A card with none of these tags stays in allCards alone: a rarity guarantee can draw it,
        // a category guarantee or a filler can't.
        for (const auto& [category, tag] : categories) {
            if (!id.Is(tag)) continue;
            sorting.sortedPerCategory[category].push_back(id);
            break;
        }
    }
}

const CardPackModule::CardRaritySorting* CardPackModule::SortingOf(int tier) const {
    // The pointer leads into the map, so it must not be kept across a call of SetEntityPool, which
    // clears it.
    const auto found = cardPerRarityDictionary.find(tier);
    return found == cardPerRarityDictionary.end() ? nullptr : &found->second;
}

int CardPackModule::TierInPool(const UniqueId& card) const {
    for (const auto& [tier, sorting] : cardPerRarityDictionary) {
        if (std::ranges::find(sorting.allCards, card) != sorting.allCards.end()) return tier;
    }
    // EvaluateOdds relies on the 0 to keep such a reward out of the rarity counters.
    return 0;
}

void CardPackModule::FillRewardContent(IRewardContainer& container) {
    if (!proceduralContentValid) return;
    // The draws append, so rewards left from the last opening would be paid out again.
    report.rarityGuaranteedRewards.clear();
    report.categoryGuaranteedRewards.clear();
    report.fillerRewards.clear();

    DrawRarityGuarantees();
    for (const auto& row : categoryGuaranteeData) {
        // Category cards and fillers are drawn one by one, each with a new choice of rarity, so
        // the same card can come twice in one pack.
        for (int i = 0; i < row->count; ++i) DrawCategoryGuarantee(row->category);
    }
    for (int i = 0; i < fillerCardData->count; ++i) DrawFiller();
    container.AddRewards(report.TotalProceduralRewards());
}

// A player who has no card of the rarity unlocked gets the next best, in the copies that were promised.
void CardPackModule::DrawRarityGuarantees() {
    for (const auto& row : rarityBasedData) {
        // With a promised tier of 4 and a pool of tiers 1 and 2, this tries 4 and 3, then draws
        // from 2, but with the copies of tier 4. If no tier down to 0 has a card, the row yields
        // nothing.
        for (int tier = row->rarity; tier >= 0; --tier) {
            const CardRaritySorting* sorting = SortingOf(tier);
            if (!sorting || sorting->allCards.empty()) continue;
            Draw(sorting->allCards, row->guaranteedRarity, row->rarity, report.rarityGuaranteedRewards);
            break;
        }
    }
}

void CardPackModule::DrawCategoryGuarantee(CategoryType::Enum category) {
    const auto cardsOf = [category](const CardRaritySorting* sorting) -> const Cards* {
        if (!sorting || !sorting->sortedPerCategory.contains(category)) return nullptr;
        return &sorting->sortedPerCategory.at(category);
    };
    // Tiers that lack the category weigh nothing. When that leaves no weight at all, the first row
    // comes back; if its tier has no such card, the candidates come from the whole pool and the
    // row only decides the copies.
    const RarityBasedData* picked = PickByWeight(rarityBasedData, [&](const RarityBasedData& row) {
        return cardsOf(SortingOf(row.rarity)) ? row.fillerWeight : 0;
    });
    if (!picked) return;

    Cards candidates;
    if (const Cards* cards = cardsOf(SortingOf(picked->rarity))) candidates = *cards;
    if (candidates.empty()) {
        for (const auto& [tier, sorting] : cardPerRarityDictionary) {
            if (const Cards* cards = cardsOf(&sorting)) {
                candidates.insert(candidates.end(), cards->begin(), cards->end());
            }
        }
    }
    Draw(candidates, 1, picked->rarity, report.categoryGuaranteedRewards);
}

void CardPackModule::DrawFiller() {
    // The tier is drawn first, then a category in it, then a card evenly from that list. A tier
    // with 3 of 4 weights, a category with half and 5 cards give each card 0.75 * 0.5 / 5 = 7.5%.
    const RarityBasedData* rarity = PickByWeight(rarityBasedData, [this](const RarityBasedData& row) {
        return SortingOf(row.rarity) ? row.fillerWeight : 0;
    });
    const CardRaritySorting* sorting = rarity ? SortingOf(rarity->rarity) : nullptr;
    if (!sorting) return;

    const auto& sorted = sorting->sortedPerCategory;
    const auto* picked = PickByWeight(weightPerCategoryData, [&](const WeightPerCategoryData& row) {
        return sorted.contains(row.category) ? row.weight : 0;
    });
    // A tier can consist of cards without a category, and then begin() below would have nothing to
    // point to.
    if (!picked || sorted.empty()) return;

    auto found = sorted.find(picked->category);
    // Happens when no category with a weight is in this tier, so that PickByWeight fell back on
    // its first row.
    if (found == sorted.end()) {
        found = sorted.begin();
        DebugTools::LogErrorWithAnalytics(
            ErrorCode::CardPackGeneration,
            Format("{0} not found in sorted categories. Attempting to default to {1}.",
                   EnumName(picked->category), EnumName(found->first)));
    }
    Draw(found->second, 1, rarity->rarity, report.fillerRewards);
}

// A card comes again only after every candidate was drawn.
void CardPackModule::Draw(const Cards& candidates, int count, int rarity, std::vector<Reward>& result) const {
    if (candidates.empty()) return;
    Cards left;
    for (int i = 0; i < count; ++i) {
        // Five cards from three candidates are each of the three once, then two different ones
        // again.
        if (left.empty()) left = candidates;
        const auto card = left.begin() + RandomIndex(left);
        // The rarity sets only the copies and may differ from the card's own tier. The iterator
        // points into left, so the card is copied before it is erased.
        result.push_back({*card, DrawCopies(rarity)});
        left.erase(card);
    }
}

std::uint64_t CardPackModule::DrawCopies(int rarity) const {
    // Both ends can come up: for 2 to 4 copies the bound passed is 5, which Range leaves out.
    const auto [least, most] = CopiesOf(*copyPerRarityData, rarity);
    return SharedRandom().Range(least, most + 1);
}

CardPackOddsReport CardPackModule::EvaluateOdds(int iterations) {
    CardPackOddsReport odds(Owner().ContentId(), iterations);
    const auto& rewardModule = Owner().Require<RewardModule>();
    const auto& infos = rewardModule.CardBasicInfos();
    for (int i = 0; i < iterations; ++i) {
        for (const Reward& reward : rewardModule.BuildRewards()) {
            odds.IncrementRewardOccurrences(reward.id);
            // The first tag is that of one star.
            const int tier = infos.contains(reward.id) ? infos.at(reward.id)->tier : TierInPool(reward.id);
            if (tier >= 1 && tier <= std::ssize(ConstsFilter::RarityTags)) {
                ++odds.rarityCounters[ConstsFilter::RarityTags[tier - 1]];
            }
            for (const auto& [category, tag] : categories) {
                if (reward.id.Is(tag)) ++odds.categoryCounters[tag];
            }
        }
    }
    odds.AverageOccurrences();
    return odds;
}

}  // namespace Velmora
