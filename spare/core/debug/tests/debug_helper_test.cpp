/*
 * Checks the lines that DebugHelper hands to DebugLines: where they end, in what order they come
 * and how long they stay.
 */
#if VELMORA_DEVELOPER

#include "spare/core/debug/debug_helper.h"

#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "engine/rendering/debug_lines.h"

namespace Velmora {
namespace {

TEST(DebugHelper, DrawsWhereThingsAre) {
    TestGame game;
    const auto& lines = game.application.Get<DebugLines>().Lines();
    const Ray ray{{0, 0, 0}, {0, 0, 1}};
    const RaycastHit hits[] = {{.distance = 7}, {.distance = 4}};
    DebugHelper::DrawDebugRay(ray, hits, White, 1);
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0].to.z, 4);
    EXPECT_EQ(lines[1].to.z, 17);
    DebugHelper::DrawCrossAtPosition({0, 0, 0}, White, 0, 1, 0);
    EXPECT_EQ(lines[2].from, Vector3(0, 1, -0.5f));
    DebugHelper::DrawBox({0, 0, 0}, NoRotation, {1, 2, 3}, White, 0);
    // Two lines for the ray and two for the cross come before the twelve edges of the box, which
    // therefore start at index 4.
    EXPECT_EQ(lines.size(), 16u);
    EXPECT_EQ(lines[4].from, Vector3(-1, -2, -3));
    EXPECT_EQ(lines[4].to, Vector3(-1, -2, 3));
    game.Step();
    // The lines with duration 0 are gone after a step; the two of the ray, with duration 1,
    // remain.
    EXPECT_EQ(lines.size(), 2u);
    game.Step(2, 0.5);
    EXPECT_TRUE(lines.empty());
}

}  // namespace
}  // namespace Velmora

#endif
