/*
 * Assembles the GLSL of the surface shaders from shared pieces and defines them as constants,
 * which enter the shader list as they are constructed. Lit joins a kind's define, the handover
 * between the stages and the lighting; the kind and the keywords then switch parts on in the
 * preprocessor. The vertex text works out ambient light, sunlight and the place in the shadow map,
 * and the fragment text adds shadows, lamps, fog and the tone curve. Plain makes the short passes
 * that need little more than a position.
 */
#include "engine/render/shaders/SurfaceShaders.h"

#include "engine/render/shaders/MeshPass.h"

namespace engine::shaders {
namespace {

// Faces are flat, so all that doesn't change across one is worked out here. A software rasteriser pays for every line
// of the fragment text in every pixel, also for branches that it doesn't take.
constexpr const char* k_LitHandover = R"(
HANDED vec3 v_SunMap;
flat HANDED vec3 v_Shaded, v_Sunlight, v_SunMapBias;
#if defined(FINE_SHADING) || defined(LAMPS) || defined(WATER) || defined(REFLECTIVE) || defined(COAT)
#define WITH_WORLD
HANDED vec3 v_World;
#endif
#if defined(LAMPS) || defined(REFLECTIVE)
#define WITH_FACE
flat HANDED vec3 v_Normal, v_Albedo;
#endif
#ifdef FINE_SHADING
HANDED vec2 v_InClouds;
#else
HANDED vec3 v_Distance;
#endif
#ifdef BLENDED
HANDED vec2 v_Uv;
HANDED vec4 v_Blend;
flat HANDED vec3 v_Shine;
#endif
#ifdef COAT
HANDED vec3 v_OnMesh;
#endif

// The fog, and how far shadows have faded.
vec2 ByDistance(vec3 world) {
    float away = distance(world, eye);
    return vec2(Fog(world, away), smoothstep(0.85 * shadowDistance - 0.01, shadowDistance, away));
}
)";

// Slots count from 1, so 3 reads slots[2], while 0 keeps the vertex's own colour, as does a slot
// whose red is negative. Paint is scaled by a_Shade in hundredths: 50 halves it. Only the drawn
// position is bent; light, shadows and fog use the unbent one. Shine normally joins v_Shaded, but
// BLENDED hands it on separately, since the fragment text multiplies v_Shaded by the texture and
// shine must not be dimmed by that.
constexpr const char* k_LitVertex = R"(
void main() {
    vec3 world = WorldPosition(), normal = WorldNormal();
    gl_Position = worldToClip * Bent(world);
#ifdef WATER
    normal = vec3(0.0, 1.0, 0.0); // also where it falls, or it would show its facets
#endif

    int slot = int(a_ColorAndSlot.a);
    vec4 paint = slot > 0 ? slots[slot - 1] : vec4(-1.0, -1.0, -1.0, 0.0);
    vec3 own = paint.r < 0.0 ? Linear(a_ColorAndSlot.rgb * (1.0 / 255.0)) : paint.rgb * a_Shade * 0.01;
    vec3 albedo = own * a_TurnAndBrightness.z * tint.rgb, shine = emission + own * paint.a;
#ifdef COAT
    albedo = tint.rgb;
    shine = emission;
    v_OnMesh = a_Position;
#endif

    v_Shaded = albedo * mix(groundLight, skyLight, 0.5 + 0.5 * normal.y);
    v_Sunlight = albedo * sunLight * max(0.0, dot(normal, toSun));
    v_SunMap = (worldToSunMap * vec4(world, 1.0)).xyz;
    v_SunMapBias = mat3(worldToSunMap) * (normal * 1.4 + toSun * 0.8) * shadowTexel;
#ifdef WITH_WORLD
    v_World = world;
#endif
#ifdef WITH_FACE
    v_Normal = normal;
    v_Albedo = albedo;
#endif
#ifdef FINE_SHADING
    v_InClouds = InClouds(world);
#else
    v_Distance = vec3(ByDistance(world), Sunshine(InClouds(world)));
#endif
#ifdef BLENDED
    v_Uv = a_Uv;
    v_Blend = vec4(pow(a_Blend.rgb, vec3(2.2)), a_Blend.a);
    v_Shine = shine;
#else
    v_Shaded += shine;
#endif
}
)";

constexpr const char* k_SunAndLamps = R"(
uniform sampler2DShadow _SunMap;
#ifdef LAMP_SHADOW
uniform sampler2DShadow _LampMap;
#endif

