/*
 * Draws a pass's meshes, sky and sprites, and the sun's shadow map before them. DrawShadows() and
 * Draw() each build the shared batches for their own eye and let Send() draw them, so neither may
 * rely on the other's batches. Draw() reads the shadow texture and matrix, hence shadows come
 * first. Mesh programs are chosen by a set of switches and get camera and light once a pass.
 */
#include "platform/render/gl/World.h"

#include <algorithm>
#include <cstddef>
#include <string>
#include <utility>

#include "platform/render/Frustum.h"
#include "platform/render/gl/Textures.h"
#include "platform/render/gl/WorldShaders.h"

namespace platform::gl {

namespace {

// The bits add up to an index into the programs, and their order must match the names in
// MeshProgram(): Lit with Lamps is 5.
enum Switch { Lit = 1, Shadows = 2, Lamps = 4, Effects = 8, Additive = 16, Bends = 32, Corners = 64 };

// OpenGL's y runs up, a surface's rows run down.
Matrix4 TurnedAround(Matrix4 projection) {
    // These four make up the second row of a matrix stored by columns, so the result's y changes
    // sign and nothing else does.
    for (int i : {1, 5, 9, 13}) projection.m[i] = -projection.m[i];
    return projection;
}

}  // namespace

World::World(bool gles, bool isSoftware)
    : gles(gles),
      isSoftware(isSoftware),
      depth{{gles, kMeshVertex, kNothingFragment, "ONLY_DEPTH"},
            {gles, kMeshVertex, kNothingFragment, "ONLY_DEPTH BENDS"}},
      sky(gles, kSkyVertex, kSkyFragment),
      sprite(gles, kSpriteVertex, kSpriteFragment) {
    glGenBuffers(1, &rowBuffer);
    // OpenGL's core profile wants a vertex array bound even for a draw without attributes, like
    // the sky's.
    glGenVertexArrays(1, &nothing);
    glGenVertexArrays(1, &spriteArray);
    glGenBuffers(1, &spriteBuffer);
}

World::~World() {
    // Numbers start at 1. Meshes removed earlier have no levels left, so going over them again
    // does nothing.
    for (MeshId mesh = 1; mesh <= meshes.size(); ++mesh) RemoveMesh(mesh);
    glDeleteBuffers(1, &rowBuffer);
    glDeleteBuffers(1, &spriteBuffer);
    glDeleteVertexArrays(1, &nothing);
    glDeleteVertexArrays(1, &spriteArray);
    glDeleteTextures(1, &shadowTexture);
    glDeleteFramebuffers(1, &shadowSurface);
}

MeshId World::AddMesh(std::span<const Mesh> levels) {
    std::vector<Level> made;
    for (const Mesh& mesh : levels) {
        Level level;
        level.indexCount = int(mesh.indices.size());
        // One vertex whose first weight isn't full is enough to choose the programs with BENDS for
        // this level.
        level.bends = std::ranges::any_of(mesh.vertices, [](const auto& vertex) { return vertex.weights[0] < 255; });
        glGenVertexArrays(1, &level.vertexArray);
        glGenBuffers(2, level.buffers);
        glBindVertexArray(level.vertexArray);
        glBindBuffer(GL_ARRAY_BUFFER, level.buffers[0]);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(mesh.vertices.size() * sizeof(MeshVertex)), mesh.vertices.data(),
                     GL_STATIC_DRAW);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, level.buffers[1]);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(mesh.indices.size() * 4), mesh.indices.data(), GL_STATIC_DRAW);
        constexpr int kStride = sizeof(MeshVertex);
        SetAttribute(0, 3, GL_FLOAT, false, kStride, offsetof(MeshVertex, position));
        SetAttribute(1, 3, GL_FLOAT, false, kStride, offsetof(MeshVertex, normal));
        SetAttribute(2, 2, GL_FLOAT, false, kStride, offsetof(MeshVertex, u));
        SetAttribute(3, 4, GL_UNSIGNED_BYTE, true, kStride, offsetof(MeshVertex, color));
        SetAttribute(5, 4, GL_UNSIGNED_BYTE, true, kStride, offsetof(MeshVertex, weights));
        glEnableVertexAttribArray(4);
        // Joints are indexes and must stay integers; SetAttribute() would hand them over as
        // floats.
        glVertexAttribIPointer(4, 4, GL_UNSIGNED_BYTE, kStride, reinterpret_cast<void*>(offsetof(MeshVertex, joints)));
        // Otherwise a later binding of an index buffer would change this vertex array.
        glBindVertexArray(0);
        made.push_back(level);
    }
    // Both lists grow together, as a mesh's number minus 1 is its index in either.
    infos.push_back(MeshInfo::Of(levels));
    meshes.push_back(std::move(made));
    return MeshId(meshes.size());
}

