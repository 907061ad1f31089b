/*
 * Keeps the storage behind the screen's picture and the shadow maps. The screen is drawn into
 * renderbuffers, multisampled if asked, then Resolve merges the colour into a second framebuffer
 * and leaves that bound for reading. A shadow map is a depth texture that is drawn to directly.
 * Both remember their size and allocate again only when it changes.
 */
#include "engine/render/gl/GlTargets.h"

namespace engine {
namespace {

void Attach(GLuint frame, GLenum attachment, GLuint buffer, GLenum format, int width, int height, int samples) {
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, format, width, height);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
}

} // namespace

void GlScreenTarget::BindForDrawing(int width, int height, int samples) {
    if (width != m_Width || height != m_Height || samples != m_Samples) {
        m_Width = width;
        m_Height = height;
        m_Samples = samples;
        Attach(m_Drawn, GL_COLOR_ATTACHMENT0, m_DrawnColor, GL_RGBA8, width, height, samples);
        Attach(m_Drawn, GL_DEPTH_ATTACHMENT, m_DrawnDepth, GL_DEPTH_COMPONENT24, width, height, samples);
        Attach(m_Resolved, GL_COLOR_ATTACHMENT0, m_ResolvedColor, GL_RGBA8, width, height, 1);
    }
    // After a change of size Attach has left m_Resolved bound, so this is needed in either case.
    glBindFramebuffer(GL_FRAMEBUFFER, m_Drawn);
}

void GlScreenTarget::Resolve() {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Drawn);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, m_Resolved);
    glBlitFramebuffer(0, 0, m_Width, m_Height, 0, 0, m_Width, m_Height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Resolved);
}

GlShadowTarget::GlShadowTarget(GLint unit) : m_Unit(unit) {
    // Binds the texture, so that the parameters below reach it, and gives it a first texel.
    Resize(1);
    // The default filter reads mipmaps, and there are none.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glBindFramebuffer(GL_FRAMEBUFFER, m_Frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, m_Depth, 0);
}

void GlShadowTarget::BindForDrawing(int size) {
    // The texture stays attached to m_Frame when its storage is replaced.
    if (size != m_Size)
        Resize(size);
    glBindFramebuffer(GL_FRAMEBUFFER, m_Frame);
    glViewport(0, 0, size, size);
}

void GlShadowTarget::Resize(int size) {
    m_Size = size;
    glActiveTexture(GL_TEXTURE0 + m_Unit);
    glBindTexture(GL_TEXTURE_2D, m_Depth);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT16, size, size, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT, nullptr);
}

} // namespace engine