float SunShadow() {
    vec3 place = v_SunMap + v_SunMapBias;
#ifdef FINE_SHADING
    // The mean of three by three filtered taps, from four that each fall between two texels.
    vec2 part = fract(place.xy * sunMapSize - 0.5), low = 2.0 - part, high = 1.0 + part;
    float reach = shadowSoftness / sunMapSize;
    vec2 from = place.xy + (1.0 / low - high) * reach, to = place.xy + (1.0 - part + part / high) * reach;
    return (low.y * (low.x * textureLod(_SunMap, vec3(from, place.z), 0.0) +
                     high.x * textureLod(_SunMap, vec3(to.x, from.y, place.z), 0.0)) +
            high.y * (low.x * textureLod(_SunMap, vec3(from.x, to.y, place.z), 0.0) +
                      high.x * textureLod(_SunMap, vec3(to, place.z), 0.0))) * (1.0 / 9.0);
#else
    return textureLod(_SunMap, place, 0.0);
#endif
}

#ifdef LAMPS
float Strength(Lamp lamp, out float away) {
    vec3 toLamp = lamp.position - v_World;
    away = length(toLamp) + 1e-4;
    toLamp *= 1.0 / away;
    float fade = max(0.0, 1.0 - away * lamp.perRange);
    float cone = clamp((-dot(toLamp, lamp.direction) - lamp.cosOuter) * lamp.perPenumbra, 0.0, 1.0);
    // Wraps round a little, or headlamps would hardly show on the road that they graze.
    return fade * fade * cone * cone * (3.0 - 2.0 * cone) * max(0.0, 0.7 * dot(v_Normal, toLamp) + 0.3);
}

#ifdef LAMP_BANDS
uniform vec4 _CustomLightParams;
uniform vec4 _CustomLightColors[3];

vec3 Band(vec4 color, float within) { return color.rgb * color.rgb * (color.a * within); }

// The bands keep the lamps' hue, so that a brake light stays red.
vec3 InBands(vec3 light) {
    float strength = max(max(light.r, light.g), max(light.b, 1e-4));
    vec3 within = clamp((strength / _CustomLightParams.xyz - 1.0) * 8.0, 0.0, 1.0);
    vec3 bands = Band(_CustomLightColors[0], within.x) + Band(_CustomLightColors[1], within.y) + Band(_CustomLightColors[2], within.z);
    return light * (bands / strength + _CustomLightParams.w);
}
#endif

vec3 LampLight() {
    float away, first = Strength(lamps[0], away);
#ifdef LAMP_SHADOW
    first *= textureProjLod(_LampMap, worldToLampMap * vec4(v_World + v_Normal * (0.03 + 0.01 * away), 1.0), 0.0);
#endif
    vec3 sum = lamps[0].color * first;
#if defined(TWO_LAMPS)
    sum += lamps[1].color * Strength(lamps[1], away);
#elif !defined(ONE_LAMP)
    for (int i = 1; i < lampCount; ++i)
        sum += lamps[i].color * Strength(lamps[i], away);
#endif
#ifdef LAMP_BANDS
    sum = InBands(sum);
#endif
    return sum;
}
#endif
)";

// "far" holds the fog, the fading of shadows and the sun that clouds let through. The darker of
// shadow and cloud counts, not their product: a full shadow faded by 0.25 under clouds that pass
// 0.6 leaves 0.25 of the sun. Fog is mixed in while the light is still linear, so it has to come
// before Develop. The reflection is mixed in after it, and so gets neither fog nor tone curve.
constexpr const char* k_LitFragment = R"(
out vec4 o_Color;

void main() {
#ifdef FINE_SHADING
    vec3 far = vec3(ByDistance(v_World), Sunshine(v_InClouds));
#else
    vec3 far = v_Distance;
#endif
    vec3 light = v_Shaded + v_Sunlight * min(mix(SunShadow(), 1.0, far.y), far.z);
    float alpha = tint.a;
#ifdef LAMPS
    light += v_Albedo * LampLight();
#endif
#ifdef BLENDED
    vec4 texel = textureLod(_MainTex, v_Uv, 0.0);
    light = light * v_Blend.rgb * texel.rgb * texel.rgb + v_Shine;
    alpha *= v_Blend.a * texel.a;
#endif
#ifdef COAT
    vec4 coat = Coat();
    light *= coat.rgb;
    alpha *= coat.a;
#endif
#ifdef WATER
    light = mix(light, fogColor + 0.15 * sunLight, Glints());
#endif
    o_Color = vec4(Develop(mix(light, fogColor, far.x)), alpha);
#ifdef REFLECTIVE
    o_Color.rgb = mix(o_Color.rgb, Surroundings(reflect(v_World - eye, v_Normal)), _Reflectivity);
#endif
}
)";

