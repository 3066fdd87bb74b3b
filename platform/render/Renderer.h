#pragma once
#include <memory>
#include <span>
#include <unordered_map>

#include "platform/render/Frame.h"
#include "platform/render/Image.h"

namespace platform {

class GraphicsContext;

struct RenderCounts {
    int triangles = 0, calls = 0;
    int things = 0;             // that the calls drew together
    int drawn = 0, hidden = 0;  // meshes within and outside the cameras' views
};

// Takes a plain frame and draws it. What it holds (meshes, textures, targets) is named by numbers that are never used
// twice; one that was removed draws nothing, or white.
class Renderer {
public:
    // Without a context it keeps the numbers and draws nothing, which is enough for tests of logic.
    static std::unique_ptr<Renderer> Create(std::unique_ptr<GraphicsContext> context, int width, int height);
    virtual ~Renderer() = default;

    // The program's renderer, for whoever makes meshes and textures.
    static Renderer* Main() { return main; }
    static void SetMain(Renderer* to) { main = to; }

    // The same thing from fine to coarse: what is small on the screen, or only a shadow, is drawn coarser.
    virtual MeshId AddMesh(std::span<const Mesh> levels) = 0;
    MeshId AddMesh(const Mesh& mesh) { return AddMesh({&mesh, 1}); }
    virtual void RemoveMesh(MeshId mesh) = 0;
    // Of a mesh that lives as long as the program: added when it is first asked for.
    MeshId NumberOf(const Mesh& lasting) {
        MeshId& number = numbers[&lasting];
        return number ? number : number = AddMesh(lasting);
    }

    struct TextureUse {
        bool repeats = false;
        bool shrinks = false;  // is seen smaller than it is, so it needs coarser copies
    };
    virtual TextureId AddTexture(const Image& image, TextureUse use) = 0;
    TextureId AddTexture(const Image& image) { return AddTexture(image, {}); }
    virtual void UpdateTexture(TextureId texture, const Image& part, int x, int y) = 0;
    // What a pass draws into and others then show.
    virtual TextureId AddTarget(int width, int height) = 0;
    virtual void RemoveTexture(TextureId texture) = 0;
    // Leaves out that many of the finest steps of textures that have coarser copies.
    virtual void SetTextureLimit(int steps) = 0;

    virtual void Resize(int width, int height) = 0;      // of the window
    virtual Vector2 SizeOf(TextureId target) const = 0;  // 0 is the window

    // Its picture, as large as the window, under the next pass that draws there.
    virtual void SpreadOverWindow(TextureId target) = 0;
    virtual void Draw(const Frame& frame) = 0;
    virtual void Present() = 0;                    // shows what was drawn
    virtual Image Read(TextureId target = 0) = 0;  // the window's picture has no holes: alpha 255

    virtual RenderCounts Counts() const = 0;  // of the last frame
    virtual const char* Description() const = 0;

private:
    static inline Renderer* main = nullptr;
    std::unordered_map<const Mesh*, MeshId> numbers;
};

}  // namespace platform
