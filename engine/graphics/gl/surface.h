#pragma once

#include <memory>

#include "engine/graphics/bitmap.h"

namespace Velmora {

// What cameras draw on: several samples per pixel with depth and stencil, and the finished picture as a
// texture.
class GlSurface {
public:
    GlSurface(int width, int height, int samples);
    // The window itself. It has no texture, and its picture is gone when it was presented.
    static std::unique_ptr<GlSurface> OfWindow(int width, int height);
    // Drivers may give it other depth than surfaces have, so that nothing can be copied between them.
    static bool IsWindowUsable();
    GlSurface(const GlSurface&) = delete;
    ~GlSurface();

    bool Fits(int otherWidth, int otherHeight, int otherSamples) const {
        return width == otherWidth && height == otherHeight && wantedSamples == otherSamples;
    }
    bool IsWindow() const { return drawing == 0; }
    void Bind() const;                          // what follows is drawn here
    void CopyTo(const GlSurface& other) const;  // with depth and stencil; both have one sample and one size
    void Resolve() const;                       // brings the picture up to date
    Bitmap Read(Bitmap memory = {}) const;

    const int width, height;
    unsigned picture = 0;  // the texture

private:
    GlSurface(int width, int height) : width(width), height(height) {}

    int wantedSamples = 1;
    unsigned drawing = 0, finished = 0, color = 0, depth = 0;
};

}  // namespace Velmora