// The longest axis picks the view, and dividing by it brings the other two into -1 to 1. The
// factor 0.48 in place of 0.5 keeps samples off the edges, where filtering would mix in the
// neighbouring view. The ray (2, 1, 0) takes view 0 with uv (0.5, 0.74), and so reads at (0.083,
// 0.74).
constexpr const char* k_Surroundings = R"(
uniform sampler2D _Surroundings;
uniform float _Reflectivity;

// The six views of a reflection probe lie side by side: +x, -x, +y, -y, +z, -z.
vec3 Surroundings(vec3 ray) {
    vec3 size = abs(ray);
    vec3 place = size.x >= max(size.y, size.z) ? vec3(vec2(-ray.z * sign(ray.x), ray.y) / size.x, ray.x > 0.0 ? 0.0 : 1.0)
               : size.y >= size.z              ? vec3(vec2(ray.x, -ray.z * sign(ray.y)) / size.y, ray.y > 0.0 ? 2.0 : 3.0)
                                               : vec3(vec2(ray.x * sign(ray.z), ray.y) / size.z, ray.z > 0.0 ? 4.0 : 5.0);
    vec2 uv = 0.5 + 0.48 * place.xy;
    return textureLod(_Surroundings, vec2((place.z + uv.x) / 6.0, uv.y), 0.0).rgb;
}
)";

// Calls Noise, so k_Noise must stand ahead of it. Two patterns at 0.8 give a crest of 0.64 and a
// share of about 0.18; 0.9 against 0.1 gives 0.09 and nothing. The share never exceeds 0.275.
constexpr const char* k_Glints = R"(
// Two drifting patterns; the water catches the sky where both are high.
float Glints() {
    vec2 p = v_World.xz * vec2(1.5, 0.45);
    float crest = Noise(p + time * vec2(0.21, -0.13)) * Noise(p * 1.7 + time * vec2(-0.33, -0.24));
    return 0.035 * smoothstep(0.15, 0.35, crest) + 0.24 * smoothstep(0.6, 0.67, crest);
}
)";

// Only the length of the first column of toWorld sets the size, so the draw's rotation has no
// effect. At a scale of 0.5 the halo stands 0.2 before its middle.
constexpr const char* k_HaloVertex = R"(
out vec2 v_Uv;
flat out vec4 v_Glare;
flat out float v_Clear;

// Faces the camera, and stands a little before its lamp so that the lamp's housing doesn't cut it.
void main() {
    vec3 middle = toWorld[3].xyz;
    vec3 world = middle + length(toWorld[0].xyz) * (right * a_Position.x + up * a_Position.y + 0.4 * normalize(eye - middle));
    gl_Position = worldToClip * vec4(world, 1.0);
    vec3 glare = min(Develop(emission * tint.rgb), 1.0);
    v_Uv = a_Uv;
    v_Glare = vec4(glare, max(glare.r, max(glare.g, glare.b)));
    v_Clear = 1.0 - Fog(middle, distance(middle, eye));
}
)";

// The colour is premultiplied, so cover and fog scale all four channels alike. The sixth power
// keeps the white to the core: its share is 0.45 at full cover, but only 0.007 at half.
constexpr const char* k_HaloFragment = R"(
uniform sampler2D _MainTex;
in vec2 v_Uv;
flat in vec4 v_Glare;
flat in float v_Clear;
out vec4 o_Color;

// It covers what lies behind as far as it is bright, so that a red lamp stays red in daylight; its core runs towards
// white.
void main() {
    float cover = textureLod(_MainTex, v_Uv, 0.0).a, cubed = cover * cover * cover;
    o_Color = mix(v_Glare, v_Glare.aaaa, 0.45 * cubed * cubed) * cover * v_Clear;
}
)";

// Undoes the linear form of the tint without the tone curve, so the colour shows as it was chosen
// whatever the exposure.
constexpr const char* k_FlatFragment = R"(
out vec4 o_Color;
void main() { o_Color = vec4(pow(tint.rgb, vec3(1.0 / 2.2)), tint.a); }
)";

ShaderPass Plain(std::string name, PassType type, const RenderState& state, std::string fragment = "void main() {}") {
    return {std::move(name), type, state,
            glsl::k_MeshVertex + std::string("void main() { gl_Position = worldToClip * vec4(WorldPosition(), 1.0); }"),
            std::move(fragment)};
}

