/*
 * Checks how an unknown icon name is answered and logged, and that shapes can be subtracted and
 * intersected before they are filled.
 */
#include "engine/graphics/shapes/icons.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/graphics/shapes/drawing.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

TEST(IconSheet, AnUnknownNameGivesAQuestionMarkAndOneError) {
    ExpectLog("No such icon");
    std::vector<std::string> errors;
    LogListener listener([&](const LogEntry& entry) { errors.push_back(entry.text); });
    IconSheet icons;
    EXPECT_EQ(icons.Get("No such icon"), icons.Get("Question"));
    icons.Get("No such icon");
    // Counted after two requests for the same name, so the second one must have stayed quiet.
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("No such icon"), std::string::npos);
}

TEST(Drawing, CombinesShapes) {
    // 50 pixels show a field of 100, so pixel 11 lies near 23 on the field: 27 from the middle,
    // between the radii 20 and 40.
    Drawing drawing(50);
    const Shape ring = Shape::Circle({50, 50}, 40) - Shape::Circle({50, 50}, 20);
    drawing.Fill(ring & Shape::Box({25, 50}, {50, 100}), White);
    const Bitmap picture = drawing.Finish();
    EXPECT_EQ(picture.At(11, 25).a, 255);  // in the left half of the ring
    EXPECT_EQ(picture.At(25, 25).a, 0);    // in its hole
    EXPECT_EQ(picture.At(40, 25).a, 0);    // in its right half
}

}  // namespace
}  // namespace Velmora
