/*
 * Holds pieces of GLSL that have to be joined before they compile. kLight gives eye, fog and Shade
 * to kMeshVertex with CORNERS and to kMeshFragment; kShadows gives surface, fogColor, Sunlit and
 * Show to both mesh fragment stages, so each must stand before its users. With CORNERS,
 * kMeshVertex feeds kCornerFragment, otherwise kMeshFragment. Colours leave multiplied by their
 * alpha, which suits a blend of one and one minus source alpha: there an alpha of 0 only adds
 * light.
 */
#pragma once

// The world's shaders. Names in capitals are switched on where a pass or a batch needs them.
namespace platform::gl {

// What light falls on a place, for whichever of the two works it out.
inline constexpr const char* kLight = R"(
uniform vec3 eye;
uniform vec3 toSun, sunColor, skyLight, groundLight;
uniform vec2 fog;
#ifdef LAMPS
uniform vec4 lamps[4];
uniform vec3 lampColors[4];
#endif

// All but the sun's.
vec3 Shade(vec3 at, vec3 normal) {
    vec3 light = mix(groundLight, skyLight, normal.y * 0.5 + 0.5);
#ifdef LAMPS
    for (int i = 0; i < 4; ++i) {
        vec3 toLamp = lamps[i].xyz - at;
        float near = max(1.0 - dot(toLamp, toLamp) / (lamps[i].w * lamps[i].w), 0.0);
        light += lampColors[i] * (near * near * (0.35 + 0.65 * max(dot(normal, normalize(toLamp)), 0.0)));
    }
#endif
    return light;
}
)";

// Each instance owns stride rows: three of a matrix for each joint, then colour, rim and dissolve.
// With one joint stride is 6, so instance 2 starts at row 12 and has its colour at 15; no instance
// may reach past row 1023. A zero normal stays zero and marks what shines by itself. With CORNERS
// the texture level is worked out here: seen face-on, 256 texels in a metre and a pixel 1/64 m
// across give 4 texels, level 2, or level 1 if the matrix doubles the size. Fog stays unclamped so
// that it runs evenly between corners.
inline constexpr const char* kMeshVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 place;
layout(location = 3) in vec4 color;
layout(location = 4) in uvec4 joints;
layout(location = 5) in vec4 weights;
layout(std140) uniform Rows { vec4 rows[1024]; };
uniform mat4 viewProjection;
uniform int stride;
#ifndef ONLY_DEPTH
uniform mat4 shadowView;
out vec2 uv;
out vec3 shadowPlace;
#endif
#ifdef CORNERS
uniform bool bothSides;
uniform float texels;      // of the texture in a metre of the mesh
uniform vec2 metresAcross; // a pixel, whatever the distance, and more for each metre of it
out vec4 shadeAndLevel, sunAndFog;
out float cover;
#elif !defined(ONLY_DEPTH)
out vec3 worldPosition;
out vec3 worldNormal;
out vec4 tint;
flat out vec4 rim;
flat out vec4 dissolve;
#ifdef EFFECTS
out vec3 restPosition;
#endif
#endif

void main() {
    int first = gl_InstanceID * stride;
#ifdef BENDS
    vec4 x = vec4(0), y = vec4(0), z = vec4(0);
    for (int i = 0; i < 4; ++i) {
        if (weights[i] == 0.0) continue;
        int row = first + int(joints[i]) * 3;
        x += weights[i] * rows[row];
        y += weights[i] * rows[row + 1];
        z += weights[i] * rows[row + 2];
    }
#else
    int row = first + int(joints.x) * 3;
    vec4 x = rows[row], y = rows[row + 1], z = rows[row + 2];
#endif
    vec4 local = vec4(position, 1);
    vec4 world = vec4(dot(x, local), dot(y, local), dot(z, local), 1);
    gl_Position = viewProjection * world;
#ifndef ONLY_DEPTH
    uv = place;
    shadowPlace = (shadowView * world).xyz * 0.5 + 0.5;
    vec4 painted = color * rows[first + stride - 3];
    vec3 outward = vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal));
