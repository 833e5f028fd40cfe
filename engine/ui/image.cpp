/*
 * Draws a sprite or a texture into the rectangle of its object. Paint first asks Area for the room
 * the picture takes, and each way of filling and repeating then works from that one rectangle. A
 * part of a turn goes to PaintAround as triangles of its own. A straight partial fill instead
 * draws the whole picture under a clip, so the picture doesn't squeeze as the amount grows. Sizes
 * follow from the sprite's pixels and its pixelsPerUnit.
 */
#include "engine/ui/image.h"

#include <numbers>

#include "engine/ui/field_kinds.h"

namespace Velmora {

void Image::SetNativeSize() {
    if (sprite) GetRect().SetSize(sprite.size / sprite.pixelsPerUnit);
}

// The smaller scale wins, so the sprite touches two opposite edges and is centred between the
// others. A 50 x 50 sprite in a 200 x 100 rectangle has scales 4 and 2, so it becomes 100 x 100
// with 50 free on either side. A sprite without a size would divide by zero and gets the whole
// rectangle.
Rect Image::Area() const {
    const Rect rect = GetRect().LocalRect();
    if (!keepsShape || !sprite || sprite.size.x <= 0 || sprite.size.y <= 0) return rect;
    const Vector2 scales = rect.size / sprite.size;
    const Vector2 size = sprite.size * std::min(scales.x, scales.y);
    return {rect.Center() - size * 0.5f, size};
}

void Image::Paint(CanvasBatch& batch, const Color& color) {
    const Rect area = Area();
    if (fill != ImageFill::None && fillAmount <= 0) return;
    // The comparisons here and for the axis below rely on the order of ImageFill: straight fills
    // first, horizontal before vertical, then the two turning ones. A full turn needs no fan and
    // is drawn like an unfilled image.
    if (fill >= ImageFill::Clockwise && fillAmount < 1) return PaintAround(batch, area, color);

    const bool isCut = fill != ImageFill::None && fillAmount < 1;
    if (isCut) {
        Rect part = area;
        const int axis = fill >= ImageFill::FromBottom ? 1 : 0;
        // FromRight and FromTop also move the part, so that it ends at the far edge: at 0.25 of a
        // width of 200 the part is 50 wide and starts at 150.
        part.size[axis] *= fillAmount;
        if (fill == ImageFill::FromRight || fill == ImageFill::FromTop)
            part.position[axis] += area.size[axis] - part.size[axis];
        batch.PushClip(part);
    }
    if (kind == ImageKind::Tiled && sprite) {
        PaintTiles(batch, area, color);
    } else if (kind == ImageKind::Simple) {
        // A copy, because the border is removed for this drawing alone and the sprite that was set
        // must keep it.
        Sprite whole = sprite;
        whole.border = Vector4(0);
        batch.AddSprite(whole, area, color);
    } else {
        batch.AddSprite(sprite, area, color);
    }
    if (isCut) batch.PopClip();
}

// A fan around the middle, with a corner wherever it passes one of the rectangle.
void Image::PaintAround(CanvasBatch& batch, const Rect& area, const Color& color) const {
    const float turn = fill == ImageFill::Clockwise ? 1.0f : -1.0f;
    std::vector<float> stops{0};
    // Shares of a full turn at which the ray meets a corner. They hold for any rectangle, as the
    // fan is built in shares of its sides and stretched afterwards. The strict comparison keeps a
    // corner from being added twice when fillAmount is equal to it.
    for (const float corner : {0.125f, 0.375f, 0.625f, 0.875f}) {
        if (corner < fillAmount) stops.push_back(corner);
    }
    stops.push_back(fillAmount);

    const Vector2 uvMin = sprite ? sprite.UvMin() : Vector2(0), uvMax = sprite ? sprite.UvMax() : Vector2(1);
    std::vector<CanvasVertex> corners;
    std::vector<std::uint32_t> order;
    const auto add = [&](const Vector2& share) {
        corners.push_back({.position = {area.position + area.size * share, 0},
                           .uv = glm::mix(uvMin, uvMax, share),
                           .color = color});
    };
    add({0.5f, 0.5f});
    for (const float stop : stops) {
        const float angle = stop * 2 * std::numbers::pi_v<float>;
        const Vector2 direction(turn * std::sin(angle), std::cos(angle));
        // Dividing by the longer component moves the point from the circle out to the edge of the
        // unit square. At stop 0.125 both components are about 0.707, which gives (1, 1), the
        // upper right corner when turning clockwise.
        add(Vector2(0.5f) + direction * (0.5f / std::max(std::abs(direction.x), std::abs(direction.y))));
    }
    // Each triangle joins the middle, vertex 0, with two neighbouring stops. At fillAmount 0.5 the
    // stops are 0, 0.125, 0.375 and 0.5, which makes three triangles.
    for (std::uint32_t i = 1; i + 1 < corners.size(); ++i) order.insert(order.end(), {0, i, i + 1});
    batch.AddTriangles(sprite.texture, corners, order);
}

void Image::PaintTiles(CanvasBatch& batch, const Rect& area, const Color& color) const {
    constexpr float MostTiles = 10000;  // more is a mistake in a size, and would take all memory
    const Vector2 tile = sprite.size / sprite.pixelsPerUnit;
    // Rounded up, so an area of 250 x 100 with tiles of 100 x 100 takes 3 x 1 of them, and the
    // clip below cuts the last. The lower bound keeps a tile without size from dividing by zero.
    const Vector2 count = glm::ceil(area.size / glm::max(tile, Vector2(1e-3f)));
    if (count.x * count.y > MostTiles) return batch.AddSprite(sprite, area, color);
    // Without its outermost pixels, and a little over the next, or a fine line would show between two tiles.
    Sprite inner = sprite;
    Vector2 size = tile;
    if (sprite.border == Vector4(0)) {
        inner.position += 1.0f;
        inner.size -= 2.0f;
        // Just the drawn size grows. The step between tiles stays at tile, which is what makes
        // them overlap.
        size += 0.5f;
    }
    batch.PushClip(area);
    for (float y = 0; y < count.y; ++y) {
        for (float x = 0; x < count.x; ++x)
            batch.AddSprite(inner, {area.position + tile * Vector2(x, y), size}, color);
    }
    batch.PopClip();
}

void Image::Describe(Description& image) {
    Graphic::Describe(image);
    image.Add("sprite", &Image::GetSprite, &Image::SetSprite);
    image.Add("kind", &Image::Kind, &Image::SetKind);
    image.Add("fill", &Image::Fill, &Image::SetFill);
    // Registered with its setter, so an amount that arrives this way is clamped to 0 to 1 as well.
    image.Add("fillAmount", &Image::FillAmount, &Image::SetFillAmount);
    image.Add("keepsShape", &Image::KeepsShape, &Image::SetKeepsShape);
    image.AddOperation<&Image::SetNativeSize>();
}

// ---------------------------------------------------------------------------------------------------------

void TextureImage::Paint(CanvasBatch& batch, const Color& color) {
    const Rect area = GetRect().LocalRect();
    const Vector2 low = area.Min(), high = area.Max();
    // The corners run from bottom left over top left and top right to bottom right. A part at
    // (0.5, 0) with size (0.5, 1) takes texture coordinates from (0.5, 0) to (1, 1), the right
    // half.
    batch.AddQuad(texture, {{low, 0}, {low.x, high.y, 0}, {high, 0}, {high.x, low.y, 0}}, part.position,
                  part.position + part.size, color);
}

void TextureImage::SetNativeSize() {
    // Counts the shown part alone: half the width of a 512 x 256 texture gives 256 x 256.
    if (texture) GetRect().SetSize(texture->Size() * part.size);
}

void TextureImage::Describe(Description& image) {
    Graphic::Describe(image);
    image.Add("texture", &TextureImage::GetTexture, &TextureImage::SetTexture);
    image.Add("part", &TextureImage::Part, &TextureImage::SetPart);
}

}  // namespace Velmora
