// What is drawn into: the picture of the screen, and shadow maps. Each is made anew when its size changes.
#pragma once

#include "engine/render/gl/GlName.h"

namespace engine {

class GlScreenTarget {
public:
    void BindForDrawing(int width, int height, int samples);
    // Merges the samples of each pixel and binds the result for reading.
    void Resolve();

    int Width() const { return m_Width; }
    int Height() const { return m_Height; }

private:
    GlFramebuffer m_Drawn, m_Resolved;
    GlRenderbuffer m_DrawnColor, m_DrawnDepth, m_ResolvedColor;
    int m_Width = 0, m_Height = 0, m_Samples = 0;
};

class GlShadowTarget {
public:
    // Stays bound to that texture unit.
    explicit GlShadowTarget(GLint unit);

    void BindForDrawing(int size);

private:
    void Resize(int size);

    GlFramebuffer m_Frame;
    GlTexture m_Depth;
    GLint m_Unit;
    int m_Size = 0;
};

} // namespace engine
