/*
 * Checks which lots are chosen for auction and how they are priced. Lots that the player doesn't
 * own come before owned ones, and those that are locked or at their highest level are left out.
 * Random draws are scripted, so the order can be compared exactly. The later steps change the
 * ownership and levels of the same cards and therefore depend on their order.
 */
#include "features/auction/merchandise_selection.h"

#include <gtest/gtest.h>

#include "engine/maths/random.h"
#include "messages/entities.h"
#include "simulation/modules/auction/auction_price_modules.h"
#include "simulation/modules/auction/auction_settings_modules.h"
#include "simulation/player/testing/economy_game.h"

namespace Velmora {
namespace {

// Open from the start, like the city's first lot. Purple and public ones are auctioned from level 4.
constexpr char OpenLots[] = R"(
railroad AC_Property_Railroad_Spare:
utility AC_Property_Utility_Spare:
lot AC_Property_Purple_Spare:
lot AC_Property_LightBlue_Spare:
)";

TEST(MerchandiseSelection, OffersWhatThePlayerLacksFirstAndPricesItByProgress) {
    EconomyGame game({.tables = OpenLots});
    const GameEntityPtr settings =
        game.Ask(RequestEntities({UniqueId("AuctionHouse_RoomContent_Local")})).content.at(0);
    const auto entity = [&](std::string_view name) {
        return game.Entity(UniqueId(Format("AC_Property_{0}", name)));
    };
    const auto railroad = entity("Railroad_Spare"), utility = entity("Utility_Spare"),
               purple = entity("Purple_Spare"), blue = entity("LightBlue_Spare"),
               brown = entity("Brown_Terrain01"), locked = entity("Brown_Terrain02");
    const auto card = [](const GameEntityPtr& of) -> CardModule& { return of->Require<CardModule>(); };
    const auto choose = [&](int cityLevel, int wanted) {
        return MerchandiseSelection::ChooseProperties({railroad, locked, utility, purple, blue, brown},
                                                      settings->Require<RoomContentParameterModule>(),
                                                      cityLevel, wanted);
    };

    EXPECT_TRUE(choose(4, 0).empty());
    // Nine are wanted but two remain: below level 4 the purple and public lots drop out, and the
    // locked one isn't open.
    EXPECT_EQ(choose(3, 9), (std::vector{blue, brown}));
    SharedRandom().Script({0.99, 0.99, 0.99});
    EXPECT_EQ(choose(4, 9), (std::vector{purple, utility, brown, railroad, blue}));

    // The rules that find nothing are used up, and owned cards fill the rest.
    for (const auto& owned : {railroad, utility, purple, blue}) card(owned).SetPurchasedStatus(true);
    card(purple).SetLevel(card(purple).MaxLevel());
    SharedRandom().Script({0, 0.99});
    // Brown is the one open lot not owned, so it leads. Purple, at its highest level, drops out,
    // and 3 wanted leave one other owned lot over.
    EXPECT_EQ(choose(4, 3), (std::vector{brown, blue, railroad}));

    card(blue).SetLevelAndCopiesCount(2, 3);
    card(brown).SetLevelAndCopiesCount(2, 0);  // its level doesn't count until it is bought
    const auto offers = MerchandiseSelection::CalculateProperties({brown, blue});
    ASSERT_EQ(offers.size(), 2);
    EXPECT_EQ(ToString(offers[0]),
              "{id:AC_Property_Brown_Terrain01, quantity:1, Min:100.Sc, Value:300.Sc, Buyout:5.Hc}");
    // Blue is bought, so its level counts towards the price, unlike brown's, whose minimum stays
    // at 100.
    EXPECT_EQ(offers[1].minimumPrice, blue->Require<AuctionPriceModule>().CalculateMinimumPrice(1, 6));
}

}  // namespace
}  // namespace Velmora
