// All that a device needs to draw one picture. It points at assets and is valid for one frame.
#pragma once

#include "engine/maths/Maths.h"
#include "engine/render/Overlay.h"
#include "engine/render/Shading.h"
#include "engine/render/device/Triangles.h"

#include <array>
#include <cstdint>
#include <vector>

namespace engine {

// The three records below are laid out as the shader's uniform blocks. Their colours are linear.
struct LampValues {
    Vec3 position{};
    float range = 0;
    Vec3 direction{};
    float cosOuter = -2;
    Vec3 color{};
    float cosInner = -1;
};

struct ViewValues {
    static constexpr int k_MostLamps = 8;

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
    float shadowTaps = 1;
    Vec3 skyLight{};
    float fogStart = 0;
    Vec3 groundLight{};
    float fogEnd = 1;
    Vec3 fogColor{};
    float fogMost = 0;
    float hollowLevel = 0, hollowDepth = 1;
    float shadowStep = 0; // between taps, in widths of the map
    std::int32_t shadowedLamp = -1;
    std::array<LampValues, k_MostLamps> lamps{};
};

// 256 is the coarsest alignment that a device may ask of a range in a uniform buffer.
struct alignas(256) DrawValues {
    Mat4 toWorld{1};
    Vec4 tint{1};
    Vec3 emission{};
    std::uint32_t lampMask = 0;
    std::array<Vec4, 8> slots{}; // paint, negative for none, and shine
    float reflectivity = 0;
};

struct Draw {
    Triangles triangles;
    const Texture* texture = nullptr;
    const Texture* surroundings = nullptr;
    Shading shading = Shading::Lit;
    bool blended = false;
    bool mirrored = false;    // by a negative scale, which turns the winding round
    int order = 0;            // of blended draws, before their distance
    float distance = 0;       // from the eye
    std::uint32_t values = 0; // place in Picture::drawValues
};

struct ShadowMap {
    int size = 0; // texels along a side; 0 for no map
    Mat4 worldToClip{1};
    std::vector<Draw> draws;
};

struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;
};

// What one camera sees.
struct View {
    const Texture* target = nullptr; // none: the screen
    PixelRect viewport;
    bool clearsColor = true;
    Vec3 clearColor{}; // as displayed
    ViewValues values;
    int lampCount = 0;
    ShadowMap sunMap, lampMap;
    std::vector<Draw> draws; // in the order of drawing
};

struct Picture {
    int width = 0, height = 0, samples = 1;
    std::vector<View> views;
    std::vector<DrawValues> drawValues;
    Overlay overlay;
};

} // namespace engine
