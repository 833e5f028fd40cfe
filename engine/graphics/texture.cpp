/*
 * Makes textures from files, from given pixels or as targets for cameras, and keeps their size,
 * pixels and version in step. Changes to the pixels raise the version, and targets refuse them.
 */
#include "engine/graphics/texture.h"

#include "engine/base/guard.h"

namespace Velmora {

namespace {

Bitmap Checkered() {
    Bitmap result(64, 64);
    for (int y = 0; y < 64; ++y) {
        // Squares of 16 pixels: (20, 0) gives 1 + 0, which is odd and bright, while (20, 20) gives
        // 2 and is dark.
        for (int x = 0; x < 64; ++x)
            result.At(x, y) = (x / 16 + y / 16) % 2 ? Color32(255, 0, 200) : Color32(40, 0, 40);
    }
    return result;
}

}  // namespace

Texture::Texture(std::string name, Bitmap pixels, TextureOptions options)
    : name(std::move(name)), pixels(std::move(pixels)), options(options) {
    width = this->pixels.Width();
    height = this->pixels.Height();
    // One that has its size may get its pixels later. Until then it is clear.
    if (width <= 0 || height <= 0) throw ArgumentError("The texture " + this->name + " has no pixels");
}

std::shared_ptr<Texture> Texture::Load(const std::string& path, TextureOptions options) {
    Bitmap pixels;
    Guard("loading a texture", [&] { pixels = Bitmap::Load(path); });
    // When loading fails the pixels stay empty, and that picks the checkered picture.
    return std::make_shared<Texture>(path, pixels.IsEmpty() ? Checkered() : std::move(pixels), options);
}

std::shared_ptr<Texture> Texture::StandIn() {
    return std::make_shared<Texture>("Missing", Checkered());
}

std::shared_ptr<Texture> Texture::Target(std::string name, int width, int height) {
    // The constructor refuses an empty picture, so a single pixel stands in until the real size is
    // set below.
    auto result = std::make_shared<Texture>(std::move(name), Bitmap(1, 1), TextureOptions{.mipmaps = false});
    if (width <= 0 || height <= 0)
        throw ArgumentError("The target " + result->name + " needs a width and a height");
    result->width = width;
    result->height = height;
    result->isTarget = true;
    result->pixels = {};
    return result;
}

void Texture::SetPixels(Bitmap newPixels) {
    if (isTarget) throw StateError("The pixels of " + name + " come from cameras");
    if (newPixels.IsEmpty()) throw ArgumentError("The texture " + name + " needs pixels");
    pixels = std::move(newPixels);
    width = pixels.Width();
    height = pixels.Height();
    ++version;
}

void Texture::Paste(const Bitmap& part, int x, int y) {
    if (isTarget) throw StateError("The pixels of " + name + " come from cameras");
    // The first paste into a texture that has only its size starts from fully clear pixels.
    if (pixels.IsEmpty()) pixels = Bitmap(width, height, {255, 255, 255, 0});
    pixels.Paste(part, x, y);
    ++version;
}

Sprite Sprite::Whole(std::shared_ptr<Texture> texture) {
    // Must be read before the texture is moved away in the next line.
    const Vector2 size = texture->Size();
    return {.texture = std::move(texture), .size = size};
}

}  // namespace Velmora