#endif
#ifdef CORNERS
    vec3 toEye = eye - world.xyz;
    float distance = length(toEye), facing = 1.0;
    vec3 shade = vec3(1), sun = vec3(0);
#ifdef LIT
    if (outward != vec3(0)) {
        outward = normalize(outward);
        facing = dot(outward, toEye) / distance;
        if (bothSides && facing < 0.0) outward = -outward;
        shade = Shade(world.xyz, outward);
        sun = sunColor * max(dot(outward, toSun), 0.0);
    }
#endif
    float across = (metresAcross.x + metresAcross.y * distance) / max(abs(facing), 0.1);
    shadeAndLevel = vec4(shade * painted.rgb, log2(max(texels * across * inversesqrt(dot(x.xyz, x.xyz)), 1.0)));
    sunAndFog = vec4(sun * painted.rgb, (distance - fog.x) * fog.y);
    cover = painted.a;
#elif !defined(ONLY_DEPTH)
    worldPosition = world.xyz;
    worldNormal = outward;
    tint = painted;
    rim = rows[first + stride - 2];
    dissolve = rows[first + stride - 1];
#ifdef EFFECTS
    restPosition = position;
#endif
#endif
})";

// Depth is still written from gl_Position, which is enough where only a depth surface is filled.
// OpenGL ES links no drawing program without a fragment stage, hence the empty one.
inline constexpr const char* kNothingFragment = "void main() {}";

// How much of the sun reaches it past what stands before.
inline constexpr const char* kShadows = R"(
in vec3 shadowPlace;
uniform sampler2D surface;
uniform vec3 fogColor;
out vec4 seen;
#ifdef SHADOWS
uniform sampler2DShadow shadows;
float Sunlit() {
    vec2 fromMiddle = abs(shadowPlace.xy * 2.0 - 1.0);
    float known = 1.0 - smoothstep(0.85, 1.0, max(fromMiddle.x, fromMiddle.y));
    return mix(1.0, texture(shadows, vec3(shadowPlace.xy, min(shadowPlace.z, 1.0))), known);
}
#else
float Sunlit() { return 1.0; }
#endif
void Show(vec3 color, float alpha) {
#ifdef ADDITIVE
    seen = vec4(color * alpha, 0);
#else
    seen = vec4(color * alpha, alpha);
#endif
}
)";

inline constexpr const char* kMeshFragment = R"(
in vec3 worldPosition;
in vec3 worldNormal;
in vec2 uv;
in vec4 tint;
flat in vec4 rim;
flat in vec4 dissolve;

#ifdef EFFECTS
in vec3 restPosition;  // so that the grain of a dissolving thing moves with it
float Grain(vec3 at) {
    vec3 cell = floor(at * 24.0);
    return fract(sin(dot(cell, vec3(12.9898, 78.233, 37.719))) * 43758.5453);
}
#endif

void main() {
    vec4 color = texture(surface, uv) * tint;
    vec3 toEye = eye - worldPosition;
    float distance = length(toEye);
#ifdef LIT
    // What has no normal shines by itself.
    bool shines = worldNormal == vec3(0);
    vec3 normal = shines ? vec3(0, 1, 0) : normalize(worldNormal);
    if (!gl_FrontFacing) normal = -normal;
    vec3 light = Shade(worldPosition, normal) + sunColor * (max(dot(normal, toSun), 0.0) * Sunlit());
    color.rgb *= shines ? vec3(1) : light;
#ifdef EFFECTS
    float outline = 1.0 - max(dot(normal, toEye / distance), 0.0);
    color.rgb += rim.rgb * (rim.a * outline * outline * 2.0);
#endif
#endif
#ifdef EFFECTS
    if (dissolve.a > 0.0) {
        float left = Grain(restPosition) - dissolve.a;
        if (left < 0.0) discard;
        if (left < 0.12) color.rgb = dissolve.rgb * 1.4;
    }
#endif
    Show(mix(color.rgb, fogColor, clamp((distance - fog.x) * fog.y, 0.0, 1.0)), color.a);
})";

