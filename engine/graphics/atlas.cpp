#include "engine/graphics/atlas.h"

#include "engine/base/error.h"

namespace Velmora {

namespace {

constexpr int Gap = 2;  // keeps neighbours apart when they are drawn smaller

}  // namespace

Sprite Atlas::Add(const Bitmap& picture) {
    const Sprite sprite = Reserve({picture.Width(), picture.Height()});
    page->Paste(picture, static_cast<int>(sprite.position.x), static_cast<int>(sprite.position.y));
    return sprite;
}

Sprite Atlas::Reserve(const Vector2Int& size) {
    const int width = size.x + 2 * Gap, height = size.y + 2 * Gap;
    if (width > pageSize || height > pageSize)
        throw ArgumentError("A picture is too large for the atlas " + name);
    if (x + width > pageSize) {
        x = 0;
        y += rowHeight;
        rowHeight = 0;
    }
    if (!page || y + height > pageSize) {
        page = std::make_shared<Texture>(name, Bitmap(pageSize, pageSize, {255, 255, 255, 0}));
        x = y = rowHeight = 0;
    }
    const Sprite sprite{.texture = page, .position = Vector2(x + Gap, y + Gap), .size = Vector2(size)};
    x += width;
    rowHeight = std::max(rowHeight, height);
    return sprite;
}

}  // namespace Velmora
