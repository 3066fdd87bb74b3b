/*
 * Keeps the programs, buffers and atlas texture that 2D lists are drawn with, and remembers how
 * much of the atlas has been sent.
 */
#pragma once
#include <epoxy/gl.h>

#include "platform/draw/DrawList.h"
#include "platform/render/Renderer.h"
#include "platform/render/gl/Program.h"

namespace platform::gl {

class Blur;
class Textures;
struct Area;

// Draws 2D lists, and keeps the atlas's pages on the graphics card.
class Flat {
public:
    explicit Flat(bool gles);
    ~Flat();

    void Draw(const DrawList& list, const Area& area, const Textures& textures, Blur& blur, RenderCounts& counts);

private:
    void Start();
    void Apply(const DrawState& state, const Area& area, const Textures& textures);
    void UpdateAtlas();

    Program atlasProgram, textureProgram;
    // Null makes Apply() choose a program and set its area uniforms anew.
    const Program* used = nullptr;
    GLuint vertexArray = 0, buffers[2] = {};
    GLuint atlas = 0;
    int pages = 0;
    uint32_t round = 0;
    // Regions before this index are already on the card.
    size_t regionsSeen = 0;
};

}  // namespace platform::gl