// The offset pushes the stored depth away from the light, more on steep faces, so that a surface
// doesn't shadow itself.
ShaderPass Caster() {
    return Plain("Caster", PassType::ShadowCaster, {.raster = {.offsetFactor = 2, .offsetUnits = 2}});
}

// The kind is defined ahead of both texts; what it adds stands ahead of the fragment's main function.
ShaderPass Lit(const std::string& kind, const RenderState& state, const char* addition = "") {
    // The raw strings begin with a line break, which ends each "#define" put ahead of them. Both
    // stages share one handover, with HANDED standing for "out" or "in", so their variables can't
    // drift apart.
    const std::string head = "#define " + kind + glsl::k_Clouds + "#define HANDED ";
    return {"Forward", PassType::ForwardBase, state, head + "out" + k_LitHandover + glsl::k_MeshVertex + k_LitVertex,
            head + "in" + k_LitHandover + k_SunAndLamps + addition + k_LitFragment};
}

// Those that cover much of a picture count their lamps at compile time.
const std::vector<std::string> k_CountedLamps{"FINE_SHADING", "LAMPS", "ONE_LAMP", "TWO_LAMPS", "LAMP_SHADOW"};
const std::vector<std::string> k_BandedLamps{"FINE_SHADING", "LAMPS",       "ONE_LAMP",
                                             "TWO_LAMPS",    "LAMP_SHADOW", "LAMP_BANDS"};
// Without ONE_LAMP and TWO_LAMPS, LampLight always loops up to lampCount, which saves variants.
const std::vector<std::string> k_AnyLamps{"FINE_SHADING", "LAMPS", "LAMP_SHADOW"};

// A colour as it is displayed, untouched by light and fog: to tint what was drawn before.
const Shader k_Flat("Surface/Flat", RenderQueue::Transparent, {},
                    {Plain("Forward", PassType::ForwardBase, k_Overlaid, k_FlatFragment)});

} // namespace

ShaderPass CoatPass(const char* coat) {
    return Lit("COAT", k_Overlaid, coat);
}

Shader LitAndMoved(std::string name, const std::string& move) {
    std::vector passes{Lit("LIT", {}), Caster()};
    // The macro goes in after WorldPosition is defined and just before main, so that only the
    // calls in main are moved. A macro isn't expanded within itself, so the inner call reaches the
    // real function. Normals stay as they were.
    for (ShaderPass& pass : passes)
        pass.vertex.insert(pass.vertex.rfind("void main()"), move + "#define WorldPosition() Moved(WorldPosition())\n");
    // Built directly in the caller's object. That matters because each pass points back at its
    // shader.
    return {std::move(name), RenderQueue::Opaque, {"FINE_SHADING", "LAMPS", "LAMP_SHADOW"}, std::move(passes)};
}

const Shader k_Lit("Surface/Lit", RenderQueue::Opaque, k_BandedLamps, {Lit("LIT", {}), Caster()});
const Shader k_Reflective("Surface/Reflective", RenderQueue::Opaque, k_AnyLamps,
                          {Lit("REFLECTIVE", {}, k_Surroundings), Caster()});
// It has no caster, so FindPass gives null for PassType::ShadowCaster. The same holds for water,
// marks and halos.
const Shader k_SeeThrough("Surface/SeeThrough", RenderQueue::Transparent, k_AnyLamps, {Lit("LIT", {k_BlendByAlpha})});
const Shader k_Water("Surface/Water", RenderQueue::Transparent, k_CountedLamps,
                     {Lit("WATER", {k_BlendByAlpha}, (std::string(glsl::k_Noise) + k_Glints).c_str())});
// Marks lie close above the ground.
const Shader k_Blended("Surface/Blended", RenderQueue::Transparent, k_AnyLamps,
                       {Lit("BLENDED", k_OverlaidClosely, "uniform sampler2D _MainTex;\n")});
const Shader k_Halo("Surface/Halo", RenderQueue::Transparent, {},
                    {MeshPass({k_BlendPremultiplied, k_BehindOrOn}, k_HaloVertex, k_HaloFragment)});
// With a write mask of 0 and an empty fragment text it leaves colour alone. Its queue, 2400, comes
// after opaque draws at 2000 and before transparent ones at 3000.
const Shader k_StencilMask("Surface/StencilMask", RenderQueue::StencilMask, {},
                           {Plain("Mask", PassType::Normal, {{.writeMask = 0}, k_BehindOrOn})});

} // namespace engine::shaders
