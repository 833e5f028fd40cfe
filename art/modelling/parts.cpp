/*
 * Builds the common parts of houses, gardens and streets, and also vehicles and people, out of a
 * few simple solids. All functions write to the builder they are given and share its state: paint
 * stays as last used, and those that change the bevel leave it at 0.03. Walls calls WallWindow for
 * each window; the other parts are put together by callers. Fronts look towards -z, so subtracting
 * from z brings a piece out of the wall. Windows, leaves, palms and flowers ask whether the model
 * is coarse and then spend fewer triangles.
 */
#include "art/modelling/parts.h"

namespace Velmora::Parts {

namespace {

// Nothing looks angular sooner than leaves, so of their sides a coarse model keeps more than of others'.
int LeafSides(const ModelBuilder& model, int fine) {
    // So 8 sides remain, where a fine 10 would drop to 5.
    return model.IsCoarse() ? 16 : fine;  // half of them are left
}

}  // namespace

// The place is the middle of the window's lower edge on the face of the wall. A coarse model gets
// two flat panes instead of three boxes. They lie at 0.04 and 0.055, just where the boxes have
// their front faces, so the window keeps its depth when the models are exchanged.
void WallWindow(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& frame) {
    if (model.IsCoarse()) {
        const auto pane = [&](const Vector3& foot, const Vector2& area) {
            const Vector3 half(area.x / 2, 0, 0), up(0, area.y, 0);
            model.Solid(std::array{foot - half, foot - half + up, foot + half + up, foot + half},
                        {{0, 1, 2, 3}});
        };
        model.Paint(frame);
        // Lowered by 0.06 and 0.1 higher than the glass, the frame shows 0.06 below it and 0.04
        // above and at the sides.
        pane(place - Vector3(0, 0.06f, 0.04f), size + Vector2(0.08f, 0.1f));
        model.Paint(Palette::Glass, 0.5f);
        pane(place - Vector3(0, 0, 0.055f), size);
        // Leaves the same paint behind as the fine window does, so what a caller adds next doesn't
        // depend on the detail.
        model.Paint(frame);
        return;
    }
    // There are thousands of them in a city, so they do without rounded edges.
    model.Bevel(0).Paint(frame).Box(place - Vector3(0, 0.04f, 0), {size.x + 0.07f, size.y + 0.08f, 0.08f});
    model.Paint(Palette::Glass, 0.5f).Box(place - Vector3(0, 0, 0.025f), {size.x, size.y, 0.06f});
    model.Paint(frame).Box(place - Vector3(0, 0.075f, 0.03f), {size.x + 0.11f, 0.045f, 0.12f}).Bevel(0.03f);
}

void Door(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& color) {
    model.Bevel(0.015f).Paint(Palette::Cream).Box(place, {size.x + 0.08f, size.y + 0.05f, 0.08f});
    model.Paint(color).Box(place - Vector3(0, 0, 0.025f), {size.x, size.y, 0.06f});
    model.Paint(Palette::Gold, 0.3f)
        .Box(place + Vector3(size.x * 0.3f, size.y * 0.42f, -0.05f), {0.035f, 0.035f, 0.05f});
    model.Paint(Palette::Stone).Box(place - Vector3(0, 0, 0.1f), {size.x + 0.16f, 0.05f, 0.2f}).Bevel(0.03f);
}

void Awning(ModelBuilder& model, const Vector3& place, float width, const Color& color) {
    // A width of 1 holds 6 stripes of 0.16; the lowest bit makes that 7, each 0.143 wide. Narrow
    // ones get 3.
    const int stripes = std::max(3, static_cast<int>(width / 0.16f) | 1);  // an odd number ends as it begins
    const float step = width / static_cast<float>(stripes);
    model.Bevel(0.008f);
    for (int i = 0; i < stripes; ++i) {
        const float x = place.x + step * (static_cast<float>(i) + 0.5f) - width / 2, half = step / 2;
        std::vector<Vector3> corners;
        // The outline from the side, with x as the way out and y as the height: from the wall down
        // the slope, down the flap and back underneath. Each point gives a left and a right
        // corner, so even numbers are left and odd ones right.
        for (const Vector2 edge :
             {Vector2(0, 0.0f), Vector2(-0.3f, -0.13f), Vector2(-0.3f, -0.20f), Vector2(0, -0.05f)}) {
            corners.push_back({x - half, place.y + edge.y, place.z + edge.x});
            corners.push_back({x + half, place.y + edge.y, place.z + edge.x});
        }
        model.Paint(i % 2 ? Palette::Paper : color);
        // Top, flap, underside and the two ends. The side at the wall has no face, as nobody sees
        // it.
        model.Solid(corners, {{0, 1, 3, 2}, {2, 3, 5, 4}, {4, 5, 7, 6}, {0, 2, 4, 6}, {1, 7, 5, 3}});
    }
    model.Bevel(0.03f);
}

void Sign(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& color) {
    model.Bevel(0.02f).Paint(Lightened(color, 0.6f)).Box(place, {size.x, size.y, 0.1f});
    model.Paint(color)
        .Box(place + Vector3(0, size.y * 0.14f, -0.03f), {size.x * 0.92f, size.y * 0.72f, 0.08f})
        .Bevel(0.03f);
}

void StarSign(ModelBuilder& model, const Vector3& middle, float radius, const Color& color) {
    model.Bevel(0).Paint(color, 0.1f);
    // Corners 0 to 3 are the back of a kite and 4 to 7 its front, each beginning at the middle.
    // Angles count from straight up, so the first arm points upwards, and the inner corners at 36
    // degrees to either side fall on those of the neighbours.
    for (int i = 0; i < 5; ++i) {  // five kites that meet in the middle
        std::vector<Vector3> corners;
        for (const float z : {0.0f, -0.1f}) {
            for (const Vector2 arm :
                 {Vector2(0, 0), Vector2(-36, 0.52f), Vector2(0, 1), Vector2(36, 0.52f)}) {
                const float angle = glm::radians(72 * static_cast<float>(i) + arm.x);
                corners.push_back(
                    middle + Vector3(std::sin(angle) * arm.y * radius, std::cos(angle) * arm.y * radius, z));
            }
        }
        // Front, back and the two outer edges. The edges that run to the middle have no faces,
        // since the next kite covers them.
        model.Solid(corners, {{4, 5, 6, 7}, {0, 3, 2, 1}, {1, 2, 6, 5}, {2, 3, 7, 6}});
    }
    model.Bevel(0.03f);
}

void Walls(ModelBuilder& model, const Vector3& place, const Block& block) {
    model.Paint(block.wall).Box(place, block.size);
    // What is above the ground floor is shared out evenly: a height of 2 with 0.5 for the ground
    // floor and 3 floors gives 0.5 each. A window then is 0.25 high and starts 0.29 of a floor up,
    // which leaves a little more wall below it than above.
    const float floor = (block.size.y - block.groundFloor) / static_cast<float>(block.floors);
    for (int side = 0; side < 4; ++side) {
        // Each side is built as if it were the front, in a frame turned by 90 degrees more. On the
        // odd sides width and depth therefore change places.
        const auto turned = model.At(place, static_cast<float>(side) * 90);
        const float width = side % 2 ? block.size.z : block.size.x,
                    depth = side % 2 ? block.size.x : block.size.z;
        const int columns = side % 2 ? block.sideColumns : block.columns;
        // The extra 0.3 leaves wall at the corners. With a width of 1.65 and 3 columns a room is
        // 0.5, the windows stand at -0.5, 0 and 0.5, and 0.075 is left over at either end. A side
        // with 0 columns stays bare.
        const float room = width / (static_cast<float>(columns) + 0.3f);
        for (int row = 0; row < block.floors; ++row) {
            for (int i = 0; i < columns; ++i) {
                const Vector2 size(room * block.windowShare, floor * 0.5f);
                const float x = (static_cast<float>(i) - static_cast<float>(columns - 1) / 2) * room;
                WallWindow(model,
                           {x, block.groundFloor + floor * (static_cast<float>(row) + 0.29f), -depth / 2},
                           size, block.frame);
            }
        }
    }
}

// The darker inner panel tops the slab by only 0.01, at 0.15 against 0.14, and leaves a rim of
// 0.08 all round.
void FlatRoof(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& color) {
    model.Paint(color).Box(place, {size.x, 0.14f, size.y});
    model.Bevel(0.01f)
        .Paint(Shaded(color, 0.12f))
        .Box(place + Vector3(0, 0.08f, 0), {size.x - 0.16f, 0.07f, size.y - 0.16f})
        .Bevel(0.03f);
}

void Chimney(ModelBuilder& model, const Vector3& place, float height) {
    model.Paint(Palette::Terracotta).Box(place, {0.17f, height, 0.17f});
    model.Paint(Palette::Cream).Box(place + Vector3(0, height, 0), {0.22f, 0.06f, 0.22f});
}

void ShopFront(ModelBuilder& model, const Vector3& place, float width, float height, const Color& color) {
    model.Bevel(0.015f).Paint(color).Box(place, {width, height, 0.08f});
    // The 0.24 are four gaps of 0.06, on both sides of either pane. A width of 1.2 gives panes of
    // 0.33, from 0.21 to 0.54 off the middle. The width must be more than 0.54, or nothing is left
    // for the glass.
    const float door = 0.3f, pane = (width - door - 0.24f) / 2;
    for (const float side : {-1.0f, 1.0f}) {
        model.Paint(Palette::Glass, 0.45f)
            .Box(place + Vector3(side * (door / 2 + 0.06f + pane / 2), height * 0.2f, -0.03f),
                 {pane, height * 0.66f, 0.06f});
    }
    model.Paint(Palette::Lamplight, 0.15f).Box(place + Vector3(0, 0, -0.03f), {door, height * 0.86f, 0.06f});
    model.Paint(Palette::Stone).Box(place - Vector3(0, 0, 0.1f), {width, 0.04f, 0.2f}).Bevel(0.03f);
}

void Lawn(ModelBuilder& model, float width, float depth, const Color& color) {
    model.Bevel(0.04f).Paint(color).Box({0, 0, 0}, {width, 0.05f, depth}).Bevel(0.03f);
}

// Runs from its starting point towards -z. Its top is at 0.07, above the 0.05 of a lawn, so that
// it shows when laid across one.
void Footpath(ModelBuilder& model, const Vector3& from, float length, float width) {
    model.Bevel(0.01f)
        .Paint(Palette::Stone)
        .Box(from + Vector3(0, 0.02f, -length / 2), {width, 0.05f, length})
        .Bevel(0.03f);
}

// The trunk goes up to 0.45 of the height but the crown begins at 0.32, which hides its end. The
// lighter second ball sits off the middle and reaches 0.62 + 0.62 * 0.6 = 0.99, so the tree is
// about as high as asked.
void RoundTree(ModelBuilder& model, const Vector3& place, float height, const Color& leaves) {
    model.Paint(Palette::Wood).Cylinder(place, height * 0.07f, height * 0.45f, height * 0.05f, 7);
    const float size = height * 0.62f;
    model.Paint(leaves).Ball(place + Vector3(0, height * 0.32f, 0), {size, size * 0.95f, size},
                             LeafSides(model, 10));
    model.Paint(Lightened(leaves, 0.16f))
        .Ball(place + Vector3(height * 0.07f, height * 0.62f, -height * 0.05f),
              {size * 0.68f, size * 0.6f, size * 0.68f}, LeafSides(model, 9));
}

void Conifer(ModelBuilder& model, const Vector3& place, float height, const Color& leaves) {
    model.Paint(Palette::Wood).Cylinder(place, height * 0.05f, height * 0.25f, -1, 6);
    for (int i = 0; i < 3; ++i) {
        // The tiers begin at 0.17, 0.39 and 0.61 of the height and are 0.4 high, so each is stuck
        // well into the next and the last ends at the full height. They narrow from 0.3 to 0.23
        // and 0.16 and grow lighter.
        const float level = static_cast<float>(i), width = height * (0.30f - 0.07f * level);
        const Vector2 outline[] = {{0, 0}, {width, 0.02f}, {0.012f, height * 0.4f}, {0, height * 0.4f}};
        model.Paint(Lightened(leaves, 0.09f * level))
            .Turned(place + Vector3(0, height * (0.17f + 0.22f * level), 0), outline, 9);
    }
}

void Palm(ModelBuilder& model, const Vector3& place, float height) {
    model.Paint(Palette::Earth);
    Vector3 top = place;
    const int pieces = model.IsCoarse() ? 3 : 5;
    // Piece i moves the trunk on by i times the lean, so it bends more towards the top. The sum is
    // 0.12 for any number of pieces: 5 give 0.012 * 10 and 3 give 0.04 * 3. So the crown stays in
    // place when the detail changes.
    const float length = height / static_cast<float>(pieces),
                lean = 0.24f / static_cast<float>(pieces * (pieces - 1));
    for (int i = 0; i < pieces; ++i) {
        // Longer than its step by 0.02, so that no gap opens where the next piece is shifted.
        model.Cylinder(top, 0.055f, length + 0.02f, 0.07f, 7);
        top += Vector3(lean * static_cast<float>(i), length, 0);
    }
    for (int i = 0; i < 7; ++i) {
        // Seven leaves share the circle, and each is drawn for size 1 and scaled to half the
        // height. The frame lasts for one round of the loop, so the turns don't add up.
        const auto leaf = model.At(top, static_cast<float>(i) * 360 / 7 + 10, height * 0.5f);
        // From the root over a raised middle, with corner 2 as its ridge, to a tip that hangs
        // below the root. The last face closes the underside and leaves the ridge out.
        const Vector3 corners[] = {
            {0, 0.02f, 0}, {0.14f, 0.10f, 0.3f}, {0, 0.17f, 0.3f}, {-0.14f, 0.10f, 0.3f}, {0, -0.16f, 0.74f}};
        model.Bevel(0.01f).Paint(i % 2 ? Palette::Leaf : Lightened(Palette::Leaf, 0.15f));
        model.Solid(corners, {{0, 2, 1}, {0, 3, 2}, {1, 2, 4}, {2, 3, 4}, {0, 1, 4, 3}}).Bevel(0.03f);
    }
}

void Bush(ModelBuilder& model, const Vector3& place, float size, const Color& leaves) {
    // Sunk by a tenth of its size, so that it meets the ground with some breadth and not with the
    // ball's narrow underside.
    model.Paint(leaves).Ball(place - Vector3(0, size * 0.1f, 0), {size, size * 0.85f, size},
                             LeafSides(model, 9));
    model.Paint(Lightened(leaves, 0.12f))
        .Ball(place + Vector3(size * 0.35f, -size * 0.1f, -size * 0.15f), Vector3(size * 0.65f),
              LeafSides(model, 8));
}

void Hedge(ModelBuilder& model, const Vector3& place, const Vector2& area, float height) {
    model.Paint(Palette::DarkLeaf).Box(place, {area.x, height, area.y});
}

void Flowers(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& color) {
    model.Paint(Palette::Earth).Box(place, {size.x, 0.07f, size.y});
    // There are hundreds of flowers in sight, each a few pixels large: then one strip of leaves serves all.
    if (model.IsCoarse())
        model.Paint(Palette::Leaf).Box(place + Vector3(0, 0.07f, 0), {size.x - 0.06f, 0.03f, size.y - 0.06f});
    // Cut off to whole numbers, but at least 1: a bed of 0.9 by 0.5 gets 4 columns and 2 rows,
    // hence 8 flowers.
    const int columns = std::max(1, static_cast<int>(size.x / 0.2f)),
              rows = std::max(1, static_cast<int>(size.y / 0.2f));
    for (int i = 0; i < columns * rows; ++i) {
        // The remainder is the column and the quotient the row. With 4 columns the shares run from
        // -0.375 to 0.375, the middles of equal parts, and the 0.92 below draws them in a little
        // further from the edge.
        const Vector2 share((static_cast<float>(i % columns) + 0.5f) / static_cast<float>(columns) - 0.5f,
                            (static_cast<float>(i / columns) + 0.5f) / static_cast<float>(rows) - 0.5f);
        const Vector3 spot = place + Vector3(share.x * size.x * 0.92f, 0.05f, share.y * size.y * 0.92f);
        const Color& blossom = i % 3 == 1 ? Palette::Paper : color;
        if (model.IsCoarse()) {
            model.Paint(blossom).Cylinder(spot + Vector3(0, 0.05f, 0), 0.06f, 0.08f, 0.04f, 5);
            continue;
        }
        model.Bevel(0).Paint(Palette::Leaf).Cylinder(spot, 0.08f, 0.05f, 0.05f, 5);
        model.Paint(blossom).Ball(spot + Vector3(0, 0.05f, 0), {0.12f, 0.09f, 0.12f}, 5).Bevel(0.03f);
    }
}

// The back is on the +z side, so whoever sits here looks towards -z before the turn.
void Bench(ModelBuilder& model, const Vector3& place, float yaw) {
    const auto turned = model.At(place, yaw);
    model.Bevel(0.015f).Paint(Palette::Navy);
    for (const float x : {-0.2f, 0.2f}) model.Box({x, 0, 0}, {0.04f, 0.14f, 0.18f});
    model.Paint(Palette::Orange).Box({0, 0.13f, -0.01f}, {0.52f, 0.04f, 0.2f});
    model.Box({0, 0.2f, 0.09f}, {0.52f, 0.12f, 0.035f}).Bevel(0.03f);
}

void Lamp(ModelBuilder& model, const Vector3& place, float height) {
    model.Bevel(0.01f).Paint(Palette::Navy).Cylinder(place, 0.06f, 0.08f, 0.045f, 8);
    model.Cylinder(place, 0.022f, height, -1, 6);
    model.Paint(Palette::Lamplight, 0.1f).Ball(place + Vector3(0, height - 0.02f, 0), Vector3(0.17f), 9);
    model.Paint(Palette::Navy)
        .Cylinder(place + Vector3(0, height + 0.12f, 0), 0.07f, 0.035f, 0.02f, 8)
        .Bevel(0.03f);
}

void Fence(ModelBuilder& model, const Vector3& place, float length, float yaw) {
    const auto turned = model.At(place, yaw);
    model.Bevel(0.01f).Paint(Palette::Paper);
    // One post more than there are gaps, so that the first and the last stand right at the ends: a
    // length of 0.9 gives 5 posts, 0.225 apart. The least of 2 also keeps the division by posts -
    // 1 from dividing by zero.
    const int posts = std::max(2, static_cast<int>(length / 0.2f) + 1);
    for (int i = 0; i < posts; ++i) {
        model.Box({length * (static_cast<float>(i) / static_cast<float>(posts - 1) - 0.5f), 0, 0},
                  {0.06f, 0.22f, 0.03f});
    }
    model.Box({0, 0.11f, 0.02f}, {length, 0.04f, 0.02f}).Bevel(0.03f);
}

void Car(ModelBuilder& model, const Vector3& place, float yaw, const Color& color) {
    const auto turned = model.At(place, yaw);
    model.Bevel(0.04f).Paint(color, 0.12f).Box({0, 0.06f, 0}, {0.34f, 0.15f, 0.7f});
    model.Bevel(0.03f).Paint(Palette::Glass, 0.5f).Box({0, 0.2f, 0.03f}, {0.29f, 0.12f, 0.38f}, 0.82f);
    model.Paint(color, 0.12f).Box({0, 0.31f, 0.03f}, {0.24f, 0.03f, 0.3f});
    model.Bevel(0.01f).Paint(Palette::Lamplight);
    for (const float x : {-0.1f, 0.1f}) model.Box({x, 0.12f, -0.34f}, {0.07f, 0.05f, 0.04f});
    model.Paint(Palette::Ink);
    // The wheels reach 0.185 from the middle and the body 0.17, so that they show at the sides.
    // For the same reason the lights stand 0.01 out of the front.
    for (const float x : {-0.15f, 0.15f}) {
        for (const float z : {-0.21f, 0.21f}) model.Box({x, 0, z}, {0.07f, 0.13f, 0.14f});
    }
    model.Bevel(0.03f);
}

void Parasol(ModelBuilder& model, const Vector3& place, const Color& color) {
    model.Bevel(0.01f).Paint(Palette::Paper).Cylinder(place, 0.015f, 0.5f, -1, 5);
    // Radius and height, from the middle of the underside out to the rim and up to the tip. The
    // pole ends at 0.5, hidden between 0.44 and 0.58.
    const Vector2 outline[] = {{0, 0.44f}, {0.3f, 0.42f}, {0.02f, 0.58f}, {0, 0.58f}};
    model.Paint(color).Turned(place, outline, 8);
    model.Paint(Palette::Paper)
        .Cylinder(place, 0.13f, 0.03f, 0.13f, 9)
        .Cylinder(place + Vector3(0, 0.2f, 0), 0.15f, 0.025f, -1, 9)
        .Bevel(0.03f);
}

void Bus(ModelBuilder& model, const Vector3& place, float yaw, const Color& color, int decks) {
    const auto turned = model.At(place, yaw);
    // A deck adds 0.3, both here and to the row of windows below, so the two must be changed
    // together.
    const float height = 0.12f + 0.3f * static_cast<float>(decks);
    model.Bevel(0.05f).Paint(color, 0.12f).Box({0, 0.07f, 0}, {0.44f, height, 1.4f});
    model.Paint(Lightened(color, 0.6f)).Box({0, height + 0.04f, 0}, {0.38f, 0.06f, 1.3f}).Bevel(0);
    for (int deck = 0; deck < decks; ++deck) {
        const float y = 0.26f + 0.3f * static_cast<float>(deck);
        // One long box serves as the front and rear window, as it sticks out by 0.005 at either
        // end. The four wide ones do the same through the sides. So no pane has to be placed
        // singly.
        model.Paint(Palette::Glass, 0.5f).Box({0, y, 0}, {0.32f, 0.15f, 1.41f});
        for (const float z : {-0.45f, -0.15f, 0.15f, 0.45f}) model.Box({0, y, z}, {0.45f, 0.15f, 0.24f});
    }
    // One box across the whole bus makes both wheels of an axle; the body hides what is between
    // them.
    for (const float z : {-0.42f, 0.42f}) model.Paint(Palette::Ink).Box({0, 0, z}, {0.47f, 0.16f, 0.17f});
    model.Bevel(0.03f);
}

void Flag(ModelBuilder& model, const Vector3& place, float height, const Color& color) {
    model.Bevel(0).Paint(Palette::Paper).Cylinder(place, 0.02f, height, -1, 5);
    model.Paint(color).Box(place + Vector3(0.2f, height - 0.27f, 0), {0.38f, 0.24f, 0.025f}).Bevel(0.03f);
}

void Person(ModelBuilder& model, const Vector3& place, float yaw, const Color& shirt, const Color& hair) {
    const auto turned = model.At(place, yaw);
    model.Bevel(0).Paint(Palette::Navy);
    for (const float x : {-0.04f, 0.04f}) model.Box({x, 0, 0}, {0.06f, 0.14f, 0.07f});
    model.Paint(shirt).Ball({0, 0.1f, 0}, {0.22f, 0.24f, 0.16f}, 8);
    model.Paint(Palette::Peach).Ball({0, 0.31f, -0.005f}, Vector3(0.17f), 8);
    // Set back a little and only over the upper part of the head, so the face stays free towards
    // -z.
    model.Paint(hair).Ball({0, 0.37f, 0.02f}, {0.185f, 0.14f, 0.175f}, 8).Bevel(0.03f);
}

// Everything is drawn lying flat, as on a table, and tipped up by the frame: what is height here
// points out of the wall, and z points up. The rim ends at 0.025, the face at 0.035, the marks lie
// at 0.04 and the hands at 0.045, so each shows above the last.
void ClockFace(ModelBuilder& model, const Vector3& middle, float radius, bool withHands) {
    const auto upright = model.Tilted(middle, {-90, 0, 0});
    model.Bevel(0).Paint(Palette::Navy).Cylinder({0, 0, 0}, radius * 1.14f, 0.025f, -1, 18);
    model.Paint(Palette::Paper).Cylinder({0, 0, 0}, radius, 0.035f, -1, 18).Paint(Palette::Ink);
    for (int i = 0; i < 4; ++i) {
        const auto hour = model.At({0, 0.04f, 0}, 90 * static_cast<float>(i));
        model.Plate({0, 0, radius * 0.85f}, Vector2(0.1f, 0.18f) * radius);
    }
    if (withHands) {
        // Both hands reach 0.05 of the radius past the middle, so they cross there. The long one
        // points up to 0.65, the short one goes sideways to 0.45.
        model.Plate({0, 0.045f, radius * 0.3f}, Vector2(0.12f, 0.7f) * radius);
        model.Plate({radius * 0.2f, 0.045f, 0}, Vector2(0.5f, 0.12f) * radius);
    }
    model.Bevel(0.03f);
}

}  // namespace Velmora::Parts
