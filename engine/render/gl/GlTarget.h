// The device's side of a render texture.
#pragma once

#include "engine/render/RenderTexture.h"
#include "engine/render/gl/GlName.h"

namespace engine {

class GlTarget {
public:
    // Both this and Resolve leave other things bound.
    explicit GlTarget(const TargetShape& shape);

    const TargetShape& Shape() const { return m_Shape; }
    void BindForDrawing();
    // Merges the samples of each pixel, if they were drawn to since the last time. The two below need that.
    void Resolve();
    void BindForReading() const { glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Shape.samples > 1 ? m_Resolved : m_Drawn); }
    GLuint Texture() const { return m_Texture; }

    Sampling sampling; // what its texture was last told

private:
    TargetShape m_Shape;
    GlFramebuffer m_Drawn, m_Resolved;
    GlTexture m_Texture;
    GlRenderbuffer m_Samples, m_Depth;
    bool m_IsUnresolved = false;
};

} // namespace engine
