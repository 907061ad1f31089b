/*
 * Holds the GLSL for surfaces in the world and for the flat overlay. The shared text goes ahead of
 * both surface stages: the vertex stage places, turns and paints, the fragment stage lights and
 * fogs the result. Surface colours are reckoned in linear light until Develop applies the exposure
 * and brings them to display values. DEPTH strips both stages down to the position, which is all
 * that a shadow map takes. The texts name no version and no default float precision, so these must
 * be put ahead of them.
 */
#include "engine/render/gl/Shaders.h"

namespace engine::shaders {

// In std140 a vec3 takes 16 bytes unless a scalar fills its last four, hence the pairing, and the
// C++ structs must keep the same offsets: three matrices end at byte 192, where eye follows, with
// time at 204 and right at 208. The lamps begin at 336 and take 48 bytes each, so View has 720. In
// Draw, slots begin at 96 and reflectivity is at 224. Bit i of lampMask stands for lamps[i];
// shadowedLamp indexes the same array, and a value that matches no lit lamp, such as -1, leaves
// them all unshadowed.
const char* const k_SurfaceCommon = R"(
struct Lamp { vec3 position; float range; vec3 direction; float cosOuter; vec3 color; float cosInner; };

layout(std140) uniform View {
    mat4 worldToClip, worldToSunMap, worldToLampMap;
    vec3 eye; float time;
    vec3 right; float exposure;
    vec3 up; float shadowDistance;
    vec3 toSun; float shadowTexel;
    vec3 sunLight; float shadowTaps;
    vec3 skyLight; float fogStart;
    vec3 groundLight; float fogEnd;
    vec3 fogColor; float fogMost;
    float hollowLevel, hollowDepth, shadowStep; int shadowedLamp;
    Lamp lamps[8];
};

layout(std140) uniform Draw {
    mat4 toWorld;
    vec4 tint;
    vec3 emission; uint lampMask;
    vec4 slots[8]; // rgb: paint, negative for none; a: shine
    float reflectivity;
};

vec3 Linear(vec3 color) { return pow(color, vec3(2.2)); }
)";

// A vertex is turned about y by the sine and cosine in a_TurnAndBrightness, then scaled, moved and
// taken through toWorld; sine 1 and cosine 0 take +z to +x. The sign of the determinant keeps the
// normals of mirrored objects outward, and the tiny addition saves normalize from a zero vector.
// Slot 0 means the vertex's own colour, slot 3 reads slots[2], and a negative red there falls back
// to the own colour. Paint is scaled by a_Shade in percent: 50 halves it. Shine follows the colour
// before tint and brightness.
const char* const k_SurfaceVertex = R"(
layout(location = 0) in vec3 a_Position;
layout(location = 1) in vec3 a_Normal;
layout(location = 2) in float a_Shade;
layout(location = 3) in vec4 a_ColorAndSlot;
layout(location = 4) in vec2 a_Uv;
layout(location = 5) in vec4 a_Blend;
layout(location = 6) in vec4 a_PlaceAndScale;
layout(location = 7) in vec3 a_TurnAndBrightness;

#ifndef DEPTH
out vec3 v_World, v_SunMap;
flat out vec3 v_Normal, v_Albedo, v_Shine, v_SunMapBias;
#endif
#if defined(BLENDED) || defined(HALO)
out vec2 v_Uv;
out vec4 v_Blend;
#endif

vec3 Turn(vec3 v) {
    vec2 yaw = a_TurnAndBrightness.xy;
    return vec3(v.x * yaw.y + v.z * yaw.x, v.y, v.z * yaw.y - v.x * yaw.x);
}

