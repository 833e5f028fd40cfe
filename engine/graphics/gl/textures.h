#pragma once

#include <memory>
#include <unordered_map>

#include "engine/graphics/gl/surface.h"
#include "engine/graphics/texture.h"

namespace Velmora {

// The textures as the graphics card has them, and the surfaces of those that cameras draw into.
class GlTextures {
public:
    GlTextures();
    GlTextures(const GlTextures&) = delete;
    ~GlTextures();

    // Of surfaces that are made from now on.
    void SetSamples(int ofLarge, int ofSmall) { samples = ofLarge, samplesOfSmall = ofSmall; }
    void Forget();  // what is gone from memory

    void Bind(int unit, const Texture* texture);  // none is white
    GlSurface& SurfaceOf(const Texture& target);

private:
    struct Copy {
        Ref<const Texture> source;
        unsigned id = 0;
        std::uint32_t version = 0;
        int width = 0, height = 0;

        Copy();
        Copy(const Copy&) = delete;
        ~Copy();
    };
    static void Upload(const Texture& texture, Copy& copy);

    std::unordered_map<std::int32_t, std::unique_ptr<Copy>> copies;
    std::unordered_map<std::int32_t, std::pair<Ref<const Texture>, std::unique_ptr<GlSurface>>> targets;
    unsigned whitePixel = 0, clearPixel = 0;
    int samples = 1, samplesOfSmall = 1;
};

}  // namespace Velmora
