/*
 * Turns a render state into OpenGL calls. Set splits it into blend, depth, raster and stencil,
 * compares each with what it set last and passes those that differ to the Apply overload for their
 * type. The tables translate the engine's enumerations by position, so the two orders must agree.
 * The comparison holds only while nobody else changes these settings; after that, Forget must be
 * called.
 */
#include "engine/render/gl/GlState.h"

#include <epoxy/gl.h>

namespace engine {
namespace {

// In the order of the enumerations.
constexpr GLenum k_Factors[] = {GL_ZERO,
                                GL_ONE,
                                GL_DST_COLOR,
                                GL_SRC_COLOR,
                                GL_ONE_MINUS_DST_COLOR,
                                GL_SRC_ALPHA,
                                GL_ONE_MINUS_SRC_COLOR,
                                GL_DST_ALPHA,
                                GL_ONE_MINUS_DST_ALPHA,
                                GL_SRC_ALPHA_SATURATE,
                                GL_ONE_MINUS_SRC_ALPHA};
constexpr GLenum k_Equations[] = {GL_FUNC_ADD, GL_FUNC_SUBTRACT, GL_FUNC_REVERSE_SUBTRACT, GL_MIN, GL_MAX};
constexpr GLenum k_Comparisons[] = {GL_ALWAYS,  GL_NEVER,    GL_LESS,   GL_EQUAL, GL_LEQUAL,
                                    GL_GREATER, GL_NOTEQUAL, GL_GEQUAL, GL_ALWAYS};
constexpr GLenum k_Operations[] = {GL_KEEP, GL_ZERO,   GL_REPLACE,   GL_INCR,
                                   GL_DECR, GL_INVERT, GL_INCR_WRAP, GL_DECR_WRAP};

// The cast turns a negative value into a huge one, so a single comparison covers both ends.
// Whatever is out of range takes the first entry: 12 in the eleven factors gives GL_ZERO.
template <std::size_t Count, class Enum>
GLenum From(const GLenum (&table)[Count], Enum value) {
    return table[std::size_t(value) < Count ? std::size_t(value) : 0];
}

void Switch(GLenum capability, bool on) {
    on ? glEnable(capability) : glDisable(capability);
}

void Apply(const BlendState& blend) {
    Switch(GL_BLEND, blend.Blends());
    glBlendFuncSeparate(From(k_Factors, blend.source), From(k_Factors, blend.destination),
                        From(k_Factors, blend.sourceAlpha), From(k_Factors, blend.destinationAlpha));
    glBlendEquation(From(k_Equations, blend.operation));
    const auto writes = [&](BlendState::Channel channel) { return (blend.writeMask & channel) != 0; };
    // The mask limits clearing as well as drawing.
    glColorMask(writes(BlendState::Red), writes(BlendState::Green), writes(BlendState::Blue),
                writes(BlendState::Alpha));
}

void Apply(const DepthState& depth) {
    // With the test off OpenGL writes no depth either, whatever the mask says.
    Switch(GL_DEPTH_TEST, depth.comparison != Comparison::Disabled);
    glDepthFunc(From(k_Comparisons, depth.comparison));
    glDepthMask(depth.writes);
}

void Apply(const RasterState& raster) {
    Switch(GL_CULL_FACE, raster.cull != CullMode::Off);
    // Off also picks GL_BACK, which has no effect while culling is disabled.
    glCullFace(raster.cull == CullMode::Front ? GL_FRONT : GL_BACK);
    Switch(GL_POLYGON_OFFSET_FILL, raster.offsetFactor != 0 || raster.offsetUnits != 0);
    glPolygonOffset(raster.offsetFactor, raster.offsetUnits);
}

void Apply(const StencilState& stencil) {
    Switch(GL_STENCIL_TEST, stencil.enabled);
    glStencilFunc(From(k_Comparisons, stencil.comparison), stencil.reference, stencil.readMask);
    glStencilOp(From(k_Operations, stencil.fail), From(k_Operations, stencil.depthFail),
                From(k_Operations, stencil.pass));
    glStencilMask(stencil.writeMask);
}

} // namespace

void GlState::Set(const RenderState& state) {
    const auto update = [&](auto part) {
        // Without a last state all four parts are sent; if just the blending differs, only that
        // is.
        if (!m_Last || *m_Last.*part != state.*part)
            Apply(state.*part);
    };
    update(&RenderState::blend);
    update(&RenderState::depth);
    update(&RenderState::raster);
    update(&RenderState::stencil);
    m_Last = state;
}

} // namespace engine
