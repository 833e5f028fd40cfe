/*
 * Checks the moving things of a city and the choice of what is in sight. Circuits are walked in
 * small steps to find jumps and sudden turns. For whole cities the draw list is collected twice
 * and CountMoved compares the two. The last test counts drawn scenery after changes of view,
 * window and city, and compares each count with that of scenery built anew.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/graphics/frustum.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "world/city/tests/city_game.h"
#include "world/scenery/city_life.h"

namespace Velmora {
namespace {

TEST(CityLife, ACircuitIsSmoothAndEndsWhereItBegan) {
    // Covers a plain rectangle, one whose bend of 2 is half its side of 4, and one without depth
    // or bend, where the way leads back along itself.
    for (const Circuit& circuit :
         {Circuit{{{-3, 2}, {8, 6}}}, Circuit{{{0, 0}, {4, 4}}, 2}, Circuit{{{-9, 5}, {18, 0}}, 0}}) {
        constexpr int Steps = 200;
        const float length = circuit.Length(), stride = length / Steps;
        for (int i = 0; i < Steps; ++i) {
            const Circuit::Step here = circuit.At(stride * static_cast<float>(i)),
                                next = circuit.At(stride * static_cast<float>(i + 1));
            EXPECT_NEAR(glm::length(here.heading), 1, 0.001f);
            // The straight distance between two places can't exceed the way between them; a larger
            // one means a jump.
            EXPECT_LE(glm::distance(here.place, next.place), stride + 0.001f);
            // Going on straight ahead should nearly hit the next place. Where the way reverses at
            // a sharp end, the guess is off by up to two strides, hence 2.01 without a bend.
            EXPECT_LT(glm::distance(here.place + here.heading * stride, next.place),
                      stride * (circuit.bend ? 0.5f : 2.01f));
        }
        EXPECT_LT(glm::distance(circuit.At(0).place, circuit.At(length).place), 0.01f);
    }
}

// Where something stands in sight that isn't there, or not turned like this, a moment later. Parts of one thing count
// once.
std::size_t CountMoved(const CameraView& view, const RenderList& before, const RenderList& after) {
    const Frustum seen(view);
    std::set<std::pair<int, int>> places;
    for (const DrawItem& item : before.items) {
        // The box has no size, so an item counts as in sight only when its origin is.
        if (!item.mesh || !seen.Meets({Vector3(item.matrix[3]), Vector3(0)})) continue;
        const auto isSame = [&](const DrawItem& other) {
            return other.mesh == item.mesh && other.matrix == item.matrix;
        };
        // Mesh and whole matrix must match exactly, so a turn on the spot counts too. Places are
        // rounded to quarters and height is ignored: x = 10.05 and 10.1 both give 40 and count
        // once, 10.2 gives 41.
        if (std::ranges::none_of(after.items, isSame))
            places.emplace(std::lround(item.matrix[3].x * 4), std::lround(item.matrix[3].z * 4));
    }
    return places.size();
}

TEST(CityLife, FortyThingsInSightMoveWhileNobodyTouchesACity) {
    CityGame game;
    Display& display = game.GetApplication().Get<Display>();
    // Detail is chosen anew before both lists, as CountMoved takes another mesh for a movement.
    const auto collect = [&] {
        RenderList list;
        display.choosingDetail(Camera::Main()->View());
        display.collecting(list);
        return list;
    };
    for (const char* city : {"AC", "London", "Paris"}) {
        game.Travel(city);
        game.Wait(3);
        const RenderList before = collect();
        game.Wait(20);
        EXPECT_GE(CountMoved(Camera::Main()->View(), before, collect()), 40) << city;
    }
}

// What was in sight is kept while the camera rests. Another quality builds the scenery anew, which tells what belongs
// there.
TEST(CityScenery, WhatIsInSightFollowsTheCameraTheWindowAndTheCity) {
    CityGame game;
    Display& display = game.GetApplication().Get<Display>();
    const auto count = [&](int quality) {
        display.GetRenderer().settings.qualityLevel = quality;
        RenderList list;
        display.collecting(list);
        // None may be left of a scenery that is gone.
        return std::ranges::count_if(list.items, [](const DrawItem& item) {
            return item.mesh && !item.mesh->SubMeshes().empty() && item.material->RenderQueue() > 0;
        });
    };
    // The changes add up: each starts from the state the one before has left.
    const std::function<void()> changes[] = {
        [&] { Camera::Main()->GetTransform().SetRotation(FromEuler({50, 200, 0})); },
        [&] { display.Open({.kind = WindowKind::None, .width = 300, .height = 720}); },
        [&] { Camera::Main()->GetTransform().SetPosition({0, 30, 0}); },
        [&] { game.Travel("London"); },
    };
    std::ptrdiff_t before = count(2);
    for (const auto& change : changes) {
        change();
        const std::ptrdiff_t now = count(2);
        // The change must alter the count, otherwise a list kept by mistake would go unnoticed.
        // Going to quality 0 and back then forces a rebuild, and its count must equal the one
        // found without it.
        EXPECT_NE(now, before);
        EXPECT_NE(count(0), 0);
        EXPECT_EQ(count(2), now);
        before = now;
    }
}

}  // namespace
}  // namespace Velmora
