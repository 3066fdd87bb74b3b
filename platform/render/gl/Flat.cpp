/*
 * Uploads what is new in the atlas, streams a draw list's vertices and indices into two buffers,
 * and walks its commands in order. Apply() turns a command's state into program, blending, colour
 * and stencil settings, while `used` remembers which program already has the area's uniforms. A
 * blur command interrupts the walk, after which Start() sets up the common state again. Draw()
 * expects the area to be in use already and the stencil to be cleared.
 */
#include "platform/render/gl/Flat.h"

#include <algorithm>
#include <cstddef>

#include "platform/draw/Atlas.h"
#include "platform/render/gl/Blur.h"
#include "platform/render/gl/Textures.h"

namespace platform::gl {

namespace {

// Places are pixels from the upper left: with 800 pixels across, `unit` is 0.0025 and x = 200
// lands at -0.5. The y isn't turned, as row 0 of a surface is its upper one. In the tone bytes 128
// stands for a factor of 1.
constexpr const char* kVertex = R"(
layout(location = 0) in vec4 place;
layout(location = 1) in vec4 color;
layout(location = 2) in vec4 pageAndTone;
uniform vec2 unit;
out vec3 at;
out vec4 tint;
flat out vec3 tone;
void main() {
    at = vec3(place.zw, pageAndTone.x);
    tint = color;
    tone = vec3(pageAndTone.y / 255.0, pageAndTone.zw / 128.0);
    gl_Position = vec4(place.xy * unit - 1.0, 0, 1);
})";

// Colours are multiplied by their coverage first, so that one way of blending serves pictures, light and targets.
constexpr const char* kFragment = R"(
in vec3 at;
in vec4 tint;
flat in vec3 tone;
out vec4 seen;
#ifdef ATLAS
uniform sampler2DArray surface;
#else
uniform sampler2D surface;
uniform int isTarget;
#endif
uniform float least;
uniform float cover;
void main() {
#ifdef ATLAS
    vec4 color = texture(surface, at) * tint;
    color.rgb *= color.a;
    float most = color.a;
#else
    vec4 color = texture(surface, at.xy);
    if (isTarget == 0) color.rgb *= color.a;
    color *= vec4(tint.rgb * tint.a, tint.a);
    float most = isTarget == 0 ? color.a : 1.0;  // a camera's light covers nothing and still shines
#endif
    if (color.a < least) discard;
    color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), tone.x);
    vec3 grey = vec3(0.5 * color.a);
    color.rgb = clamp(((color.rgb - grey) * tone.z + grey) * tone.y, 0.0, most);
    seen = vec4(color.rgb, color.a * cover);
})";

}  // namespace

Flat::Flat(bool gles) : atlasProgram(gles, kVertex, kFragment, "ATLAS"), textureProgram(gles, kVertex, kFragment) {
    glGenVertexArrays(1, &vertexArray);
    glGenBuffers(2, buffers);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    // The vertex array remembers this binding, so Draw() can fill the index buffer without binding
    // it again.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    SetAttribute(0, 4, GL_FLOAT, false, sizeof(Vertex2D), offsetof(Vertex2D, x));
    SetAttribute(1, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex2D), offsetof(Vertex2D, color));
    // Not normalised, as the page has to arrive as a whole layer number; the shader scales the
    // three tone bytes itself.
    SetAttribute(2, 4, GL_UNSIGNED_BYTE, false, sizeof(Vertex2D), offsetof(Vertex2D, page));
    glBindVertexArray(0);
}

Flat::~Flat() {
    glDeleteVertexArrays(1, &vertexArray);
    glDeleteBuffers(2, buffers);
    glDeleteTextures(1, &atlas);
}

