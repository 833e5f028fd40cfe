/*
 * Tests the two card decks: how often they may be drawn, what a card gives, and that kills and
 * hasty taps change neither. The games start with tables cut down to a few known cards, so the
 * outcome of a draw is certain. Some tests send the draw requests directly and read the answer;
 * others play the screen through scripted taps. Time is moved on by restarting the game later.
 */
#include "core/actions/game_action_message.h"
#include "features/board/decks/chance_drummet_service.h"
#include "features/board/tests/board_game.h"
#include "messages/board_status.h"
#include "messages/card_packs.h"
#include "messages/navigation.h"
#include "simulation/buffs/buff_service.h"

namespace Velmora {

namespace {

// The tables with none but these cards in the decks.
PlayedGameSetup DecksOf(const std::string& cards) {
    // The edit lifts the entries that start at 0 out of a new game's reach. The test's own cards
    // are written on one line, so the pattern does not match them and they stay at 0.
    return {.tables = cards, .tableEdits = {{"  from: 0\n  until: 1000", "  from: 50\n  until: 1000"}}};
}

const std::string Boost =
    "chanceCard Card_Chance_Boost: {from: 0, of: AC, boosts: RentProduction, cards: Property, by: 0.5, "
    "seconds: 60}\n";
const std::string Gems = "drummetCard Card_Drummet_Gems: {from: 0, gives: $gems, times: 7}\n";

// Asks for one draw and waits for the answer. An empty result means that no card was drawn.
template <class TRequest>
std::optional<DrawResult> Draw(BoardGame& game, bool isBonus) {
    TRequest request;
    request.isBonusClaim = isBonus;
    return game.Ask(request).result;
}
constexpr auto DrawChance = Draw<DrawChanceRewardRequest>, DrawDrummet = Draw<DrawDrummetRewardRequest>;

TEST(Decks, OneFreeCardAPeriodAndOneOfTheOtherDeckForAVideo) {
    BoardGame game(DecksOf(Boost + Gems));
    // Sent without waiting for the answer, so that the next request meets a draw still in
    // progress.
    game.Send(DrawChanceRewardRequest{});
    EXPECT_FALSE(DrawDrummet(game, false)) << "another draw is under way";
    game.Wait(1);
    const std::int64_t next = game.Ask(DrawAvailabilityRequest{}).nextDrawTimestamp;
    // The next free draw is 14400 seconds away, give or take 3 for the time that the steps
    // themselves take.
    EXPECT_NEAR(next - TimeService::UtcNowEpochSeconds(), 14400, 3);

    // The free draw is spent for both decks, and a bonus draw is refused for the deck already
    // used. That leaves one bonus draw from the other deck.
    EXPECT_FALSE(DrawChance(game, false));
    EXPECT_FALSE(DrawChance(game, true));
    EXPECT_FALSE(DrawDrummet(game, false));
    EXPECT_TRUE(DrawDrummet(game, true));
    EXPECT_FALSE(DrawDrummet(game, true));
    // One boost is active, so the refused draws from that deck added none.
    EXPECT_EQ(BuffService::Instance()->GetAllActiveBuffs().size(), 1u);
    // The bonus draw did not put off the next free one.
    EXPECT_EQ(game.Ask(DrawAvailabilityRequest{}).nextDrawTimestamp, next);

    // One period later the free draw is back, and the marks of both decks were cleared before it:
    // just the deck drawn now is marked.
    game.Restart(14400);
    EXPECT_TRUE(DrawDrummet(game, false));
    const auto state = game.Ask(DrawAvailabilityRequest{});
    EXPECT_FALSE(state.isChanceCardDrawn);
    EXPECT_TRUE(state.isDrummetCardDrawn);
}

TEST(Decks, QuickTapsAndKillsNeitherAddNorLoseACard) {
    BoardGame game(DecksOf(Boost + Gems));
    game.Send(ChanceDrummetViewEnter{});
    // The twelve quick taps land on both halves of the screen while the card is being drawn. No
    // gems are there yet, because the claim button has not been tapped.
    game.Play(R"(
- tap: Drummet/Draw
- repeat: 6
  steps: [ tap: [305, 400], tap: [975, 400] ]
- wait for: DrummetCard/Reveal/Place/Below/Claim
- wait: 1
- { expect: gems, is: 0 }
)");
    EXPECT_FALSE(game.Ask(DrawAvailabilityRequest{}).isChanceCardDrawn);
    // The first restart hands over the unclaimed 7 gems. The second shows that they are not given
    // twice, and the refused draw that the period is still used up.
    for (int kills = 0; kills < 2; ++kills) {
        game.KillAndRestart();
        game.Wait(2);
        EXPECT_EQ(game.Money(CurrencyType::HardCurrency), 7u);
        EXPECT_FALSE(DrawDrummet(game, false));
    }

    game.Restart(14400);
    game.Send(ChanceDrummetViewEnter{});
    // Going back twice in the middle of the show must still bring the gems, 7 + 7 = 14, and lead
    // on to the other deck's video offer.
    game.Play(
        "- tap: Drummet/Draw\n- wait: 1.5\n- back:\n- back:\n- wait for: Chance/Watch\n- { expect: gems, is: "
        "14 }");
}

TEST(Decks, ATapEndsTheShowOfWhatIsClaimed) {
    BoardGame game(DecksOf(Boost + Gems));
    game.Send(ChanceDrummetViewEnter{});
    // The short taps after the claim cut its show short. The close button has to answer within
    // half a second, and the gems must have been added once.
    game.Play(R"(
- tap: Drummet/Draw
- tap: DrummetCard/Reveal/Place/Below/Claim
- wait: 0.5
- { tap: [300, 400], hold: 0.1 }
- { tap: [300, 400], hold: 0.1 }  # the other deck is there by now
- { tap: ChanceDrummetView/Panel/Close, within: 0.5 }
- { expect: gems, is: 7 }
)");
}

TEST(Decks, APackIsOpenedOverTheScreen) {
    BoardGame game(DecksOf("drummetCard Card_Drummet_Parcel: {from: 0, gives: AC_Pack_Random_VS1}\n"));
    // Counts the messages that open a pack, to show below that the pack was opened a single time.
    Spy<CardPackOpeningCeremonyTriggerMessage> packs;
    game.Send(ChanceDrummetViewEnter{});
    game.Play(R"(
- tap: Drummet/Draw
- tap: DrummetCard/Reveal/Place/Below/Claim
- wait: 0.5
- finish ceremonies:
- tap: ChanceDrummetView/Panel/Close
- { expect: in city, is: true }
)");
    EXPECT_EQ(packs.Count(), 1u);
}

TEST(Decks, ATicketIsToldInWordsAndIsNotCountedAsCoins) {
    PlayedGameSetup setup = DecksOf("");
    // With no cards of the test's own, the ticket's entry is lowered from 6 to 0 so that a new
    // game can draw it.
    setup.tableEdits.emplace_back("$silverTicket, from: 6, weight", "$silverTicket, from: 0, weight");
    BoardGame game(setup);
    game.Send(ChanceDrummetViewEnter{});
    game.Play(R"(
- tap: Drummet/Draw
- wait for: { text: A ticket for a silver capsule }
- tap: DrummetCard/Reveal/Place/Below/Claim
- wait for: { text: Next free card in }
)");
    EXPECT_EQ(game.Money(CurrencyType::SilverGachaTicket), 1u);
}

TEST(Decks, CardsThatDoNotFitLeaveAnEmptyDeckWhichCostsNothing) {
    // The doubled braces come out of Format as single ones; {0} and {1} take the name and the
    // condition.
    const auto card = [](const char* name, const char* more) {
        return Format(
            "chanceCard Card_Chance_{0}: {{boosts: RentProduction, cards: Property, by: 0.5, seconds: 60, "
            "{1}}}\n",
            name, more);
    };
    // Each card fails for a reason of its own: another city, a later start, a property not owned,
    // a feature not unlocked.
    BoardGame game(
        DecksOf(card("Abroad", "from: 0, of: London") + card("Later", "from: 2") +
                card("ForOwners",
                     "from: 0, ChanceCardData: {propertyUnlockedUniqueId: AC_Property_Brown_Terrain01}") +
                card("ForFlyers", "from: 0, ChanceCardData: {featureUnlockedUniqueId: Feature_Airport}")));
    Spy<GameActionMessage> actions;
    // Announced before the draw that writes it to the log.
    ExpectLog("The pool is empty!");
    EXPECT_FALSE(DrawChance(game, false));
    const auto state = game.Ask(DrawAvailabilityRequest{});
    // Zero means that no waiting period has begun, so the free draw is still there.
    EXPECT_EQ(state.nextDrawTimestamp, 0);
    EXPECT_FALSE(state.isChanceCardDrawn);
    for (const auto& action : actions.Messages()) EXPECT_NE(action->Goal(), ConstsFilter::ChanceDrummet);

    // Owning the property makes one of the four cards fit, so the result is certain. That the draw
    // is free also proves that the empty one cost nothing.
    game.Play("- own: AC_Property_Brown_Terrain01");
    EXPECT_EQ(DrawChance(game, false).value().cardId, UniqueId("Card_Chance_ForOwners"));
}

}  // namespace

}  // namespace Velmora
