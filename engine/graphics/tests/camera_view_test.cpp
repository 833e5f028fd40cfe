/*
 * Checks the conversions between world and screen against each other and against the matrices used
 * for drawing, with perspective and without. Looking() supplies a moved and turned camera on a
 * part of the screen, so that a forgotten offset or rotation shows up.
 */
#include "engine/graphics/camera_view.h"

#include <gtest/gtest.h>

namespace Velmora {
namespace {

void ExpectNear(const Vector3& a, const Vector3& b, float tolerance = 1e-3f) {
    EXPECT_NEAR(a.x, b.x, tolerance);
    EXPECT_NEAR(a.y, b.y, tolerance);
    EXPECT_NEAR(a.z, b.z, tolerance);
}

CameraView Looking(bool orthographic) {
    CameraView view;
    view.position = {10, 20, 30};
    view.rotation = FromEuler({40, 30, 0});
    view.orthographic = orthographic;
    view.screenSize = {800, 600};
    // The middle half of the width: pixels 200 to 600 of 800, with the centre at 400, 300.
    view.viewport = {{0.25f, 0}, {0.5f, 1}};
    return view;
}

TEST(CameraView, ScreenPointsCarryTheDepth) {
    for (const bool orthographic : {false, true}) {
        const CameraView view = Looking(orthographic);
        // Straight ahead, so it must land in the centre of the viewport with its distance of 12 as
        // the depth.
        const Vector3 ahead = view.position + view.rotation * Vector3(0, 0, 12);
        ExpectNear(view.WorldToScreen(ahead), {400, 300, 12});
        const Vector3 place = ahead + view.rotation * Vector3(1, 2, 0);
        const Vector3 screen = view.WorldToScreen(place);
        EXPECT_GT(screen.x, 400);  // right and up on the screen are more
        EXPECT_GT(screen.y, 300);
        ExpectNear(view.ScreenToWorld(screen), place);

        const Ray ray = view.ScreenRay(screen);
        // Going as far along the ray as the place is from its origin must hit the place itself.
        ExpectNear(ray.At(glm::length(place - ray.origin)), place);
    }
}

// The conversions and the picture are computed apart, so they could drift apart.
TEST(CameraView, AgreesWithWhatIsDrawn) {
    for (const bool orthographic : {false, true}) {
        const CameraView view = Looking(orthographic);
        const Vector3 place = view.position + view.rotation * Vector3(-2, 1, 9);
        const Vector4 drawn = view.ProjectionMatrix() * view.ViewMatrix() * Vector4(place, 1);
        const Vector3 viewport = view.WorldToViewport(place);
        // After the division by w, the picture runs from -1 to 1 and the viewport from 0 to 1, so
        // 0 becomes 0.5.
        EXPECT_NEAR(drawn.x / drawn.w * 0.5f + 0.5f, viewport.x, 1e-4f);
        EXPECT_NEAR(drawn.y / drawn.w * 0.5f + 0.5f, viewport.y, 1e-4f);
    }
}

TEST(CameraView, WhatLiesBehindHasNegativeDepth) {
    const CameraView view;
    EXPECT_LT(view.WorldToScreen({0, 0, -5}).z, 0);
    // This point has depth 0, where a plain division by the depth would give infinity.
    EXPECT_TRUE(std::isfinite(view.WorldToScreen({1, 1, 0}).x));
}

}  // namespace
}  // namespace Velmora
