/*
 * Blurs what a surface shows so far and writes the result back over it. The picture is shrunk to a
 * quarter in two steps, softened there in turns across and down between two small surfaces, and
 * stretched back to full size. The small surfaces are kept from call to call and made anew when
 * their size changes.
 */
#include "platform/render/gl/Blur.h"

#include <algorithm>

namespace platform::gl {

namespace {

// One triangle, twice as large as the screen, needs no vertex data: numbers 0, 1 and 2 give (-1,
// -1), (3, -1) and (-1, 3).
constexpr const char* kVertex = R"(
out vec2 at;
void main() {
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    at = corner;
    gl_Position = vec4(corner * 2.0 - 1.0, 0, 1);
})";

// The middle weight and twice the four others add up to 1, so brightness stays the same.
constexpr const char* kFragment = R"(
in vec2 at;
out vec4 seen;
uniform sampler2D surface;
#ifdef COPY
void main() { seen = texture(surface, at); }
#else
uniform vec2 reach;
void main() {
    vec4 sum = texture(surface, at) * 0.2042;
    for (int i = 1; i <= 4; ++i) {
        float weight = i == 1 ? 0.1802 : i == 2 ? 0.1238 : i == 3 ? 0.0663 : 0.0276;
        vec2 offset = reach * float(i);
        sum += (texture(surface, at + offset) + texture(surface, at - offset)) * weight;
    }
    seen = sum;
}
#endif
)";

void Shrink(const Surface& from, const Surface& to) {
    to.UsePlain();
    from.UseForReading();
    // Halving with linear filtering averages two by two pixels. A single step to a quarter would
    // skip some and flicker.
    glBlitFramebuffer(0, 0, from.Width(), from.Height(), 0, 0, to.Width(), to.Height(), GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

}  // namespace

Blur::Blur(bool gles) : soften(gles, kVertex, kFragment), copy(gles, kVertex, kFragment, "COPY") {
    // Desktop core profiles refuse to draw without a vertex array, even an empty one.
    glGenVertexArrays(1, &nothing);
}
Blur::~Blur() { glDeleteVertexArrays(1, &nothing); }

// On a quarter of the size, where a wide blur costs little.
void Blur::Draw(const Surface& target, float radius) {
    int width = std::max(1, target.Width() / 4), height = std::max(1, target.Height() / 4);
    if (!half || quarter[0]->Width() != width || quarter[0]->Height() != height) {
        half = std::make_unique<Surface>(std::max(1, target.Width() / 2), std::max(1, target.Height() / 2));
        for (auto& surface : quarter) surface = std::make_unique<Surface>(width, height);
    }
    target.Resolve();
    Shrink(target, *half);
    Shrink(*half, *quarter[0]);

    // These stay off afterwards; whoever draws next has to set what it needs.
    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glBindVertexArray(nothing);
    soften.Use();
    soften.Set("surface", 0);
    auto spread = [&](const Surface& from, Vector2 reach) {
        glBindTexture(GL_TEXTURE_2D, from.Texture());
        soften.Set("reach", reach);
        glDrawArrays(GL_TRIANGLES, 0, 3);
    };
    // Steps wider than a pixel leave stripes, so a wide blur is done several times.
    float quarterRadius = radius / 4;
    int rounds = std::clamp(int(quarterRadius / 5 + 1), 1, 4);
    // Repeated blurs add up by their squares, hence the root. Radius 40 is 10 here: 3 rounds with
    // steps of about 1.44 pixels.
    float step = std::max(quarterRadius / 4 / std::sqrt(float(rounds)), 0.25f);
    glViewport(0, 0, width, height);
    for (int i = 0; i < rounds; ++i) {
        // A surface can't be read while it is drawn into, so the two take turns, and each round
        // ends in quarter[0].
        quarter[1]->UsePlain();
        spread(*quarter[0], {step / float(width), 0});
        quarter[0]->UsePlain();
        spread(*quarter[1], {0, step / float(height)});
    }
    target.Use();
    glViewport(0, 0, target.Width(), target.Height());
    copy.Use();
    copy.Set("surface", 0);
    glBindTexture(GL_TEXTURE_2D, quarter[0]->Texture());
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace platform::gl
