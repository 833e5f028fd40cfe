/*
 * Checks a grid's sharing and resizing with cells whose values spell their position, and a queue's
 * order with three tasks of two kinds.
 */
#include <gtest/gtest.h>

#include "engine/testing/expect_log.h"
#include "spare/core/util/array_2d.h"
#include "spare/core/util/priority_bucket.h"

namespace Velmora {
namespace {

TEST(Array2D, KeepsItsCellsWhenItGrows) {
    Array2D<int> grid(3, 2);
    for (const Vector2Int& position : grid.Keys()) grid[position] = position.x + 10 * position.y;
    EXPECT_EQ(std::vector<int>(grid.begin(), grid.end()), (std::vector{0, 1, 2, 10, 11, 12}));
    const auto shared = grid;
    // Index 5 is (2, 1) in a grid 3 wide, and the copy shares that cell.
    grid[5] = 99;
    EXPECT_EQ((shared[Vector2Int(2, 1)]), 99);

    grid.Resize(2, 3, true);
    EXPECT_EQ(std::vector<int>(grid.begin(), grid.end()), (std::vector{0, 1, 10, 11, 0, 0}));
    // Resize gave new cells to grid alone; the copy keeps its six.
    EXPECT_EQ(shared.Count(), 6);
    EXPECT_THROW(grid[6], IndexError);
    // Row 0 begins at 1 * 3 + 2 = 5 and would end at 7, past the 6 cells of the source.
    EXPECT_THROW(Array2D<int>::CopyTo({2, 2}, shared, {2, 1}, grid, {0, 0}), IndexError);

    std::vector<Vector2Int> part;
    for (const Vector2Int& position : Array2DKeys({2, 1}, {1, 1})) part.push_back(position);
    EXPECT_EQ(part, (std::vector<Vector2Int>{{1, 1}, {2, 1}}));
}

struct Task {
    virtual ~Task() = default;
};

TEST(PriorityBucket, GivesTheMostImportantKindFirst) {
    ExpectLog("Cannot dequeue an empty queue");
    PriorityBucket<char, std::shared_ptr<Task>> bucket({{'A', 1}, {'B', 0}});
    const std::shared_ptr<Task> items[] = {std::make_shared<Task>(), std::make_shared<Task>(),
                                           std::make_shared<Task>()};
    bucket.Enqueue('A', items[0]);
    bucket.Enqueue('B', items[1]);
    bucket.Enqueue('A', items[2]);
    EXPECT_THROW(bucket.Enqueue('C', items[0]), KeyError);
    EXPECT_EQ(bucket.ToString(),
              "  Queue elements\nPriority 0 - Task:\nTask, \nPriority 1 - Task:\nTask, Task, ");
    // B has priority 0, so items[1] overtakes both of kind A, which keep their order.
    for (const int expected : {1, 0, 2}) EXPECT_EQ(bucket.Dequeue(), items[expected]);
    EXPECT_FALSE(bucket.HasElement());
    // An empty bucket logs and returns Item(), here a null pointer.
    EXPECT_EQ(bucket.Dequeue(), nullptr);
}

}  // namespace
}  // namespace Velmora
