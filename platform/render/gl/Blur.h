#pragma once
#include <memory>

#include "platform/render/gl/Program.h"
#include "platform/render/gl/Surface.h"

namespace platform::gl {

// Softens what stands on a surface.
class Blur {
public:
    explicit Blur(bool gles);
    ~Blur();
    void Draw(const Surface& target, float radius);

private:
    Program soften, copy;
    GLuint nothing = 0;
    std::unique_ptr<Surface> half, quarter[2];
};

}  // namespace platform::gl
