// Puts one view together: culls what drawables offer, for the eye and for the shadow maps, and settles their values.
#pragma once

#include "engine/render/camera/Frustum.h"
#include "engine/render/camera/Viewpoint.h"
#include "engine/render/device/Picture.h"

namespace engine {

class Drawable;

class ViewBuilder {
public:
    // Fills the view, whose viewport is set, from all enabled lights and drawables.
    static void Build(View& view, const Viewpoint& viewpoint, std::vector<DrawValues>& drawValues);

    const Viewpoint& From() const { return m_Viewpoint; }
    // Whether something of the drawable within these world bounds could be seen, or its shadow.
    bool Needs(const Drawable& drawable, const Bounds& bounds) const;
    // Leaves out what isn't needed.
    void Add(const Drawable& drawable, const Mat4& toWorld, const Bounds& bounds, std::span<const Triangles> pieces);

private:
    ViewBuilder(View& view, const Viewpoint& viewpoint, std::vector<DrawValues>& drawValues);

    Draw Settle(const Drawable& drawable, int slot, const Mat4& toWorld, const Bounds& bounds);
    std::uint32_t LampsOn(const Bounds& bounds) const;
    bool CastsInSun(const Bounds& bounds) const { return m_View.sunMap.size > 0 && m_Sun.Touches(bounds); }
    bool CastsInLamp(const Bounds& bounds) const { return m_View.lampMap.size > 0 && m_Lamp.Touches(bounds); }

    View& m_View;
    const Viewpoint& m_Viewpoint;
    std::vector<DrawValues>& m_DrawValues;
    Frustum m_Eye, m_Sun, m_Lamp;
};

} // namespace engine
