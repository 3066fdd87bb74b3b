#pragma once
#include <cstdint>
#include <vector>

#include "platform/math/Color.h"
#include "platform/math/Rect.h"

namespace platform {

// How a graphic's colours are changed. It travels in the vertices, so a greyed button breaks no batch.
struct Tone {
    uint8_t grey = 0;          // 255: no colour left
    uint8_t brightness = 128;  // 128 leaves it as it is, 255 doubles it
    uint8_t contrast = 128;    // likewise

    constexpr bool operator==(const Tone&) const = default;
    static constexpr Tone Grey() { return {255, 128, 128}; }
    static constexpr Tone Of(float brightness, float contrast, bool grey = false) {
        auto pack = [](float f) { return uint8_t(f <= 0 ? 0 : f >= 1.99f ? 255 : f * 128 + 0.5f); };
        return {uint8_t(grey ? 255 : 0), pack(brightness), pack(contrast)};
    }
};

struct Vertex2D {
    float x, y;  // pixels of the target, from its upper left corner
    float u, v;  // 0 to 1 of the texture, or of the atlas page
    Color color{};
    uint8_t page = 0;
    Tone tone{};
};

enum class Material2D : uint8_t {
    Normal,
    Additive,  // light: adds to what lies below
    Multiply,  // shade: darkens it
};

// What the graphics card must be told before it draws. Equal states in a row make one command.
struct DrawState {
    uint32_t texture = 0;  // of the renderer; 0 is the atlas of glyphs, shapes and signs
    Material2D material = Material2D::Normal;
    // Masks: drawn where the stencil's bits of readMask are those of reference; the bits of writeMask become those of
    // reference.
    uint8_t reference = 0, readMask = 0, writeMask = 0;
    bool color = true;  // false: only the stencil is written, and only where the picture covers at least half

    constexpr bool operator==(const DrawState&) const = default;
};

struct DrawCommand {
    DrawState state;
    uint32_t firstIndex = 0, indexCount = 0;
    float blur = 0;  // instead of triangles
};

// Triangles to draw in order, above one another. Plain data: it needs no display, and the renderer takes it whole.
// A widget may keep a small list of its own and append it each frame where it stands.
class DrawList {
public:
    std::vector<Vertex2D> vertices;
    std::vector<uint32_t> indices;
    std::vector<DrawCommand> commands;

    void Clear();  // keeps the memory
    bool IsEmpty() const { return commands.empty(); }

    // ---- for all that is added from now on
    void SetTexture(uint32_t texture) { state.texture = texture; }
    void SetMaterial(Material2D material) { state.material = material; }
    void SetTone(Tone to) { tone = to; }
    Tone GetTone() const { return tone; }

    // Triangles are cut at the rectangle here, not by the graphics card, so that clipped lists stay in one command.
    void PushClip(const Rect& rect);  // within the one before
    void PopClip() { clips.pop_back(); }
    const Rect* Clip() const { return clips.empty() ? nullptr : &clips.back(); }

    // A mask of any shape: what is added between Begin and Use is not seen, but cuts what is added until End, to its
    // shape or (inverted) to all around it. Masks nest, eight deep.
    void BeginMask();
    void UseMask(bool inverted = false);
    void EndMask();

    // Softens all that was drawn so far, the world included. Radius in pixels.
    void Blur(float radius);

    // ---- shapes
    // One colour for each corner, clockwise from the upper left. `part` is the texture's, in 0 to 1.
    void AddQuad(const Rect& rect, const Rect& part, uint8_t page, const Color (&corners)[4]);
    void AddQuad(const Rect& rect, const Rect& part, uint8_t page, Color color) {
        AddQuad(rect, part, page, {color, color, color, color});
    }
    // Indices count from the first of the vertices.
    void AddTriangles(const Vertex2D* points, uint32_t pointCount, const uint32_t* corners, uint32_t cornerCount);

    // Room for that many quads of four corners each, as AddQuad orders them. Write them at once, then say how many.
    Vertex2D* StartQuads(uint32_t most);
    void FinishQuads(uint32_t count);

    // Another list, moved, faded and greyed as a group is. Its own masks work inside the current one.
    void Append(const DrawList& part, const Transform2D& transform, float alpha = 1, bool grey = false);

private:
    struct Mask {
        DrawState before;
        uint32_t firstVertex;
        Rect bounds;
    };
    DrawState Within(const DrawState& inner) const;
    enum class Seen : uint8_t { None, Part, Whole };
    Seen Look(uint32_t firstVertex);
    void Finish(const DrawState& with, uint32_t firstIndex, Seen seen);
    void ClipTriangles(uint32_t firstIndex);
    void ClipTriangle(const uint32_t (&corners)[3], const Rect& clip);

    DrawState state;
    Tone tone;
    uint32_t quadsFrom = 0;
    std::vector<Rect> clips;
    std::vector<Mask> masks;
};

}  // namespace platform
