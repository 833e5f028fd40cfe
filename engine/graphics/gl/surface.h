#pragma once

#include "engine/graphics/bitmap.h"

namespace Velmora {

// What cameras draw on: several samples per pixel with depth and stencil, and the finished picture as a
// texture.
class GlSurface {
public:
    GlSurface(int width, int height, int samples);
    GlSurface(const GlSurface&) = delete;
    ~GlSurface();

    bool Fits(int otherWidth, int otherHeight, int otherSamples) const {
        return width == otherWidth && height == otherHeight && wantedSamples == otherSamples;
    }
    void Bind() const;     // what follows is drawn here
    void Resolve() const;  // brings the picture up to date
    Bitmap Read(Bitmap memory = {}) const;

    const int width, height;
    unsigned picture = 0;  // the texture

private:
    int wantedSamples;
    unsigned drawing = 0, finished = 0, color = 0, depth = 0;
};

}  // namespace Velmora
