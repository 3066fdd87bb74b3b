#pragma once
#include <epoxy/gl.h>

namespace platform::gl {

// A picture that can be drawn into, with depth and 8 bits of stencil. Its first row is the upper one, as in pictures
// that were loaded, so whatever draws here turns its y around.
class Surface {
public:
    // More than one sample smooths edges; the texture then holds what Resolve() last put there.
    Surface(int width, int height, int samples = 1);
    ~Surface();
    Surface(const Surface&) = delete;
    Surface& operator=(const Surface&) = delete;

    int Width() const { return width; }
    int Height() const { return height; }
    GLuint Texture() const { return texture; }

    void Use() const { glBindFramebuffer(GL_FRAMEBUFFER, drawing ? drawing : plain); }
    void Resolve() const;
    // Both without smoothing; resolve before.
    void UseForReading() const { glBindFramebuffer(GL_READ_FRAMEBUFFER, plain); }
    void UsePlain() const { glBindFramebuffer(GL_FRAMEBUFFER, plain); }

private:
    int width, height;
    GLuint texture = 0, plain = 0, depth = 0;
    GLuint drawing = 0, samplesColor = 0;
};

// The part of a surface that a pass draws into, in its pixels from the upper left corner.
struct Area {
    const Surface& surface;
    int x, y, width, height;

    void Use() const {
        surface.Use();
        glViewport(x, y, width, height);
    }
};

}  // namespace platform::gl
