/*
 * Checks the directions in which angles turn, the way from angles to a rotation and back, and
 * looking along a direction, including the cases where up is no help.
 */
#include "engine/maths/vector.h"

#include <gtest/gtest.h>

namespace Velmora {
namespace {

TEST(Vector, YawTurnsClockwiseSeenFromAbove) {
    EXPECT_TRUE(AlmostEqual(FromEuler({0, 90, 0}) * Forward, Right));
    // Positive pitch looks down.
    EXPECT_TRUE(AlmostEqual(FromEuler({90, 0, 0}) * Forward, -Up));
}

TEST(Vector, AnglesComeBackAsTheyWereSet) {
    // The pitches stay within 90 degrees of level (350 is -10), since beyond that the same
    // rotation comes back as other angles.
    for (const Vector3 angles :
         {Vector3(0, 45, 0), Vector3(30, 200, 0), Vector3(350, 10, 25), Vector3(0, 0, 300)}) {
        const Vector3 back = ToEuler(FromEuler(angles));
        EXPECT_NEAR(glm::distance(back, angles), 0, 0.01f) << angles.x << " " << angles.y << " " << angles.z;
    }
    const Quaternion straightDown = FromEuler({90, 70, 0});
    // Compares rotations and not angles, as yaw and roll blend here. A quaternion and its negative
    // are the same rotation, hence the absolute value.
    EXPECT_GT(std::abs(glm::dot(straightDown, FromEuler(ToEuler(straightDown)))), 0.9999f);
}

TEST(Vector, LooksAlongADirection) {
    const Vector3 direction = glm::normalize(Vector3(1, -2, 3));
    EXPECT_TRUE(AlmostEqual(LookRotation(direction) * Forward, direction));
    EXPECT_TRUE(AlmostEqual(LookRotation(Up) * Forward, Up));
    EXPECT_TRUE(AlmostEqual(LookRotation(Right) * Up, Up));
}

}  // namespace
}  // namespace Velmora
