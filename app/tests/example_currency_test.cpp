// What any kind of money can do once the game knows it: "Add a currency" in docs/content.md. Silver tickets stand in
// for the new one. They get a counter in the HUD, are won in a mission and buy a house.

#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "engine/files/files.h"
#include "messages/currency.h"
#include "messages/player.h"

namespace Velmora {
namespace {

// The line goes in right behind the first place where `after` occurs, so that text must occur in
// the file. `text` is a copy, and calls can be nested.
std::string With(std::string text, std::string_view after, std::string_view line) {
    return text.insert(text.find(after) + after.size(), line);
}

// The numbers run through the whole test: the mission gives 12 tickets, the bungalow costs 5, and
// 7 must remain.
TEST(ExampleCurrency, HasACounterIsWonInAMissionAndBuysAHouse) {
    const std::string wallet = ReadFile("content/assets/Currency/Wallet.template.yaml");
    // The reward swaps its 200 coins for tickets but keeps the bungalow, whose card the script
    // later drags onto the lot. Of the two nested calls on the wallet, the inner one lists the new
    // purse and the outer one adds the counter that it names.
    PlayedGame game({
        .tableEdits = {{"gives: {$coins: 200, AC_House_s1_Bungalow: 1}",
                        "gives: {Resource_SilverGachaTicket_Currency: 12, AC_House_s1_Bungalow: 1}"},
                       {"house AC_House_s1_Bungalow: {",
                        "house AC_House_s1_Bungalow: {price: {Resource_SilverGachaTicket_Currency: 5}, "}},
        .assets = {{"Currency/Wallet.template.yaml", With(With(wallet, "purses: [Coins, Gems", ", Tickets"),
                                                          "{ template: Currency/Gems }\n", R"(
  - template: Currency/Counter
    name: Tickets
    components: [ CurrencyPurse: { currency: SilverGachaTicket, text: Text, icon: Icon } ]
)")}},
    });
    // This reads the wallet itself, so the last check doesn't lean on the text that the HUD shows.
    const auto tickets = [&] {
        return game.Ask(PlayerProxyRequest{})
            .playerProxy->WalletLocked()
            .GetCurrencyAmount(CurrencyType::SilverGachaTicket);
    };
    // Coins are noted after the reward and before the purchase. That they then rise by 0 proves
    // that the house is paid for in tickets alone.
    game.Play(R"(
- tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
- { expect: claimable mission, is: AC_Mission_S01_C01_E01_M01 }
- finish ceremonies:
- tap: { id: MissionMenuButton }
- tap: LeftBubble/Skip
- tap: { id: MissionCloseButton }
- tap: { text: Wonderful, in: MissionView }
- wait for: { text: Place 2 houses }  # the next mission
- tap: Board/Panel/Close
- wait for: { text: "12", in: TopBarView/Wallet/Tickets }
- note: coins
- tap: { id: BuildingSelectionButton }
- wait for: Card AC_House_s1_Bungalow
- wait: 0.8
- press: Card AC_House_s1_Bungalow
- { move by: [30, 420], rest: 0.3 }
- { move to: { cell: [4, 1], lot: AC_Property_Brown_Terrain01 }, rest: 0.6 }
- lift:
- tap: { id: BuildConfirmButton }
- { expect: building in hand, is: none }
- wait for: { text: "7", in: TopBarView/Wallet/Tickets }
- { expect: coins, rose by: 0 }
)");
    EXPECT_EQ(tickets(), 7);
}

}  // namespace
}  // namespace Velmora
