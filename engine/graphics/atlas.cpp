/*
 * Hands out rectangles on square pages by splitting free space. Reserve takes the free piece with
 * the smallest area that fits, or a new page, cuts the picture's cell from its corner and returns
 * the rest to the list. Add reserves in the same way and pastes the pixels at once.
 */
#include "engine/graphics/atlas.h"

#include "engine/base/error.h"
#include "engine/graphics/background_painter.h"

namespace Velmora {

namespace {

constexpr int Gap = 2;  // keeps neighbours apart when they are drawn smaller

int Area(const Vector2Int& size) {
    return size.x * size.y;
}

}  // namespace

Sprite Atlas::Add(const Bitmap& picture) {
    const Sprite sprite = Reserve({picture.Width(), picture.Height()});
    sprite.texture->Paste(picture, static_cast<int>(sprite.position.x), static_cast<int>(sprite.position.y));
    return sprite;
}

Sprite Atlas::Reserve(const Vector2Int& size) {
    // The gap goes on both sides: a picture of 10 by 10 takes 14 by 14, and a page of 1024 holds
    // one of at most 1020.
    const Vector2Int cell = size + 2 * Gap;
    if (cell.x > pageSize || cell.y > pageSize)
        throw ArgumentError("A picture is too large for the atlas " + name);

    auto tightest = spaces.end();
    for (auto space = spaces.begin(); space != spaces.end(); ++space) {
        if (space->size.x < cell.x || space->size.y < cell.y) continue;
        if (tightest == spaces.end() || Area(space->size) < Area(tightest->size)) tightest = space;
    }
    if (tightest == spaces.end()) {
        const auto page = std::make_shared<Texture>(name, UnpaintedSquare(pageSize));
        tightest = spaces.insert(spaces.end(), {page, {0, 0}, Vector2Int(pageSize)});
    }
    // Copied, because erasing the entry ends it.
    const auto [page, corner, room] = *tightest;
    spaces.erase(tightest);

    // Two pieces remain, beside the picture and above it. The larger one also gets the corner between them.
    const Vector2Int rest = room - cell;
    // With a room of 100 by 100 and a cell of 30 by 20, 70 remain beside and 80 above. Above is
    // larger, so it gets the full width, 100 by 80, and beside gets 70 by 20.
    const bool isAboveLarger = rest.x < rest.y;
    const Space beside{page, corner + Vector2Int(cell.x, 0), {rest.x, isAboveLarger ? cell.y : room.y}};
    const Space above{page, corner + Vector2Int(0, cell.y), {isAboveLarger ? room.x : cell.x, rest.y}};
    for (const Space& left : {beside, above}) {
        if (Area(left.size) > 0) spaces.push_back(left);
    }
    return {.texture = page, .position = Vector2(corner + Gap), .size = Vector2(size)};
}

}  // namespace Velmora
