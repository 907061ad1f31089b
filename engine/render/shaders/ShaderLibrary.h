// GLSL that shaders share. The blocks mirror ViewValues and DrawValues.
#pragma once

namespace engine::glsl {

// Stands ahead of every text.
inline constexpr const char* k_Common = R"(
precision highp float;
precision highp int;
precision highp sampler2D;
precision highp sampler2DShadow;

layout(std140) uniform View {
    mat4 worldToClip, worldToSunMap, worldToLampMap;
    vec3 eye; float time;
    vec3 right; float exposure;
    vec3 up; float shadowDistance;
    vec3 toSun; float shadowTexel;
    vec3 sunLight; float shadowSoftness;
    vec3 skyLight; float fogStart;
    vec3 groundLight; float fogEnd;
    vec3 fogColor; float fogMost;
    float hollowLevel, hollowDepth, sunMapSize;
    vec2 pixel;
    vec4 worldToCloudU, worldToCloudV;
    float cloudShade, fogLead;
    float landBegin, landFall, landSideFall, landMiddleZ, landPerSpan;
};

struct Lamp { vec3 position; float perRange; vec3 direction; float cosOuter; vec3 color; float perPenumbra; };

layout(std140) uniform Draw {
    mat4 toWorld;
    vec4 tint;
    vec3 emission; int lampCount;
    vec4 slots[8]; // rgb: paint, negative for none; a: shine
    Lamp lamps[8];
};

// The power of 2.2, for colours from 0 to 1.
vec3 Linear(vec3 color) { return color * color * (0.3969 + 0.8332 * sqrt(color) - 0.2315 * color); }

// From linear light to the display: the tone curve, then the power of 1 / 2.2 as a root and a polynomial.
vec3 Develop(vec3 light) {
    vec3 root = sqrt(light / (light * (1.0 / 1.42) + 0.62 / 1.42 / exposure));
    return root * (1.2660 + root * (-0.6414 + root * (0.5813 - 0.2049 * root)));
}

float Fog(vec3 world, float away) {
    float hollow = clamp((hollowLevel - world.y) / hollowDepth, 0.0, 1.0);
    return fogMost * min(1.0, (smoothstep(fogStart, fogEnd, away) * (1.0 + fogLead) - fogLead) * (1.0 + hollow));
}

// Where a point of the world is drawn; see DistantLand.h.
vec4 Bent(vec3 world) {
    float past = max(landBegin - world.x, 0.0), aside = min(past * landPerSpan, 1.0) * (world.z - landMiddleZ);
    return vec4(world.x, world.y - landFall * past * past - landSideFall * aside * aside, world.z, 1.0);
}
)";

// How much of the sun the clouds let through. The tile repeats here and not by its sampling, so that a software
// rasteriser takes it for the plain white that shaders are warmed with.
inline constexpr const char* k_Clouds = R"(
uniform sampler2D _WorldTexture;

vec2 InClouds(vec3 world) { return vec2(dot(worldToCloudU, vec4(world, 1.0)), dot(worldToCloudV, vec4(world, 1.0))); }
float Sunshine(vec2 inClouds) { return mix(1.0, textureLod(_WorldTexture, fract(inClouds), 0.0).a, cloudShade); }
)";

// The beginning of a vertex text for meshes.
inline constexpr const char* k_MeshVertex = R"(
layout(location = 0) in vec3 a_Position;
layout(location = 1) in vec3 a_Normal;
layout(location = 2) in float a_Shade;
layout(location = 3) in vec4 a_ColorAndSlot;
layout(location = 4) in vec2 a_Uv;
layout(location = 5) in vec4 a_Blend;
layout(location = 6) in vec4 a_PlaceAndScale;
layout(location = 7) in vec3 a_TurnAndBrightness;
invariant gl_Position;

vec3 Turn(vec3 v) {
    vec2 yaw = a_TurnAndBrightness.xy;
    return vec3(v.x * yaw.y + v.z * yaw.x, v.y, v.z * yaw.y - v.x * yaw.x);
}

vec3 WorldPosition() {
    return (toWorld * vec4(Turn(a_Position) * a_PlaceAndScale.w + a_PlaceAndScale.xyz, 1.0)).xyz;
}

// The cofactors keep normals upright under uneven scale.
vec3 WorldNormal() {
    mat3 m = mat3(toWorld);
    mat3 cofactors = mat3(cross(m[1], m[2]), cross(m[2], m[0]), cross(m[0], m[1]));
    return normalize(cofactors * Turn(a_Normal) * sign(dot(m[0], cofactors[0])) + vec3(0.0, 1e-12, 0.0));
}
)";

// Smooth noise from 0 to 1, with a feature in each unit square. With "NOISE_ROWS" it repeats after so many along y.
inline constexpr const char* k_Noise = R"(
float Noise(vec2 p) {
    vec2 cell = floor(p), t = smoothstep(0.0, 1.0, p - cell);
    float next = 57.0;
#ifdef NOISE_ROWS
    cell.y = floor(NOISE_ROWS * fract((cell.y + 0.5) / NOISE_ROWS));
    next -= cell.y > NOISE_ROWS - 1.5 ? 57.0 * NOISE_ROWS : 0.0;
#endif
    vec4 corner = fract((dot(cell, vec2(1.0, 57.0)) + vec4(0.0, 1.0, next, next + 1.0)) * 0.1031);
    corner *= corner + 33.33;
    corner = fract(corner * (corner + corner));
    return mix(mix(corner.x, corner.y, t.x), mix(corner.z, corner.w, t.x), t.y);
}
)";

// The whole vertex text of a pass over a target, for a triangle that covers clip space.
inline constexpr const char* k_ScreenVertex = R"(
layout(location = 0) in vec3 a_Position;
out vec2 v_Uv;

void main() {
    v_Uv = 0.5 + 0.5 * a_Position.xy;
    gl_Position = vec4(a_Position.xy, 0.0, 1.0);
}
)";

} // namespace engine::glsl
