/*
 * Tests draws from weighted entries, from the parser up to a whole reward. Draw puts the entries
 * into a single reward line, lets a StoreGrant process it over the cards below and returns the
 * names it gave. The random numbers are scripted only where the exact picks matter.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "store/bridges/player_data_bridge.h"
#include "store/core/store_grant.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using testing::UnorderedElementsAre;

// The tests refer to these cards by index. Villa has 10 copies of 10 and so fails only when the
// maximum is checked; Tower is locked and can never be drawn.
const std::vector<StoreCardData> Cards = {
    {"AC_House_s1_Hut", CityType::AtlanticCity, 1, true, 0, 10},
    {"AC_Hotel_s1_Inn", CityType::AtlanticCity, 1, true, 4, 10},
    {"AC_House_s3_Villa", CityType::AtlanticCity, 3, true, 10, 10},
    {"AC_House_s5_Tower", CityType::AtlanticCity, 5, false, 0, 10},
    {"Paris_House_s1_Attic", CityType::Paris, 1, true, 0, 10},
};

// The names of the cards, one for each copy.
std::vector<std::string> Draw(std::vector<std::string> entries, int count) {
    GameStoreContentStaticData line;
    line.rewardType = StoreRewardType::CardGacha;
    line.items = std::move(entries);
    line.baseCount = count;
    const PlayerDataSnapshot player;
    StoreGrant grant("Pack", Cards, player, nullptr);
    grant.ProcessReward(line);

    std::vector<std::string> names;
    // The name is what follows the last '_', "Hut" for "AC_House_s1_Hut", repeated once for each
    // copy in the packed reward.
    for (const RewardData& card : grant.packedReward.Rewards())
        names.insert(names.end(), card.quantity, card.uniqueId.substr(card.uniqueId.rfind('_') + 1));
    EXPECT_EQ(grant.rewardsContent.rewardedCards.size(), names.size());
    return names;
}

TEST(Gacha, DrawsByWeight) {
    const auto entries = ParseWeightedItemStringArray({"A[1]", "", " B [ 1 ]", "C[2]", "D[0]"});
    SharedRandom().Script({0, 0.5, 0.51, 0.99999999999});
    // The empty text is dropped, and the weights 1, 1, 2 and 0 add up to 4. The number 0.5 falls
    // on 2, the upper bound of B, which still belongs to B; 0.51 falls on 2.04 and gives C. D has
    // no weight and is not reached even by a number just below 1.
    EXPECT_THAT(GachaModule::GetRandomWeightedItems(entries, 4), ElementsAre("A", "B", "C", "C"));
    EXPECT_EQ(GachaModule::TryGetRandomWeightedItems(ParseWeightedItemStringArray({"A[0]"})), "A");
    EXPECT_FLOAT_EQ(GetNormalizedWeights(entries)[2].weight, 0.5f);
    for (const char* broken : {"A", "A[]", "A[x]", "A[-1]", "A[nan]", "A[inf]", "A[1e99]"})
        EXPECT_THROW(ParseWeightedItemString(broken), ArgumentError) << broken;
}

TEST(Gacha, ACardSetTakesTheUnlockedCardsThatFitAllItsTags) {
    // The digits are the indexes of the cards whose tags fit. They include 3, which must be
    // refused all the same because it is locked.
    const std::pair<const char*, const char*> cases[] = {
        {"CARDSET", "01234"},           {"cardset_ Paris_s1", "4"}, {"CARDSET_AC_NEW", "03"},
        {"CARDSET_UPGRADE_HOUSE", "2"}, {"CARDSET_S1_HOTEL", "1"},  {"CARDSET_LONDON", ""}};
    for (const auto& [text, fitting] : cases) {
        for (std::size_t i = 0; i < Cards.size(); ++i) {
            const bool fits = std::string_view(fitting).find('0' + i) != std::string_view::npos;
            EXPECT_EQ(CardSet(text).ValidateCardUniqueIdMatch(Cards[i], {}, false),
                      fits && Cards[i].isUnlocked)
                << text << " " << Cards[i].uniqueId;
        }
    }
    EXPECT_FALSE(CardSet("CARDSET").ValidateCardUniqueIdMatch(Cards[2], {}, true));
    EXPECT_TRUE(CardSet::IsGuaranteedStarCardSet({"CARDSET_S3_NEW[1]", "CARDSET_AC[1]", "CARDSET_S3[1]"}));
    EXPECT_FALSE(CardSet::IsGuaranteedStarCardSet({"CARDSET_S3[1]", "CARDSET_S4[1]"}));
}

TEST(Gacha, CardsRepeatOnlyWhenTheirSetHasNoOther) {
    EXPECT_THAT(Draw({"CARDSET_S1[1]"}, 3), UnorderedElementsAre("Hut", "Inn", "Attic"));
    // Villa is the only card with three stars, so it comes twice, even though its copies are
    // complete.
    EXPECT_THAT(Draw({"CARDSET_S3[1]"}, 2), ElementsAre("Villa", "Villa"));
    // The only card with five stars is locked, so that entry is passed over despite its weight of
    // 1000.
    EXPECT_THAT(Draw({"CARDSET_S5[1000]", "CARDSET_PARIS[1]"}, 1), ElementsAre("Attic"));
    EXPECT_THAT(Draw({"CARDSET_S5[1]"}, 4), IsEmpty());
    EXPECT_THAT(Draw({"AC_House_s1_Hut[1]"}, 3), SizeIs(9));
    EXPECT_THROW(Draw({"CARDSET_S1[1]"}, INT_MAX), ArgumentError);
}

}  // namespace
}  // namespace Velmora
