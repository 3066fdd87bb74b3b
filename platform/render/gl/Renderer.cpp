/*
 * Carries out frames on surfaces, and owns the window's picture as a surface of its own, which
 * target number 0 stands for. A pass goes through blur, shadows, clearing, a spread target, the
 * world and the 2D list, in this order, since each later step draws over or reads the earlier
 * ones. Draw() resolves a surface after the last of successive passes into it; Present() and
 * Read() rely on that.
 */
#include "platform/render/Renderer.h"

#include <malloc.h>

#include <algorithm>
#include <cstring>
#include <string>

#include "platform/base/Log.h"
#include "platform/render/GraphicsContext.h"
#include "platform/render/gl/Blur.h"
#include "platform/render/gl/Flat.h"
#include "platform/render/gl/Textures.h"
#include "platform/render/gl/World.h"

namespace platform::gl {

namespace {

// A processor that stands in for a graphics card.
bool IsSoftware(const char* card) {
    return std::strstr(card, "llvmpipe") || std::strstr(card, "softpipe") || std::strstr(card, "SWR");
}

// Smooth edges cost a graphics card little, and a processor a lot.
int SamplesFor(const char* card) {
    if (IsSoftware(card)) return 1;
    GLint most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    // A card that offers 8 samples still gets 4, one that offers 2 gets 2.
    return std::min(4, int(most));
}

// A processor draws in megabytes of memory that it takes and returns each frame. Handed back to the system each time,
// they cost more than the drawing.
void KeepFreedMemory() {
    // This holds for the whole process: blocks below 32 MiB come from the heap, and up to 256 MiB
    // of free heap stays with it.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
}

const char* Text(GLenum name) {
    // OpenGL answers null on failure, which neither strstr nor std::string could take.
    const GLubyte* text = glGetString(name);
    return text ? reinterpret_cast<const char*>(text) : "";
}

class GlRenderer final : public Renderer {
public:
    // The members' constructors already call OpenGL, so the context must be current when it is
    // given. They run in the order of declaration, which puts `samples` before `textures`.
    GlRenderer(std::unique_ptr<GraphicsContext> given, int width, int height)
        : context(std::move(given)),
          description(std::string(Text(GL_RENDERER)) + ", " + Text(GL_VERSION)),
          samples(SamplesFor(Text(GL_RENDERER))),
          textures(samples),
          world(context->IsGles(), IsSoftware(Text(GL_RENDERER))),
          flat(context->IsGles()),
          blur(context->IsGles()) {
        if (IsSoftware(Text(GL_RENDERER))) KeepFreedMemory();
        Resize(width, height);
        Log::Info("Renderer", "{}", description);
    }

    MeshId AddMesh(std::span<const Mesh> levels) override { return world.AddMesh(levels); }
    void RemoveMesh(MeshId mesh) override { world.RemoveMesh(mesh); }
    TextureId AddTexture(const Image& image, TextureUse use) override { return textures.Add(image, use); }
    void UpdateTexture(TextureId texture, const Image& part, int x, int y) override {
        textures.Update(texture, part, x, y);
    }
    TextureId AddTarget(int width, int height) override { return textures.AddTarget(width, height); }
    void RemoveTexture(TextureId texture) override { textures.Remove(texture); }
    void SetTextureLimit(int steps) override { textures.SetLimit(steps); }
    // Only noted here. The next pass into the window lays it down after clearing, once; until then
    // a later call replaces it.
    void SpreadOverWindow(TextureId target) override { spread = target; }

    void Resize(int width, int height) override {
        // An unchanged size keeps the surface along with its picture.
        if (!window || window->Width() != width || window->Height() != height)
            window = std::make_unique<Surface>(width, height, samples);
    }
    Vector2 SizeOf(TextureId target) const override {
        const Surface* surface = target ? textures.Target(target) : window.get();
        return surface ? Vector2{float(surface->Width()), float(surface->Height())} : Vector2{1, 1};
    }

    void Draw(const Frame& frame) override {
        counts = {};
        for (size_t i = 0; i < frame.passes.size(); ++i) {
            const Pass& pass = frame.passes[i];
            const Surface* target = pass.target ? textures.Target(pass.target) : window.get();
            if (!target) continue;
            DrawPass(pass, *target);
            // With targets 1, 1, 0 the surfaces are resolved after the second and the third pass.
            // A later pass can then use target 1 as a texture.
            bool isLast = i + 1 == frame.passes.size() || frame.passes[i + 1].target != pass.target;
            if (isLast) target->Resolve();
        }
    }

