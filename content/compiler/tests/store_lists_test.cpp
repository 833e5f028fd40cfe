#include <gmock/gmock.h>

#include <algorithm>
#include <fstream>
#include <set>

#include "content/compiler/compile.h"

using namespace Velmora::Authoring;

namespace {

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
    EXPECT_EQ(ReadList("Catalog V0"), offers);
    EXPECT_THAT(ReadList("Store V0"), testing::IsSubsetOf(offers));
}

}  // namespace