void World::RemoveMesh(MeshId mesh) {
    if (mesh == 0 || mesh > meshes.size()) return;
    for (const Level& level : meshes[mesh - 1]) {
        glDeleteVertexArrays(1, &level.vertexArray);
        glDeleteBuffers(2, level.buffers);
    }
    // The place stays empty, so other meshes keep their numbers and this one isn't given out
    // again.
    meshes[mesh - 1].clear();
    infos[mesh - 1] = {};
}

// ---- shadows

void World::DrawShadows(const Pass& pass, RenderCounts& counts) {
    if (pass.sun.shadowReach <= 0 || pass.draws.empty()) return;
    // A processor renews them for every other picture, unless it shows another place.
    const Sun& before = shadowSun;
    // A small move still counts as the same place: with a reach of 64, anything under 4.
    const bool isSame = pass.target == shadowTarget && pass.sun.shadowReach == before.shadowReach &&
                        pass.sun.direction == before.direction &&
                        Distance(pass.sun.shadowCentre, before.shadowCentre) < before.shadowReach / 16;
    // On a processor and in an unchanged place this flips between true and false from pass to
    // pass. When the old map is kept, `shadowView` stays as well, so the two still match.
    areShadowsNew = !(isSoftware && isSame && areShadowsNew);
    if (!areShadowsNew) return;
    // `before` refers to this very member, so the comparison has to be over by now.
    shadowSun = pass.sun;
    shadowTarget = pass.target;
    if (!shadowTexture) {
        glGenTextures(1, &shadowTexture);
        glBindTexture(GL_TEXTURE_2D, shadowTexture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, kShadowSize, kShadowSize, 0, GL_DEPTH_COMPONENT,
                     GL_UNSIGNED_INT, nullptr);
        for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        for (GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
        // Sampling then yields the result of a depth comparison instead of the depth itself.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
        glGenFramebuffers(1, &shadowSurface);
        glBindFramebuffer(GL_FRAMEBUFFER, shadowSurface);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadowTexture, 0);
    }
    // The sun's eye moves by whole texels, else the shadows' edges crawl as the camera moves.
    const float reach = pass.sun.shadowReach, texel = 2 * reach / kShadowSize, far = reach + 60;
    Camera eye;
    eye.placement.rotation = Quaternion::LookRotation(pass.sun.direction);
    // Seen along the sun's own axes, x and y lie in the map's plane, so they can be rounded there:
    // with texels of 0.125, 3.3 becomes 3.25. The result is then turned back into the world.
    Vector3 centre = eye.placement.rotation.Inverse() * pass.sun.shadowCentre;
    centre = {std::floor(centre.x / texel) * texel, std::floor(centre.y / texel) * texel, centre.z - far};
    eye.placement.position = eye.placement.rotation * centre;
    eye.height = 2 * reach;
    eye.nearest = 0;
    // The eye stands `far` before the centre and sees twice as deep, which puts the centre in the
    // middle of the depth range.
    eye.farthest = 2 * far;
    shadowView = eye.Projection(1) * eye.View();

    // The third value is the number of map texels per metre, as Draw() gives pixels per metre for
    // its own eye.
    batches.Build(pass, {shadowView, eye.placement.position, kShadowSize / (2 * reach), false, true}, infos);
    glBindFramebuffer(GL_FRAMEBUFFER, shadowSurface);
    glViewport(0, 0, kShadowSize, kShadowSize);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LESS);
    // `shadowView` isn't turned around, so fronts are clockwise here, opposite to Draw().
    glFrontFace(GL_CW);
    glEnable(GL_POLYGON_OFFSET_FILL);
    // Pushes the stored depth a little away from the sun, else lit faces would throw shadows on
    // themselves.
    glPolygonOffset(2, 8);
    for (const Program& program : depth) {
        program.Use();
        program.Set("viewProjection", shadowView);
    }
    Send(counts, pass, nullptr);
    glDisable(GL_POLYGON_OFFSET_FILL);
}