// For a processor that draws: all but the shadows was worked out at the corners.
inline constexpr const char* kCornerFragment = R"(
in vec2 uv;
in vec4 shadeAndLevel, sunAndFog;
in float cover;

void main() {
    vec4 color = textureLod(surface, uv, shadeAndLevel.a);
    vec3 light = shadeAndLevel.rgb;
#ifdef LIT
    light += sunAndFog.rgb * Sunlit();
#endif
    Show(mix(color.rgb * light, fogColor, clamp(sunAndFog.a, 0.0, 1.0)), color.a * cover);
})";

// Needs no vertex buffer: vertices 0, 1 and 2 land on (-1,-1), (3,-1) and (-1,3), one triangle
// that covers the whole surface. Depth comes out as 1, the farthest, so a depth test has to let
// equal values pass. The lengths of across and up set how wide the view is.
inline constexpr const char* kSkyVertex = R"(
uniform vec3 ahead, across, up;
out vec3 direction;
void main() {
    vec2 at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4.0 - 1.0;
    direction = ahead + across * at.x - up * at.y;
    gl_Position = vec4(at, 1, 1);
})";

// The colour climbs fastest near the horizon: a height of 0.3125 gives a rise of 0.5 and already
// 75% of above, and from 0.625 up it is above alone. Below the horizon rise stays 0. The sun's
// disc is full to about 1.6 degrees from toSun, which must have length 1, and fades out by 2.3.
inline constexpr const char* kSkyFragment = R"(
in vec3 direction;
out vec4 seen;
uniform vec3 above, horizon, toSun, sunColor;
uniform float sunGlow;
void main() {
    vec3 to = normalize(direction);
    float rise = clamp(to.y * 1.6, 0.0, 1.0);
    float toward = max(dot(to, toSun), 0.0);
    vec3 color = mix(horizon, above, 1.0 - (1.0 - rise) * (1.0 - rise));
    color += sunColor * (sunGlow * (pow(toward, 24.0) * 0.35 + smoothstep(0.9992, 0.9996, toward)));
    seen = vec4(color, 1);
})";

// Vertices 0 to 3 are the corners of a square, so the attributes have to advance by instance. With
// across and up of length 1, w is the length of an edge. The corner is passed on unturned, so the
// picture turns with the sprite.
inline constexpr const char* kSpriteVertex = R"(
layout(location = 0) in vec4 positionAndSize;
layout(location = 1) in vec4 color;
layout(location = 2) in float turn;
uniform mat4 viewProjection;
uniform vec3 across, up;
out vec2 corner;
out vec4 tint;
void main() {
    corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    float s = sin(turn), c = cos(turn);
    vec2 turned = vec2(corner.x * c - corner.y * s, corner.x * s + corner.y * c) * positionAndSize.w * 0.5;
    gl_Position = viewProjection * vec4(positionAndSize.xyz + across * turned.x + up * turned.y, 1);
    tint = color;
})";

// Without a texture the sprite is a soft round spot: full in the middle, 0.75 squared or about
// 0.56 at half the radius, and nothing from the rim out to the square's corners.
inline constexpr const char* kSpriteFragment = R"(
in vec2 corner;
in vec4 tint;
out vec4 seen;
uniform sampler2D surface;
uniform int textured;
uniform float cover;  // 0: only adds light
void main() {
    vec4 color = tint;
    if (textured != 0) color *= texture(surface, vec2(corner.x, -corner.y) * 0.5 + 0.5);
    else {
        float near = max(1.0 - dot(corner, corner), 0.0);
        color.a *= near * near;
    }
    seen = vec4(color.rgb * color.a, color.a * cover);
})";

}  // namespace platform::gl
