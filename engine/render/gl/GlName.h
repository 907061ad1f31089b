// Owns one OpenGL object. It must go while its context is still current.
#pragma once

#include <epoxy/gl.h>

#include <utility>

namespace engine {

template <auto& Generate, auto& Delete>
class GlName {
public:
    GlName() { Generate(1, &m_Name); }
    GlName(GlName&& other) noexcept : m_Name(std::exchange(other.m_Name, 0)) {}
    GlName& operator=(GlName&& other) noexcept {
        std::swap(m_Name, other.m_Name);
        return *this;
    }
    ~GlName() { Delete(1, &m_Name); }

    operator GLuint() const { return m_Name; }

private:
    GLuint m_Name = 0;
};

using GlBuffer = GlName<glGenBuffers, glDeleteBuffers>;
using GlVertexArray = GlName<glGenVertexArrays, glDeleteVertexArrays>;
using GlTexture = GlName<glGenTextures, glDeleteTextures>;
using GlRenderbuffer = GlName<glGenRenderbuffers, glDeleteRenderbuffers>;
using GlQuery = GlName<glGenQueries, glDeleteQueries>;
using GlFramebuffer = GlName<glGenFramebuffers, glDeleteFramebuffers>;

// Feeds an attribute of the bound vertex array from the bound buffer.
inline void FeedAttribute(GLuint attribute, GLint count, GLenum type, bool normalised, GLsizei stride,
                          std::size_t offset) {
    glEnableVertexAttribArray(attribute);
    glVertexAttribPointer(attribute, count, type, normalised, stride, reinterpret_cast<const void*>(offset));
}

// Of the bound texture, which is clamped at its edges.
inline void SetSampling(GLint filter) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

// Binds the buffer and replaces what it holds.
template <class Items>
void FillBuffer(GLenum target, GLuint buffer, const Items& items, GLenum usage) {
    glBindBuffer(target, buffer);
    glBufferData(target, static_cast<GLsizeiptr>(items.size() * sizeof(items[0])), items.data(), usage);
}

} // namespace engine