// ---- meshes

void World::Draw(const Pass& pass, int width, int height, const Textures& textures, RenderCounts& counts) {
    // Kept for DrawSky().
    aspect = float(width) / float(height);
    viewProjection = pass.camera.Projection(aspect) * pass.camera.View();
    bool perspective = pass.camera.height <= 0;
    // Half the view's height: at a distance of one metre in perspective, anywhere otherwise.
    float halfView = perspective ? std::tan(pass.camera.fieldOfView * kDegreesToRadians / 2) : pass.camera.height / 2;
    const float pixel = 2 * halfView / float(height);
    // What a pixel measures: x is a fixed part, y grows with distance. With 90 degrees and 1000
    // rows, y is 0.002, so a pixel covers 0.1 metres at a distance of 50.
    metresAcross = perspective ? Vector2{0, pixel} : Vector2{pixel, 0};
    batches.Build(pass, {viewProjection, pass.camera.placement.position, 1 / pixel, perspective}, infos);
    const Frustum frustum(viewProjection);
    // Lamps whose reach doesn't touch the view are dropped. If none is left, the programs come
    // without LAMPS.
    lamps.clear();
    std::ranges::copy_if(pass.lamps, std::back_inserter(lamps),
                         [&](const Lamp& lamp) { return frustum.Shows(lamp.position, lamp.reach); });
    // Turned only now, as the batches and the frustum work with the plain matrix; shaders get this
    // one.
    viewProjection = TurnedAround(viewProjection);
    // Only the camera's batches are counted as drawn or hidden, while triangles and calls include
    // the shadows'.
    counts.drawn += batches.drawn;
    counts.hidden += batches.hidden;

    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glDepthFunc(GL_LEQUAL);
    glFrontFace(GL_CCW);  // clockwise in the world, turned around
    glEnable(GL_BLEND);
    glBlendEquation(GL_FUNC_ADD);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // The programs still hold the last pass's camera and light, so each has to be told again at
    // its first use.
    std::fill(std::begin(isLightSet), std::end(isLightSet), false);
    Send(counts, pass, &textures);
    if (!pass.sprites.empty()) DrawSprites(pass, textures, counts);
    glDepthMask(GL_TRUE);
    glDisable(GL_CULL_FACE);
    glDisable(GL_DEPTH_TEST);
}

// Without textures only the depth is drawn.
void World::Send(RenderCounts& counts, const Pass& pass, const Textures* textures) {
    bool skyLeft = textures && pass.sky;
    auto& rows = batches.rows;
    if (!batches.batches.empty()) {
        // A batch that starts at the very last row still binds kRowsPerCall rows, and these extra
        // ones keep that range inside the buffer.
        rows.resize(rows.size() + Batches::kRowsPerCall);  // a call binds a whole block, also the last one
        glBindBuffer(GL_UNIFORM_BUFFER, rowBuffer);
        glBufferData(GL_UNIFORM_BUFFER, GLsizeiptr(rows.size() * sizeof(Batches::Row)), rows.data(), GL_STREAM_DRAW);
    }
    for (const Batch& batch : batches.batches) {
        // The sky comes after solid things and before the first see-through one, which must blend
        // over it. This needs batches with the solid ones in front.
        if (skyLeft && batch.seeThrough) {
            DrawSky(pass);
            skyLeft = false;
        }
        const Level& level = meshes[batch.mesh - 1][size_t(batch.level)];
        const Program& program = textures ? MeshProgram(batch, level.bends, pass) : depth[level.bends];
        program.Use();
        program.Set("stride", batch.stride);
        batch.material.bothSides ? glDisable(GL_CULL_FACE) : glEnable(GL_CULL_FACE);
        if (textures) {
            if (isSoftware) {
                program.Set("bothSides", batch.material.bothSides);
                // Texels per metre of the finest copy in use: half a texture per metre at a width
                // of 256 gives 128.
                program.Set("texels",
                            infos[batch.mesh - 1].texturePerMetre * float(textures->Width(batch.material.texture)));
            }
            glBindTexture(GL_TEXTURE_2D, textures->Get(batch.material.texture));
            // See-through things don't enter the depth, so they can't hide what is drawn after
            // them.
            glDepthMask(!batch.seeThrough);
        }
        // OpenGL accepts only offsets that are multiples of the card's alignment, so a batch's
        // first row has to fall on one.
        glBindBufferRange(GL_UNIFORM_BUFFER, 0, rowBuffer, GLintptr(batch.firstRow * sizeof(Batches::Row)),
                          Batches::kRowsPerCall * sizeof(Batches::Row));
        glBindVertexArray(level.vertexArray);
        glDrawElementsInstanced(GL_TRIANGLES, level.indexCount, GL_UNSIGNED_INT, nullptr, GLsizei(batch.count));
        // 36 indices drawn 10 times count as 120 triangles.
        counts.triangles += level.indexCount / 3 * int(batch.count);
        counts.things += int(batch.count);
        ++counts.calls;
    }
    // Nothing was see-through, so the sky is still to be drawn.
    if (skyLeft) DrawSky(pass);
}

