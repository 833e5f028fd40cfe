#pragma once

#include "engine/graphics/texture.h"
#include "engine/ui/graphic.h"

namespace Velmora {

enum class ImageKind {
    Sliced,  // the sprite's border keeps its size; without a border all of it stretches
    Simple,  // all of it stretches
    Tiled,   // repeated in its own size
};

// How a partly filled image grows.
enum class ImageFill {
    None,
    FromLeft,
    FromRight,
    FromBottom,
    FromTop,
    Clockwise,  // around the middle, from the top
    CounterClockwise,
};

// Shows a sprite, or a plain area without one.
class Image : public Graphic {
public:
    Image() : Graphic(true) {}

    const Sprite& GetSprite() const { return sprite; }
    void SetSprite(const Sprite& value) { Change(sprite, value); }
    ImageKind Kind() const { return kind; }
    void SetKind(ImageKind value) { Change(kind, value); }
    ImageFill Fill() const { return fill; }
    void SetFill(ImageFill value) { Change(fill, value); }
    float FillAmount() const { return fillAmount; }  // from 0 to 1
    void SetFillAmount(float value) { Change(fillAmount, std::clamp(value, 0.0f, 1.0f)); }
    bool KeepsShape() const { return keepsShape; }  // as large as fits, never distorted
    void SetKeepsShape(bool value) { Change(keepsShape, value); }
    void SetNativeSize();  // gives the rectangle the sprite's own size

    static void Describe(Description& image);

protected:
    void Paint(CanvasBatch& batch, const Color& color) override;

private:
    Rect Area() const;
    void PaintAround(CanvasBatch& batch, const Rect& area, const Color& color) const;
    void PaintTiles(CanvasBatch& batch, const Rect& area, const Color& color) const;

    Sprite sprite;
    ImageKind kind = ImageKind::Sliced;
    ImageFill fill = ImageFill::None;
    float fillAmount = 1;
    bool keepsShape = false;
};

// Shows a texture, or a part of one: what a camera drew into it, or pixels that change.
class TextureImage : public Graphic {
public:
    TextureImage() : Graphic(true) {}

    const std::shared_ptr<Texture>& GetTexture() const { return texture; }
    void SetTexture(std::shared_ptr<Texture> value) { Change(texture, std::move(value)); }
    const Rect& Part() const { return part; }  // as shares of the texture
    void SetPart(const Rect& value) { Change(part, value); }
    void SetNativeSize();  // a unit for each pixel

    static void Describe(Description& image);

protected:
    void Paint(CanvasBatch& batch, const Color& color) override;

private:
    std::shared_ptr<Texture> texture;
    Rect part{{0, 0}, {1, 1}};
};

}  // namespace Velmora
