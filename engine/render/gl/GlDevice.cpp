/*
 * Draws a picture pass by pass with OpenGL. Begin uploads the picture's values, resolves the
 * targets that a pass reads and draws the passes that have a target; those to the output are
 * turned by MakeReady into lists of programs, vertex arrays, textures and ranges, which need the
 * picture no more. Finish runs these lists with DrawReady, into the framebuffer that Begin left
 * bound, so nothing may bind another between the two. A software rasteriser gets extra care: freed
 * memory is kept, long passes are flushed in parts, and old work is finished before the longest
 * one.
 */
#include "engine/render/gl/GlDevice.h"

#include "engine/render/Mesh.h"

#include <malloc.h>

namespace engine {
namespace {

// A software rasteriser begins only at a flush, and would otherwise idle while the main thread hands it a whole pass.
constexpr std::size_t k_TrianglesBetweenFlushes = 10'000;

// A position times pixel runs from 0 to 1 over the output, and so from -1 to 1 in clip space: half
// way, 0.5, gives 0.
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
    // Up to 256 MB of freed memory at the top of the heap stays with the process. Blocks below 32
    // MB come from the heap, since a mapped block goes back to the system as soon as it is freed.
    mallopt(M_TRIM_THRESHOLD, 256 * k_Megabyte);
    mallopt(M_MMAP_THRESHOLD, 32 * k_Megabyte);
}

std::string DriverText(GLenum name) {
    // Without a current context glGetString gives null, from which no string can be made.
    return reinterpret_cast<const char*>(glGetString(name));
}

template <class Values>
void BindValues(GlProgram::Block block, GLuint buffer, std::uint32_t place) {
    // The offset has to be a multiple of GL_UNIFORM_BUFFER_OFFSET_ALIGNMENT, so the size of Values
    // does too. With 256 bytes, place 3 begins at 768.
    glBindBufferRange(GL_UNIFORM_BUFFER, block, buffer, place * sizeof(Values), sizeof(Values));
}

bool DoesNothing(const Pass& pass) {
    return pass.kind != PassKind::Overlay && pass.draws.count == 0 && !pass.clearColor && !pass.clearsDepth;
}

// The pass that takes longest, or the first of several in a row over its target. None in a picture of few draws.
const Pass* BeginningOfLongest(const Picture& picture) {
    constexpr std::uint32_t k_ManyDraws = 30;
    const auto count = [](const Pass& pass) { return pass.kind == PassKind::Scene ? pass.draws.count : 0; };
    auto longest = std::ranges::max_element(picture.passes, {}, count);
    if (longest == picture.passes.end() || count(*longest) < k_ManyDraws)
        return nullptr;
    // Goes back to where the row over that target starts: of 10 draws to one target, then 5 and 80
    // to another, the pass of 5 is returned.
    while (longest != picture.passes.begin() && std::prev(longest)->target == longest->target)
        --longest;
    return &*longest;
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
    Begin(picture, output);
    Finish();
}

void GlDevice::Begin(const Picture& picture, const RenderTexture* output) {
    // Comes before DrawAll begins the queries again, which discards their results.
    TellSightings();
    m_State.Forget();
    m_State.Set({});
    m_BoundTextures.clear();
    m_ReadyPasses.clear(); // a shader that doesn't compile may have left some
    m_ReadyDraws.clear();
    m_Assets.BeginPicture(picture.instances);
    // Makes its target, so that Bind finds one when SendInputs falls back on it.
    Prepare(&m_NoShadows);
    FillBuffer(GL_UNIFORM_BUFFER, m_ViewValues, picture.views, GL_STREAM_DRAW);
    FillBuffer(GL_UNIFORM_BUFFER, m_DrawValues, picture.drawValues, GL_STREAM_DRAW);

    const Pass* longest = m_Info.IsSoftware() ? BeginningOfLongest(picture) : nullptr;
    for (const Pass& pass : picture.passes) {
        // This binds a target of its own, so it comes before the pass binds its.
        if (&pass == longest)
            TidyUp();
        if (DoesNothing(pass) || (!pass.toOutput && !pass.target))
            continue;
        // glClear obeys the write masks, which the last draw may have left off.
        m_State.Set({});
        PrepareInputs(picture, pass);
        if (pass.toOutput) {
            MakeReady(picture, pass);
            continue;
        }
        m_Assets.TargetOf(*pass.target).BindForDrawing();
        if (pass.kind == PassKind::Overlay) {
            MakeReady(picture, pass);
            DrawReady();
            continue;
        }
        Enter(pass);
        DrawAll(picture, pass);
    }
    if (output)
        m_Assets.TargetOf(*output).BindForDrawing();
    else
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

void GlDevice::Finish() {
    DrawReady();
    m_State.Set({});
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

// Whenever a draw reads a target, a software rasteriser waits for all that was asked for, unless the memory of the
// batch that drew it has been taken by another since. So it waits once while there is little to wait for, and then gets
// empty batches for all of that memory.
void GlDevice::TidyUp() {
    constexpr int k_Batches = 8;
    if (!m_Nothing)
        m_Nothing.emplace(TargetShape{.depth = TargetFormat::None});
    glFinish();
    m_Nothing->BindForDrawing();
    for (int i = 0; i < k_Batches; ++i) {
        glClear(GL_COLOR_BUFFER_BIT);
        // The flush ends the batch; without it the clears would share one.
        glFlush();
    }
}

Snapshot GlDevice::ReadBack(const RenderTexture& texture) {
    // Several samples can't be read directly, so they are resolved first. The rows are read from
    // the bottom up.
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

void GlDevice::Enter(const Pass& pass) {
    glViewport(pass.viewport.x, pass.viewport.y, pass.viewport.width, pass.viewport.height);
    BindValues<ViewValues>(GlProgram::ViewBlock, m_ViewValues, pass.view);
    if (!pass.clearColor && !pass.clearsDepth)
        return;
    const Vec4 color = pass.clearColor.value_or(Vec4(0));
    // glClear takes no notice of the viewport, so without the scissor a camera with part of the
    // screen would wipe the rest. The test is off again for the draws.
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
        // Use runs first, as an argument, because glUniform calls go to the program in use.
        SendInputs(picture, draw, Use(draw.variant));
        m_State.Set(draw.state);
        BindValues<DrawValues>(GlProgram::DrawBlock, m_DrawValues, draw.values);
        glFrontFace(draw.mirrored ? GL_CCW : GL_CW);
        // TellSightings reads the answer at the start of a later picture, so seen lags behind what
        // is drawn.
        if (draw.sighting)
            glBeginQuery(GL_ANY_SAMPLES_PASSED, m_Sightings[draw.sighting]);
        m_Assets.Bind(*draw.mesh, draw.instances);
        glDrawElementsInstanced(GL_TRIANGLES, GLsizei(draw.mesh->Data().indices.size()), GL_UNSIGNED_INT, nullptr,
                                GLsizei(draw.instances.count));
        if (draw.sighting)
            glEndQuery(GL_ANY_SAMPLES_PASSED);
        // 300 indices in 50 instances are 5,000 triangles, so the second such draw flushes.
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
        // Asking for a result that isn't there yet would wait for the GPU, so seen keeps its last
        // answer.
        if (!isKnown)
            continue;
        glGetQueryObjectuiv(query, GL_QUERY_RESULT, &seen);
        sighting->seen = seen != 0;
    }
}

void GlDevice::MakeReady(const Picture& picture, const Pass& pass) {
    const auto add = [&](ReadyDraw draw, std::size_t firstTexture) {
        // These are what BindTexture added since firstTexture was taken, which must be before the
        // draw binds its own: 2 added to 5 give {5, 2}.
        draw.textures = {std::uint32_t(firstTexture), std::uint32_t(m_BoundTextures.size() - firstTexture)};
        m_ReadyDraws.push_back(draw);
    };
    if (pass.kind == PassKind::Overlay) {
        const ShaderPass& shader = k_Overlay.Passes().front();
        const GlProgram& program = Use({&shader});
        // Bound before the index buffer is filled, because it records that binding. The numbers 0
        // to 2 below are the locations in k_Overlay.
        glBindVertexArray(m_OverlayArray);
        FillBuffer(GL_ELEMENT_ARRAY_BUFFER, m_OverlayIndices, picture.overlay.Indices(), GL_STREAM_DRAW);
        FillBuffer(GL_ARRAY_BUFFER, m_OverlayVertices, picture.overlay.Vertices(), GL_STREAM_DRAW);
        FeedAttribute(0, 2, GL_FLOAT, false, sizeof(OverlayVertex), offsetof(OverlayVertex, position));
        FeedAttribute(1, 2, GL_FLOAT, false, sizeof(OverlayVertex), offsetof(OverlayVertex, uv));
        FeedAttribute(2, 4, GL_FLOAT, false, sizeof(OverlayVertex), offsetof(OverlayVertex, color));
        for (const Overlay::Batch& batch : picture.overlay.Batches()) {
            const std::size_t firstTexture = m_BoundTextures.size();
            BindTexture(program.Places().front(), batch.texture ? *batch.texture : m_White);
            add({shader.state, program, m_OverlayArray, 0, GLsizei(batch.indexCount), batch.firstIndex}, firstTexture);
        }
    }
    for (const Draw& draw : picture.DrawsOf(pass)) {
        if (!draw.mesh)
            continue;
        const GlProgram& program = Use(draw.variant);
        const std::size_t firstTexture = m_BoundTextures.size();
        SendInputs(picture, draw, program);
        add({draw.state, program, m_Assets.Bind(*draw.mesh, draw.instances), draw.values,
             GLsizei(draw.mesh->Data().indices.size()), 0},
            firstTexture);
    }
    // The pass is copied, as the picture may be gone by Finish.
    m_ReadyPasses.push_back({pass, m_ReadyDraws.size()});
}

void GlDevice::DrawReady() {
    // Runs on across the passes: with ends 3 and 5, the first draws 0 to 2 and the second 3 and 4.
    std::size_t next = 0;
    for (const auto& [pass, end] : m_ReadyPasses) {
        m_State.Set({});
        Enter(pass);
        for (; next < end; ++next) {
            const ReadyDraw& draw = m_ReadyDraws[next];
            m_State.Set(draw.state);
            glUseProgram(draw.program);
            glBindVertexArray(draw.array);
            BindValues<DrawValues>(GlProgram::DrawBlock, m_DrawValues, draw.values);
            for (const auto& [unit, texture] :
                 std::span(m_BoundTextures).subspan(draw.textures.first, draw.textures.count)) {
                glActiveTexture(GL_TEXTURE0 + unit);
                glBindTexture(GL_TEXTURE_2D, texture);
            }
            glDrawElements(GL_TRIANGLES, draw.indexCount, GL_UNSIGNED_INT,
                           reinterpret_cast<const void*>(draw.firstIndex * sizeof(std::uint32_t)));
        }
    }
    // Emptied so that Finish doesn't repeat an overlay that Begin has drawn to its target.
    m_ReadyPasses.clear();
    m_ReadyDraws.clear();
}

const GlProgram& GlDevice::Use(const ShaderVariant& variant) {
    // Builds the program only at the variant's first use. The reference stays good, as a map
    // doesn't move its entries.
    const GlProgram& program = m_Programs.try_emplace(variant, variant).first->second;
    glUseProgram(program);
    return program;
}

void GlDevice::SendInputs(const Picture& picture, const Draw& draw, const GlProgram& program) {
    for (std::size_t i = 0; i < program.Places().size(); ++i) {
        const GLint place = program.Places()[i];
        const PropertyBlock::Value& value = picture.inputs[draw.firstInput + i];
        // Numbers stay in their program, so Needs can spare sending them. Texture units belong to
        // the context and are shared by the programs, so a texture is bound, and noted in
        // m_BoundTextures, for each draw that has a place for it.
        if (place < 0 || (!std::holds_alternative<Ref<Texture>>(value) && !program.Needs(i, value)))
            continue;
        // A texture's place is its unit, where the others have a uniform location. An input
        // without a texture gets m_White, or for a shadow map m_NoShadows, as a sampler that
        // compares needs a depth texture that does too.
        if (const auto* number = std::get_if<float>(&value))
            glUniform1f(place, *number);
        else if (const auto* vector = std::get_if<Vec4>(&value))
            glUniform4fv(place, 1, &vector->x);
        else if (const auto* vectors = std::get_if<VectorArray>(&value))
            glUniform4fv(place, GLsizei(vectors->size()), &vectors->front().x); // the driver drops what is too many
        else if (const auto* matrix = std::get_if<Mat4>(&value))
            glUniformMatrix4fv(place, 1, GL_FALSE, &(*matrix)[0].x);
        else if (const Texture* texture = std::get<Ref<Texture>>(value).Get())
            BindTexture(place, *texture);
        else
            BindTexture(place,
                        draw.variant.pass->inputs[i].type == ShaderInput::Type::ShadowMap ? m_NoShadows : m_White);
    }
}

void GlDevice::BindTexture(GLint unit, const Texture& texture) {
    // Bind works on the active unit, so this comes first. The name is kept for DrawReady, which
    // binds it again after other draws have used the unit.
    glActiveTexture(GL_TEXTURE0 + unit);
    m_BoundTextures.emplace_back(unit, m_Assets.Bind(texture));
}

} // namespace engine
