// The device that draws, with OpenGL ES 3. A context must be current for as long as it lives.
#pragma once

#include "engine/render/Snapshot.h"
#include "engine/render/device/Device.h"
#include "engine/render/device/GpuInfo.h"
#include "engine/render/device/Picture.h"
#include "engine/render/gl/GlAssets.h"
#include "engine/render/gl/GlProgram.h"
#include "engine/render/gl/GlTargets.h"

namespace engine {

class GlDevice : public Device {
public:
    GlDevice();

    void Render(const Picture& picture) override;
    // Drivers compile a shader when it is first drawn with some state. This draws with each, so that play never waits.
    void WarmUp(int samples);

    // Both take the picture that was rendered last.
    void CopyToWindow();
    Snapshot ReadBack();

    GpuInfo Info() const;

private:
    void RenderShadows(const ShadowMap& map, GlShadowTarget& target);
    void RenderView(const View& view);
    void RenderOverlay(const Picture& picture);
    void SetState(const Draw& draw);
    void SendViewValues(const ViewValues& values);
    void DrawTriangles(const Draw& draw);

    std::array<GlProgram, 4> m_Surfaces; // by Shading
    GlProgram m_Depth, m_Overlay;
    GlAssets m_Assets;
    GlScreenTarget m_Screen;
    GlShadowTarget m_SunMap{GlProgram::SunMapUnit}, m_LampMap{GlProgram::LampMapUnit};
    GlBuffer m_ViewValues, m_DrawValues, m_OverlayVertices, m_OverlayIndices;
    GlVertexArray m_OverlayArray;
};

} // namespace engine
