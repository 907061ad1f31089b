/*
 * Compiles the two stages of a shader variant, links them into one program and notes where each
 * input of the pass goes. The constructor leaves the program in use. From then on m_Places and
 * m_Sent run parallel to the pass's inputs, so one index serves both.
 */
#include "engine/render/gl/GlProgram.h"

#include "engine/render/shaders/ShaderLibrary.h"

#include <array>
#include <stdexcept>

namespace engine {
namespace {

using DriverWords = std::array<char, 2048>;

// Returns what the compiler had to say.
std::string Attach(GLuint program, GLenum stage, const std::string& preamble, const std::string& source) {
    // GLSL wants the version line first, and the keywords must be defined before the texts whose
    // conditions test them.
    const char* pieces[] = {"#version 300 es\n", preamble.c_str(), glsl::k_Common, source.c_str()};
    const GLuint shader = glCreateShader(stage);
    glShaderSource(shader, std::size(pieces), pieces, nullptr);
    glCompileShader(shader);
    DriverWords words{};
    glGetShaderInfoLog(shader, words.size(), nullptr, words.data());
    glAttachShader(program, shader);
    glDeleteShader(shader);
    return words.data();
}

void BindBlock(GLuint program, const char* name, GlProgram::Block block) {
    if (const GLuint index = glGetUniformBlockIndex(program, name); index != GL_INVALID_INDEX)
        glUniformBlockBinding(program, index, block);
}

} // namespace

GlProgram::GlProgram(const ShaderVariant& variant) : m_Name(glCreateProgram()) {
    const ShaderPass& pass = *variant.pass;
    std::string preamble;
    for (const std::string& keyword : variant.KeywordNames())
        preamble += "#define " + keyword + "\n";
    std::string complaints = Attach(m_Name, GL_VERTEX_SHADER, preamble, pass.vertex);
    complaints += Attach(m_Name, GL_FRAGMENT_SHADER, preamble, pass.fragment);
    glLinkProgram(m_Name);
    GLint linked = GL_FALSE;
    glGetProgramiv(m_Name, GL_LINK_STATUS, &linked);
    if (!linked) {
        DriverWords words{};
        glGetProgramInfoLog(m_Name, words.size(), nullptr, words.data());
        // A constructor that throws gets no destructor call, so the program must be deleted here.
        glDeleteProgram(m_Name);
        throw std::runtime_error("The shader " + pass.shader->Name() + " does not compile: " + complaints +
                                 words.data());
    }

    glUseProgram(m_Name);
    BindBlock(m_Name, "View", ViewBlock);
    BindBlock(m_Name, "Draw", DrawBlock);
    GLint units = 0;
    for (const ShaderInput& input : pass.inputs) {
        GLint& place = m_Places.emplace_back(glGetUniformLocation(m_Name, input.name.c_str()));
        if (place >= 0 && (input.type == ShaderInput::Type::Texture || input.type == ShaderInput::Type::ShadowMap)) {
            // The program remembers a sampler's unit, so its location is no longer needed.
            // Texture, number, texture become unit 0, the number's location and unit 1.
            glUniform1i(place, units);
            place = units++;
        }
    }
    m_Sent.resize(m_Places.size());
}

bool GlProgram::Needs(std::size_t input, const PropertyBlock::Value& number) const {
    // An input that was never sent is empty and equals no number, so its first one gets through.
    if (m_Sent[input] == number)
        return false;
    m_Sent[input] = number;
    return true;
}

} // namespace engine