void main() {
#ifdef HALO
    // Faces the camera, and stands a little before its lamp so that the lamp's housing doesn't cut it.
    vec3 middle = toWorld[3].xyz;
    vec3 world = middle + length(toWorld[0].xyz) * (right * a_Position.x + up * a_Position.y + 0.4 * normalize(eye - middle));
#else
    vec3 world = (toWorld * vec4(Turn(a_Position) * a_PlaceAndScale.w + a_PlaceAndScale.xyz, 1.0)).xyz;
#endif
    gl_Position = worldToClip * vec4(world, 1.0);

#ifndef DEPTH
    // The cofactors keep normals upright under uneven scale.
    mat3 m = mat3(toWorld);
    mat3 cofactors = mat3(cross(m[1], m[2]), cross(m[2], m[0]), cross(m[0], m[1]));
    v_Normal = normalize(cofactors * Turn(a_Normal) * sign(dot(m[0], cofactors[0])) + vec3(0.0, 1e-12, 0.0));
    v_World = world;
    v_SunMap = (worldToSunMap * vec4(world, 1.0)).xyz;
    v_SunMapBias = mat3(worldToSunMap) * (v_Normal * 1.4 + toSun * 0.8) * shadowTexel;

    int slot = int(a_ColorAndSlot.a);
    vec4 paint = slot > 0 ? slots[slot - 1] : vec4(-1.0, -1.0, -1.0, 0.0);
    vec3 own = paint.r < 0.0 ? Linear(a_ColorAndSlot.rgb / 255.0) : paint.rgb * a_Shade / 100.0;
    v_Albedo = own * a_TurnAndBrightness.z * tint.rgb;
    v_Shine = emission + own * paint.a;
#endif
#if defined(BLENDED) || defined(HALO)
    v_Uv = a_Uv;
    v_Blend = vec4(Linear(a_Blend.rgb), a_Blend.a);
#endif
}
)";

// With three shadowTaps SunShadow reads at offsets -1, 0 and 1 each way and divides by nine; with
// two, at -0.5 and 0.5. Over the last 15 percent of shadowDistance the shadow fades out, so that
// Light can skip the map beyond without a seam. LampLight stops once no higher bit is left: a mask
// of 5 visits lamps 0 and 2. The factor 0.48 keeps reflections within 0.02 to 0.98 of a view, away
// from its neighbours. They are mixed in after Develop, so u_Surroundings must hold display
// colours.
const char* const k_SurfaceFragment = R"(
#ifdef DEPTH
void main() {}
#else
uniform highp sampler2DShadow u_SunMap, u_LampMap;
uniform sampler2D u_Texture, u_Surroundings;

in vec3 v_World, v_SunMap;
flat in vec3 v_Normal, v_Albedo, v_Shine, v_SunMapBias;
#if defined(BLENDED) || defined(HALO)
in vec2 v_Uv;
in vec4 v_Blend;
#endif
out vec4 o_Color;

float SunShadow(float away) {
    vec3 place = v_SunMap + v_SunMapBias;
    float lit = 0.0, first = -0.5 * (shadowTaps - 1.0);
    for (float y = first; y <= -first; ++y)
        for (float x = first; x <= -first; ++x)
            lit += textureLod(u_SunMap, place + vec3(x, y, 0.0) * shadowStep, 0.0);
    return mix(lit / (shadowTaps * shadowTaps), 1.0, smoothstep(0.85 * shadowDistance, shadowDistance, away));
}

vec3 LampLight() {
    vec3 sum = vec3(0.0);
    for (int i = 0; (lampMask >> i) != 0u; ++i) {
        if (((lampMask >> i) & 1u) == 0u)
            continue;
        vec3 toLamp = lamps[i].position - v_World;
        float away = length(toLamp) + 1e-4;
        toLamp /= away;
        float fade = max(0.0, 1.0 - away / lamps[i].range);
        float cone = smoothstep(lamps[i].cosOuter, lamps[i].cosInner, -dot(toLamp, lamps[i].direction));
        // Wraps round a little, or headlamps would hardly show on the road that they graze.
        float light = fade * fade * cone * max(0.0, 0.7 * dot(v_Normal, toLamp) + 0.3);
        if (i == shadowedLamp && light > 0.0)
            light *= textureProjLod(u_LampMap, worldToLampMap * vec4(v_World + v_Normal * (0.03 + 0.01 * away), 1.0), 0.0);
        sum += lamps[i].color * light;
    }
    return sum;
}

vec3 Light(float away) {
    float sun = max(0.0, dot(v_Normal, toSun));
    if (sun > 0.0 && away < shadowDistance)
        sun *= SunShadow(away);
    return mix(groundLight, skyLight, 0.5 + 0.5 * v_Normal.y) + sunLight * sun + LampLight();
}

float Fog(float away) {
    float fog = smoothstep(fogStart, fogEnd, away);
    float hollow = clamp((hollowLevel - v_World.y) / hollowDepth, 0.0, 1.0);
    return fogMost * min(1.0, fog * (1.0 + hollow));
}

