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
    // The same in two steps. The second draws what goes to the output, and reads nothing but the device: if it has the
    // context, another thread may do that while the game goes on.
    void Begin(const Picture& picture, const RenderTexture* output = nullptr);
    void Finish();
    // Waits until all that was asked for is drawn.
    Snapshot ReadBack(const RenderTexture& texture);

    const GpuInfo& Info() const { return m_Info; }

private:
    // A draw to the output with all that it needs. Its numbers have been sent.
    struct ReadyDraw {
        RenderState state;
        GLuint program, array;
        std::uint32_t values;
        GLsizei indexCount;
        std::size_t firstIndex;
        ListRange textures;
    };
    struct ReadyPass {
        Pass pass;
        std::size_t end; // in m_ReadyDraws
    };

    void TidyUp();
    void MakeReady(const Picture& picture, const Pass& pass);
    void DrawReady();
    void PrepareInputs(const Picture& picture, const Pass& pass);
    void Prepare(const Texture* texture);
    void Enter(const Pass& pass);
    void DrawAll(const Picture& picture, const Pass& pass);
    const GlProgram& Use(const ShaderVariant& variant);
    void TellSightings();
    void SendInputs(const Picture& picture, const Draw& draw, const GlProgram& program);
    void BindTexture(GLint unit, const Texture& texture);

    GpuInfo m_Info;
    std::map<ShaderVariant, GlProgram> m_Programs;
    std::unordered_map<Ref<Sighting>, GlQuery> m_Sightings;
    GlAssets m_Assets;
    GlState m_State;
    GlBuffer m_ViewValues, m_DrawValues, m_OverlayVertices, m_OverlayIndices;
    GlVertexArray m_OverlayArray;
    std::vector<ReadyPass> m_ReadyPasses;
    std::vector<ReadyDraw> m_ReadyDraws;
    std::vector<std::pair<GLint, GLuint>> m_BoundTextures; // units and names, for all draws of the picture
    std::optional<GlTarget> m_Nothing;
    Texture m_White;
    RenderTexture m_NoShadows{{.color = TargetFormat::None, .depth = k_ShadowFormat, .comparesDepth = true}};
};

} // namespace engine
