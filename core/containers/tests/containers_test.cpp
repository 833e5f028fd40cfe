/*
 * Pins down how the lists and the dictionary of fixed capacity behave at their edges: order after
 * changes, equality, text form, a full or empty container and keys whose hashes clash. The helpers
 * at the top build short lists of letters and turn contents into vectors or strings, so that one
 * comparison covers both the elements and their order. Bounds are tested in two variants, because
 * developer builds throw where others ignore the call or answer zero.
 */
#include <gtest/gtest.h>

#include <limits>

#include "core/containers/static_dictionary.h"
#include "core/containers/static_list.h"
#include "core/ids/unique_id.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

template <class T, int SIZE>
std::vector<T> Elements(const StaticList<T, SIZE>& list) {
    return {list.begin(), list.end()};
}

StaticList5<char> List(std::string_view letters) {
    StaticList5<char> list;
    list.AddRange(letters);
    return list;
}

TEST(StaticList, KeepsOrderWhenItChanges) {
    auto list = List("ab");
    list.Insert(0, 'x');
    // An index equal to the count is allowed and appends: "xab" has three letters, so 3 is its
    // end.
    list.Insert(3, 'x');
    EXPECT_EQ(list, List("xabx"));
    // Takes out just the first match: "xabx" becomes "abx", and the x at the end stays.
    EXPECT_TRUE(list.Remove('x'));
    EXPECT_FALSE(list.Remove('y'));
    list.Set(1, 'c');
    EXPECT_EQ(list, List("acx"));
    EXPECT_EQ(list.First(), 'a');
    EXPECT_EQ(list.Last(), 'x');
    list.RemoveAt(0);
    EXPECT_EQ(list, List("cx"));  // whatever was there before
    list.Clear();
    EXPECT_EQ(list, List(""));
    EXPECT_EQ(list.First(), 0);
}

TEST(StaticList, FindsByTheElementsOwnEquality) {
    StaticList10<double> numbers;
    numbers.AddRange(std::array{0.0, std::numeric_limits<double>::quiet_NaN()});
    // -0.0 equals 0.0 although the bits differ, while NaN is found although == would deny it.
    EXPECT_EQ(numbers.IndexOf(-0.0), 0);
    EXPECT_EQ(numbers.IndexOf(std::numeric_limits<double>::quiet_NaN()), 1);
    EXPECT_EQ(numbers.IndexOf(1), -1);

    StaticList5<UniqueId> ids;
    ids.Add(UniqueId("AC_Property"));
    EXPECT_TRUE(ids.Contains(UniqueId("AtlanticCity_Property")));
}

TEST(StaticList, HasATextForm) {
    StaticList5<double> few;
    EXPECT_EQ(few.ToString(), "{}(StaticList5<0xDouble>)");
    few.AddRange(std::array{1.5, 2.0});
    EXPECT_EQ(few.ToString(), "{1.5, 2}(StaticList5<2xDouble>)");
    StaticList10<int> more;
    EXPECT_EQ(more.ToString(), "StaticList10<Int32> 0/10 {}");
    more.AddRange(std::array{3, 4});
    EXPECT_EQ(more.ToString(), "StaticList10<Int32> 2/10 {3, 4}");
}

TEST(StaticList, StaysInsideItsBounds) {
    auto list = List("abcde");
#if VELMORA_DEVELOPER
    EXPECT_THROW(list.Add('f'), IndexError);
    EXPECT_THROW(list[5], IndexError);
    EXPECT_THROW(list.Set(-1, 'x'), IndexError);
    EXPECT_THROW(List("").RemoveAt(0), IndexError);
#else
    list.Add('f');
    EXPECT_EQ(list[5], 0);
    list.Set(-1, 'x');
#endif
    // Holds for both variants: a refused call leaves the list as it was.
    EXPECT_EQ(list, List("abcde"));

    std::array<char, 4> tooShort{};
    EXPECT_THROW(list.CopyTo(tooShort, 1), IndexError);
    // CopyTo writes what fits before it throws: from index 1 there is room for three of the five
    // letters.
    EXPECT_EQ(std::string_view(tooShort.data() + 1, 3), "abc");
}

std::string Walk(const StaticDictionary5<std::string, int>& dictionary) {
    std::string text;
    for (const auto& [key, value] : dictionary) text += key + std::to_string(value);
    return text;
}

TEST(StaticDictionary5, KeepsFiveEntries) {
    StaticDictionary5<std::string, int> dictionary;
    EXPECT_EQ(Walk(dictionary), "");
    int value = 0;
    for (const char* key : {"A", "B", "C"}) dictionary.Add(key, ++value);
    EXPECT_TRUE(dictionary.Remove("A"));
    EXPECT_FALSE(dictionary.Remove("A"));
    dictionary.Add("D", 4);
    // D takes the slot that A left, so the walk follows slots and not the order of adding.
    EXPECT_EQ(Walk(dictionary), "D4B2C3");
    dictionary["B"] = 7;
    EXPECT_EQ(dictionary["B"], 7);
    EXPECT_EQ(dictionary.TryGetValue("A"), nullptr);
    EXPECT_EQ(Elements(dictionary.Keys()), (std::vector<std::string>{"D", "B", "C"}));
    EXPECT_EQ(Elements(dictionary.Values()), (std::vector{4, 7, 3}));

    // Writing through [] needs an existing key; new ones have to go through Add.
    EXPECT_THROW(dictionary["A"] = 1, KeyError);
    EXPECT_THROW(dictionary.Add("B", 1), ArgumentError);
    dictionary.Add("E", 5);
    dictionary.Add("F", 6);
    // D, B, C, E and F fill the five slots, so even an unused key is refused.
    EXPECT_THROW(dictionary.Add("G", 1), ArgumentError);
    EXPECT_EQ(Walk(dictionary), "D4B7C3E5F6");
}

TEST(StaticDictionary5, TellsKeysWithEqualHashesApart) {
    AllowAnyErrorInLog();  // the clash is logged once in a process, by whichever test comes first
    const UniqueId one("xtfpfiiaatv"), other("xigbbbmoqxi");
    // An assertion that stops the test, since without a real clash the rest would prove nothing.
    ASSERT_EQ(std::hash<UniqueId>()(one), std::hash<UniqueId>()(other));
    StaticDictionary5<UniqueId, int> dictionary;
    dictionary.Add(one, 1);
    dictionary.Add(other, 2);
    EXPECT_EQ(dictionary[one], 1);
}

}  // namespace
}  // namespace Velmora
