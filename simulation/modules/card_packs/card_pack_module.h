#pragma once

#include "messages/entities.h"
#include "schema/database/category_type.h"
#include "simulation/modules/card_packs/card_pack_reports.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {

struct CardPackData;
struct CategoryGuaranteeData;
struct CopyPerRarityData;
struct FillerCardData;
struct RarityBasedData;
struct WeightPerCategoryData;

// Draws the cards of a pack from a pool: those guaranteed by rarity, those guaranteed by category, then the
// fillers by their weights. All chance comes from SharedRandom.
class CardPackModule final : public Module, public IRewardGenerator {
public:
    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;

    void SetEntityPool(const std::vector<GameEntityPtr>& entityPool);
    void FillRewardContent(IRewardContainer& container) override;
    CardPackOddsReport EvaluateOdds(int iterations);
    // Of the last opening, without the pack's fixed rewards.
    const CardPackGenerationReport& GenerationReport() const { return report; }

    std::uint64_t GetBaseCardCount() const;
    bool CanSkipCeremony() const;
    const TableRows<RarityBasedData>& GetRarityBasedData() const { return rarityBasedData; }
    const TableRows<CategoryGuaranteeData>& GetCategoryGuaranteeData() const { return categoryGuaranteeData; }

private:
    using Cards = std::vector<UniqueId>;
    // The cards of one tier. Tiers and categories that an earlier pool had stay, with empty lists.
    struct CardRaritySorting {
        Cards allCards;
        OrderedMap<CategoryType::Enum, Cards> sortedPerCategory;
    };

    void DrawRarityGuarantees();
    void DrawCategoryGuarantee(CategoryType::Enum category);
    void DrawFiller();
    void Draw(const Cards& candidates, int count, int rarity, std::vector<Reward>& result) const;
    std::uint64_t DrawCopies(int rarity) const;
    const CardRaritySorting* SortingOf(int tier) const;
    int TierInPool(const UniqueId& card) const;  // 0 for what isn't a card of the pool

    TableRow<CardPackData> cardPackData;
    TableRow<CopyPerRarityData> copyPerRarityData;
    TableRow<FillerCardData> fillerCardData;
    TableRows<RarityBasedData> rarityBasedData;
    TableRows<CategoryGuaranteeData> categoryGuaranteeData;
    TableRows<WeightPerCategoryData> weightPerCategoryData;
    bool proceduralContentValid = false;

    OrderedMap<int, CardRaritySorting> cardPerRarityDictionary;
    CardPackGenerationReport report;
};

}  // namespace Velmora