vec3 Develop(vec3 color) {
    color *= exposure;
    return pow(color / (color + 0.62) * 1.42, vec3(1.0 / 2.2));
}

// The six views of a reflection probe lie side by side: +x, -x, +y, -y, +z, -z.
vec3 Surroundings(vec3 ray) {
    vec3 size = abs(ray);
    vec3 place = size.x >= max(size.y, size.z) ? vec3(vec2(-ray.z * sign(ray.x), ray.y) / size.x, ray.x > 0.0 ? 0.0 : 1.0)
               : size.y >= size.z              ? vec3(vec2(ray.x, -ray.z * sign(ray.y)) / size.y, ray.y > 0.0 ? 2.0 : 3.0)
                                               : vec3(vec2(ray.x * sign(ray.z), ray.y) / size.z, ray.z > 0.0 ? 4.0 : 5.0);
    vec2 uv = 0.5 + 0.48 * place.xy;
    return textureLod(u_Surroundings, vec2((place.z + uv.x) / 6.0, uv.y), 0.0).rgb;
}

#ifdef WATER
float Noise(vec2 p) {
    vec2 cell = floor(p), t = smoothstep(0.0, 1.0, p - cell);
    vec4 corner = fract(sin(dot(mod(cell, 289.0), vec2(1.0, 57.0)) + vec4(0.0, 1.0, 57.0, 58.0)) * 437.585);
    return mix(mix(corner.x, corner.y, t.x), mix(corner.z, corner.w, t.x), t.y);
}

// Two drifting patterns; the water catches the sky where both are high.
float Glints() {
    vec2 p = v_World.xz * vec2(1.5, 0.45);
    float crest = Noise(p + time * vec2(0.21, -0.13)) * Noise(p * 1.7 + time * vec2(-0.33, -0.24));
    return 0.035 * smoothstep(0.15, 0.35, crest) + 0.24 * smoothstep(0.6, 0.67, crest);
}
#endif

void main() {
    float away = distance(v_World, eye);
#ifdef HALO
    // It covers what lies behind as far as it is bright, so that a red lamp stays red in daylight; its core
    // runs towards white.
    vec3 glare = min(Develop(emission), 1.0);
    float bright = max(glare.r, max(glare.g, glare.b)), cover = texture(u_Texture, v_Uv).a;
    o_Color = vec4(mix(glare, vec3(bright), 0.45 * pow(cover, 6.0)), bright) * cover * (1.0 - Fog(away));
#else
    vec4 surface = vec4(v_Albedo, tint.a);
#ifdef BLENDED
    vec4 texel = texture(u_Texture, v_Uv);
    surface *= v_Blend * vec4(texel.rgb * texel.rgb, texel.a);
#endif
    vec3 color = surface.rgb * Light(away) + v_Shine;
#ifdef WATER
    color = mix(color, fogColor + 0.15 * sunLight, Glints());
#endif
    color = Develop(mix(color, fogColor, Fog(away)));
#ifdef LIT
    if (reflectivity > 0.0)
        color = mix(color, Surroundings(reflect(v_World - eye, v_Normal)), reflectivity);
#endif
    o_Color = vec4(color, surface.a);
#endif
}
#endif
)";

// Positions share the units of u_ScreenSize, and y is not turned over: at a width of 800, x 400
// gives 0, the middle, and y 0 gives -1, the lower edge of clip space.
const char* const k_OverlayVertex = R"(
layout(location = 0) in vec2 a_Position;
layout(location = 1) in vec2 a_Uv;
layout(location = 2) in vec4 a_Color;
uniform vec2 u_ScreenSize;
out vec2 v_Uv;
out vec4 v_Color;

void main() {
    v_Uv = a_Uv;
    v_Color = a_Color;
    gl_Position = vec4(a_Position / u_ScreenSize * 2.0 - 1.0, 0.0, 1.0);
}
)";

// Nothing is converted to linear light here: colour and texture are multiplied as they come.
const char* const k_OverlayFragment = R"(
uniform sampler2D u_Texture;
in vec2 v_Uv;
in vec4 v_Color;
out vec4 o_Color;

void main() { o_Color = v_Color * texture(u_Texture, v_Uv); }
)";

} // namespace engine::shaders
