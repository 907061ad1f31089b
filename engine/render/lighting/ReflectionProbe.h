// Takes six small views around its object, which reflective materials within its range mirror.
#pragma once

#include "engine/render/RenderTexture.h"
#include "engine/render/camera/Viewpoint.h"
#include "engine/scene/Listed.h"

namespace engine {

enum class ProbeMode { Baked, Realtime };
DESCRIBE_ENUM(ProbeMode, Baked, Realtime)

class ReflectionProbe : public Listed<ReflectionProbe> {
    DESCRIBED(ReflectionProbe)

    static constexpr int k_Sides = 6, k_SidePixels = 30;

    // The views are taken anew with the next picture, whatever the mode.
    void RenderOnce() { m_IsRequested = true; }
    bool IsDue() const { return m_IsRequested || (mode == ProbeMode::Realtime && refreshEveryFrame); }

    // For the renderer. The views lie side by side: +x, -x, +y, -y, +z, -z.
    Viewpoint Side(int side) const;
    const RenderTexture& Views() const { return m_Views; }
    void MarkRendered() { m_IsRequested = false; }
    // Those of the newest probe in whose range the point lies; none if there is none.
    static Ref<Texture> SurroundingsAt(const Vec3& point);

    ProbeMode mode = ProbeMode::Baked;
    bool refreshEveryFrame = false; // in real-time mode
    float range = 5;                // metres
    LayerMask cullingMask = LayerMask::All();

private:
    RenderTexture m_Views{k_Sides * k_SidePixels, k_SidePixels};
    bool m_IsRequested = true;
};

} // namespace engine
