#include "engine/render/gl/GlDevice.h"

#include "engine/render/Mesh.h"

#include <malloc.h>

namespace engine {
namespace {

// A software rasteriser begins only at a flush, and would otherwise idle while the main thread hands it a whole pass.
constexpr std::size_t k_TrianglesBetweenFlushes = 10'000;

const Shader k_Overlay("Hidden/Interface/Overlay", RenderQueue::Transparent, {},
                       {{"Overlay",
                         PassType::Normal,
                         {k_BlendByAlpha, {false, Comparison::Disabled}, {CullMode::Off}},
                         R"(
layout(location = 0) in vec2 a_Position;
layout(location = 1) in vec2 a_Uv;
layout(location = 2) in vec4 a_Color;
out vec2 v_Uv;
out vec4 v_Color;

void main() {
    v_Uv = a_Uv;
    v_Color = a_Color;
    gl_Position = vec4(a_Position * pixel * 2.0 - 1.0, 0.0, 1.0);
}
)",
                         R"(
uniform sampler2D _MainTex;
in vec2 v_Uv;
in vec4 v_Color;
out vec4 o_Color;

void main() { o_Color = v_Color * textureLod(_MainTex, v_Uv, 0.0); }
)"}});

// A software rasteriser allocates and frees megabytes for each pass. Handed back to the system each time, they cost up
// to five times the rest of the main thread's frame in page faults on a virtual machine.
void KeepFreedMemory() {
    constexpr int k_Megabyte = 1 << 20;
    mallopt(M_TRIM_THRESHOLD, 256 * k_Megabyte);
    mallopt(M_MMAP_THRESHOLD, 32 * k_Megabyte);
}

std::string DriverText(GLenum name) {
    return reinterpret_cast<const char*>(glGetString(name));
}

template <class Values>
void BindValues(GlProgram::Block block, GLuint buffer, std::uint32_t place) {
    glBindBufferRange(GL_UNIFORM_BUFFER, block, buffer, place * sizeof(Values), sizeof(Values));
}

bool DoesNothing(const Pass& pass) {
    return pass.kind != PassKind::Overlay && pass.draws.count == 0 && !pass.clearColor && !pass.clearsDepth;
}

} // namespace

GlDevice::GlDevice()
    : m_Info{.name = DriverText(GL_RENDERER),
             .vendor = DriverText(GL_VENDOR),
             .api = "OpenGLES3",
             .version = DriverText(GL_VERSION)} {
    m_White.EditPixels()[0] = 255;
    if (m_Info.IsSoftware())
        KeepFreedMemory();
}

void GlDevice::Render(const Picture& picture, const RenderTexture* output) {
    TellSightings();
    m_State.Forget();
    m_State.Set({});
    m_Assets.BeginPicture(picture.instances);
    Prepare(&m_NoShadows);
    FillBuffer(GL_UNIFORM_BUFFER, m_ViewValues, picture.views, GL_STREAM_DRAW);
    FillBuffer(GL_UNIFORM_BUFFER, m_DrawValues, picture.drawValues, GL_STREAM_DRAW);

    for (const Pass& pass : picture.passes) {
        if (DoesNothing(pass) || (!pass.toOutput && !pass.target))
            continue;
        m_State.Set({});
        PrepareInputs(picture, pass);
        if (const RenderTexture* target = pass.toOutput ? output : pass.target.Get())
            m_Assets.TargetOf(*target).BindForDrawing();
        else
            glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
        glViewport(pass.viewport.x, pass.viewport.y, pass.viewport.width, pass.viewport.height);
        BindValues<ViewValues>(GlProgram::ViewBlock, m_ViewValues, pass.view);

        Clear(pass);
        if (pass.kind == PassKind::Overlay)
            DrawOverlay(picture.overlay);
        else
            DrawAll(picture, pass);
    }
    m_State.Set({});
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

Snapshot GlDevice::ReadBack(const RenderTexture& texture) {
    Prepare(&texture);
    m_Assets.TargetOf(texture).BindForReading();
    Snapshot snapshot{texture.Width(), texture.Height(), {}};
    snapshot.pixels.resize(static_cast<std::size_t>(snapshot.width) * snapshot.height);
    glReadPixels(0, 0, snapshot.width, snapshot.height, GL_RGBA, GL_UNSIGNED_BYTE, snapshot.pixels.data());
    return snapshot;
}

// Making and resolving targets binds them, so it comes before the pass binds its own.
void GlDevice::PrepareInputs(const Picture& picture, const Pass& pass) {
    if (pass.kind == PassKind::Overlay)
        for (const Overlay::Batch& batch : picture.overlay.Batches())
            Prepare(batch.texture);
    for (const Draw& draw : picture.DrawsOf(pass))
        for (const PropertyBlock::Value& value :
             std::span(picture.inputs).subspan(draw.firstInput, draw.variant.pass->inputs.size()))
            if (const auto* texture = std::get_if<Ref<Texture>>(&value))
                Prepare(texture->Get());
}

void GlDevice::Prepare(const Texture* texture) {
    if (texture && texture->Pixels().empty())
        if (const auto* target = dynamic_cast<const RenderTexture*>(texture))
            m_Assets.TargetOf(*target).Resolve();
}

void GlDevice::Clear(const Pass& pass) {
    if (!pass.clearColor && !pass.clearsDepth)
        return;
    const Vec4 color = pass.clearColor.value_or(Vec4(0));
    glScissor(pass.viewport.x, pass.viewport.y, pass.viewport.width, pass.viewport.height);
    glEnable(GL_SCISSOR_TEST);
    glClearColor(color.x, color.y, color.z, color.w);
    glClear((pass.clearColor ? GL_COLOR_BUFFER_BIT : 0) |
            (pass.clearsDepth ? GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT : 0));
    glDisable(GL_SCISSOR_TEST);
}

void GlDevice::DrawAll(const Picture& picture, const Pass& pass) {
    const bool flushes = m_Info.IsSoftware();
    std::size_t triangles = 0;
    for (const Draw& draw : picture.DrawsOf(pass)) {
        if (!draw.mesh)
            continue;
        SendInputs(picture, draw, Use(draw.variant));
        m_State.Set(draw.state);
        BindValues<DrawValues>(GlProgram::DrawBlock, m_DrawValues, draw.values);
        glFrontFace(draw.mirrored ? GL_CCW : GL_CW);
        if (draw.sighting)
            glBeginQuery(GL_ANY_SAMPLES_PASSED, m_Sightings[draw.sighting]);
        m_Assets.Draw(*draw.mesh, draw.instances);
        if (draw.sighting)
            glEndQuery(GL_ANY_SAMPLES_PASSED);
        triangles += draw.mesh->Data().indices.size() / 3 * draw.instances.count;
        if (flushes && triangles >= k_TrianglesBetweenFlushes) {
            glFlush();
            triangles = 0;
        }
    }
}

void GlDevice::TellSightings() {
    std::erase_if(m_Sightings, [](const auto& entry) { return !entry.first; });
    for (const auto& [sighting, query] : m_Sightings) {
        GLuint isKnown = 0, seen = 0;
        glGetQueryObjectuiv(query, GL_QUERY_RESULT_AVAILABLE, &isKnown);
        if (!isKnown)
            continue;
        glGetQueryObjectuiv(query, GL_QUERY_RESULT, &seen);
        sighting->seen = seen != 0;
    }
}

void GlDevice::DrawOverlay(const Overlay& overlay) {
    const ShaderPass& pass = k_Overlay.Passes().front();
    const GLint unit = Use({&pass}).Places().front();
    m_State.Set(pass.state);

    glBindVertexArray(m_OverlayArray);
    FillBuffer(GL_ELEMENT_ARRAY_BUFFER, m_OverlayIndices, overlay.Indices(), GL_STREAM_DRAW);
    FillBuffer(GL_ARRAY_BUFFER, m_OverlayVertices, overlay.Vertices(), GL_STREAM_DRAW);
    FeedAttribute(0, 2, GL_FLOAT, false, sizeof(OverlayVertex), offsetof(OverlayVertex, position));
    FeedAttribute(1, 2, GL_FLOAT, false, sizeof(OverlayVertex), offsetof(OverlayVertex, uv));
    FeedAttribute(2, 4, GL_FLOAT, false, sizeof(OverlayVertex), offsetof(OverlayVertex, color));
    for (const Overlay::Batch& batch : overlay.Batches()) {
        m_Assets.BindTexture(unit, batch.texture ? *batch.texture : m_White);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(batch.firstIndex * sizeof(std::uint32_t)));
    }
}

const GlProgram& GlDevice::Use(const ShaderVariant& variant) {
    const GlProgram& program = m_Programs.try_emplace(variant, variant).first->second;
    glUseProgram(program);
    return program;
}

void GlDevice::SendInputs(const Picture& picture, const Draw& draw, const GlProgram& program) {
    for (std::size_t i = 0; i < program.Places().size(); ++i) {
        const GLint place = program.Places()[i];
        const PropertyBlock::Value& value = picture.inputs[draw.firstInput + i];
        if (place < 0 || (!std::holds_alternative<Ref<Texture>>(value) && !program.Needs(i, value)))
            continue;
        if (const auto* number = std::get_if<float>(&value))
            glUniform1f(place, *number);
        else if (const auto* vector = std::get_if<Vec4>(&value))
            glUniform4fv(place, 1, &vector->x);
        else if (const auto* vectors = std::get_if<VectorArray>(&value))
            glUniform4fv(place, GLsizei(vectors->size()), &vectors->front().x); // the driver drops what is too many
        else if (const auto* matrix = std::get_if<Mat4>(&value))
            glUniformMatrix4fv(place, 1, GL_FALSE, &(*matrix)[0].x);
        else if (const Texture* texture = std::get<Ref<Texture>>(value).Get())
            m_Assets.BindTexture(place, *texture);
        else
            m_Assets.BindTexture(place, draw.variant.pass->inputs[i].type == ShaderInput::Type::ShadowMap ? m_NoShadows
                                                                                                          : m_White);
    }
}

} // namespace engine