    void Present() override {
        if (!context->HasScreen()) return;
        window->UseForReading();
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
        const int width = window->Width(), height = window->Height();
        // Upside down on purpose: a surface's first row is the upper one, the screen's framebuffer
        // starts at the bottom.
        glBlitFramebuffer(0, 0, width, height, 0, height, width, 0, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        context->Present();
    }

    Image Read(TextureId target) override {
        const Surface* surface = target ? textures.Target(target) : window.get();
        if (!surface) return {};
        Image image(surface->Width(), surface->Height());
        surface->UseForReading();
        glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
        // Blending may leave the window's alpha below 255, so it is made opaque. A target keeps
        // its own.
        if (!target)
            for (size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
        return image;
    }

    RenderCounts Counts() const override { return counts; }
    const char* Description() const override { return description.c_str(); }

private:
    void DrawPass(const Pass& pass, const Surface& target) {
        // Softens what earlier passes left, so it must come before the clear. Shadows follow
        // before area.Use(), as they bind another framebuffer and viewport.
        if (pass.blur > 0) blur.Draw(target, pass.blur);
        world.DrawShadows(pass, counts);
        const float across = float(target.Width()), down = float(target.Height());
        // Edges are rounded, not sizes, so neighbours meet without a gap: two halves of 101 pixels
        // become 0 to 51 and 51 to 101. An area has at least one pixel, which keeps later
        // divisions by its size sound.
        const int x = int(pass.area.x * across + 0.5f), y = int(pass.area.y * down + 0.5f);
        const Area area{target, x, y, std::max(1, int(pass.area.Right() * across + 0.5f) - x),
                        std::max(1, int(pass.area.Bottom() * down + 0.5f) - y)};
        area.Use();

        // A clear ignores the viewport, and only the scissor keeps it within the area.
        glEnable(GL_SCISSOR_TEST);
        glScissor(x, y, area.width, area.height);
        // Colours on a surface are multiplied by their alpha, so the clearing colour must be too.
        const float alpha = float(pass.clear.a) / 255;
        glClearColor(float(pass.clear.r) / 255 * alpha, float(pass.clear.g) / 255 * alpha,
                     float(pass.clear.b) / 255 * alpha, alpha);
        glDepthMask(GL_TRUE);
        glClear((pass.clearsColor ? GL_COLOR_BUFFER_BIT : 0) | (pass.clearsDepth ? GL_DEPTH_BUFFER_BIT : 0) |
                GL_STENCIL_BUFFER_BIT);
        glDisable(GL_SCISSOR_TEST);

        // Exchanging the number for 0 makes this happen once. If the target no longer exists, the
        // number stays.
        if (const Surface* small = pass.target || !spread ? nullptr : textures.Target(spread))
            Spread(std::exchange(spread, 0), *small, area);
        if (!pass.draws.empty() || !pass.sprites.empty() || pass.sky)
            world.Draw(pass, area.width, area.height, textures, counts);
        if (pass.list) flat.Draw(*pass.list, area, textures, blur, counts);
    }

    // A copy costs less than a quad, but smooth edges don't allow it.
    void Spread(TextureId picture, const Surface& small, const Area& over) {
        if (samples == 1) {
            // Only the binding for reading changes, so the copy lands in the area's surface. Use()
            // then binds that one for both again.
            small.UseForReading();
            glBlitFramebuffer(0, 0, small.Width(), small.Height(), over.x, over.y, over.x + over.width,
                              over.y + over.height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
            return over.Use();
        }
        quad.Clear();
        quad.SetTexture(picture);
        quad.AddQuad({0, 0, float(over.width), float(over.height)}, {0, 0, 1, 1}, 0, Color());
        flat.Draw(quad, over, textures, blur, counts);
    }

    std::unique_ptr<GraphicsContext> context;  // first, as all others end before it
    std::string description;
    int samples;
    Textures textures;
    World world;
    Flat flat;
    Blur blur;
    DrawList quad;
    TextureId spread = 0;
    std::unique_ptr<Surface> window;
    RenderCounts counts;
};

}  // namespace

std::unique_ptr<Renderer> MakeRenderer(std::unique_ptr<GraphicsContext> context, int width, int height) {
    return std::make_unique<GlRenderer>(std::move(context), width, height);
}

}  // namespace platform::gl
