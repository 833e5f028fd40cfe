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
    for (int side = 0; side < 6; ++side) {
        Vector3 normal(0);
        normal[side / 2] = side % 2 ? 1 : -1;
        const Vector3 up = side / 2 == 1 ? Right : Up, right = glm::cross(up, -normal);
        const auto first = static_cast<std::uint32_t>(vertices.size());
        for (const Vector2 corner : {Vector2(-1, -1), Vector2(-1, 1), Vector2(1, 1), Vector2(1, -1)}) {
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
    world.position = world.rotation * Vector3(0, 0, -18);
    world.fieldOfView = 40;
    world.layerMask = 1;
    world.screenSize = window.Size();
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
    canvas.BeginMask();
    canvas.AddText(*font, "MASK", {20, 140}, 40);
    canvas.EndMask();
    canvas.AddRect({{0, 120}, {70, 60}}, Color::FromHex(0xFFC145));
    canvas.PopMask();
    canvas.AddRect({{300, 160}, {10, 10}}, Color::FromHex(0xFFC145));  // no longer masked
    list.Add(CanvasItem{.batch = &canvas, .layer = 1, .onScreen = qualityLevel == 0});
    CameraView interface;
    interface.orthographic = true;
    interface.orthographicSize = window.Size().y / 2;
    interface.position = {window.Size() * 0.5f, -10};
    interface.screenSize = window.Size();
    interface.clear = CameraClear::Depth;
    interface.depth = 1;
    interface.layerMask = 2;
    interface.isScreen = qualityLevel == 0;
    renderer->Render({interface, world, small}, list);
    return renderer->ReadFrame();
}

// Run with KEEP_PICTURES=1 to keep the new picture after a change that is meant; then look at it.
TEST(Renderer, DrawsWhatItDrewBefore) {
    Window window({.kind = WindowKind::Offscreen, .width = 320, .height = 180});
    const Bitmap drawn = DrawScene(window);
    const std::string kept = "engine/graphics/tests/scene.png";
    if (std::getenv("KEEP_PICTURES")) drawn.Save(kept);
    const double difference = Difference(drawn, Bitmap::Load(kept));
    EXPECT_LT(difference, 1.5);
    if (difference >= 1.5) drawn.Save("build/scene.png");
}

TEST(Renderer, TheLowestQualityShowsTheSameThingsAndKeepsTheInterfaceSharp) {
    Window window({.kind = WindowKind::Offscreen, .width = 320, .height = 180});
    const Bitmap high = DrawScene(window), low = DrawScene(window, 0);
    EXPECT_GT(Difference(high, low), 0.1);
    EXPECT_LT(Difference(high, low), 2);
    for (const int x : {299, 300, 309, 310}) EXPECT_EQ(low.At(x, 165), high.At(x, 165)) << x;
}

TEST(Renderer, WithoutAWindowKeepsItsStateAndDrawsNothing) {
    Window window({.kind = WindowKind::None, .width = 320, .height = 180});
    const Bitmap drawn = DrawScene(window);
    EXPECT_EQ(drawn.Width(), 320);
    EXPECT_EQ(drawn.At(160, 90), (Color32{0, 0, 0, 0}));
}

}  // namespace
}  // namespace Velmora
