#include "engine/render/gl/GlDevice.h"

#include "engine/render/SquareMesh.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/Shaders.h"

namespace engine {
namespace {

GlProgram Surface(const std::string& keyword) {
    return {"#define " + keyword + "\n" + shaders::k_SurfaceCommon, shaders::k_SurfaceVertex,
            shaders::k_SurfaceFragment};
}

void Switch(GLenum capability, bool on) {
    on ? glEnable(capability) : glDisable(capability);
}

void BlendByAlpha() {
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
}

void Clear(const View& view) {
    const PixelRect& area = view.viewport;
    glViewport(area.x, area.y, area.width, area.height);
    glScissor(area.x, area.y, area.width, area.height);
    glEnable(GL_SCISSOR_TEST);
    glDepthMask(GL_TRUE);
    glClearColor(view.clearColor.x, view.clearColor.y, view.clearColor.z, 1);
    glClear(GL_DEPTH_BUFFER_BIT | (view.clearsColor ? GL_COLOR_BUFFER_BIT : 0));
    glDisable(GL_SCISSOR_TEST);
}

bool NeedsOtherState(const Draw& a, const Draw& b) {
    return a.shading != b.shading || a.blended != b.blended || a.texture != b.texture ||
           a.surroundings != b.surroundings;
}

} // namespace

GlDevice::GlDevice()
    : m_Surfaces{Surface("LIT"), Surface("WATER"), Surface("BLENDED"), Surface("HALO")}, m_Depth(Surface("DEPTH")),
      m_Overlay("", shaders::k_OverlayVertex, shaders::k_OverlayFragment) {}

void GlDevice::Render(const Picture& picture) {
    m_Assets.Sweep();
    FillBuffer(GL_UNIFORM_BUFFER, m_DrawValues, picture.drawValues, GL_STREAM_DRAW);
    m_Screen.BindForDrawing(picture.width, picture.height, picture.samples);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);

    for (const View& view : picture.views) {
        RenderShadows(view.sunMap, m_SunMap);
        RenderShadows(view.lampMap, m_LampMap);
        if (view.target)
            m_Assets.BindForDrawing(*view.target);
        else
            m_Screen.BindForDrawing(picture.width, picture.height, picture.samples);
        RenderView(view);
    }
    RenderOverlay(picture);
    m_Screen.Resolve();
}

void GlDevice::WarmUp(int samples) {
    constexpr int k_Side = 64;
    const SquareMesh square;
    const Texture pattern(k_Side, k_Side, TextureFormat::Alpha);
    View view{.viewport = {0, 0, k_Side, k_Side}};
    view.draws = {{.shading = Shading::Lit},
                  {.shading = Shading::Lit, .blended = true},
                  {.shading = Shading::Water, .blended = true},
                  {.shading = Shading::Blended, .blended = true},
                  {.texture = &pattern, .shading = Shading::Blended, .blended = true},
                  {.texture = &pattern, .shading = Shading::Halo, .blended = true}};
    for (Draw& draw : view.draws)
        draw.triangles.mesh = &square;
    view.sunMap = view.lampMap = {.size = k_Side, .draws = {view.draws.front()}};
    Render({.width = k_Side, .height = k_Side, .samples = samples, .views = {view}, .drawValues = {DrawValues{}}});
}

void GlDevice::CopyToWindow() {
    const int width = m_Screen.Width(), height = m_Screen.Height();
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

Snapshot GlDevice::ReadBack() {
    Snapshot snapshot{m_Screen.Width(), m_Screen.Height(), {}};
    snapshot.pixels.resize(static_cast<std::size_t>(snapshot.width) * snapshot.height);
    glReadPixels(0, 0, snapshot.width, snapshot.height, GL_RGBA, GL_UNSIGNED_BYTE, snapshot.pixels.data());
    return snapshot;
}

GpuInfo GlDevice::Info() const {
    const auto text = [](GLenum name) { return reinterpret_cast<const char*>(glGetString(name)); };
    return {.name = text(GL_RENDERER), .vendor = text(GL_VENDOR), .api = "OpenGL ES", .version = text(GL_VERSION)};
}

void GlDevice::RenderShadows(const ShadowMap& map, GlShadowTarget& target) {
    if (map.size == 0)
        return;
    target.BindForDrawing(map.size);
    glUseProgram(m_Depth);
    glDisable(GL_BLEND);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(2, 2);
    SendViewValues({.worldToClip = map.worldToClip});
    for (const Draw& draw : map.draws)
        DrawTriangles(draw);
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void GlDevice::RenderView(const View& view) {
    Clear(view);
    SendViewValues(view.values);
    glPolygonOffset(-1, -2);
    const Draw* previous = nullptr;
    for (const Draw& draw : view.draws) {
        if (!previous || NeedsOtherState(*previous, draw))
            SetState(draw);
        DrawTriangles(draw);
        previous = &draw;
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void GlDevice::RenderOverlay(const Picture& picture) {
    const Overlay& overlay = picture.overlay;
    m_Screen.BindForDrawing(picture.width, picture.height, picture.samples);
    glViewport(0, 0, picture.width, picture.height);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    BlendByAlpha();
    glUseProgram(m_Overlay);
    glUniform2f(glGetUniformLocation(m_Overlay, "u_ScreenSize"), picture.width, picture.height);

    glBindVertexArray(m_OverlayArray);
    FillBuffer(GL_ELEMENT_ARRAY_BUFFER, m_OverlayIndices, overlay.Indices(), GL_STREAM_DRAW);
    FillBuffer(GL_ARRAY_BUFFER, m_OverlayVertices, overlay.Vertices(), GL_STREAM_DRAW);
    FeedAttribute(0, 2, GL_FLOAT, false, sizeof(OverlayVertex), offsetof(OverlayVertex, position));
    FeedAttribute(1, 2, GL_FLOAT, false, sizeof(OverlayVertex), offsetof(OverlayVertex, uv));
    FeedAttribute(2, 4, GL_FLOAT, false, sizeof(OverlayVertex), offsetof(OverlayVertex, color));
    for (const Overlay::Batch& batch : overlay.Batches()) {
        m_Assets.BindTexture(GlProgram::TextureUnit, batch.texture);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(batch.firstIndex * sizeof(std::uint32_t)));
    }
}

void GlDevice::SetState(const Draw& draw) {
    glUseProgram(m_Surfaces[static_cast<int>(draw.shading)]);
    m_Assets.BindTexture(GlProgram::TextureUnit, draw.texture);
    m_Assets.BindTexture(GlProgram::SurroundingsUnit, draw.surroundings);
    glDepthMask(draw.shading == Shading::Lit || draw.shading == Shading::Water);
    Switch(GL_POLYGON_OFFSET_FILL, draw.shading == Shading::Blended); // marks lie close above the ground
    Switch(GL_BLEND, draw.blended);
    if (draw.shading == Shading::Halo)
        glBlendFuncSeparate(GL_ONE, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
    else
        BlendByAlpha();
}

void GlDevice::SendViewValues(const ViewValues& values) {
    FillBuffer(GL_UNIFORM_BUFFER, m_ViewValues, std::span(&values, 1), GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, GlProgram::ViewBlock, m_ViewValues);
}

void GlDevice::DrawTriangles(const Draw& draw) {
    glBindBufferRange(GL_UNIFORM_BUFFER, GlProgram::DrawBlock, m_DrawValues, draw.values * sizeof(DrawValues),
                      sizeof(DrawValues));
    glFrontFace(draw.mirrored ? GL_CCW : GL_CW);
    m_Assets.Draw(draw.triangles);
}

} // namespace engine
