/*
 * Checks that the map and the set keep entries in order of arrival through inserting, overwriting
 * and erasing, and that copied and moved maps stand on their own.
 */
#include <gtest/gtest.h>

#include "engine/base/ordered_map.h"
#include "engine/base/ordered_set.h"

namespace Velmora {
namespace {

TEST(OrderedMap, KeepsTheOrderOfArrivalThroughChanges) {
    OrderedMap<std::string, std::unique_ptr<int>> owned;
    owned.try_emplace("a", std::make_unique<int>(1));
    EXPECT_FALSE(owned.try_emplace("a", std::make_unique<int>(2)).second);
    EXPECT_EQ(*owned.at("a"), 1);

    OrderedMap<std::string, int> map = {{"one", 1}, {"two", 2}, {"three", 3}, {"four", 4}};
    // Held across 1000 insertions and as many removals; the later write through it works only if
    // entries stay where they are in memory.
    int& three = map["three"];
    map.erase("two");
    map["two"] = 22;  // comes back at the end
    map.insert_or_assign("one", 11);
    for (int i = 0; i < 1000; i++) map[std::to_string(i)] = i;
    EXPECT_EQ(erase_if(map, [](const auto& entry) { return std::isdigit(entry.first[0]); }), 1000u);
    three = 33;

    const OrderedMap<std::string, int> expected = {{"one", 11}, {"three", 33}, {"four", 4}, {"two", 22}};
    EXPECT_EQ(map, expected);
    EXPECT_THROW(map.at("five"), KeyError);
    EXPECT_EQ(map.find("five"), map.end());

    // A copy has an index of its own, and a moved one takes it along.
    auto copy = map;
    // Emptied before the lookups below, which would fail if the copy still leaned on this map's
    // index.
    map.clear();
    const auto moved = std::move(copy);
    EXPECT_EQ(moved.at(std::string_view("four")), 4);
    EXPECT_EQ(moved.back().first, "two");
    EXPECT_TRUE(copy.empty());  // NOLINT: defined for this class
}

TEST(OrderedSet, KeepsTheOrderOfArrivalWithoutDuplicates) {
    OrderedSet<int> set = {5, 3, 5, 9};
    EXPECT_FALSE(set.insert(3).second);
    // Arrival gave 5, 3, 9; taking 5 out and adding it again moves it to the end.
    set.erase(set.find(5));
    set.insert(5);
    EXPECT_EQ(std::vector<int>(set.begin(), set.end()), (std::vector<int>{3, 9, 5}));
    EXPECT_TRUE(set.contains(9));
}

}  // namespace
}  // namespace Velmora
