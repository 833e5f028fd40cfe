/*
 * Runs whole games to check what becomes of cards when they are given, bought, upgraded, saved and
 * reported. The tests set up coins and copies, send the messages that the game itself answers,
 * step some frames and then read the cards back. Sending only queues much of the work, so the
 * steps between a message and its check matter. Several tests send the same message twice to show
 * that the effect comes once.
 */
#include <gtest/gtest.h>

#include "core/actions/game_action_message.h"
#include "core/loading/loading_messages.h"
#include "messages/evaluation_reports.h"
#include "messages/game_session.h"
#include "simulation/buffs/buff_service.h"
#include "simulation/cards/card_inventory_app_save.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/player/testing/economy_game.h"

namespace Velmora {
namespace {

const UniqueId Lot("AC_Property_Brown_Spare");
const UniqueId Villa("AC_House_s3_Villa");
const UniqueId Rowhouse("AC_House_s1_Rowhouse");

// It lies in no scene, so buying it raises no city level that would bring rewards of its own.
constexpr char SpareLot[] = R"(
lot AC_Property_Brown_Spare:
  opens: Reach CityLevel 9 in AC
  price: {$id: 3, $coins: 1000}
  upgrade: !steps [500, 500]
)";

// Writes the cards of the inventories as text, so that two moments can be compared as strings.
// Sorting the lines within an inventory keeps the order of its map out of the comparison. Cards at
// level 1 with no copies and no new mark are left out, even when purchased.
std::string AllCards() {
    std::string text;
    for (const Inventory& inventory : CardInventoryService::Instance()->GetAllProviders()) {
        std::set<std::string> lines;
        for (const auto& [id, entity] : inventory.AllCards()) {
            const auto& card = entity->Require<CardModule>();
            if (card.CopiesCount() == 0 && card.Level() == 1 && !card.IsNew()) continue;
            lines.insert(Format("{0} level {1} x{2} purchased {3} new {4}\n", id, card.Level(),
                                card.CopiesCount(), card.Purchased(), card.IsNew()));
        }
        for (const std::string& line : lines) text += line;
    }
    return text;
}

TEST(Cards, WhatWasBoughtUpgradedAndOpenedIsThereAfterARestartAndInAnotherCity) {
    EconomyGame game({.tables = SpareLot});
    // The lot takes 1000 and the first upgrade of the row house 300, which leaves the 500 expected
    // below. The copies go from 4 to 1 and from 3 to 2.
    game.SetCoins(1800);
    game.Give({{Lot, 4}, {Rowhouse, 3}, {UniqueId("Paris_House_s1_Attic"), 2}});
    EXPECT_FALSE(game.Card(Lot).Purchased());

    EXPECT_EQ(game.Ask(game.PurchaseOf(Lot)).propertyEntity, game.Entity(Lot));
    game.Broadcast(UpgradeRequest{.cardEntity = game.Entity(Rowhouse)});
    game.Play(R"(
- { expect: purchased AC_Property_Brown_Spare, is: true }
- { expect: copies of AC_Property_Brown_Spare, is: 1 }
- { expect: level of AC_House_s1_Rowhouse, is: 2 }
- { expect: copies of AC_House_s1_Rowhouse, is: 2 }
- { expect: coins, is: 500 }
)");
    // What the pack brings is random, so the test only asks that something changed and then that
    // the change lasts.
    const std::string beforePack = AllCards();
    game.Give({{UniqueId("AC_Pack_Random_VS1"), 1}});
    const std::string cards = AllCards();
    EXPECT_NE(cards, beforePack);

    game.Wait(3);  // nobody asks for a save: the changes themselves have to cause one
    game.KillAndRestart(8 * 3600);
    EXPECT_EQ(game.Coins(), 500);
    EXPECT_EQ(AllCards(), cards);

    game.Travel("London");
    game.Play("- { expect: city, is: London }");
    EXPECT_EQ(game.Ask(ActiveCityInventoryRequest{}).cityInventory->CityId(), ConstsFilter::London);
    // Restarting while in London shows that the current city is remembered as well as the cards.
    game.Restart();
    game.Play("- { expect: city, is: London }");
    game.Travel("AC");
    EXPECT_EQ(game.Coins(), 500);
    EXPECT_EQ(AllCards(), cards);
}

TEST(Cards, NothingIsHadWithoutItsPriceAndNothingIsPaidTwice) {
    EconomyGame game({.tables = SpareLot});
    const Spy<UpgradeCompleted> upgrades;
    // Both messages go out before any frame passes, so the second one arrives while the first may
    // still be under way.
    const auto twice = [&](auto message) {
        for (int i = 0; i < 2; ++i) game.Send(message);
        game.Step(6);
    };

    // Two copies are one short of the price, although the coins would do.
    game.Give({{Lot, 2}});
    game.SetCoins(5000);
    ExpectLog("AC_Property_Brown_Spare: not enough copies");
    twice(game.PurchaseOf(Lot));
    // Now there are 8 copies, and one missing coin is the sole obstacle.
    game.Give({{Lot, 6}});
    game.SetCoins(999);
    ExpectLog("AC_Property_Brown_Spare: not enough money");
    twice(game.PurchaseOf(Lot));
    EXPECT_FALSE(game.Card(Lot).Purchased());

    // Enough for two purchases by coins and, with 8 copies, by cards as well. One must go through:
    // 2700 less 1000 is 1700, and 8 less 3 is 5.
    game.SetCoins(2700);
    twice(game.PurchaseOf(Lot));
    EXPECT_EQ(game.Coins(), 1700);
    EXPECT_EQ(game.Card(Lot).CopiesCount(), 5);

    // The upgrades cost 500, 1000 and 1500.
    for (int i = 0; i < 3; ++i) game.Broadcast(UpgradeRequest{.cardEntity = game.Entity(Lot)});
    game.Step(6);
    EXPECT_EQ(game.Card(Lot).Level(), 3);
    EXPECT_EQ(game.Coins(), 200);
    // From 1700 coins the first two upgrades take 1500. The 200 left don't cover the third, so it
    // must not complete.
    EXPECT_EQ(upgrades.Count(), 2);

    // An auction upgrades what the player has, at the price of the day, but not beyond the last level.
    BuffService::Instance()
        ->ProviderOf(BuffType::UpgradeCost)
        ->AddBuff(-0.25f, ConstsFilter::Property, ConstsFilter::AtlanticCity, TimeSpan::FromHours(1));
    // Going from level 3 to 4 costs 1500, and the buff takes a quarter off: exactly 1125. The
    // second message finds no coins left.
    game.SetCoins(1125);
    twice(AuctionPropertyPurchaseUpgrade{.property = Lot, .playerProxy = game.Proxy()});
    EXPECT_EQ(game.Card(Lot).Level(), 4);
    EXPECT_EQ(game.Coins(), 0);
    // At the last level money is no obstacle, so the unchanged million shows that neither way of
    // upgrading charges for nothing.
    game.Card(Lot).SetLevel(game.Card(Lot).MaxLevel());
    game.SetCoins(1'000'000);
    twice(AuctionPropertyPurchaseUpgrade{.property = Lot, .playerProxy = game.Proxy()});
    game.Broadcast(UpgradeRequest{.cardEntity = game.Entity(Lot)});
    game.Step(6);
    EXPECT_EQ(game.Coins(), 1'000'000);
    EXPECT_EQ(upgrades.Count(), 3);
}

TEST(Cards, WhatArrivesWhileTheInventoriesAreEmptyWaitsForTheSavedCards) {
    EconomyGame game;
    game.Give({{Villa, 4}});
    game.SetCoins(2000);
    game.Card(Villa).SetLevel(3);

    const Spy<GameLoadingPrerequisiteNotice> cleared;
    game.Broadcast(ChangeGameSession{.newSessionId = "AC"});
    game.StepUntil([&] { return cleared.Heard(); });
    // Proves that the inventory really is empty at this point; otherwise the messages below would
    // meet the old cards and the test would show nothing.
    ASSERT_FALSE(game.Entity(Villa));
    Spy<StoreAvailableRewardResponse> granted;
    granted.Send(RewardContainerOf<StoreAvailableRewardRequest>(
        UniqueId("Test"), {{Villa, 1}, {ConstsFilter::ResourceSoftCurrency, 5}}));
    game.Send(GiftCardsToInventory{.cards = {Villa, Villa}});
    Spy<EntityInInventoryResponse> found;
    ExpectLog("There is no card AC_House_s1_Castle");
    // The villa exists only in the save at this moment, while the castle has no card at all. The
    // answer must wait for the first and leave out the second.
    found.Send(EntityInInventoryRequest{.uniqueIds = {UniqueId("AC_House_s1_Castle"), Villa},
                                        .allowCreatingIfNotFound = true});

    game.WaitUntilPlayable();
    game.StepUntil([&] { return granted.Heard() && found.Heard(); });
    // Nothing above waits for the gift to be handled, so it gets some further frames.
    game.Step(5);
    EXPECT_EQ(found.Last().content, std::vector{game.Entity(Villa)});
    EXPECT_EQ(game.Card(Villa).Level(), 3);
    // Four copies from before, one from the reward and two from the gift. A card created in the
    // gap and then overwritten by the save, or the reverse, would give another sum.
    EXPECT_EQ(game.Card(Villa).CopiesCount(), 7);
    EXPECT_EQ(game.Coins(), 2005);
}

TEST(Cards, ASynchronousQuestionIsAnsweredWithinTheCallAndTheOthersInTheNextFrame) {
    EconomyGame game;
    Spy<CityInventoryResponse> answers;
    for (const UniqueId& city : ConstsFilter::Cities) answers.Send(CityInventoryRequest{.cityId = city});
    game.Step();
    // Drops whatever came during the first step, so that the counts below start from zero while
    // the ordinary questions are still open.
    answers.Clear();
    answers.Send(Synchronous(CityInventoryRequest{.cityId = ConstsFilter::London}));
    // No frame has passed since the question, so this answer can only have come from within the
    // call.
    ASSERT_EQ(answers.Count(), 1u);
    EXPECT_EQ(answers.Last().cityInventory->CityId(), ConstsFilter::London);
    game.Step();
    // One synchronous answer, plus one for each city asked at the beginning.
    EXPECT_EQ(answers.Count(), 1 + ConstsFilter::Cities.size());
}

TEST(Cards, CardsAndLevelsThatTheTablesLackTodayStayInTheSave) {
    EconomyGame game;
    game.Give({{Villa, 2}});
    // No entity for this id is handed to Fill, so its record has to pass through the save
    // untouched.
    CardData castle{UniqueId("AC_House_s3_Castle")};
    castle.level = 4;
    castle.copiesCount = 3;
    castle.cardState = CardStateFlag::Purchased;
    Inventory& inventory = *CardInventoryService::Instance()->FindInventory(ConstsFilter::AtlanticCity);
    std::shared_ptr<CardInventoryAppSave> save = NewSave<CardInventoryAppSave>(ConstsFilter::AtlanticCity);
    save->AddToSave(castle);
    CardData villa{Villa};
    // Two levels above what the tables allow, with copies to match, so both figures would shrink
    // if the save took them from a card cut down to today's limits.
    villa.level = game.Card(Villa).MaxLevel() + 2;
    villa.copiesCount = 50;
    villa.cardState = CardStateFlag::Purchased;
    save->AddToSave(villa);
    // Fetched before the loop, because clearing empties the inventory and Fill needs the entity
    // again in each round.
    const GameEntityPtr entity = inventory.Find(Villa);
    for (int i = 0; i < 3; ++i) {  // nor does it multiply
        inventory.ClearGameEntityValues();
        inventory.LoadData(*save);
        inventory.Fill(inventory.CardDatas(), {entity});
        AppSaveList saves;
        inventory.RetrieveSaveData(saves);
        // The save just written is the input of the next round, so a record written twice would
        // show up in the counts below.
        save = std::dynamic_pointer_cast<CardInventoryAppSave>(saves.at(0));
    }
    std::vector<CardData> stored;
    save->LoadTo(stored);
    ASSERT_EQ(std::ranges::count(stored, castle.uniqueId, &CardData::uniqueId), 1);
    const CardData& kept = *std::ranges::find(stored, castle.uniqueId, &CardData::uniqueId);
    EXPECT_EQ(kept.level, 4);
    EXPECT_EQ(kept.copiesCount, 3);
    EXPECT_EQ(kept.cardState, CardStateFlag::Purchased);
    ASSERT_EQ(std::ranges::count(stored, Villa, &CardData::uniqueId), 1);
    EXPECT_EQ(std::ranges::find(stored, Villa, &CardData::uniqueId)->level, villa.level);
    EXPECT_EQ(std::ranges::find(stored, Villa, &CardData::uniqueId)->copiesCount, villa.copiesCount);
}

TEST(Cards, BadgesCountWhatCanBePlacedOrUpgradedAndPaidBuildingsKeepTheirWealth) {
    EconomyGame game;
    // Starts a fresh spy on each call, so an earlier answer can't be mistaken for the new one.
    const auto badge = [&] {
        const Spy<NewBuildCardFound> found;
        game.Send(AskForNewBuildCardFound{});
        game.StepUntil([&] { return found.Heard(); });
        return found.Last().cardsFound;
    };
    const auto removedWealth = [] {
        return CardInventoryService::GetRemovedBuildingWealthByCityId(ConstsFilter::AtlanticCity);
    };
    game.Give({{Villa, 3}, {Rowhouse, 2}, {UniqueId("Paris_House_s1_Attic"), 2}});
    // The villa and the row house count once each while nothing is placed, and the Paris card
    // doesn't count here.
    EXPECT_EQ(badge(), 2);
    EXPECT_EQ(removedWealth(), 0);

    auto& villa = game.Entity(Villa)->Require<BuildingModule>();
    game.Card(Villa).SetAsPaidFor();
    EXPECT_GT(villa.GetWealth(), 0);
    // A building that was paid for but stands nowhere still counts with its wealth. Once it is
    // placed, this figure returns to 0, as checked below.
    EXPECT_EQ(removedWealth(), villa.GetWealth());

    villa.IncrementBuildingInstanceCount();
    EXPECT_EQ(badge(), 3) << "two spare copies of the villa, and the row house";
    EXPECT_EQ(removedWealth(), 0);
}

TEST(Cards, UnlockedLotsOfTheCityAreGivenForNothingAndOnce) {
    EconomyGame game(
        {.tables = std::string(SpareLot) + "lot AC_Property_Brown_Gratis: {price: {$coins: 900}}"});
    // Its price names coins only and it has no opening condition, unlike the spare lot, which
    // waits for city level 9.
    const UniqueId open("AC_Property_Brown_Gratis");
    // Owned beforehand, so that it adds no purchase action of its own to the count at the end.
    game.Card(UniqueId("AC_Property_Brown_Terrain01")).SetPurchasedStatus(true);
    // More than the price of 900, so a charge made by mistake would show.
    game.SetCoins(1000);
    const Spy<GameActionMessage> actions;
    for (int i = 0; i < 2; ++i) game.Send(MarkUnlockedPropertiesAsPurchasedMessage{});
    game.Step(4);

    EXPECT_TRUE(game.Card(open).Purchased());
    EXPECT_FALSE(game.Card(Lot).Purchased());
    EXPECT_FALSE(game.Card(UniqueId("Paris_Property_Green_Terrain01")).Purchased());
    EXPECT_EQ(game.Coins(), 1000);
    const auto isPurchase = [](const auto& action) {
        return action->Verb() == UniqueId::Create<Tags::Purchase>();
    };
    // The message was sent twice, but a lot that is already owned must not be announced again.
    EXPECT_EQ(std::ranges::count_if(actions.Messages(), isPurchase), 1);
}

TEST(Cards, NoUpgradeTakesTheLastCopyHoweverManyItCosts) {
    EconomyGame game({.tables = R"(
house AC_House_s1_Dear:
  needs: [Food]
  footprint: [O]
  UpgradeCardCostPerLevel: {upgradeCardCostList: [2, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1]}
)"});
    const UniqueId house("AC_House_s1_Dear");
    CardModule& card = game.Card(house);
    const auto& upgrade = game.Entity(house)->Require<UpgradeModule>();
    // The first upgrade costs two copies here. With two in hand it would leave none, so it is
    // refused; with three it goes through and leaves one.
    card.SetCopiesCount(2);
    EXPECT_FALSE(upgrade.HasEnoughCardsToUpgrade(card));
    card.SetCopiesCount(3);
    EXPECT_TRUE(upgrade.HasEnoughCardsToUpgrade(card));
    game.SetCoins(1000);
    game.Broadcast(UpgradeRequest{.cardEntity = game.Entity(house)});
    game.Step(6);
    EXPECT_EQ(card.Level(), 2);
    EXPECT_EQ(card.CopiesCount(), 1);
}

TEST(Cards, ScreensAndMissionsLearnHowACardStands) {
    EconomyGame game({.tables = SpareLot});
    using enum CardUpgradeStatus;
    CardModule& card = game.Card(Rowhouse);
    const auto& upgrade = game.Entity(Rowhouse)->Require<UpgradeModule>();
    // Each case after the first lifts one obstacle: placing the building, having a second copy,
    // and having the last coin of 300. The order shows which obstacle is named first when several
    // apply.
    const struct {
        int copies, placed;
        std::uint64_t coins;
        CardUpgradeStatus status;
    } cases[] = {{2, 0, 300, BuildingNotPlaced},
                 {1, 1, 300, InsufficientCards},
                 {2, 1, 299, InsufficientFunds},
                 {2, 1, 300, Upgradable}};
    for (const auto& [copies, placed, coins, status] : cases) {
        card.SetCopiesCount(copies);
        EXPECT_EQ(upgrade.GetBuildingCardUpgradeStatus(card, coins, placed, nullptr), status)
            << copies << " " << coins;
    }
    // The first two upgrades cost 300 and 600, and the cumulative figure is their sum.
    EXPECT_EQ(upgrade.GetCumulativeCurrencyCostOfLevel(card, 2), 300 + 600);
    game.Card(Lot).SetCopiesCount(1);
    EXPECT_EQ(game.Entity(Lot)->Require<UpgradeModule>().GetPropertyCardUpgradeStatus(game.Card(Lot), 500,
                                                                                      true, nullptr),
              Upgradable)
        << "a property keeps no copy back";

    const Spy<GameActionMessage> actions;
    game.SetCoins(300);
    // The last case left two copies on the card, and the 300 coins are the exact price, so this
    // upgrade succeeds.
    game.Broadcast(UpgradeRequest{.cardEntity = game.Entity(Rowhouse)});
    game.Step(6);
    std::vector<std::string> heard;
    for (const auto& action : actions.Messages()) {
        // Other cards and the city report actions too; the tag keeps those that concern the row
        // house. Their order is part of the test, since the list is checked by index.
        if (std::ranges::count(action->Tags(), card.GetExtendedId()) == 0) continue;
        heard.push_back(Format("{0} {1} {2}", action->Verb(), action->Goal(), action->TargetValue()));
    }
    ASSERT_EQ(heard.size(), 5);
    EXPECT_EQ(heard[1], "UpgradeToLevel AC_House_s1_Rarity1_Rowhouse 2");
    EXPECT_TRUE(heard[2].starts_with("Reach AC_Need_Food "));
    EXPECT_TRUE(heard[3].starts_with("Reach AC_Need_Fun "));
    EXPECT_EQ(heard[4], "Reach MaxHourlyCurrencyProduction 4500");

    // Asks one question and collects the target values from the reports on that goal. Reports on
    // other goals are skipped, as a broadcast may draw several.
    const auto valuesReported = [&](auto question, const UniqueId& goal, const UniqueId& context) {
        const Spy<ConditionEvaluationReport> reports;
        question.targetGoal = goal;
        question.targetContext = context;
        game.Broadcast(question);
        game.Step(6);
        std::vector<double> values;
        for (const auto& report : reports.Messages()) {
            if (report->goal != goal) continue;
            for (const auto& payload : report->payloads) values.push_back(payload.TargetValue());
        }
        return values;
    };
    EXPECT_EQ(valuesReported(UpgradeToLevelReportBroadcast(), Rowhouse, {}), std::vector{2.0});
    EXPECT_EQ(valuesReported(ReachReportBroadcast(), ConstsFilter::MaxHourlyCurrencyProduction, Rowhouse),
              std::vector{4500.0});
    // The active city is not Paris, so the one purchase found must come from another city's cards.
    game.Card(UniqueId("Paris_Property_Green_Terrain02")).SetPurchasedStatus(true);
    EXPECT_EQ(valuesReported(PurchaseReportBroadcast(), ConstsFilter::Property, ConstsFilter::Paris),
              std::vector{1.0});
}

}  // namespace
}  // namespace Velmora
