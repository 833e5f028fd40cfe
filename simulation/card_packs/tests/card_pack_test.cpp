/*
 * Checks card packs from the order of opening down to the odds of single cards. The first two
 * tests play through an EconomyGame, where packs are given or gifted and the inventory is read
 * afterwards. The others mostly fetch a pack entity, set the pool of its CardPackModule themselves
 * and draw from it directly, so the cards that the player has unlocked don't matter. The pool has
 * to be set before the draw, and a generation report is read before the next draw.
 */
#include <gtest/gtest.h>

#include "engine/maths/random.h"
#include "messages/card_packs.h"
#include "messages/content_access.h"
#include "messages/entities.h"
#include "simulation/card_packs/card_pack_service.h"
#include "simulation/modules/card_packs/card_pack_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/player/testing/economy_game.h"

namespace Velmora {
namespace {

// The villa pack is fixed at two copies of one card, so its results can be counted exactly.
// AC_Pack_Odds holds 4 fillers, 1 guaranteed card of three stars and 1 decoration. Its filler
// weights add up to 100, so 60 means a share of 0.6.
constexpr char Packs[] = R"(
kind fixedPack:
  like: lessonPack
  id: $city_Pack_$name
fixedPack AC_Pack_Villas: {gives: {AC_House_s3_Villa: 2}}

pack AC_Pack_Odds:
  fillers: 4
  RarityBasedData:
    - {rarity: OneStar, fillerWeight: 60}
    - {rarity: TwoStars, fillerWeight: 30}
    - {rarity: ThreeStars, guaranteedRarity: 1, fillerWeight: 10}
  CategoryGuaranteeData: {category: Decoration, rarity: OneStar, count: 1}
)";

TEST(CardPacks, OpenOneAfterTheOtherWhateverIsAmongThem) {
    EconomyGame game({.tables = Packs});
    const UniqueId villa("AC_House_s3_Villa"), villas("AC_Pack_Villas");
    Spy<CardPackOpeningCeremonyTriggerMessage> opened;
    const Spy<RewardProcessedMessage> processed;

    ExpectLog("Error: Pack 'AC_Pack_Nowhere' not found");
    // The unknown pack comes first in the list, to show that it doesn't keep the two behind it
    // from opening.
    game.Give({{UniqueId("AC_Pack_Nowhere"), 1}, {villas, 2}});
    game.Step(5);
    ASSERT_EQ(opened.Count(), 2);
    EXPECT_EQ(opened[0].previousCardCopies.at(villa), 0);
    // Each villa pack gives two copies, so the second ceremony has to see the two from the first.
    // A count taken for both packs at once would show 0 here.
    EXPECT_EQ(opened[1].previousCardCopies.at(villa), 2);
    EXPECT_EQ(processed.Count(), 2);

    EXPECT_TRUE(game.Give({{villas, 0}}).empty());
    game.Ask(GiftCardPackRequest{.packId = villas, .amount = 1});
    EXPECT_EQ(opened.Count(), 2) << "a gift has no ceremony";
    // Two packs with a ceremony and one gift, at two copies each, make 6. The pack given zero
    // times adds nothing.
    EXPECT_EQ(game.Card(villa).CopiesCount(), 6);

    // A new player has unlocked only cards of one star: they stand in for the three that are guaranteed.
    opened.Clear();
    game.Give({{UniqueId("AC_Pack_Random_VS2"), 1}});
    EXPECT_TRUE(opened.Last().adExtraRewardModule);
    // With an empty list the loop below would check nothing and still pass.
    ASSERT_FALSE(opened.Last().rewardsToDisplay.empty());
    for (const Reward& card : opened.Last().rewardsToDisplay) {
        EXPECT_LE(game.Entity(card.id)->Require<InfoModule>().Tier(), 1) << card.ToString();
    }
}

TEST(CardPacks, EveryPackGivesAllItsCardsFromWhatIsUnlockedInItsCity) {
    EconomyGame game;
    // Gifts one pack and returns its report by value, so a later opening can't change a report
    // that a test still holds.
    const auto open = [&](const UniqueId& pack) {
        game.Ask(GiftCardPackRequest{.packId = pack, .amount = 1});
        return *CardPackService::Instance()->LastReport();
    };
    // Looks in the pool that the pack drew from, not at the cards it drew, so one opening is
    // enough. A card listed twice counts as a failure too. Each call really gives the player a
    // pack.
    const auto poolHas = [&](const UniqueId& card) {
        return std::ranges::count(open(UniqueId("AC_Pack_Random_VS1")).entities, card) == 1;
    };
    const UniqueId villa("AC_House_s3_Villa");
    EXPECT_FALSE(poolHas(villa));
    game.Send(ForceUnlock{.gameEntityId = villa});
    game.Step(5);
    EXPECT_TRUE(poolHas(villa));
    // The unlock has to outlast a restart, not just the running session.
    game.Restart();
    EXPECT_TRUE(poolHas(villa));

    for (const std::string city : {"AC", "London", "Paris"}) {
        if (city != "AC") game.Travel(city);
        const auto packs =
            game.Ask(RequestEntities({UniqueId(city + "_Pack")}, TagMatchResultType::MatchFull)).content;
        EXPECT_FALSE(packs.empty());
        for (const GameEntityPtr& pack : packs) {
            // The tag may also match entities that aren't packs, and those can't be opened.
            if (pack->Type() != GameEntityTypes::CardPack) continue;
            SCOPED_TRACE(pack->ContentId().RawValue());
            for (int i = 0; i < 10; ++i) {
                const CardPackGenerationReport report = open(pack->ContentId());
                // The three groups together have to fill the pack, with no card missing when a
                // guarantee is hard to meet. The draw is random, hence ten openings of each pack.
                ASSERT_EQ(report.rarityGuaranteedRewards.size() + report.categoryGuaranteedRewards.size() +
                              report.fillerRewards.size(),
                          pack->Require<CardPackModule>().GetBaseCardCount());
                for (const Reward& card : report.TotalProceduralRewards()) {
                    EXPECT_TRUE(card.id.Is(UniqueId(city))) << card.ToString();
                    EXPECT_GT(game.Card(card.id).CopiesCount(), 0) << card.ToString();
                }
            }
        }
    }
}

TEST(CardPacks, HoldAtMostThreeOfAKind) {
    EconomyGame game;
    const auto find = [&](const std::vector<UniqueId>& ids) {
        return game.Ask(RequestEntities(ids, TagMatchResultType::MatchFull)).content;
    };
    const auto packs = find({UniqueId::Create<Tags::Pack>()});
    ASSERT_FALSE(packs.empty());
    for (const std::string city : {"AC", "London", "Paris"}) {
        const UniqueId oneStar(city + "_Building_s1"), twoStars(city + "_Building_s2");
        // The first pool has only one and two stars, so a pack that wants rarer cards must make do
        // with fewer kinds. The second has all buildings of the city.
        for (const auto& open : {find({oneStar, twoStars}), find({UniqueId(city + "_Building")})}) {
            ASSERT_FALSE(open.empty());
            for (const GameEntityPtr& pack : packs) {
                // This is null for an entity that carries the pack tag but has no pack module, and
                // such an entity is skipped.
                auto* const cards = pack->GetModule<CardPackModule>();
                // The largest hold more cards than a young city has kinds.
                if (!cards || cards->GetBaseCardCount() >= 10) continue;
                cards->SetEntityPool(open);
                for (int i = 0; i < 100; ++i) {
                    for (const Reward& card : pack->Require<RewardModule>().BuildRewards())
                        EXPECT_LE(card.value, 3) << pack->ContentId().RawValue() << ": " << card.ToString();
                }
            }
        }
    }
}

TEST(CardPacks, APackFromARicherCityStillGivesAllItsCards) {
    EconomyGame game({.tables = Packs});
    const GameEntityPtr entity = game.Ask(RequestEntities({UniqueId("AC_Pack_Odds")})).content.at(0);
    auto& pack = entity->Require<CardPackModule>();
    // The pool is set twice, and the second has to replace the first. It then holds only London
    // cards of one star, though the pack wants a card of three stars and gives weight to two and
    // three.
    for (const char* pool : {"AC_Building", "London_Building_s1"})
        pack.SetEntityPool(
            game.Ask(RequestEntities({UniqueId(pool)}, TagMatchResultType::MatchFull)).content);

    for (int i = 0; i < 20; ++i) {
        IRewardContainer container;
        pack.FillRewardContent(container);
        ASSERT_EQ(pack.GenerationReport().fillerRewards.size(), 4);
    }
}

TEST(CardPacks, TheOddsAgreeWithTheTable) {
    EconomyGame game({.tables = Packs});
    const GameEntityPtr entity = game.Ask(RequestEntities({UniqueId("AC_Pack_Odds")})).content.at(0);
    auto& pack = entity->Require<CardPackModule>();
    pack.SetEntityPool(
        game.Ask(RequestEntities({UniqueId("AC_Building")}, TagMatchResultType::MatchFull)).content);
    // 4 fillers, 1 card guaranteed by rarity and 1 by category.
    EXPECT_EQ(pack.GetBaseCardCount(), 6);

    // Only the presence of the variable counts, not its value. The tolerance is 0.02 for 10,000
    // openings and about 0.0063 for 100,000.
    const int openings = std::getenv("VELMORA_LONG_TESTS") ? 100'000 : 10'000;
    const double tolerance = 2 / std::sqrt(openings);  // four standard deviations of an even chance
    // A fixed seed makes each run draw the same cards. It is set after the game has started, so
    // draws made during the setup don't shift the sequence.
    SharedRandom().Seed(7);
    std::unordered_map<UniqueId, double> fillers, guaranteed, decorations, copies;
    for (int i = 0; i < openings; ++i) {
        IRewardContainer container;
        pack.FillRewardContent(container);
        const CardPackGenerationReport& report = pack.GenerationReport();
        for (const Reward& card : report.rarityGuaranteedRewards) ++guaranteed[card.id];
        for (const Reward& card : report.categoryGuaranteedRewards) ++decorations[card.id];
        // One filler card may stand for several copies: fillers counts the cards, copies adds up
        // their values.
        for (const Reward& card : report.fillerRewards) ++fillers[card.id], copies[card.id] += card.value;
    }
    // Averages over the openings, for the ids that have the tag: 40,000 fillers in 10,000 openings
    // give 4.
    const auto perOpening = [&](const std::unordered_map<UniqueId, double>& counts, std::string_view filter) {
        double sum = 0;
        for (const auto& [id, count] : counts) sum += id.Is(UniqueId(filter)) ? count : 0;
        return sum / openings;
    };
    // Guarantees hold in each opening, so these are compared exactly and without a tolerance.
    EXPECT_EQ(perOpening(guaranteed, "s3"), 1);
    EXPECT_EQ(perOpening(decorations, "Decoration"), 1);
    EXPECT_EQ(perOpening(fillers, "Building"), 4);

    // Residences, businesses and decorations weigh 4, 3 and 2.
    for (const auto& [stars, share, meanCopies] :
         {std::tuple("s1", 0.6, 2.0), {"s2", 0.3, 1.5}, {"s3", 0.1, 1.0}}) {
        SCOPED_TRACE(stars);
        EXPECT_NEAR(perOpening(decorations, stars), share, tolerance);
        EXPECT_NEAR(perOpening(copies, stars) / perOpening(fillers, stars), meanCopies, tolerance);
        for (const auto& [category, weight] :
             {std::pair("Residential", 4), {"Business", 3}, {"Decoration", 2}}) {
            // Divided by 4 because each opening has four fillers. The category weights add up to
            // 9, so residences of one star come to 0.6 * 4 / 9, about 0.267. Four draws per
            // opening halve the spread, and so the tolerance.
            EXPECT_NEAR(perOpening(fillers, Format("{0}_{1}", category, stars)) / 4, share * weight / 9,
                        tolerance / 2)
                << category;
        }
    }
    // The guaranteed cards have no weights among themselves: with five of them, each should come
    // in a fifth of the openings.
    for (const auto& [id, count] : guaranteed)
        EXPECT_NEAR(count / openings, 1.0 / guaranteed.size(), tolerance);

    const auto odds =
        game.Ask(CardPackOddsReportRequest{.cardPack = {entity, &pack}, .iterations = 200}).report;
    ASSERT_FALSE(odds->rewards.empty());
    EXPECT_EQ(odds->rewards.front().value, 1) << "the one decoration that is unlocked comes every time";
    float cards = 0, stars = 0;
    for (const auto& [id, average] : odds->rewardCounters) cards += average;
    for (const auto& [rarity, average] : odds->rarityCounters) stars += average;
    // Both sums count the same cards, once by id and once by rarity. The margin is for the
    // rounding of floats.
    EXPECT_NEAR(stars, cards, 0.001) << "each card has a rarity";
}

}  // namespace
}  // namespace Velmora
