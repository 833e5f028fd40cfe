/*
 * Gives every texture its counterpart on the graphics card when it is first bound, and renews it
 * when its version has changed. Textures that cameras draw into get a GlSurface instead, made on
 * first request. Both are found by instance id and live until Forget sees that their source is
 * gone, or until this object is destroyed. OpenGL objects are made and deleted here, so the
 * context must be current throughout.
 */
#include "engine/graphics/gl/textures.h"

#include <GLES3/gl3.h>

namespace Velmora {

GlTextures::Copy::Copy() {
    glGenTextures(1, &id);
}

GlTextures::Copy::~Copy() {
    glDeleteTextures(1, &id);
}

GlTextures::GlTextures() {
    // The second pixel stands for textures without pixels. It is white with alpha 0, so that
    // blending by alpha shows nothing of it.
    for (const auto& [pixel, color] : {std::pair(&whitePixel, Color32(255, 255, 255)),
                                       std::pair(&clearPixel, Color32(255, 255, 255, 0))}) {
        glGenTextures(1, pixel);
        glBindTexture(GL_TEXTURE_2D, *pixel);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &color);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    }
}

GlTextures::~GlTextures() {
    const unsigned owned[] = {whitePixel, clearPixel};
    glDeleteTextures(static_cast<int>(std::size(owned)), owned);
}

void GlTextures::Forget() {
    // Removing an entry runs the destructor of the copy, which deletes its texture on the card.
    std::erase_if(copies, [](const auto& entry) { return !entry.second->source.IsReadable(); });
    std::erase_if(targets, [](const auto& entry) { return !entry.second.first.IsReadable(); });
}

void GlTextures::Bind(int unit, const Texture* texture) {
    // The unit stays active, and the bindings and uploads below all act on it.
    glActiveTexture(GL_TEXTURE0 + static_cast<unsigned>(unit));
    if (!texture) {
        glBindTexture(GL_TEXTURE_2D, whitePixel);
        return;
    }
    if (texture->IsTarget()) {
        // This is the finished picture, so drawing shows up in it only after Resolve.
        glBindTexture(GL_TEXTURE_2D, SurfaceOf(*texture).picture);
        return;
    }
    if (texture->Pixels().IsEmpty()) {
        glBindTexture(GL_TEXTURE_2D, clearPixel);
        return;
    }
    auto& copy = copies[texture->InstanceId()];
    if (!copy) {
        copy = std::make_unique<Copy>();
        copy->source = texture;
    }
    glBindTexture(GL_TEXTURE_2D, copy->id);
    // Upload writes to whatever texture is bound, so the binding has to come first.
    if (copy->version != texture->Version()) Upload(*texture, *copy);
}

void GlTextures::Upload(const Texture& texture, Copy& copy) {
    copy.version = texture.Version();
    const auto& options = texture.Options();
    const void* pixels = texture.Pixels().Pixels().data();
    // A new copy is 0 by 0 and so takes the other branch, where the storage is made and wrap and
    // filters are set. Later versions of the same size only replace the pixels.
    if (copy.width == texture.Width() && copy.height == texture.Height()) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, copy.width, copy.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    } else {
        copy.width = texture.Width();
        copy.height = texture.Height();
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, copy.width, copy.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     pixels);
        const int wrap = options.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, options.smooth ? GL_LINEAR : GL_NEAREST);
        const int smaller = options.mipmaps
                                ? (options.smooth ? GL_LINEAR_MIPMAP_LINEAR : GL_NEAREST_MIPMAP_NEAREST)
                                : (options.smooth ? GL_LINEAR : GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smaller);
    }
    // Both branches fill the largest level alone, so the smaller ones have to be made again each
    // time.
    if (options.mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
}

GlSurface& GlTextures::SurfaceOf(const Texture& target) {
    auto& [source, surface] = targets[target.InstanceId()];
    if (!surface) {
        source = &target;
        // It may be asked for in the middle of a frame.
        int bound = 0;
        // Making, clearing and resolving the surface changes the framebuffer and the scissor test,
        // so both are noted here and put back at the end.
        glGetIntegerv(GL_FRAMEBUFFER_BINDING, &bound);
        const bool isCut = glIsEnabled(GL_SCISSOR_TEST);
        constexpr int SmallPicture = 600 * 600;
        // 512 by 512 is 262144 pixels and counts as small; 1024 by 512 is 524288 and doesn't.
        const bool isSmall = target.Width() * target.Height() <= SmallPicture;
        surface =
            std::make_unique<GlSurface>(target.Width(), target.Height(), isSmall ? samplesOfSmall : samples);
        surface->Bind();
        // New storage has undefined contents. Clearing and resolving makes a target transparent
        // until a camera has drawn into it; the scissor is off so that the clearing reaches every
        // pixel.
        glClearColor(0, 0, 0, 0);
        glDisable(GL_SCISSOR_TEST);
        glClear(GL_COLOR_BUFFER_BIT);
        surface->Resolve();
        if (isCut) glEnable(GL_SCISSOR_TEST);
        glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(bound));
    }
    return *surface;
}

}  // namespace Velmora
