/*
 * Runs a camera's picture through a row of full-screen effects, and offers the blur on its own.
 * AddTo queues lens blur, bloom, colour fringes, grading and edge smoothing in that order on a
 * Chain, which holds back one pass at a time so that the last can write straight to the
 * destination. Side pictures, such as the glow, are made at once in temporary targets and read
 * later by the queued pass. All passes share one property block, which makes the order of setting
 * values matter.
 */
#include "engine/render/effects/PostProcessing.h"

#include "engine/render/Quality.h"
#include "engine/render/device/PictureBuilder.h"
#include "engine/render/effects/PostProfile.h"
#include "engine/render/shaders/ScreenPass.h"

namespace engine {
namespace {

// The place is a shader expression for where to read, in terms of away, which counts in
// deviations. Seven reads follow a bell curve, and their weights add up to 1 (0.2837 + 2 *
// 0.35815), so brightness is kept.
std::string BlurAlong(const std::string& place) {
    return R"(
uniform sampler2D _Source;
uniform vec4 _Deviation;
uniform vec4 _Seen; // left, bottom, right, top

vec4 At(float away) { return textureLod(_Source, )" +
           place + R"(, 0.0); }
vec4 Pair(float away) { return At(away) + At(-away); }
void main() { o_Color = 0.2837 * At(0.0) + 0.2220 * Pair(0.7) + 0.1065 * Pair(1.4) + 0.02965 * Pair(2.2); }
)";
}

// Passes are picked by position: 0 halves, 1 blurs freely and 2 blurs without reading outside
// _Seen. Keep the order.
const Shader k_Blur("Hidden/PostProcessing/Blur", RenderQueue::Opaque, {},
                    {ScreenPass("Halve", R"(
uniform sampler2D _Source;
void main() { o_Color = textureLod(_Source, v_Uv, 0.0); }
)"),
                     ScreenPass("Along", BlurAlong("v_Uv + _Deviation.xy * away")),
                     ScreenPass("Within", BlurAlong("clamp(v_Uv + _Deviation.xy * away, _Seen.xy, _Seen.zw)"))});

const Shader k_Bloom("Hidden/PostProcessing/Bloom", RenderQueue::Opaque, {},
                     {ScreenPass("Bright", R"(
uniform sampler2D _Source;
uniform float _Threshold;

void main() {
    vec3 color = textureLod(_Source, v_Uv, 0.0).rgb;
    o_Color = vec4(color * smoothstep(_Threshold, _Threshold + 0.2, dot(color, vec3(0.3, 0.59, 0.11))), 1.0);
}
)"),
                      ScreenPass("Add", R"(
uniform sampler2D _Source;
uniform sampler2D _Glow;
uniform float _Intensity;

void main() {
    vec3 color = textureLod(_Source, v_Uv, 0.0).rgb;
    o_Color = vec4(color + (1.0 - color) * textureLod(_Glow, v_Uv, 0.0).rgb * _Intensity, 1.0);
}
)")});

// The shift towards the centre grows with the cube of the distance from it. In a corner, at
// intensity 1 and a full share, it is 0.5 * 0.5 * 0.08 = 0.02 of the picture along each axis.
constexpr const char* k_Fringes = R"(
uniform sampler2D _Source;
uniform float _Intensity;

vec3 At(float share) {
    vec2 outward = v_Uv - 0.5;
    return textureLod(_Source, v_Uv - outward * dot(outward, outward) * _Intensity * 0.08 * share, 0.0).rgb;
}
)";
// Five reads in the fine pass and three in the fast one. In the fine pass each channel's weights
// add up to 2, as does the alpha, so the final half restores the brightness.
const Shader k_Aberration("Hidden/PostProcessing/ChromaticAberration", RenderQueue::Opaque, {},
                          {ScreenPass("Fine", k_Fringes + std::string(R"(
void main() {
    vec3 yellow = At(0.25), cyan = At(0.75);
    o_Color = vec4(At(0.0).r + yellow.r, At(0.5).g + 0.5 * (yellow.g + cyan.g), At(1.0).b + cyan.b, 2.0) * 0.5;
}
)")),
                           ScreenPass("Fast", k_Fringes + std::string(R"(
void main() { o_Color = vec4(At(0.0).r, At(0.5).g, At(1.0).b, 1.0); }
)"))});

const Shader k_Focus("Hidden/PostProcessing/DepthOfField", RenderQueue::Opaque, {}, {ScreenPass("Focus", R"(
uniform sampler2D _Source;
uniform sampler2D _Blurred;
uniform sampler2D _Depth;
uniform vec4 _Focus; // the blur, with its sign, is x times the depth plus y

void main() {
    float blur = abs(_Focus.x * textureLod(_Depth, v_Uv, 0.0).r + _Focus.y);
    o_Color = mix(textureLod(_Source, v_Uv, 0.0), textureLod(_Blurred, v_Uv, 0.0), smoothstep(0.2, 1.0, blur));
}
)")});

constexpr const char* k_Graded = R"(
uniform sampler2D _Source;
uniform vec4 _Grading; // temperature, saturation and contrast, from -1 to 1

vec3 Graded() {
    vec3 color = textureLod(_Source, v_Uv, 0.0).rgb * (1.0 + _Grading.x * vec3(0.2, 0.0, -0.2));
    color = mix(vec3(dot(color, vec3(0.3, 0.59, 0.11))), color, 1.0 + _Grading.y);
    return mix(vec3(0.5), color, 1.0 + _Grading.z);
}
)";
// The second pass also raises to powers, and lifts its input to 1e-4 first because pow is
// undefined for negative bases.
const Shader k_Grading("Hidden/PostProcessing/ColorGrading", RenderQueue::Opaque, {},
                       {ScreenPass("Grade", k_Graded + std::string("void main() { o_Color = vec4(Graded(), 1.0); }")),
                        ScreenPass("Gamma", k_Graded + std::string(R"(
uniform vec4 _Powers;
void main() { o_Color = vec4(pow(max(Graded(), 1e-4), _Powers.rgb), 1.0); }
)"))});

// Four reads between the pixels find the direction of an edge, and two more mix along it.
const Shader k_Smoothing("Hidden/PostProcessing/SmoothEdges", RenderQueue::Opaque, {}, {ScreenPass("Smooth", R"(
uniform sampler2D _Source;
uniform vec4 _SourcePixel;

vec3 At(vec2 pixels) { return textureLod(_Source, v_Uv + pixels * _SourcePixel.xy, 0.0).rgb; }
float Light(vec2 pixels) { return dot(At(pixels), vec3(0.3, 0.59, 0.11)); }

void main() {
    float rising = Light(vec2(0.5, 0.5)) - Light(vec2(-0.5, -0.5)), falling = Light(vec2(0.5, -0.5)) - Light(vec2(-0.5, 0.5));
    vec2 along = vec2(falling - rising, rising + falling);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + 0.03), -5.0, 5.0) * 0.25;
    o_Color = vec4(0.5 * (At(along) + At(-along)), 1.0);
}
)")});

// The widest gap between reads is 0.8 deviations, here 1.76 pixels, less than the two that a
// linear filter blends.
constexpr float k_WidestDeviation = 2.2f;  // pixels that the reads of one pass can span without gaps
constexpr float k_GlowDeviation = 0.01f;   // in heights of the screen
constexpr float k_FocusDeviation = 0.003f; // likewise, of what is quite out of focus
constexpr float k_DefaultThreshold = 0.8f;

// The numbers of temporary targets.
enum Use { Halved, Across, Bright, Glow, OutOfFocus, Step /* and the next */ };

// A waiting pass reads this block only when it is finally drawn. Until the next call of Then, set
// only names that it doesn't use: bloom may set _Threshold and _Deviation while the focus pass
// waits, but must leave _Intensity until after Then.
PropertyBlock s_Properties;

// A step is added only once it is known whether another follows, for the last goes straight to the destination.
class Chain {
public:
    Chain(PictureBuilder& picture, const RenderTexture& source) : m_Picture(picture), m_Latest(&source) {}

    // Its properties are set after this.
    void Then(const ShaderPass& pass) {
        // Draws the earlier step with the properties it was given, before the new step's values
        // replace them.
        if (m_Waiting)
            Advance();
        m_Waiting = &pass;
    }

    void EndIn(const RenderTexture* destination) {
        // Without any step the picture is still copied, so the destination gets filled in either
        // case.
        if (m_Waiting)
            m_Picture.Blit(*m_Latest, destination, *m_Waiting, &s_Properties);
        else
            m_Picture.Copy(*m_Latest, destination);
    }

private:
    void Advance() {
        // Two targets take turns, so a step never writes to the one it reads. Their size is that
        // of the source throughout.
        const RenderTexture& next = m_Picture.Temporary(m_Latest->Width(), m_Latest->Height(), Step + m_Steps++ % 2);
        EndIn(&next);
        m_Latest = &next;
    }

    PictureBuilder& m_Picture;
    const RenderTexture* m_Latest;
    const ShaderPass* m_Waiting = nullptr;
    int m_Steps = 0;
};

// Halves the source until the deviation is a few pixels, and scales the deviation along.
const RenderTexture& Reduce(PictureBuilder& picture, const RenderTexture& source, float& deviation) {
    const RenderTexture* reduced = &source;
    // The caller's deviation changes too, as it counts pixels of the returned texture. At 1080
    // high, 3.24 becomes 1.62 at 540. The height test stops before a halving would give no rows.
    for (; deviation > k_WidestDeviation && reduced->Height() > 1; deviation /= 2) {
        const RenderTexture& half = picture.Temporary(reduced->Width() / 2, reduced->Height() / 2, Halved);
        picture.Blit(*reduced, &half, k_Blur.Passes()[0]);
        reduced = &half;
    }
    return *reduced;
}

void BlurBothWays(PictureBuilder& picture, const RenderTexture& source, const RenderTexture& result, float deviation,
                  int pass = 1) {
    const RenderTexture& across = picture.Temporary(result.Width(), result.Height(), Across);
    // Offsets are shares of the picture, so the deviation is divided by the size of the source it
    // was measured in, and the result may have another size. The second direction does the same,
    // though it reads the intermediate target.
    s_Properties.Set("_Deviation", Vec4(deviation / float(source.Width()), 0, 0, 0));
    picture.Blit(source, &across, k_Blur.Passes()[pass], &s_Properties);
    s_Properties.Set("_Deviation", Vec4(0, deviation / float(source.Height()), 0, 0));
    picture.Blit(across, &result, k_Blur.Passes()[pass], &s_Properties);
}

void AddBloom(PictureBuilder& picture, Chain& chain, const Bloom& bloom, const RenderTexture& source) {
    const int reduction = bloom.fastMode.value_or(false) ? 4 : 2;
    const RenderTexture& bright = picture.Temporary(source.Width() / reduction, source.Height() / reduction, Bright);
    s_Properties.Set("_Threshold", bloom.threshold.value_or(k_DefaultThreshold));
    picture.Blit(source, &bright, k_Bloom.Passes()[0], &s_Properties);

    // A source 1080 high gives a bright part of 540 and a deviation of 5.4, which two halvings
    // turn into 1.35 at 135. The glow is stretched when it is added.
    float deviation = k_GlowDeviation * float(bright.Height());
    const RenderTexture& reduced = Reduce(picture, bright, deviation);
    RenderTexture& glow = picture.Temporary(reduced.Width(), reduced.Height(), Glow);
    BlurBothWays(picture, reduced, glow, deviation);

    // Only now, after the blurs, may the waiting step be drawn and the shared _Intensity be set.
    chain.Then(k_Bloom.Passes()[1]);
    s_Properties.Set("_Glow", Ref<Texture>(&glow));
    s_Properties.Set("_Intensity", *bloom.intensity);
}

void AddDepthOfField(PictureBuilder& picture, Chain& chain, const DepthOfField& lens, const RenderTexture& source,
                     const PostProcessing::Depth& depth) {
    float deviation = k_FocusDeviation * float(source.Height());
    const RenderTexture& reduced = Reduce(picture, source, deviation);
    // This target has a number of its own because the queued pass reads it later, after bloom has
    // reused the ones for halving and blurring.
    RenderTexture& blurred = picture.Temporary(source.Width() / 2, source.Height() / 2, OutOfFocus);
    BlurBothWays(picture, reduced, blurred, deviation);

    // The circle is FarBlur * (1 - focus / distance), and 1 / distance runs evenly over the depth.
    const float strength = lens.FarBlur() / (4 * k_FocusDeviation), focus = *lens.focusDistance;
    chain.Then(k_Focus.Passes()[0]);
    s_Properties.Set("_Blurred", Ref<Texture>(&blurred));
    s_Properties.Set("_Depth", depth.texture);
    // Depth 0 stands for 1 / near and depth 1 for 1 / far, which makes the circle linear in depth.
    // For a focus of 10, a point at 20 gets half the strength and one at 10 gets none.
    s_Properties.Set("_Focus", strength * Vec4(focus / depth.near - focus / depth.far, 1 - focus / depth.near, 0, 0));
}

void AddGrading(Chain& chain, const ColorGrading& grading) {
    const Vec4 values(grading.temperature.value_or(0), grading.saturation.value_or(0), grading.contrast.value_or(0), 0);
    const Vec4 gamma = grading.gamma.value_or(Vec4(0));
    // Without their mean, the three colour parts only shift the tint, and w alone moves the
    // overall brightness. A gamma of (0.3, 0, 0, 0) leans by (0.2, -0.1, -0.1), so red's power is
    // 0.83 and the others' 1.11.
    const Vec3 lean = Vec3(gamma) - (gamma.x + gamma.y + gamma.z) / 3;
    const Vec3 powers =
        (grading.toneCurveGamma > 0 ? *grading.toneCurveGamma : 1) / glm::max(1 + gamma.w + lean, 0.01f);
    // Neutral settings would cost a full-screen pass and change nothing.
    if (values == Vec4(0) && powers == Vec3(1))
        return;
    chain.Then(k_Grading.Passes()[powers != Vec3(1)]);
    // The settings run from -100 to 100, the shader's values from -1 to 1.
    s_Properties.Set("_Grading", values / 100.0f);
    s_Properties.Set("_Powers", Vec4(powers, 0));
}

} // namespace

bool PostProcessing::ReadsDepth(const PostEffects& effects) {
    return Quality::Settings().lensEffects && effects.depthOfField && effects.depthOfField->FarBlur() > 0;
}

void PostProcessing::AddTo(PictureBuilder& picture, const PostEffects& effects, const RenderTexture& source,
                           const Depth& depth, const RenderTexture* destination) {
    const QualitySettings& quality = Quality::Settings();
    Chain chain(picture, source);
    if (depth.texture && ReadsDepth(effects))
        AddDepthOfField(picture, chain, *effects.depthOfField, source, depth);
    // An optional that is empty doesn't compare greater than 0, so the intensity has a value
    // wherever it is read later. The glow is taken from the source, not from the result of the
    // lens blur.
    if (const auto& bloom = effects.bloom; quality.lensEffects && bloom && bloom->intensity > 0)
        AddBloom(picture, chain, *bloom, source);
    if (const auto& fringes = effects.chromaticAberration; quality.lensEffects && fringes && fringes->intensity > 0) {
        chain.Then(k_Aberration.Passes()[fringes->fastMode.value_or(false)]);
        s_Properties.Set("_Intensity", *fringes->intensity);
    }
    if (effects.colorGrading)
        AddGrading(chain, *effects.colorGrading);
    if (quality.smoothsEdges)
        chain.Then(k_Smoothing.Passes()[0]);
    chain.EndIn(destination);
}

void PostProcessing::Blur(PictureBuilder& picture, const RenderTexture& source, const Vec4& viewport,
                          RenderTexture& result, float deviation) {
    const RenderTexture& reduced = Reduce(picture, source, deviation);
    // The result is at most half as large as the source either way: 1080 with deviation 4 is
    // halved by Reduce, and with deviation 2 it is halved here.
    const int reduction = &reduced == &source ? 2 : 1;
    result.Resize(reduced.Width() / reduction, reduced.Height() / reduction);
    // Whatever has been halved is mixed with its surroundings at the edge.
    const Vec2 start(viewport), end = start + Vec2(viewport.z, viewport.w);
    const Vec2 edge = 1.0f / Vec2(result.Width(), result.Height());
    // Moves the limits one result pixel inwards on each side, which keeps the mixed border out of
    // both directions of the blur.
    s_Properties.Set("_Seen", Vec4(start + edge, end - edge));
    BlurBothWays(picture, reduced, result, deviation, 2);
}

} // namespace engine
