// All that a device needs to draw one picture: passes over targets, in their order. What has gone by then is left out.
#pragma once

#include "engine/content/ScatterData.h"
#include "engine/render/Overlay.h"
#include "engine/render/PropertyBlock.h"
#include "engine/render/Sighting.h"
#include "engine/render/device/DistantLand.h"
#include "engine/render/shaders/Shader.h"

namespace engine {

class Mesh;
class RenderTexture;

inline constexpr int k_MostLamps = 8;

// The three records below are laid out as the shaders' uniform blocks. Their colours are linear.
// 256 is the coarsest alignment that a device may ask of a range in a uniform buffer.
struct alignas(256) ViewValues {
    Mat4 worldToClip{1}, worldToSunMap{1}, worldToLampMap{1};
    Vec3 eye{};
    float time = 0;
    Vec3 right{};
    float exposure = 1; // a factor
    Vec3 up{};
    float shadowDistance = 0;
    Vec3 toSun{};
    float shadowTexel = 0; // metres
    Vec3 sunLight{};
    float shadowSoftness = 0; // 0 or 1
    Vec3 skyLight{};
    float fogStart = 0;
    Vec3 groundLight{};
    float fogEnd = 1;
    Vec3 fogColor{};
    float fogMost = 0;
    float hollowLevel = 0, hollowDepth = 1;
    float sunMapSize = 1;
    alignas(8) Vec2 pixel{}; // its share of the viewport
    alignas(16) Vec4 worldToCloudU{};
    Vec4 worldToCloudV{};
    float cloudShade = 0; // the share of the sun that the world texture can take
    float fogLead = 0;    // 1: the fog rises as the second half of its curve does
    DistantLand distantLand;
};

struct LampValues {
    Vec3 position{};
    float perRange = 1;
    Vec3 direction{};
    float cosOuter = -2;
    Vec3 color{};
    float perPenumbra = 1; // over the cosines from the cone's edge to its core
    bool operator==(const LampValues&) const = default;
};

struct alignas(256) DrawValues {
    Mat4 toWorld{1};
    Vec4 tint{1};
    Vec3 emission{};
    std::int32_t lampCount = 0;
    std::array<Vec4, 8> slots{}; // paint, negative for none, and shine
    std::array<LampValues, k_MostLamps> lamps{};
    bool operator==(const DrawValues&) const = default;
};

// A part of one of the picture's lists.
struct ListRange {
    std::uint32_t first = 0, count = 0;
};

struct Draw {
    ShaderVariant variant;
    RenderState state;
    Ref<const Mesh> mesh;
    ListRange instances{0, 1};
    std::uint32_t values = 0;     // place in Picture::drawValues
    std::uint32_t firstInput = 0; // in Picture::inputs; one follows for each input of the shader's pass
    bool mirrored = false;        // by a negative scale, which turns the winding round
    Ref<Sighting> sighting;       // is told whether it showed
};

struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;
};

enum class PassKind {
    SunShadows,
    LampShadows,
    Depth,   // the camera's depth texture
    Scene,   // what a camera sees; command buffers cut it into several
    Effect,  // the draws of a command buffer, or a step of post-processing
    Overlay, // the picture's overlay
};

struct Pass {
    PassKind kind = PassKind::Scene;
    Ref<const RenderTexture> target; // not looked at by a pass that goes to the output
    bool toOutput = false;           // the window, or the snapshot
    PixelRect viewport;
    std::optional<Vec4> clearColor; // as displayed
    bool clearsDepth = false;       // and the stencil
    std::uint32_t view = 0;         // place in Picture::views
    ListRange draws;
};

struct Picture {
    // Keeps the lists' memory.
    void Clear();

    const Pass* Find(PassKind kind) const; // the first
    std::span<const Draw> DrawsOf(const Pass& pass) const {
        return {draws.data() + pass.draws.first, pass.draws.count};
    }
    // Of the first pass of that kind; none without one.
    std::span<const Draw> DrawsOf(PassKind kind) const;
    int TriangleCount() const;

    int width = 0, height = 0; // of the output
    std::vector<Pass> passes;
    std::vector<ViewValues> views;
    std::vector<Draw> draws;
    std::vector<DrawValues> drawValues;
    std::vector<PropertyBlock::Value> inputs;
    std::vector<ScatterInstance> instances{1}; // the first leaves a mesh as it is
    Overlay overlay;
};

} // namespace engine