// The pages are layers of one texture, so their number doesn't matter to a draw.
void Flat::UpdateAtlas() {
    const Atlas& from = Atlas::Main();
    constexpr int kSize = Atlas::kPageSize;
    if (pages < from.PageCount()) {
        // One page already gets two layers, so growing to a second needs no new texture. New
        // storage is empty, hence every region is sent again.
        pages = std::max(2, from.PageCount());
        regionsSeen = 0;
        glDeleteTextures(1, &atlas);
        glGenTextures(1, &atlas);
        glBindTexture(GL_TEXTURE_2D_ARRAY, atlas);
        glTexImage3D(GL_TEXTURE_2D_ARRAY, 0, GL_RGBA8, kSize, kSize, pages, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D_ARRAY, filter, GL_LINEAR);
        for (GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D_ARRAY, wrap, GL_CLAMP_TO_EDGE);
    }
    // In another round the count of regions already sent means nothing, so sending starts over.
    if (round != from.Round()) regionsSeen = 0;
    round = from.Round();
    glBindTexture(GL_TEXTURE_2D_ARRAY, atlas);
    // The source is a whole page, so its rows lie kSize pixels apart though fewer are read from
    // each.
    glPixelStorei(GL_UNPACK_ROW_LENGTH, kSize);
    const auto& regions = from.Regions();
    for (; regionsSeen < regions.size(); ++regionsSeen) {
        // With the empty pixel around it, where something else may have stood before.
        const Atlas::Region& region = regions[regionsSeen];
        // A region of 8 x 8 at (10, 20) goes up as 10 x 10 from (9, 19), so regions must keep one
        // pixel away from the page's edges.
        int x = region.x - 1, y = region.y - 1;
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, x, y, region.page, region.width + 2, region.height + 2, 1, GL_RGBA,
                        GL_UNSIGNED_BYTE, from.Pixels(region.page) + (size_t(y) * kSize + x) * 4);
    }
    // Other uploads have tightly packed rows and would be read askew with the page's row length.
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
}

void Flat::Draw(const DrawList& list, const Area& area, const Textures& textures, Blur& blur, RenderCounts& counts) {
    if (list.IsEmpty()) return;
    UpdateAtlas();
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(list.vertices.size() * sizeof(Vertex2D)), list.vertices.data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(list.indices.size() * 4), list.indices.data(), GL_STREAM_DRAW);
    Start();
    for (const DrawCommand& command : list.commands) {
        if (command.blur > 0) {
            glDisable(GL_STENCIL_TEST);
            blur.Draw(area.surface, command.blur);
            // The blur works with its own bindings, so framebuffer and viewport are set again, and
            // Start() forgets the program in use.
            area.Use();
            Start();
            continue;
        }
        Apply(command.state, area, textures);
        glDrawElements(GL_TRIANGLES, GLsizei(command.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<void*>(size_t(command.firstIndex) * 4));
        counts.triangles += int(command.indexCount / 3);
        ++counts.things;
        ++counts.calls;
    }
    glDisable(GL_STENCIL_TEST);
    // Clearing obeys these masks too: left at a command's values, they would keep the next pass
    // from clearing its stencil or colour.
    glStencilMask(0xFF);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

void Flat::Start() {
    glBindVertexArray(vertexArray);
    glBindTexture(GL_TEXTURE_2D_ARRAY, atlas);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glEnable(GL_STENCIL_TEST);
    // A pixel that passes writes the reference value, through the write mask; one that fails
    // changes nothing.
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    used = nullptr;
}

void Flat::Apply(const DrawState& state, const Area& area, const Textures& textures) {
    const Program& program = state.texture ? textureProgram : atlasProgram;
    if (&program != used) {
        used = &program;
        program.Use();
        // Both programs read unit 0. A 2D texture and an array have separate bindings there, so
        // the atlas stays bound while pictures come and go.
        program.Set("surface", 0);
        program.Set("unit", Vector2{2 / float(area.width), 2 / float(area.height)});
    }
    if (state.texture) {
        glBindTexture(GL_TEXTURE_2D, textures.Get(state.texture));
        program.Set("isTarget", textures.Target(state.texture) != nullptr);
    }
    // A command without colour only marks the stencil. Dropping pixels below half coverage gives
    // the mark the picture's shape instead of its whole quad.
    program.Set("least", state.color ? 0.f : 0.5f);
    // With an alpha of 0 the same blending keeps all of what is below and adds to it: 0.2 over 0.3
    // gives 0.5.
    program.Set("cover", state.material == Material2D::Additive ? 0.f : 1.f);
    // Half covered 0.4 arrives as 0.2; over 0.8 that gives 0.2 * 0.8 + 0.8 * 0.5 = 0.56. The alpha
    // below stays as it is.
    if (state.material == Material2D::Multiply)
        glBlendFuncSeparate(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
    else
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    const GLboolean color = state.color;
    glColorMask(color, color, color, color);
    // Both sides are masked before they are compared, so a read mask of 0 lets everything pass.
    glStencilFunc(GL_EQUAL, state.reference, state.readMask);
    glStencilMask(state.writeMask);
}

}  // namespace platform::gl
