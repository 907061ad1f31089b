#include "engine/render/gl/GlProgram.h"

#include <array>
#include <stdexcept>

namespace engine {
namespace {

using DriverWords = std::array<char, 2048>;

// Returns what the compiler had to say.
std::string Attach(GLuint program, GLenum stage, const std::string& preamble, const char* source) {
    const char* pieces[] = {"#version 300 es\nprecision highp float;\nprecision highp int;\n", preamble.c_str(),
                            source};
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

GlProgram::GlProgram(const std::string& preamble, const char* vertex, const char* fragment)
    : m_Name(glCreateProgram()) {
    std::string complaints = Attach(m_Name, GL_VERTEX_SHADER, preamble, vertex);
    complaints += Attach(m_Name, GL_FRAGMENT_SHADER, preamble, fragment);
    glLinkProgram(m_Name);
    GLint linked = GL_FALSE;
    glGetProgramiv(m_Name, GL_LINK_STATUS, &linked);
    if (!linked) {
        DriverWords words{};
        glGetProgramInfoLog(m_Name, words.size(), nullptr, words.data());
        glDeleteProgram(m_Name);
        throw std::runtime_error("A shader does not compile: " + complaints + words.data());
    }

    glUseProgram(m_Name);
    BindBlock(m_Name, "View", ViewBlock);
    BindBlock(m_Name, "Draw", DrawBlock);
    glUniform1i(glGetUniformLocation(m_Name, "u_Texture"), TextureUnit);
    glUniform1i(glGetUniformLocation(m_Name, "u_Surroundings"), SurroundingsUnit);
    glUniform1i(glGetUniformLocation(m_Name, "u_SunMap"), SunMapUnit);
    glUniform1i(glGetUniformLocation(m_Name, "u_LampMap"), LampMapUnit);
}

} // namespace engine