// Programs are made when a scene first needs them; the light is told once a pass.
const Program& World::MeshProgram(const Batch& batch, bool bends, const Pass& pass) {
    bool shadows = pass.sun.shadowReach > 0;
    // Without light, shadows and lamps are left out, so such materials share fewer programs. A lit
    // one with shadows is 3, and 67 on a processor, where Corners joins in unless the batch has
    // effects.
    int index = (batch.material.lit ? Lit | (shadows ? Shadows : 0) | (lamps.empty() ? 0 : Lamps) : 0) |
                (batch.hasEffects ? Effects : 0) | (batch.material.additive ? Additive : 0) | (bends ? Bends : 0) |
                (isSoftware && !batch.hasEffects ? Corners : 0);
    Program& program = meshPrograms[index];
    if (!program) {
        constexpr const char* kNames[] = {"LIT ", "SHADOWS ", "LAMPS ", "EFFECTS ", "ADDITIVE ", "BENDS ", "CORNERS "};
        std::string defines;
        for (int i = 0; i < 7; ++i)
            if (index >> i & 1) defines += kNames[i];
        const std::string light = kLight;
        // With Corners the light's code goes into the vertex shader, so it runs per corner and not
        // per pixel.
        program = index & Corners ? Program(gles, light + kMeshVertex, std::string(kShadows) + kCornerFragment, defines)
                                  : Program(gles, kMeshVertex, light + kShadows + kMeshFragment, defines);
    }
    // Uniforms stay with their program, so later batches of the same pass can skip this.
    if (!isLightSet[index]) SetLight(program, pass);
    isLightSet[index] = true;
    return program;
}

void World::SetLight(const Program& program, const Pass& pass) {
    // Uniforms go to the program in use. Names that a program lacks get location -1, which OpenGL
    // ignores, so the switches needn't be asked here.
    program.Use();
    program.Set("viewProjection", viewProjection);
    program.Set("shadowView", shadowView);
    program.Set("surface", 0);
    program.Set("eye", pass.camera.placement.position);
    program.Set("metresAcross", metresAcross);
    // The sun's direction is the way its light travels, so it is reversed.
    program.Set("toSun", -pass.sun.direction.Normalized());
    program.Set("sunColor", pass.sun.color);
    program.Set("skyLight", pass.sun.skyLight);
    program.Set("groundLight", pass.sun.groundLight);
    program.Set("fogColor", pass.fog.color);
    bool fogged = pass.fog.end > pass.fog.start;
    // Fog from 20 to 120 gives (20, 0.01). An end that isn't beyond the start gives zeros and
    // avoids dividing by 0.
    program.Set("fog", fogged ? Vector2{pass.fog.start, 1 / (pass.fog.end - pass.fog.start)} : Vector2{});
    if (pass.sun.shadowReach > 0) {
        program.Set("shadows", 1);
        // The shadow map sits in unit 1. Unit 0 must be active again afterwards, as the other code
        // binds its textures to whichever unit is active.
        glActiveTexture(GL_TEXTURE1);
        glBindTexture(GL_TEXTURE_2D, shadowTexture);
        glActiveTexture(GL_TEXTURE0);
    }
    if (lamps.empty()) return;
    Lamp nearest[4];
    // The shader takes four lamps at all times, so places without one hold a black lamp that adds
    // nothing.
    std::fill(std::begin(nearest), std::end(nearest), Lamp{{}, 1, Color(0, 0, 0)});
    auto distance = [&](const Lamp& lamp) { return (lamp.position - pass.camera.placement.position).SquareLength(); };
    // Copies at most four, the nearest to the camera first. With two lamps, the last two places
    // stay black.
    std::partial_sort_copy(lamps.begin(), lamps.end(), std::begin(nearest), std::end(nearest),
                           [&](const Lamp& a, const Lamp& b) { return distance(a) < distance(b); });
    float places[16], colors[12];
    for (int i = 0; i < 4; ++i) {
        const Lamp& lamp = nearest[i];
        const float place[] = {lamp.position.x, lamp.position.y, lamp.position.z, lamp.reach};
        std::copy_n(place, 4, places + i * 4);
        const float color[] = {float(lamp.color.r) / 255, float(lamp.color.g) / 255, float(lamp.color.b) / 255};
        std::copy_n(color, 3, colors + i * 3);
    }
    glUniform4fv(program.At("lamps"), 4, places);
    glUniform3fv(program.At("lampColors"), 4, colors);
}

