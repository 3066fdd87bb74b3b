#pragma once
#include <memory>
#include <vector>

#include "platform/render/Renderer.h"
#include "platform/render/gl/Surface.h"

namespace platform::gl {

// Pictures and targets by number.
class Textures {
public:
    explicit Textures(int samples);
    ~Textures();

    TextureId Add(const Image& image, Renderer::TextureUse use);
    TextureId AddTarget(int width, int height);
    void Update(TextureId texture, const Image& part, int x, int y);
    void Remove(TextureId texture);
    void SetLimit(int steps);

    GLuint Get(TextureId texture) const;  // white when there is none
    int Width(TextureId texture) const;   // of its finest copy that is in use
    const Surface* Target(TextureId texture) const;

private:
    struct Entry {
        GLuint texture = 0;
        int width = 0, height = 0;
        bool shrinks = false;
        std::unique_ptr<Surface> target;
    };
    void Limit(const Entry& entry) const;

    std::vector<Entry> entries;  // the first is white
    int limit = 0;
    int samples;
};

}  // namespace platform::gl
