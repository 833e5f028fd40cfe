/*
 * Tests how the store's tables take bad input. The first test damages one table at a time, as
 * values or as bytes, loads it into the running game's databases and calls the store on whatever
 * was accepted, before it puts the undamaged table back. The second appends one faulty row to an
 * authored table and expects CheckStoreTables to report just that row. Damage makes the broken
 * text, and UseTables does the calling.
 */
#include <gmock/gmock.h>

#include "app/testing/played_game.h"
#include "core/time/time_service.h"
#include "data/packing/packed_text.h"
#include "engine/base/bytes.h"
#include "engine/base/log.h"
#include "engine/maths/random.h"
#include "store/core/game_store.h"
#include "store/database/game_store_database.h"
#include "store/database/json.h"
#include "store/database/table_check.h"
#include "store/shop/endless_shop_handler.h"
#include "store/shop/requirements.h"
#include "store/shop/shop_module.h"

namespace Velmora {
namespace {

// Each entry is JSON text, with its own quotes where it is a string, since Write() puts it into
// the table as it stands. Many lie at or past a limit: numbers too large for an int or a float,
// empty and nested lists, unclosed brackets, impossible dates and times.
const char* const OddValues[] = {"null",
                                 "true",
                                 "0",
                                 "1",
                                 "-1",
                                 "2",
                                 "100",
                                 "2147483647",
                                 "-2147483648",
                                 "99999999999999999999",
                                 "1e38",
                                 "-1e38",
                                 "1e300",
                                 "1e-40",
                                 "0.5",
                                 "[]",
                                 "{}",
                                 "[[]]",
                                 "[null]",
                                 "[-1]",
                                 R"("")",
                                 R"(" ")",
                                 R"([""])",
                                 R"("_")",
                                 R"(":")",
                                 R"("Hard:")",
                                 R"("Hard:-1")",
                                 R"("Hard:2147483647")",
                                 R"("Hard[")",
                                 R"("Hard[-1]")",
                                 R"("Hard[nan]")",
                                 R"("[1]")",
                                 R"("Hard[3e38]")",
                                 R"("CARDSET[0]")",
                                 R"("0001-01-01")",
                                 R"("9999-12-31")",
                                 R"("2023-02-30")",
                                 R"("24:61")",
                                 R"("-1:00")",
                                 R"("2147483647:0")",
                                 R"("31")",
                                 R"("Funday")",
                                 R"("\u0000")",
                                 R"("{0}")"};

class Damage {
public:
    // Keeps it JSON, so that the damage gets as far as the rows: a value becomes an odd one or another of the
    // table's, or goes.
    std::string Values(const TextNode& table) {
        std::vector<const TextNode*> all;
        Collect(table, all);
        std::map<const TextNode*, std::string> changes;
        // Pick(3) gives 0 to 2 and the loop also runs at 0, so there are one to three changes. A
        // node that is picked twice keeps the last one.
        for (int left = Pick(3); left >= 0; --left) {
            // Of the five kinds, 0 to 2 take an odd value, 3 copies a random node of the same
            // table, and 4 writes a whole number from 0 to 21.
            const int kind = Pick(5);
            changes[all[Pick(all.size())]] = kind < 3   ? OddValues[Pick(std::size(OddValues))]
                                             : kind < 4 ? TextNodeToJson(*all[Pick(all.size())])
                                                        : std::to_string(Pick(22));
        }
        return Write(table, changes);
    }

    std::string Bytes(std::string text) {
        // Stops once the text is empty, because there would be no position left to pick.
        for (int left = Pick(3); left >= 0 && !text.empty(); --left) {
            // The length may reach past the end of the text, as erase and substr stop there by
            // themselves.
            const std::size_t at = Pick(text.size()), length = Pick(40);
            switch (Pick(4)) {
                case 0:
                    text[at] = static_cast<char>(Pick(256));
                    break;
                case 1:
                    text.erase(at, length);
                    break;
                case 2:
                    // substr makes a copy first, so the text isn't read while the insertion shifts
                    // it.
                    text.insert(at, text.substr(Pick(text.size()), length));
                    break;
                default:
                    // Cuts off the end. At position 0 nothing is left, which also ends the loop.
                    text.resize(at);
            }
        }
        return text;
    }

    // Callers index with the result, so count must be at least 1, and they rely on Range leaving
    // out its upper end.
    int Pick(std::size_t count) { return random.Range(0, static_cast<int>(count)); }

private:
    // Lists the node itself and then everything below it, so even the root can be replaced. The
    // pointers lead into the table, which must stay as it is while they are in use.
    static void Collect(const TextNode& node, std::vector<const TextNode*>& all) {
        all.push_back(&node);
        if (node.IsList())
            for (const TextNode& item : node.Items()) Collect(item, all);
        if (node.HasEntries())
            for (const auto& [name, value] : node.Entries()) Collect(value, all);
    }

    static std::string Write(const TextNode& node, const std::map<const TextNode*, std::string>& changes) {
        // A changed node is written without a look at its children, so changes picked further down
        // inside it have no effect.
        if (changes.contains(&node)) return changes.at(&node);
        std::string parts;
        const auto add = [&](const std::string& part) { parts += (parts.empty() ? "" : ",") + part; };
        if (node.IsList()) {
            for (const TextNode& item : node.Items()) add(Write(item, changes));
            return "[" + parts + "]";
        }
        if (!node.HasEntries()) return TextNodeToJson(node);
        for (const auto& [name, value] : node.Entries()) add(QuoteJson(name) + ":" + Write(value, changes));
        return "{" + parts + "}";
    }

    // The fixed seed gives the same damage on each run, so a failing round can be repeated as long
    // as the tables and the order of the picks stay the same.
    Random random{1};
};

// What the store's screens ask of the tables.
void UseTables() {
    const GameStoreDatabase& tables = GameStoreDatabase::Current();
    const DateTime now = TimeService::UtcNowTime();
    const auto useRequirements = [&](const IHasShopRequirements& owner) {
        for (const auto& requirement : owner.GetShopRequirements()) requirement->GetRemainingTime(now);
    };
    const auto isOffered = [now](const StoreItemRow& item) {
        return ValidateRequirements(item.GetShopRequirements(), item.ShopId(), now);
    };
    tables.GetGameStoreConfig();
    tables.GetAvailableOffers(isOffered);
    tables.GetAvailableCardPacks(CityType::AtlanticCity, isOffered);
    tables.GetAvailableEndless(isOffered);
    for (const ShopItems& shop :
         {tables.GetAllOffersItems(), tables.GetAllCardPackItems(), tables.GetAllEndlessItems()}) {
        for (const ShopItemPtr& item : shop) {
            useRequirements(*item);
            for (const auto& line : item->GetItemContent()) line->GetCount();
            if (const auto* pity = dynamic_cast<const IShopPity*>(item.get())) pity->GetPityContent();
        }
    }
    for (const auto& tab : tables.GetAllEndlessTabConfig()) useRequirements(*tab);
    for (const auto& content : tables.GetAllItemContentData()) {
        // The reward type tells which notation the items are in, so each parser gets only the rows
        // meant for it.
        if (content->rewardType == StoreRewardType::CardGacha) content->GetCardSetWeightedItems();
        if (content->rewardType == StoreRewardType::ItemContentGacha) {
            content->GetItemContentGachaWeightedItems();
            tables.ParseAndGetItemContentGachaData(content->items);
        }
    }
    for (const int shop : {SHOPID_OFFERS, SHOPID_CARDPACK, SHOPID_ENDLESS})
        GameStore::RunningShop()->GetAvailableShopItem(shop, true);
    EndlessShopHandler& endless = *GameStore::Instance()->EndlessShop();
    endless.GetAvailableEndlessTabConfigs();
    endless.GetCurrentItemPerTabs();
}

// Reading never throws, and whatever it accepts can be used.
TEST(StoreTableFuzzing, DamagedTablesAreRefusedOrUsable) {
    PlayedGame game;
    // RunningShop() can still be null in the first steps, so it is tested before IsReady() is
    // asked.
    game.StepUntil([] { return GameStore::RunningShop() && GameStore::Instance()->IsReady(); });
    const AuthoredTables authored = ReadAuthoredTables("content/store");
    auto components = GameStoreDatabase::Current().Components();
    std::ranges::copy(InterstitialDatabase::Current().Components(), std::back_inserter(components));
    AllowAnyErrorInLog();
    SetLogPrinted(false);
    // Turns printing on again however the test ends, also when the ASSERT in the loop returns
    // early.
    const AtScopeEnd printAgain([] { SetLogPrinted(true); });

    Damage damage;
    int accepted = 0;
    const int rounds = std::getenv("VELMORA_LONG_TESTS") ? 30'000 : 300;
    // The tables take turns by round number. The first failure ends the loop, so later rounds
    // don't run on a store that has already misbehaved.
    for (int round = 0; round < rounds && !HasFailure(); ++round) {
        BaseDatabaseComponent& table = *components[round % components.size()];
        const TextNode& original = authored.at(table.Filename());
        const std::string json = TextNodeToJson(original);
        std::string text;
        try {
            // About one round in ten damages the plain JSON, one the text in its envelope and one
            // the packed text in its envelope. The other seven damage values, which leaves valid
            // JSON that gets past the parser to the rows.
            switch (damage.Pick(10)) {
                case 0:
                    text = damage.Bytes(json);
                    break;
                case 1:
                    text = DecodeResourceText(damage.Bytes(PutInEnvelope(json)));
                    break;
                case 2:
                    text = DecodeResourceText(damage.Bytes(PutInEnvelope(PackText(json))));
                    break;
                default:
                    text = damage.Values(original);
            }
        } catch (const EndOfDataError&) {
            continue;
        }
        // After a refusal there is nothing to put back, since a TableComponent takes over new rows
        // only when the whole table has been read.
        if (!table.LoadFromJSON(text)) continue;
        ++accepted;
        EXPECT_NO_THROW(UseTables()) << "round " << round << ", " << table.Filename() << ": " << text;
        // Without this, the damage of several rounds would add up, and a failure could come from
        // another table than the one named.
        ASSERT_TRUE(table.LoadFromJSON(json));
    }
    // Of 300 rounds, more than 30 and fewer than 300 must be accepted. Outside these bounds the
    // damage is either so coarse that UseTables() hardly runs, or so mild that nothing is turned
    // away.
    EXPECT_GT(accepted, rounds / 10);
    EXPECT_LT(accepted, rounds);
}

TEST(StoreTableCheck, NamesTheRowOfEachSlip) {
    // The authored tables must not use the uid 900 themselves, or the added row would be a
    // duplicate.
    const struct {
        const char *table, *rows, *fault;
    } cases[] = {
        {"GameStoreData", "900: {Uid: 900, Cots: 5}", "no field 'Cots'"},
        {"GameStoreData", "900: {Uid: 900, Order: [1, 1], ItemContent: ['Hrad:3']}", "no content 'Hrad'"},
        {"GameStoreData", "900: {Uid: 900, Order: [1, 1], Requirements: [Dya]}", "no requirement 'Dya'"},
        {"GameStoreCardPackData", "900: {Uid: 900, Order: [1, 1], PityContent: [777]}", "no content '777'"},
        {"GameStoreEndlessItemData", "900: {Uid: 900, Tab: 777}", "no tab '777'"},
        {"InterstitialData", "900: {Uid: 900, OfferId: 777}", "no offer '777'"},
    };
    for (const auto& [table, rows, fault] : cases) {
        // Made anew for each case, so that none sees what the one before has loaded.
        const Application application;
        AuthoredTables tables = ReadAuthoredTables("content/store");
        const std::string text = ReadFile(Format("content/store/{0}.yaml", table));
        tables[table] = TextNode::Parse(text + "  " + rows, "file");
        const std::string place = Format("file:{0}: ", std::ranges::count(text, '\n') + 1);
        using testing::AllOf, testing::HasSubstr;
        // ElementsAre with a single matcher allows just one fault, so the authored tables must
        // have none of their own.
        EXPECT_THAT(CheckStoreTables(tables),
                    testing::ElementsAre(AllOf(HasSubstr(place), HasSubstr(fault))));
    }
}

}  // namespace
}  // namespace Velmora
