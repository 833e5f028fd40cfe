#pragma once

#include <memory>
#include <string>

#include "engine/base/ref.h"
#include "engine/graphics/bitmap.h"
#include "engine/maths/vector.h"

namespace Velmora {

struct TextureOptions {
    bool smooth = true;   // blends neighbouring pixels; off for pixel art and tables of colours
    bool mipmaps = true;  // smaller copies for when it is seen from afar
    bool repeat = false;  // goes on beyond its edges instead of stretching the last pixel
};

// A picture for drawing. It lives in memory; the renderer brings it to the graphics card when it is first
// drawn, so textures can be made and read without a window.
class Texture : public Tracked {
public:
    Texture(std::string name, Bitmap pixels, TextureOptions options = {});

    // A missing or broken file is logged once and gives a loud checkered stand-in.
    static std::shared_ptr<Texture> Load(const std::string& path, TextureOptions options = {});
    static std::shared_ptr<Texture> StandIn();  // the same, for whoever tells of the fault itself

    // A surface that cameras draw into (CameraView::target), with a depth buffer of its own.
    static std::shared_ptr<Texture> Target(std::string name, int width, int height);

    const std::string& Name() const { return name; }
    int Width() const { return width; }
    int Height() const { return height; }
    Vector2 Size() const { return {width, height}; }
    const TextureOptions& Options() const { return options; }
    bool IsTarget() const { return isTarget; }

    // Empty for a target: what cameras drew is read with Renderer::ReadTarget.
    const Bitmap& Pixels() const { return pixels; }
    void SetPixels(Bitmap newPixels);
    void Paste(const Bitmap& part, int x, int y);

    // Goes up with every change of the pixels.
    std::uint32_t Version() const { return version; }

private:
    std::string name;
    Bitmap pixels;
    TextureOptions options;
    int width;
    int height;
    bool isTarget = false;
    std::uint32_t version = 1;
};

// A part of a texture, with what the interface needs to draw it at any size.
struct Sprite {
    std::shared_ptr<Texture> texture;
    Vector2 position{0, 0};      // lower left corner in the texture, in pixels
    Vector2 size{0, 0};          // in pixels
    Vector4 border{0, 0, 0, 0};  // left, bottom, right, top: what keeps its size when the middle is stretched
    Vector2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 1;  // size in the interface is the size in pixels divided by this

    static Sprite Whole(std::shared_ptr<Texture> texture);

    explicit operator bool() const { return texture != nullptr; }
    Vector2 UvMin() const { return position / texture->Size(); }
    Vector2 UvMax() const { return (position + size) / texture->Size(); }
    bool operator==(const Sprite&) const = default;
};

}  // namespace Velmora
