// A compiled and linked pair of shaders.
#pragma once

#include "engine/render/gl/GlName.h"

#include <string>

namespace engine {

class GlProgram {
public:
    // Where the shaders' uniform blocks and samplers are bound.
    enum Block : GLuint { ViewBlock, DrawBlock };
    enum Unit : GLint { TextureUnit, SurroundingsUnit, SunMapUnit, LampMapUnit };

    // The preamble stands ahead of both sources. Throws with the driver's words if they don't compile.
    GlProgram(const std::string& preamble, const char* vertex, const char* fragment);
    GlProgram(const GlProgram&) = delete;
    GlProgram& operator=(const GlProgram&) = delete;
    ~GlProgram() { glDeleteProgram(m_Name); }

    operator GLuint() const { return m_Name; }

private:
    GLuint m_Name;
};

} // namespace engine
