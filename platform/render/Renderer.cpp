/*
 * Chooses the renderer: the OpenGL one when there is a context, otherwise one that only does the
 * bookkeeping. The latter hands out numbers, remembers the sizes of targets and counts what a
 * frame holds, so that game logic runs unchanged without graphics.
 */
#include "platform/render/Renderer.h"

#include <algorithm>
#include <unordered_map>

#include "platform/draw/DrawList.h"
#include "platform/render/Batches.h"
#include "platform/render/GraphicsContext.h"

namespace platform {

namespace gl {
std::unique_ptr<Renderer> MakeRenderer(std::unique_ptr<GraphicsContext> context, int width, int height);
}

namespace {

// Keeps the numbers, draws nothing.
class NullRenderer final : public Renderer {
public:
    NullRenderer(int width, int height) : width(width), height(height) {}

    MeshId AddMesh(std::span<const Mesh> levels) override {
        meshes.push_back(MeshInfo::Of(levels));
        return MeshId(meshes.size());
    }
    void RemoveMesh(MeshId mesh) override {
        // Empties the place but keeps it, since a mesh's number is its index plus one and must not
        // pass to another. 0 and unknown numbers are ignored.
        if (mesh > 0 && mesh <= meshes.size()) meshes[mesh - 1] = {};
    }
    // Textures and targets count on together from 1, which leaves 0 free to mean the window.
    TextureId AddTexture(const Image&, TextureUse) override { return ++lastTexture; }
    void UpdateTexture(TextureId, const Image&, int, int) override {}
    TextureId AddTarget(int targetWidth, int targetHeight) override {
        targets[++lastTexture] = {float(targetWidth), float(targetHeight)};
        return lastTexture;
    }
    void RemoveTexture(TextureId texture) override { targets.erase(texture); }
    void SetTextureLimit(int) override {}
    void SpreadOverWindow(TextureId) override {}

    void Resize(int toWidth, int toHeight) override { width = toWidth, height = toHeight; }
    Vector2 SizeOf(TextureId target) const override {
        auto found = targets.find(target);
        // Whatever is not a living target gets the window's size, 0 included.
        return found == targets.end() ? Vector2{float(width), float(height)} : found->second;
    }

    void Draw(const Frame& frame) override {
        counts = {};
        for (const Pass& pass : frame.passes) {
            // No view is tested here, so each draw counts as drawn and hidden stays 0.
            counts.drawn += int(pass.draws.size());
            if (pass.list) counts.calls += int(pass.list->commands.size());
        }
    }
    void Present() override {}
    Image Read(TextureId) override { return Image(width, height); }
    RenderCounts Counts() const override { return counts; }
    const char* Description() const override { return "nothing is drawn"; }

private:
    int width, height;
    std::vector<MeshInfo> meshes;
    TextureId lastTexture = 0;
    std::unordered_map<TextureId, Vector2> targets;
    RenderCounts counts;
};

}  // namespace

std::unique_ptr<Renderer> Renderer::Create(std::unique_ptr<GraphicsContext> context, int width, int height) {
    // At least one pixel each way, so that a size of 0 doesn't reach those who divide by it.
    width = std::max(width, 1), height = std::max(height, 1);
    if (!context) return std::make_unique<NullRenderer>(width, height);
    return gl::MakeRenderer(std::move(context), width, height);
}

}  // namespace platform
