// Works out what lights a view: sky, fog and exposure, the sun with its shadow map, and the lamps that count most.
#pragma once

#include "engine/render/camera/Frustum.h"
#include "engine/render/camera/Viewpoint.h"
#include "engine/render/device/Picture.h"

namespace engine {

class Light;
class StillShadows;

// A bit for each of a view's lamps.
using LampMask = std::uint32_t;

class ViewLighting {
public:
    struct ShadowMap {
        int size = 0; // texels along a side; 0 for no map
        Mat4 worldToClip{1};
    };

    // The sun's map lies where the kept shadows are, if there are any.
    ViewLighting(const Viewpoint& viewpoint, const PixelRect& viewport, StillShadows* still = nullptr);

    // Those of the given lamps whose light reaches into the box.
    LampMask LampsOn(const Bounds& bounds, LampMask among = ~0u) const;
    // Hands the lamps to a draw, and gives the keywords for them and for the quality level.
    KeywordMask Apply(DrawValues& draw, LampMask lamps, const Shader& shader) const;

    ViewValues values;
    Vec3 skyColor{};           // as displayed
    ShadowMap sunMap, lampMap; // the latter is that of the first lamp

private:
    struct Lamp {
        LampValues values;
        std::optional<Frustum> cone;
    };

    void SetAtmosphere();
    void SetSun(const Viewpoint& viewpoint, int width, StillShadows* still);
    void SetOpenAir();
    void FitSunMap(const Viewpoint& viewpoint, int width, const Light& sun, StillShadows* still);
    void SetLamps(const Viewpoint& viewpoint);

    std::array<Lamp, k_MostLamps> m_Lamps;
    int m_LampCount = 0;
    bool m_HasBands = false;
};

} // namespace engine
