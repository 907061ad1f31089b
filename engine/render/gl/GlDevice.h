// The device that draws, with OpenGL ES 3. A context must be current for as long as it lives.
#pragma once

#include "engine/render/Snapshot.h"
#include "engine/render/device/GpuInfo.h"
#include "engine/render/device/Picture.h"
#include "engine/render/gl/GlAssets.h"
#include "engine/render/gl/GlProgram.h"
#include "engine/render/gl/GlState.h"

#include <map>

namespace engine {

class GlDevice {
public:
    GlDevice();

    // No output is the window, which is left bound.
    void Render(const Picture& picture, const RenderTexture* output = nullptr);
    // Waits until all that was asked for is drawn.
    Snapshot ReadBack(const RenderTexture& texture);

    const GpuInfo& Info() const { return m_Info; }

private:
    void PrepareInputs(const Picture& picture, const Pass& pass);
    void Prepare(const Texture* texture);
    void Clear(const Pass& pass);
    void DrawAll(const Picture& picture, const Pass& pass);
    void DrawOverlay(const Overlay& overlay);
    const GlProgram& Use(const ShaderVariant& variant);
    void TellSightings();
    void SendInputs(const Picture& picture, const Draw& draw, const GlProgram& program);

    GpuInfo m_Info;
    std::map<ShaderVariant, GlProgram> m_Programs;
    std::unordered_map<Ref<Sighting>, GlQuery> m_Sightings;
    GlAssets m_Assets;
    GlState m_State;
    GlBuffer m_ViewValues, m_DrawValues, m_OverlayVertices, m_OverlayIndices;
    GlVertexArray m_OverlayArray;
    Texture m_White;
    RenderTexture m_NoShadows{{.color = TargetFormat::None, .depth = k_ShadowFormat, .comparesDepth = true}};
};

} // namespace engine
