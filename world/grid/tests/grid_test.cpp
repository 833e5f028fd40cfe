/*
 * Checks how world positions become grid cells, how loose points are packed into runs, and how a
 * detector box reports the grid object beneath it. The first two cases work on values alone. The
 * third builds a small scene, steps the game and compares what the callback stored last.
 */
#include <gtest/gtest.h>

#include "core/space/layer_utils.h"
#include "core/testing/test_game.h"
#include "engine/space/collider.h"
#include "world/grid/grid_detector.h"
#include "world/grid/grid_footprint.h"
#include "world/grid/simple_grid.h"

namespace Velmora {
namespace {

TEST(Grid, CellsFollowTheirObjectAndHalvesGoToTheEvenCell) {
    TestGame game;
    Transform& source = game.application.GetWorld().Create("Plot").GetTransform();
    const SimpleGrid grid(source);
    // Both 0.5 and -2.5 lie halfway and go to the even neighbours, 0 and -2. The height of 7 is
    // dropped.
    EXPECT_EQ(grid.WorldToCell({0.5f, 7, -2.5f}), Vector3Int(0, 0, -2));
    EXPECT_EQ(grid.CellToWorldCenter({3, 0, 4}), Vector3(3.5f, 0, 4.5f));

    source.SetPosition({10, 0, 0});
    source.SetAngles({0, 90, 0});
    // Seen from the object the point is 4.2 along x and -2.9 along z. The quarter turn makes that
    // 2.9 on local x and 4.2 on local z, which round to 3 and 4.
    EXPECT_EQ(grid.WorldToCell({14.2f, 0, -2.9f}), Vector3Int(3, 0, 4));
}

TEST(Grid, PointsBecomeTheFewestRuns) {
    GridFootprint footprint;
    // Less the origin (2, 2), row 0 has x = 0, 1, 1, 2 and 4. The double counts once, 0 to 2 join
    // into a run of 3, and the gap at 3 starts another run.
    footprint.Build({2, 2}, std::vector<Vector2Int>{{2, 3}, {2, 2}, {4, 2}, {3, 2}, {3, 2}, {6, 2}});
    EXPECT_EQ(footprint.lines, (std::vector<GridLine>{{0, 0, 3}, {4, 0, 1}, {0, 1, 1}}));
    EXPECT_EQ(footprint.Cells().back().cellPosition, Vector3Int(0, 0, 1));
}

TEST(Grid, ADetectorReportsTheGridBelowItOrANearOne) {
    TestGame game;
    const auto addGrid = [&](float x) {
        auto& box = game.Add<BoxCollider>();
        box.SetSize({4, 0.2f, 4});
        box.Object().SetLayer(LayerUtils::LAYER_GRID);
        box.GetTransform().SetPosition({x, 0, 0});
        return Ref(&box.Object());
    };
    const Ref<SceneObject> west = addGrid(0), east = addGrid(5);

    Ref<SceneObject> reported;
    auto& detector = game.Add<FootprintGridDetector>();
    detector.Init([&](Ref<SceneObject> grid) { reported = grid; },
                  std::vector<Vector2Int>{{0, 0}, {1, 0}, {2, 0}});
    EXPECT_EQ(detector.Object().GetAll<BoxCollider>().size(), 1);
    game.Step();
    EXPECT_FALSE(reported);
    detector.SetAllowChangeCallback(true);
    EXPECT_EQ(reported, west);

    // The place x = 2 comes twice with different results: reached from the west it still reports
    // west, reached from 4 it still reports east.
    const std::pair<float, Ref<SceneObject>> way[] = {
        {2, west}, {4, east}, {2, east}, {9, east}, {20, nullptr}};
    for (const auto& [x, expected] : way) {
        detector.GetTransform().SetPosition({x, 0, 0});
        game.Step();
        EXPECT_EQ(reported, expected) << x;
    }
}

}  // namespace
}  // namespace Velmora
