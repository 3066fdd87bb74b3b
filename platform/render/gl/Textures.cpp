/*
 * Keeps textures and targets in one list and hands out their indexes as numbers. Entry 0 is a
 * white pixel that stands in for missing ones, so it must be made first and is never updated or
 * removed. Removing empties an entry but leaves its place, which keeps the other numbers valid.
 */
#include "platform/render/gl/Textures.h"

#include <algorithm>
#include <bit>

namespace platform::gl {

Textures::Textures(int samples) : samples(samples) {
    Image white(1, 1);
    white.pixels.assign(4, 255);
    Add(white, {.repeats = true});
}

Textures::~Textures() {
    for (const Entry& entry : entries) glDeleteTextures(1, &entry.texture);
}

TextureId Textures::Add(const Image& image, Renderer::TextureUse use) {
    Entry entry{0, image.width, image.height, use.shrinks, nullptr};
    glGenTextures(1, &entry.texture);
    glBindTexture(GL_TEXTURE_2D, entry.texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, image.width, image.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 image.pixels.data());
    if (use.shrinks) glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, use.shrinks ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    const GLint wrap = use.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    Limit(entry);
    entries.push_back(std::move(entry));
    return TextureId(entries.size() - 1);
}

// The coarsest copy stays.
void Textures::Limit(const Entry& entry) const {
    if (!entry.shrinks) return;
    // 256 x 64 has copies 0 to 8, so a limit of 10 becomes 8. A base beyond the last copy would
    // leave the texture unusable.
    const int steps = int(std::bit_width(unsigned(std::max(entry.width, entry.height)))) - 1;
    glBindTexture(GL_TEXTURE_2D, entry.texture);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, std::min(limit, steps));
}

void Textures::SetLimit(int steps) {
    limit = steps;
    for (const Entry& entry : entries) Limit(entry);
}

TextureId Textures::AddTarget(int width, int height) {
    // The entry's own texture stays 0, as the surface owns the real one. Update() therefore passes
    // targets by.
    Entry entry{0, width, height, false, std::make_unique<Surface>(width, height, samples)};
    entries.push_back(std::move(entry));
    return TextureId(entries.size() - 1);
}

void Textures::Update(TextureId texture, const Image& part, int x, int y) {
    if (texture == 0 || texture >= entries.size()) return;
    const Entry& entry = entries[texture];
    // A part that sticks out is refused as a whole, not cut.
    if (!entry.texture || x < 0 || y < 0 || x + part.width > entry.width || y + part.height > entry.height) return;
    glBindTexture(GL_TEXTURE_2D, entry.texture);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE, part.pixels.data());
    if (!entry.shrinks) return;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, 0);  // the coarser ones are made from it
    glGenerateMipmap(GL_TEXTURE_2D);
    // Brings back the limit that was lifted for the rebuilding.
    Limit(entry);
}

void Textures::Remove(TextureId texture) {
    if (texture == 0 || texture >= entries.size()) return;
    glDeleteTextures(1, &entries[texture].texture);
    // Ends the surface too, if there was one.
    entries[texture] = {};
}

GLuint Textures::Get(TextureId texture) const {
    if (texture < entries.size()) {
        const Entry& entry = entries[texture];
        if (entry.target) return entry.target->Texture();
        if (entry.texture) return entry.texture;
    }
    return entries[0].texture;
}

int Textures::Width(TextureId texture) const {
    if (texture >= entries.size()) return 1;
    const Entry& entry = entries[texture];
    // 1024 across with a limit of 2 gives 256; shifts that reach 0 give 1. Pictures without
    // smaller copies keep their full width.
    return std::max(1, entry.shrinks ? entry.width >> limit : entry.width);
}

const Surface* Textures::Target(TextureId texture) const {
    return texture < entries.size() ? entries[texture].target.get() : nullptr;
}

}  // namespace platform::gl
