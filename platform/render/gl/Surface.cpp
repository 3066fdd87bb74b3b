/*
 * Wraps a texture in a framebuffer, and for several samples adds a second framebuffer whose
 * multisampled buffers take the drawing. Resolve() is the bridge from the second to the texture.
 * The constructor leaves its framebuffer bound, so whoever draws next has to bind a surface first.
 */
#include "platform/render/gl/Surface.h"

#include <algorithm>

#include "platform/base/Log.h"

namespace platform::gl {

// A size of 0 would make the framebuffer incomplete, so each side is at least 1.
Surface::Surface(int width, int height, int samples) : width(std::max(width, 1)), height(std::max(height, 1)) {
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, this->width, this->height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // There are no smaller copies, and the default filter would ask for them and find the texture
    // incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glGenFramebuffers(1, &plain);
    glBindFramebuffer(GL_FRAMEBUFFER, plain);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);

    glGenRenderbuffers(1, &depth);
    if (samples > 1) {
        glGenFramebuffers(1, &drawing);
        glBindFramebuffer(GL_FRAMEBUFFER, drawing);
        glGenRenderbuffers(1, &samplesColor);
        glBindRenderbuffer(GL_RENDERBUFFER, samplesColor);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, this->width, this->height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, samplesColor);
    }
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    if (samples > 1)
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH24_STENCIL8, this->width, this->height);
    else
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, this->width, this->height);
    // Goes to the framebuffer bound last: `drawing` with several samples, else `plain`. Its sample
    // count must equal the colour's.
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        Log::Error("Renderer", "a target of {} x {} can't be made", this->width, this->height);
}

Surface::~Surface() {
    glDeleteFramebuffers(1, &plain);
    glDeleteFramebuffers(1, &drawing);
    glDeleteRenderbuffers(1, &depth);
    glDeleteRenderbuffers(1, &samplesColor);
    glDeleteTextures(1, &texture);
}

void Surface::Resolve() const {
    // With one sample the drawing went straight into the texture.
    if (!drawing) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, drawing);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, plain);
    // Samples can only be merged at equal size. Reading and drawing stay bound to different
    // framebuffers afterwards, until Use().
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

}  // namespace platform::gl
