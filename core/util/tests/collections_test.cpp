/*
 * Checks the list helpers, weighted choice, integer ranges, partial lists and the dirty container
 * on small cases with known results. Tests of chance script the numbers that a generator hands
 * out, so the order and count of draws in the tested code decide which result is expected. The
 * ranges and lists of pages build on each other: both treat neighbours that merely touch as one.
 */
#include <gtest/gtest.h>

#include "core/util/dirty_container.h"
#include "core/util/int_range.h"
#include "core/util/lists.h"
#include "core/util/partial_list.h"
#include "core/util/random_choice.h"
#include "engine/base/ordered_map.h"

namespace Velmora {

// Lets a failed expectation print a range. It stands outside the unnamed namespace because the
// test library finds it through the namespace of IntRange.
static std::ostream& operator<<(std::ostream& out, const IntRange& range) {
    return out << "(" << range.start << ", " << range.length << ")";
}

namespace {

using Ranges = std::vector<IntRange>;

TEST(Lists, AnswerADefaultWhenThereIsNothing) {
    std::vector<int> list;
    EXPECT_EQ(First(list) + Last(list) + Pop(list) + PopFirst(list), 0);
    // The second 2 isn't added, which leaves 1, 2, 3 for the calls below.
    for (int number : {1, 2, 2, 3}) AddUnique(list, number);
    EXPECT_EQ(PopFirst(list), 1);
    EXPECT_EQ(Pop(list), 3);
    EXPECT_EQ(list, std::vector{2});
    EXPECT_THROW(Swap(list, 0, 1), ArgumentError);
    EXPECT_EQ(FindIndex(list, [](int number) { return number > 1; }), 0);
    EXPECT_EQ(FindIndex(list, [](int number) { return number > 2; }), -1);
}

TEST(Lists, ChangeKeyReplacesWhatWasThere) {
    OrderedMap<int, char> map = {{1, 'a'}, {2, 'b'}};
    EXPECT_FALSE(ChangeKey(map, 3, 1));
    // A key changed to itself must keep its entry.
    EXPECT_TRUE(ChangeKey(map, 2, 2));
    EXPECT_TRUE(ChangeKey(map, 1, 2));
    EXPECT_EQ(map, (OrderedMap<int, char>{{2, 'a'}}));
}

struct Weighted : IWeightedElement {
    float weight;
    explicit Weighted(float weight) : weight(weight) {}
    float Weight() const override { return weight; }
};
using WeightedList = std::vector<std::shared_ptr<Weighted>>;

WeightedList Weights(std::initializer_list<float> weights) {
    WeightedList list;
    for (const float weight : weights) list.push_back(std::make_shared<Weighted>(weight));
    return list;
}

struct RandomChoice : testing::Test {
    // The shared generator outlives a test, so it is seeded anew to keep a script from reaching
    // the next one.
    ~RandomChoice() override { SharedRandom().Seed(1); }
};

TEST_F(RandomChoice, FollowsTheWeights) {
    const auto list = Weights({0, 3, -1, 1});
    // The weights that count add up to 4, so the draws stand for 0, 3, 3.2 and about 4. The first
    // two are within the 3 of list[1]; the others go past it, over the negative weight, to
    // list[3].
    SharedRandom().Script({0, 0.75, 0.8, 1});
    EXPECT_EQ(RandomSelectWeighted(list), list[1]);
    EXPECT_EQ(RandomSelectWeighted(list), list[1]);
    EXPECT_EQ(RandomSelectWeighted(list), list[3]);
    EXPECT_EQ(RandomSelectWeighted(list), list[3]);
    EXPECT_EQ(RandomSelectWeighted(Weights({0, 0})), nullptr);
    EXPECT_EQ(RandomSelectWeighted(WeightedList()), nullptr);
    EXPECT_THROW(RandomSelect(WeightedList()), IndexError);

    Random random(1);
    random.Script({0, 0.5, 1, 1});
    const int weights[] = {0, 0, 5};
    EXPECT_EQ(GetRandomWeightedIndex(random, weights), 0);
    EXPECT_EQ(GetRandomWeightedIndex(random, weights), 2);
    EXPECT_EQ(GetRandomWeightedIndex(random, {}), 0);  // takes a number too
    // Even the highest draw stays below the maximum of 3.
    EXPECT_EQ(GetRandomNumber(random, -2, 3), 2);
}

TEST_F(RandomChoice, SharesSlotsOut) {
    const auto three = Weights({1, 1, 1});
    // Each element owns 4/3 slots: one whole slot and a rest of a third. Slots 0 to 2 need no
    // draw. For slot 3 the draw of 0.5 lies past the first rest, 0.33, and within the second,
    // 0.67.
    SharedRandom().Script({0.5});
    for (int slot = 0; slot < 3; slot++) EXPECT_EQ(SelectWeightedByIndex(three, slot, 4), three[slot]);
    EXPECT_EQ(SelectWeightedByIndex(three, 3, 4), three[1]);
    EXPECT_EQ(SelectWeightedByIndex(WeightedList(), 0, 4), nullptr);
    EXPECT_EQ(SelectWeightedByIndex(Weights({0, 0}), 0, 4), nullptr);
}

TEST_F(RandomChoice, ShufflesWithoutLosingAnything) {
    auto list = Weights({1, 0, 2, -1, 1});
    const auto before = list;
    // Just the three positive weights draw. Their keys are 0.25, then 0.5 as the square root of
    // 0.25 for weight 2, and 0.9, so the order is reversed.
    SharedRandom().Script({0.25, 0.25, 0.9});
    ShuffleWeighted(list);
    EXPECT_EQ(list, (WeightedList{before[4], before[2], before[0], before[1], before[3]}));

    std::vector<int> numbers = {1, 2, 3, 4};
    // Here 1 picks the last place still open and 0 the current one: 4 and 1 change places, 2
    // stays, then 3 and 1 change places.
    SharedRandom().Script({1, 0, 1, 0});
    Shuffle(numbers);
    EXPECT_EQ(numbers, (std::vector{4, 2, 1, 3}));
}

TEST(IntRange, CombinesRanges) {
    const IntRange range{0, 10};
    OverlapStatus status;
    // Ranges that touch count as overlapping, which lets neighbouring pages join.
    EXPECT_TRUE(range.Overlaps({10, 5}));
    EXPECT_FALSE(range.Overlaps({11, 5}));
    EXPECT_TRUE(range.Overlaps({2, 3}, status) && status == OverlapStatus::Complete);
    EXPECT_TRUE(range.Overlaps({-2, 5}, status) && status == OverlapStatus::Partial);
    EXPECT_FALSE(range.Overlaps({20, 5}, status) || status != OverlapStatus::Nothing);
    EXPECT_EQ((IntRange{-5, 10}.Clamp({0, 20})), (IntRange{0, 5}));
    EXPECT_EQ((IntRange{25, 5}.Clamp({0, 20})), (IntRange{20, 0}));
    // A negative amount grows the range at its start, and the end stays at 8.
    EXPECT_EQ((IntRange{5, 3}.Expand(-2)), (IntRange{3, 5}));

    IntRange left, right;
    IntRange{10, 10}.Substract({12, 3}, left, right);
    EXPECT_EQ((Ranges{left, right}), (Ranges{{10, 2}, {15, 5}}));
    IntRange{10, 10}.Substract({5, 20}, left, right);
    EXPECT_EQ(left.length + right.length, 0);
    IntRange{0, 10}.ExclusiveOr({5, 10}, left, right);
    EXPECT_EQ((Ranges{left, right}), (Ranges{{0, 5}, {10, 5}}));
    // For ranges that lie apart the lower one comes out left, whichever the call is made on.
    IntRange{20, 5}.ExclusiveOr({0, 10}, left, right);
    EXPECT_EQ((Ranges{left, right}), (Ranges{{0, 10}, {20, 5}}));

    // Unsorted on purpose: 0 to 10 and 10 to 13 touch and become one, while the gaps before 20 and
    // 30 remain.
    Ranges ranges = {{20, 5}, {0, 10}, {10, 3}, {30, 1}};
    Consolidate(ranges);
    EXPECT_EQ(ranges, (Ranges{{0, 13}, {20, 5}, {30, 1}}));
}

struct Page : PartialSection<Page, char> {
    using PartialSection::PartialSection;
};
using Pages = PartialList<Page, char>;

Page Filled(int start, int length, char entry) {
    return Page(start, std::vector<char>(length, entry));
}

TEST(PartialList, JoinsSectionsAndKnowsItsGaps) {
    Pages pages;
    pages.Add(Filled(20, 10, 'b'));
    pages.Add(Filled(0, 10, 'a'));
    // The outer range spans the gap from 10 to 20 as well; the inner list shows what is known.
    EXPECT_EQ(pages.ToString(),
              "PartialList<Velmora::(anonymous namespace)::Page, char>:[0, 30] 2sct [0-10, 20-30]");
    EXPECT_EQ(pages[25], 'b');
    EXPECT_THROW(pages[15], IndexError);
    EXPECT_EQ(pages.GetRangeAfter(12), (IntRange{20, 10}));
    EXPECT_EQ(pages.GetRangeAt(12), IntRange());

    Ranges gaps, known;
    EXPECT_TRUE(pages.GetNonIntersectingRanges({5, 20}, gaps));
    // Adds to the gaps found before, since the list isn't emptied.
    EXPECT_TRUE(pages.GetNonIntersectingRanges({40, 10}, gaps));
    EXPECT_EQ(gaps, (Ranges{{10, 10}, {40, 10}}));
    EXPECT_TRUE(pages.GetIntersectingRanges({5, 17}, known));
    EXPECT_EQ(known, (Ranges{{5, 5}, {20, 2}}));

    pages.Add(Filled(8, 12, 'c'));  // overlaps the first and touches the second
    EXPECT_EQ(pages.DebuggerDisplay(), "[0, 30] 1sct [0-30]");
    EXPECT_EQ(pages[7], 'a');
    // At 8 and 9 both sections have an entry, and the one added later wins.
    EXPECT_EQ(pages[8], 'c');
    EXPECT_EQ(pages[20], 'b');
    OverlapStatus status;
    EXPECT_TRUE(pages.Overlaps({25, 10}, status) && status == OverlapStatus::Partial);
}

TEST(DirtyContainer, IsDirtyAfterEveryWrite) {
    DirtyContainer<int, std::string> container;
    EXPECT_FALSE(container.ContentIsDirty());
    container.ContentWithoutDirtying();
    EXPECT_TRUE(container.ContentIsDirty());  // the values are new
    container.Cleanup();
    // The values exist by now, so this access leaves the container as it is.
    container.Content2WithoutDirtying();
    EXPECT_FALSE(container.ContentIsDirty());
    container.ContentT2() = "kept";
    container.ContentT1() = 5;
    // Sets the number back to 0 but leaves the string.
    container.Dispose();
    EXPECT_EQ(container.ContentT1(), 0);
    EXPECT_EQ(container.ContentT2(), "kept");
}

}  // namespace
}  // namespace Velmora
