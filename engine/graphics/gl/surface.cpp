/*
 * Keeps two framebuffers for each surface: one of renderbuffers that is drawn into, and one around
 * a texture that holds the finished picture. Drawing goes to the first, and Resolve has to run
 * before the texture or Read shows it. The window is a surface whose names are all 0, which is how
 * the methods recognize it. Most methods leave a framebuffer bound that callers must reckon with.
 */
#include "engine/graphics/gl/surface.h"

#include <GLES3/gl3.h>

#include "engine/base/error.h"

namespace Velmora {

// wantedSamples keeps the number asked for, not the one the card allows. Otherwise Fits would
// refuse a surface with fewer samples each time. The drawing framebuffer stays bound afterwards.
GlSurface::GlSurface(int width, int height, int samples)
    : width(width), height(height), wantedSamples(samples) {
    int most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    // Asking for 8 where 4 is the most gives 4, while 0 and 1 both give storage with a single
    // sample.
    samples = samples > 1 ? std::min(samples, most) : 0;

    glGenTextures(1, &picture);
    glBindTexture(GL_TEXTURE_2D, picture);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glGenFramebuffers(1, &finished);
    glBindFramebuffer(GL_FRAMEBUFFER, finished);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture, 0);

    glGenRenderbuffers(1, &color);
    glBindRenderbuffer(GL_RENDERBUFFER, color);
    // The format must be that of the texture, because samples can only be resolved between equal
    // formats.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
    glGenRenderbuffers(1, &depth);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH24_STENCIL8, width, height);
    glGenFramebuffers(1, &drawing);
    glBindFramebuffer(GL_FRAMEBUFFER, drawing);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, color);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw Error("The graphics card can't draw into a picture of this size");
}

// Asks for the same depth and stencil as the constructor gives to surfaces, since copying these
// needs equal formats. The window stays bound.
bool GlSurface::IsWindowUsable() {
    int samples = 0, depth = 0, stencil = 0;
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glGetIntegerv(GL_SAMPLES, &samples);
    glGetFramebufferAttachmentParameteriv(GL_FRAMEBUFFER, GL_DEPTH, GL_FRAMEBUFFER_ATTACHMENT_DEPTH_SIZE,
                                          &depth);
    glGetFramebufferAttachmentParameteriv(GL_FRAMEBUFFER, GL_STENCIL, GL_FRAMEBUFFER_ATTACHMENT_STENCIL_SIZE,
                                          &stencil);
    return samples <= 1 && depth == 24 && stencil == 8;
}

std::unique_ptr<GlSurface> GlSurface::OfWindow(int width, int height) {
    // The constructor is private, so make_unique can't reach it.
    return std::unique_ptr<GlSurface>(new GlSurface(width, height));
}

GlSurface::~GlSurface() {
    if (IsWindow()) return;
    glDeleteFramebuffers(1, &drawing);
    glDeleteFramebuffers(1, &finished);
    glDeleteRenderbuffers(1, &color);
    glDeleteRenderbuffers(1, &depth);
    glDeleteTextures(1, &picture);
}

void GlSurface::Bind() const {
    glBindFramebuffer(GL_FRAMEBUFFER, drawing);
}

void GlSurface::CopyTo(const GlSurface& other) const {
    // A scissor would cut the copy. It stays off afterwards.
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, drawing);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, other.drawing);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height,
                      GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT, GL_NEAREST);
    other.Bind();
}

void GlSurface::Resolve() const {
    if (IsWindow()) return;
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, drawing);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, finished);
    // Merges the samples of each pixel into one; depth is left out, as the finished side has none.
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, drawing);
}

// Reuses the given memory when its size fits. Rows start at the bottom, as in OpenGL, and the
// finished framebuffer stays bound.
Bitmap GlSurface::Read(Bitmap memory) const {
    if (memory.Width() != width || memory.Height() != height) memory = Bitmap(width, height);
    glBindFramebuffer(GL_FRAMEBUFFER, finished);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, memory.Pixels().data());
    return memory;
}

}  // namespace Velmora
