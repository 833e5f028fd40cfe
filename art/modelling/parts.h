#pragma once

#include "engine/graphics/shapes/model_builder.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

// Parts that buildings are put together from. The front of a building looks towards -z; parts for walls stand
// with their back on a wall that looks that way, so turn the builder (ModelBuilder::At) for the other sides.
namespace Parts {

void WallWindow(ModelBuilder& model, const Vector3& place, const Vector2& size,
                const Color& frame = Palette::Cream);
void Door(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& color);
void Awning(ModelBuilder& model, const Vector3& place, float width,
            const Color& color);  // striped with cream
void StarSign(ModelBuilder& model, const Vector3& middle, float radius, const Color& color);
void Sign(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& color);

// A block with rows of windows on all sides. Columns: windows along the front and along the side.
struct Block {
    Vector3 size;
    Color wall;
    int floors = 1;
    int columns = 2, sideColumns = 2;
    Color frame = Palette::Cream;
    float windowShare = 0.55f;  // of the room that each window has
    float groundFloor = 0;      // height at the bottom that stays free for doors and shop windows
};
void Walls(ModelBuilder& model, const Vector3& place, const Block& block);
void FlatRoof(ModelBuilder& model, const Vector3& place, const Vector2& size,
              const Color& color);  // with a rim
void Chimney(ModelBuilder& model, const Vector3& place, float height = 0.35f);
void ShopFront(ModelBuilder& model, const Vector3& place, float width, float height,
               const Color& color);  // glass with a door

// What they stand on.
void Lawn(ModelBuilder& model, float width, float depth, const Color& color = Palette::Grass);
void Footpath(ModelBuilder& model, const Vector3& from, float length, float width = 0.3f);

// What stands beside them.
void RoundTree(ModelBuilder& model, const Vector3& place, float height = 1.2f,
               const Color& leaves = Palette::Leaf);
void Conifer(ModelBuilder& model, const Vector3& place, float height = 1.4f,
             const Color& leaves = Palette::DarkLeaf);
void Palm(ModelBuilder& model, const Vector3& place, float height = 1.5f);
void Bush(ModelBuilder& model, const Vector3& place, float size = 0.35f, const Color& leaves = Palette::Leaf);
void Hedge(ModelBuilder& model, const Vector3& place, const Vector2& area, float height = 0.19f);
void Flowers(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& color);
void Bench(ModelBuilder& model, const Vector3& place, float yaw = 0);
void Lamp(ModelBuilder& model, const Vector3& place, float height = 1);
void Fence(ModelBuilder& model, const Vector3& place, float length, float yaw = 0);
void Car(ModelBuilder& model, const Vector3& place, float yaw, const Color& color);
void Parasol(ModelBuilder& model, const Vector3& place, const Color& color);
void Bus(ModelBuilder& model, const Vector3& place, float yaw, const Color& color, int decks = 1);
void Flag(ModelBuilder& model, const Vector3& place, float height, const Color& color);
void Person(ModelBuilder& model, const Vector3& place, float yaw, const Color& shirt, const Color& hair);
// On a wall. One without hands is for a clock that runs.
void ClockFace(ModelBuilder& model, const Vector3& middle, float radius, bool withHands);

}  // namespace Parts

}  // namespace Velmora
