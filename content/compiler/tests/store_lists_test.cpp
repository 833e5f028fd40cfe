/*
 * Holds the store's lists and tables up to the real content tables, so a change to those files can
 * fail here without any change of code. The first test compares sets of ids in small letters; the
 * second edits a copy of the store's tables in memory and compares the problems that CheckStore
 * then tells. The paths are relative, so the tests have to run from the directory that holds
 * content.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <fstream>
#include <set>

#include "content/compiler/compile.h"

using namespace Velmora::Authoring;

namespace {

// An id listed twice counts once. A file that can't be opened gives an empty set and no error.
std::set<std::string> ReadList(const std::string& name) {
    std::set<std::string> items;
    std::ifstream file("content/backend/Store/" + name + ".txt");
    for (std::string line; std::getline(file, line);) {
        if (!line.empty() && !line.starts_with('#')) items.insert(line);
    }
    return items;
}

// The shop shows only what the store lists, by ids in small letters. An offer that is forgotten there would
// be missing without a word.
TEST(StoreLists, HoldTheOffersOfTheTables) {
    Problems problems;
    const Book book = ReadBook(ReadSources("content/tables"), problems);
    std::set<std::string> offers;
    for (const Thing& thing : book.things) {
        const bool isOffer = thing.id.starts_with("Shop") && thing.id.find("Item_") != std::string::npos;
        std::string id = thing.id;
        std::ranges::transform(id, id.begin(), [](unsigned char c) { return std::tolower(c); });
        if (isOffer) offers.insert(id);
    }
    // The catalog has to match exactly, so a superfluous id fails as well as a forgotten one. The
    // store list may hold fewer offers, but none that the tables lack.
    EXPECT_EQ(ReadList("Catalog V0"), offers);
    EXPECT_THAT(ReadList("Store V0"), testing::IsSubsetOf(offers));
}

TEST(StoreCheck, RefusesCapsulesWhoseOddsMislead) {
    const Sources tables = ReadSources("content/tables");
    Sources store = ReadSources("content/store");
    // Only the first place that holds the old text changes. The assertion catches an edit that
    // finds nothing to replace, but it leaves just this lambda, and the test goes on.
    const auto replace = [&](const std::string& table, const std::string& old, const std::string& with) {
        std::string& text = store.at("content/store/" + table + ".yaml");
        const std::size_t place = text.find(old);
        ASSERT_NE(place, std::string::npos);
        text.replace(place, old.size(), with);
    };
    EXPECT_THAT(CheckStore(tables, store), testing::IsEmpty());
    replace("GameStoreCardPackData", "[Level6, HasGoldToken]", "[Level4, HasGoldToken]");
    replace("GameStoreContentData", "CARDSET_LONDON_S2[30]", "CARDSET_LONDON_S3[30]");
    replace("GameStoreContentData", "CARDSET_LONDON_S2_BUSINESS", "CARDSET_LONDON_S2_HOTEL");
    replace("GameStoreContentData", "CARDSET_PARIS_S3[25]", "CARDSET_PARIS_S2_HOUSE[25]");
    replace("GameStoreContentOverrideData", ", AC_House_s1_Bungalow]", "]");
    std::string all;
    for (const Problem& problem : CheckStore(tables, store)) all += problem.text + "\n";
    // One string pins the order and the number of the problems too. Five edits give ten lines,
    // since one edit can reach several offers: CARDSET_LONDON_S3[30] shows up at four.
    EXPECT_EQ(all,
              "AC_Pack_StoreBronze promises 3 cards, not 2\n"
              "AC_Pack_StoreBronzeGems promises 3 cards, not 2\n"
              "AC_Pack_StoreGold is sold before any card of CARDSET_AC_S4[25] is open\n"
              "London_Pack_StoreDaily is sold before any card of CARDSET_LONDON_S3[30] is open\n"
              "London_Pack_StoreDailyVideo is sold before any card of CARDSET_LONDON_S3[30] is open\n"
              "London_Pack_StoreBronze is sold before any card of CARDSET_LONDON_S3[30] is open\n"
              "London_Pack_StoreBronzeGems is sold before any card of CARDSET_LONDON_S3[30] is open\n"
              "London_Pack_StoreWeekend is sold before any card of CARDSET_LONDON_S2_HOTEL[1] is open\n"
              "Paris_Pack_StoreSilver: two sets of Gacha_Paris_Silver:4 have the same stars\n"
              "Paris_Pack_StoreSilverGems: two sets of Gacha_Paris_Silver:4 have the same stars\n");
}

}  // namespace
