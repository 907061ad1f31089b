/*
 * Builds the texture that a render texture is read from and the framebuffers around it. With one
 * sample the texture is drawn to directly; with more, drawing goes to renderbuffers and Resolve
 * merges their colour into the texture. m_IsUnresolved links the two: BindForDrawing sets it and
 * Resolve clears it, so a second Resolve without drawing in between returns at once.
 */
#include "engine/render/gl/GlTarget.h"

namespace engine {
namespace {

GLenum FormatOf(TargetFormat format) {
    constexpr GLenum k_Formats[] = {
        GL_NONE, GL_RGBA8, GL_R8, GL_RGBA16F, GL_DEPTH_COMPONENT16, GL_DEPTH24_STENCIL8, GL_DEPTH32F_STENCIL8};
    return k_Formats[int(format)];
}

// Relies on the order of the formats: colour before D16_UNorm, those with stencil after it.
GLenum AttachmentOf(TargetFormat format) {
    return format < TargetFormat::D16_UNorm    ? GL_COLOR_ATTACHMENT0
           : format == TargetFormat::D16_UNorm ? GL_DEPTH_ATTACHMENT
                                               : GL_DEPTH_STENCIL_ATTACHMENT;
}

void Attach(GLuint buffer, TargetFormat format, const TargetShape& shape) {
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    // Zero samples give ordinary storage.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, shape.samples > 1 ? shape.samples : 0, FormatOf(format),
                                     shape.width, shape.height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, AttachmentOf(format), GL_RENDERBUFFER, buffer);
}

} // namespace

GlTarget::GlTarget(const TargetShape& shape) : m_Shape(shape) {
    const bool hasColor = shape.color != TargetFormat::None;
    // A target without colour gives its depth to the texture, so depth gets a renderbuffer of its
    // own only beside colour.
    const TargetFormat read = hasColor ? shape.color : shape.depth;
    glBindTexture(GL_TEXTURE_2D, m_Texture);
    glTexStorage2D(GL_TEXTURE_2D, 1, FormatOf(read), shape.width, shape.height);
    SetSampling(hasColor || shape.comparesDepth ? GL_LINEAR : GL_NEAREST);
    if (shape.comparesDepth)
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glBindFramebuffer(GL_FRAMEBUFFER, shape.samples > 1 ? m_Resolved : m_Drawn);
    glFramebufferTexture2D(GL_FRAMEBUFFER, AttachmentOf(read), GL_TEXTURE_2D, m_Texture, 0);

    // Attach works on the framebuffer bound for drawing, so this has to come first.
    BindForDrawing();
    if (shape.samples > 1)
        Attach(m_Samples, read, shape);
    if (hasColor && shape.depth != TargetFormat::None)
        Attach(m_Depth, shape.depth, shape);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void GlTarget::BindForDrawing() {
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, m_Drawn);
    m_IsUnresolved = m_Shape.samples > 1;
}

void GlTarget::Resolve() {
    if (!std::exchange(m_IsUnresolved, false))
        return;
    const int width = m_Shape.width, height = m_Shape.height;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Drawn);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, m_Resolved);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

} // namespace engine
