/*
 * Draws whole scenes into offscreen windows and compares the pictures, with a kept file or with
 * the same scene drawn in another way. The second way avoids what is being tested, such as
 * pooling, joined canvases or a picture kept from earlier frames, so it shows what the result must
 * look like. The statistics then prove that the faster way was really taken. They are read right
 * after the frame they belong to, before another one is rendered.
 */
#include "engine/graphics/renderer.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/graphics/canvas_batch.h"
#include "engine/graphics/font.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/window.h"

namespace Velmora {
namespace {

// Six sides of a cube with edges of 1, standing on the ground.
std::shared_ptr<Mesh> Cube() {
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    // Each side has four corners of its own, 24 in all, because corners shared between sides could
    // carry only one normal.
    for (int side = 0; side < 6; ++side) {
        Vector3 normal(0);
        // Half the number gives the axis and the remainder the direction: side 3 is axis 1 with a
        // remainder of 1, so it looks up.
        normal[side / 2] = side % 2 ? 1 : -1;
        // The up of a side must not run along its normal, or the cross product would be zero. The
        // top and bottom therefore use Right.
        const Vector3 up = side / 2 == 1 ? Right : Up, right = glm::cross(up, -normal);
        const auto first = static_cast<std::uint32_t>(vertices.size());
        for (const Vector2 corner : {Vector2(-1, -1), Vector2(-1, 1), Vector2(1, 1), Vector2(1, -1)}) {
            // Corners lie between -1 and 1. Halving gives edges of 1, and the shift by 0.5 puts
            // the lowest ones at y = 0.
            vertices.push_back(
                {.position = (normal + right * corner.x + up * corner.y) * 0.5f + Vector3(0, 0.5f, 0),
                 .normal = normal});
        }
        for (const std::uint32_t i : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(first + i);
    }
    return std::make_shared<Mesh>("Cube", vertices, indices);
}

// A world camera with shadows, a canvas with text, clip and mask above it, and a picture in the picture.
Bitmap DrawScene(Window& window, int qualityLevel = 2) {
    const auto renderer = Renderer::Create(window);
    renderer->settings.qualityLevel = qualityLevel;
    const auto cube = Cube();
    Material paint("Standard");
    MaterialValues green, red;
    green.SetColor("_Color", Color::FromHex(0x8CCB5E));
    red.SetColor("_Color", Color::FromHex(0xFF7A59));
    RenderList list;
    // Moved down by 1 with a height of 1, so the top of the ground lies at y = 0, where the other
    // cube stands.
    list.Add(
        DrawItem{.mesh = cube.get(),
                 .material = &paint,
                 .values = &green,
                 .matrix = glm::scale(glm::translate(Matrix4(1), Vector3(0, -1, 0)), Vector3(12, 1, 12))});
    list.Add(DrawItem{.mesh = cube.get(),
                      .material = &paint,
                      .values = &red,
                      .matrix = glm::scale(Matrix4(1), Vector3(2, 3, 2))});
    list.Add(DrawItem{.mesh = cube.get(),
                      .matrix = glm::translate(Matrix4(1), Vector3(3, 0, -2))});  // no material

    CameraView world;
    world.rotation = FromEuler({35, 30, 0});
    // Steps back 18 along the view, so the camera looks at the origin whatever its rotation is.
    world.position = world.rotation * Vector3(0, 0, -18);
    world.fieldOfView = 40;
    world.layerMask = 1;
    world.screenSize = window.Size();
    // Copied after the layer mask was set, so it sees layer 0 alone and never the canvas that
    // shows its own target.
    CameraView small = world;
    small.target = Texture::Target("Small", 64, 64);
    small.screenSize = {64, 64};
    small.clearColor = Clear;

    const auto font = Font::Load("content/fonts/Quicksand-Bold.ttf");
    CanvasBatch canvas;
    canvas.AddRect({{8, 8}, {80, 80}}, Color::FromHex(0x2E4A7D));
    canvas.AddSprite(Sprite::Whole(small.target), {{16, 16}, {64, 64}});
    canvas.AddText(*font, "Rent 25", {100, 20}, 40,
                   {.outlineColor = Color::FromHex(0x2E4A7D), .outlineWidth = 0.08f});
    // The letters drawn up to EndMask become the shape through which the next rectangle is seen,
    // until PopMask.
    canvas.BeginMask();
    canvas.AddText(*font, "MASK", {20, 140}, 40);
    canvas.EndMask();
    canvas.AddRect({{0, 120}, {70, 60}}, Color::FromHex(0xFFC145));
    canvas.PopMask();
    canvas.AddRect({{300, 160}, {10, 10}}, Color::FromHex(0xFFC145));  // no longer masked
    // Layer 1 is bit 2 in a mask, which the interface camera has and the world camera lacks.
    list.Add(CanvasItem{.batch = &canvas, .layer = 1, .onScreen = qualityLevel == 0});
    CameraView interface;
    interface.orthographic = true;
    // Half the height of the window, with the camera at its middle, makes one unit one pixel and
    // puts (0, 0) at the lower left.
    interface.orthographicSize = window.Size().y / 2;
    interface.position = {window.Size() * 0.5f, -10};
    interface.screenSize = window.Size();
    // Clears the depth alone, so the world drawn before stays visible behind the canvas.
    interface.clear = CameraClear::Depth;
    interface.depth = 1;
    interface.layerMask = 2;
    interface.isScreen = qualityLevel == 0;
    // Handed over against the order the picture needs: the small target must be filled before the
    // canvas shows it, and the world must be there before the interface.
    renderer->Render({interface, world, small}, list);
    return renderer->ReadFrame();
}

// Run with KEEP_PICTURES=1 to keep the new picture after a change that is meant; then look at it.
TEST(Renderer, DrawsWhatItDrewBefore) {
    Window window({.kind = WindowKind::Offscreen, .width = 320, .height = 180});
    const Bitmap drawn = DrawScene(window);
    const std::string kept = "engine/graphics/tests/scene.png";
    // Saved before the comparison, which then reads the new picture and passes.
    if (std::getenv("KEEP_PICTURES")) drawn.Save(kept);
    const double difference = Difference(drawn, Bitmap::Load(kept));
    // Doesn't end the test on failure, so the picture can still be saved for a look.
    EXPECT_LT(difference, 1.5);
    if (difference >= 1.5) drawn.Save("build/scene.png");
}

TEST(Renderer, TheLowestQualityShowsTheSameThingsAndKeepsTheInterfaceSharp) {
    Window window({.kind = WindowKind::Offscreen, .width = 320, .height = 180});
    const Bitmap high = DrawScene(window), low = DrawScene(window, 0);
    // The lower limit proves that the quality level changes something at all, the upper one that
    // the scene is still the same.
    EXPECT_GT(Difference(high, low), 0.1);
    EXPECT_LT(Difference(high, low), 2);
    // The last yellow square covers x from 300 to 309, so these are the pixels just outside and
    // just inside both of its edges. Blur would change them.
    for (const int x : {299, 300, 309, 310}) EXPECT_EQ(low.At(x, 165), high.At(x, 165)) << x;
}

// Dynamic meshes aren't pooled, so the same scene made of those shows what the shadows must look like.
TEST(Renderer, ShadowsOfManyMeshesShareACallWhileTheMeshesComeChangeAndGo) {
    Window window({.kind = WindowKind::Offscreen, .width = 160, .height = 90});
    const auto renderer = Renderer::Create(window);
    Material paint("Standard");
    CameraView camera;
    camera.rotation = FromEuler({50, 30, 0});
    camera.position = camera.rotation * Vector3(0, 0, -30);
    camera.screenSize = window.Size();

    const auto ground = Cube();
    std::vector<std::shared_ptr<Mesh>> posts;
    const auto draw = [&](bool isDynamic) {
        RenderList list;
        // The ground casts no shadow, so the count of shadow calls comes from the posts alone.
        list.Add(DrawItem{.mesh = ground.get(),
                          .material = &paint,
                          .matrix = glm::scale(glm::translate(Matrix4(1), -Up), Vector3(60, 1, 60)),
                          .shadows = ShadowCasting::Off});
        for (int i = 0; i < std::ssize(posts); ++i) {
            posts[i]->SetDynamic(isDynamic);
            // Rows of 25 around the middle: post 26 is in column 1 of row 1 and stands at -11 *
            // 1.7 = -18.7 in x and z.
            list.Add(
                DrawItem{.mesh = posts[i].get(),
                         .material = &paint,
                         .matrix = glm::translate(Matrix4(1), Vector3(i % 25 - 12, 0, i / 25 - 12) * 1.7f)});
        }
        renderer->Render({camera}, list);
        return renderer->ReadFrame();
    };
    const auto reshape = [](Mesh& mesh, float height) {
        std::vector<Vertex> vertices = Cube()->Vertices();
        for (Vertex& vertex : vertices) vertex.position *= Vector3(0.5f, height, 0.5f);
        // The sides that matter come last, beyond the first cluster.
        std::vector<std::uint32_t> indices(120, 0);
        std::ranges::copy(Cube()->Indices(), std::back_inserter(indices));
        mesh.Set(vertices, indices);
    };
    // The second round outgrows the pool, and the last ones fill it with holes.
    for (const int count : {200, 625, 300, 625, 400}) {
        // Keeps up to 100 meshes from the round before, lets the others go and fills up with new
        // ones, so each later round has meshes that change, go and come.
        posts.resize(std::min<std::size_t>(posts.size(), 100));
        while (std::ssize(posts) < count) posts.push_back(Cube());
        // The count shifts the heights, so kept meshes get a new shape in each round: post 0 is
        // 1.7 high at 200 and 1.1 at 625.
        for (int i = 0; i < count; ++i) reshape(*posts[i], 0.5f + static_cast<float>((i + count) % 7) * 0.3f);
        const Bitmap pooled = draw(false);
        EXPECT_EQ(renderer->Statistics().shadowDrawCalls, 1) << count;
        EXPECT_LT(Difference(pooled, draw(true)), 0.02) << count;
    }
}

TEST(Renderer, CanvasesInTheWorldShareCallsAndLookTheSame) {
    Window window({.kind = WindowKind::Offscreen, .width = 320, .height = 180});
    const auto renderer = Renderer::Create(window);
    const auto font = Font::Load("content/fonts/Quicksand-Bold.ttf");
    CameraView camera;
    camera.position = {0, 0, -200};
    camera.screenSize = window.Size();

    std::vector<CanvasBatch> signs(12);  // more textures than one call has room for
    for (int i = 0; i < std::ssize(signs); ++i) {
        const Bitmap paper(4, 4, Color32{static_cast<std::uint8_t>(i * 20), 90, 200, 255});
        signs[i].AddRect({{-4, -4}, {68, 58}}, Color::FromHex(0xFFC145));
        signs[i].AddSprite(Sprite::Whole(std::make_shared<Texture>("Paper", paper)), {{0, 0}, {60, 50}});
        signs[i].AddText(*font, std::to_string(i), {8, 10}, 36);
    }
    // Nothing can hide them here, and those that don't test depth aren't joined.
    const auto draw = [&](bool testDepth, float shift) {
        RenderList list;
        for (int i = 0; i < std::ssize(signs); ++i) {
            // Four in a row, 55 apart, while a sign is 68 wide, so neighbours overlap and a wrong
            // order would show. Sign 5 stands at (-65, -35, 5) without a shift.
            const Vector3 place(i % 4 * 55 - 120 + shift, i / 4 * 45 - 80, i);
            list.Add(CanvasItem{.batch = &signs[i],
                                .matrix = glm::translate(Matrix4(1), place),
                                .opacity = i % 3 ? 1 : 0.5f,
                                .testDepth = testDepth});
        }
        renderer->Render({camera}, list);
        return renderer->ReadFrame();
    };
    const Bitmap alone = draw(false, 0);
    const int callsAlone = renderer->Statistics().drawCalls;
    // The joined picture must be drawn last, because the statistics below are meant to be those of
    // its frame.
    const Bitmap moved = draw(true, 20), joined = draw(true, 0);
    // Compares the two counts, so calls that both frames need drop out.
    EXPECT_EQ(callsAlone - renderer->Statistics().drawCalls, 10);
    EXPECT_LT(Difference(joined, alone), 0.2);
    // Shows that a shift of 20 is noticed, without which the small difference above would prove
    // little.
    EXPECT_GT(Difference(moved, alone), 2);
}

// At the lowest quality one picture of what rests serves many frames. A renderer that has seen none of the frames
// before shows what must be seen.
TEST(Renderer, WhatRestsAndWhatMovesMeetInOnePicture) {
    Window window({.kind = WindowKind::Offscreen, .width = 320, .height = 180});
    const auto cube = Cube(), car = Cube();
    Material paint("Standard"), sea("Water");
    MaterialValues colors[4];
    for (int i = 0; i < 4; ++i) colors[i].SetColor("_Color", Color::FromHex(0x204080 * (i + 1)));
    CameraView camera;
    camera.rotation = FromEuler({40, 30, 0});
    camera.position = camera.rotation * Vector3(0, 0, -18);
    camera.screenSize = window.Size();

    // Renders all frames from first to last with one renderer and gives the picture of the last
    // one. The scene depends on the frame number alone, so two renderers can be compared at the
    // same frame.
    const auto lastFrame = [&](Renderer& renderer, int first, int last) {
        renderer.settings.qualityLevel = 0;
        for (int frame = first; frame <= last; ++frame) {
            RenderList list;
            const auto add = [&](const Mesh& mesh, const Material& material, const Vector3& place,
                                 int color) {
                list.Add(DrawItem{.mesh = &mesh,
                                  .material = &material,
                                  .values = &colors[color],
                                  .matrix = glm::scale(glm::translate(Matrix4(1), place), Vector3(2))});
            };
            // A car drives behind one post and in front of another, and stops at the end.
            for (int i = -1; i <= 1; ++i) add(*cube, paint, {i * 4, 0, i * 2}, frame < 20 ? 0 : 1);
            // Starts at x = -6, passes the middle post at frame 15 and rests at 6 from frame 30
            // on.
            add(*car, paint, {std::min(frame, 30) * 0.4f - 6, 0, 0}, 2);
            if (frame < 10) add(*cube, paint, {0, 0, 5}, 3);  // it goes
            add(*cube, sea, {0, -2.5f, -3}, 3);
            camera.fieldOfView = frame < 25 ? 40 : 45;
            renderer.time = static_cast<float>(frame);
            renderer.Render({camera}, list);
        }
        return renderer.ReadFrame();
    };
    int itemsAtRest = 0;
    // Frames on both sides of each change: the cube goes at 10, the posts change colour at 20 and
    // the view widens at 25. By 40 the car has stood still for ten frames.
    for (const int frame : {5, 9, 10, 19, 20, 24, 25, 26, 29, 40}) {
        const auto used = Renderer::Create(window);
        const Bitmap picture = lastFrame(*used, 0, frame);
        itemsAtRest = used->Statistics().items;
        const auto fresh = Renderer::Create(window);
        EXPECT_LT(Difference(picture, lastFrame(*fresh, frame, frame)), 0.01) << frame;
        // A fresh renderer has no picture to build on and draws everything: three posts, the car
        // and the sea, and before frame 10 one more cube.
        EXPECT_EQ(fresh->Statistics().items, frame < 10 ? 6 : 5);
    }
    EXPECT_EQ(itemsAtRest, 2);  // the sea, and the car, which may go on at any time
}

// Different meshes share a call, for which the lowest quality sorts out what is seen from behind. Drawn each in a
// frame of its own they are sent whole, and look the same.
TEST(Renderer, WhatIsSeenFromBehindIsMissedByNobody) {
    Window window({.kind = WindowKind::Offscreen, .width = 320, .height = 180});
    const auto renderer = Renderer::Create(window);
    renderer->settings.qualityLevel = 0;
    const Material paint("Standard");
    const auto at = [](float x, const Vector3& scale) {
        const Matrix4 turned =
            glm::translate(Matrix4(1), {x, 0, 0}) * glm::mat4_cast(FromEuler({20, 35, 10}));
        // The scale works first, along the cube's own edges, and the turn and the move follow.
        return glm::scale(turned, scale);
    };
    const Matrix4 places[] = {
        at(-6, {1, 1, 1}), at(-3, {2, 0, 1.5f}),  // pressed flat
        at(0, {-1, 2, 1}), at(3, {1, 1, -2}),     // inside out
        at(6, {2, 1, 1}),                         // half beside the picture
    };
    const std::shared_ptr<Mesh> cubes[] = {Cube(), Cube(), Cube(), Cube(), Cube()};
    // With perspective the direction to the camera differs from place to place, without it it's
    // the same everywhere, so both ways of telling the back are tried.
    for (const bool orthographic : {false, true}) {
        CameraView camera{.position = {-2.7f, 2, -12},
                          .rotation = FromEuler({10, 0, 0}),
                          .orthographic = orthographic,
                          .fieldOfView = 45,
                          .screenSize = window.Size()};
        // The mesh is found by the position of the matrix within places, so the span must point
        // into that array and not at a copy.
        const auto draw = [&](std::span<const Matrix4> shown) {
            RenderList list;
            for (const Matrix4& matrix : shown)
                list.Add(
                    DrawItem{.mesh = cubes[&matrix - places].get(), .material = &paint, .matrix = matrix});
            renderer->Render({camera}, list);
            return renderer->ReadFrame();
        };
        const Bitmap together = draw(places);
        EXPECT_LT(renderer->Statistics().triangles, 12 * 4);  // of five
        for (const Matrix4& one : places) {
            const Bitmap alone = draw({&one, 1});
            EXPECT_EQ(renderer->Statistics().triangles, 12);
            // The fourth column of a matrix is its place in the world.
            const int middle = static_cast<int>(camera.WorldToScreen(Vector3(one[3])).x);
            // Compares only a strip around the cube, since the other four are missing from its
            // picture. The last cube reaches beyond the edge, hence the limit.
            for (int x = middle - 25; x < std::min(middle + 25, together.Width()); ++x) {
                for (int y = 0; y < together.Height(); ++y) ASSERT_EQ(together.At(x, y), alone.At(x, y));
            }
        }
    }
}

TEST(Renderer, WithoutAWindowKeepsItsStateAndDrawsNothing) {
    Window window({.kind = WindowKind::None, .width = 320, .height = 180});
    // The whole scene runs through the same calls as with a picture, and the frame still has the
    // size of the window.
    const Bitmap drawn = DrawScene(window);
    EXPECT_EQ(drawn.Width(), 320);
    EXPECT_EQ(drawn.At(160, 90), (Color32{0, 0, 0, 0}));
}

}  // namespace
}  // namespace Velmora