// ---- sky and sprites

void World::DrawSky(const Pass& pass) {
    sky.Use();
    const Placement& eye = pass.camera.placement;
    // The view's half height at a distance of 1. At 90 degrees and 16:9, `up` gets length 1 and
    // `across` about 1.78.
    float half = std::tan(pass.camera.fieldOfView * kDegreesToRadians / 2);
    sky.Set("ahead", eye.rotation * Vector3::Forward());
    sky.Set("across", eye.rotation * Vector3::Right() * (half * aspect));
    sky.Set("up", eye.rotation * Vector3::Up() * half);
    sky.Set("above", pass.sky->above);
    sky.Set("horizon", pass.sky->horizon);
    sky.Set("toSun", -pass.sun.direction.Normalized());
    sky.Set("sunColor", pass.sun.color);
    sky.Set("sunGlow", pass.sky->sunGlow);
    glDisable(GL_CULL_FACE);
    // The sky must not enter the depth. Send() sets this and culling again for each batch that
    // follows.
    glDepthMask(GL_FALSE);
    glBindVertexArray(nothing);
    // One triangle without any buffer, so the shader makes its corners from the vertex number.
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

// Draws sprites in the order given, without sorting, so the pass decides which blends over which.
// The camera's right and up directions make them face it.
void World::DrawSprites(const Pass& pass, const Textures& textures, RenderCounts& counts) {
    sprite.Use();
    sprite.Set("viewProjection", viewProjection);
    sprite.Set("across", pass.camera.placement.rotation * Vector3::Right());
    sprite.Set("up", pass.camera.placement.rotation * Vector3::Up());
    sprite.Set("surface", 0);
    glDisable(GL_CULL_FACE);
    // Sprites are still tested against the depth, but don't hide each other.
    glDepthMask(GL_FALSE);
    glBindVertexArray(spriteArray);
    glBindBuffer(GL_ARRAY_BUFFER, spriteBuffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(pass.sprites.size() * sizeof(Sprite)), pass.sprites.data(),
                 GL_STREAM_DRAW);
    // Neighbours with equal texture and blending share a call: textures A, A, B, A make three.
    for (size_t first = 0, next; first < pass.sprites.size(); first = next) {
        const Sprite& like = pass.sprites[first];
        for (next = first + 1; next < pass.sprites.size(); ++next)
            if (pass.sprites[next].texture != like.texture || pass.sprites[next].additive != like.additive) break;
        // The attributes are pointed at the run's first sprite, since an instanced draw here
        // always counts from 0.
        size_t at = first * sizeof(Sprite);
        SetAttribute(0, 4, GL_FLOAT, false, sizeof(Sprite), at + offsetof(Sprite, position));
        SetAttribute(1, 4, GL_UNSIGNED_BYTE, true, sizeof(Sprite), at + offsetof(Sprite, color));
        SetAttribute(2, 1, GL_FLOAT, false, sizeof(Sprite), at + offsetof(Sprite, turn));
        // Moves on once per sprite, so its four corners share the same values.
        for (GLuint i = 0; i < 3; ++i) glVertexAttribDivisor(i, 1);
        sprite.Set("textured", like.texture != 0);
        // As in Flat, an alpha of 0 turns the usual blending into adding.
        sprite.Set("cover", like.additive ? 0.f : 1.f);
        glBindTexture(GL_TEXTURE_2D, textures.Get(like.texture));
        glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, GLsizei(next - first));
        counts.triangles += int(next - first) * 2;
        counts.things += int(next - first);
        ++counts.calls;
    }
}

}  // namespace platform::gl
