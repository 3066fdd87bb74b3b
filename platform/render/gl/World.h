#pragma once
#include <epoxy/gl.h>

#include "platform/render/Batches.h"
#include "platform/render/Renderer.h"
#include "platform/render/gl/Program.h"

namespace platform::gl {

class Textures;

// Draws the three-dimensional part of a pass.
class World {
public:
    World(bool gles, bool isSoftware);
    ~World();

    MeshId AddMesh(std::span<const Mesh> levels);
    void RemoveMesh(MeshId mesh);

    // The shadow map first: it has its own surface.
    void DrawShadows(const Pass& pass, RenderCounts& counts);
    void Draw(const Pass& pass, int width, int height, const Textures& textures, RenderCounts& counts);

private:
    struct Level {
        GLuint vertexArray = 0, buffers[2] = {};
        int indexCount = 0;
        bool bends = false;  // some of it follows several joints
    };
    void Send(RenderCounts& counts, const Pass& pass, const Textures* textures);
    const Program& MeshProgram(const Batch& batch, bool bends, const Pass& pass);
    void SetLight(const Program& program, const Pass& pass);
    void DrawSky(const Pass& pass);
    void DrawSprites(const Pass& pass, const Textures& textures, RenderCounts& counts);

    bool gles, isSoftware;  // a processor does the card's work: less is worked out for each pixel
    std::vector<MeshInfo> infos;
    std::vector<std::vector<Level>> meshes;
    Batches batches;
    std::vector<Lamp> lamps;  // of the pass, whose light reaches what is seen
    GLuint rowBuffer = 0, nothing = 0, spriteArray = 0, spriteBuffer = 0;

    Program meshPrograms[128], depth[2], sky, sprite;
    bool isLightSet[128] = {};

    static constexpr int kShadowSize = 2048;
    GLuint shadowTexture = 0, shadowSurface = 0;
    Matrix4 shadowView, viewProjection;
    Sun shadowSun;  // for which they were drawn
    TextureId shadowTarget = 0;
    bool areShadowsNew = false;
    Vector2 metresAcross;
    float aspect = 1;
};

}  // namespace platform::gl
