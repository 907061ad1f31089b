// One variant of a shader, compiled and linked.
#pragma once

#include "engine/render/PropertyBlock.h"
#include "engine/render/gl/GlName.h"
#include "engine/render/shaders/Shader.h"

namespace engine {

class GlProgram {
public:
    // Where the shaders' uniform blocks are bound.
    enum Block : GLuint { ViewBlock, DrawBlock };

    // Throws with the driver's words if it doesn't compile.
    explicit GlProgram(const ShaderVariant& variant);
    GlProgram(const GlProgram&) = delete;
    GlProgram& operator=(const GlProgram&) = delete;
    ~GlProgram() { glDeleteProgram(m_Name); }

    operator GLuint() const { return m_Name; }
    // For each input of the pass: where a number goes, or the unit of a texture; -1 if the variant doesn't use it.
    const std::vector<GLint>& Places() const { return m_Places; }
    // Whether the program, which must be in use, holds another number there; from now on it counts as sent.
    bool Needs(std::size_t input, const PropertyBlock::Value& number) const;

private:
    GLuint m_Name;
    std::vector<GLint> m_Places;
    mutable std::vector<std::optional<PropertyBlock::Value>> m_Sent;
};

} // namespace engine
