#include "engine/render/gl/GlAssets.h"

#include "engine/render/Mesh.h"
#include "engine/render/Scatter.h"
#include "engine/render/Texture.h"
#include "engine/render/device/Triangles.h"
#include "engine/render/gl/GlProgram.h"

namespace engine {
namespace {

// As the surface shader numbers them.
enum Attribute : GLuint { Position, Normal, Shade, ColorAndSlot, Uv, Blend, PlaceAndScale, TurnAndBrightness };

void FillTexture(int width, int height, bool alphaOnly, const void* pixels) {
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, alphaOnly ? GL_R8 : GL_RGBA8, width, height, 0, alphaOnly ? GL_RED : GL_RGBA,
                 GL_UNSIGNED_BYTE, pixels);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (alphaOnly) {
        for (const GLenum channel : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B})
            glTexParameteri(GL_TEXTURE_2D, channel, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
    }
}

// What a mesh without blend values, and one that is not scattered, is drawn with.
void SetNeutralAttributes() {
    glVertexAttrib2f(Uv, 0.5f, 0.5f);
    glVertexAttrib4f(Blend, 1, 1, 1, 1);
    glVertexAttrib4f(PlaceAndScale, 0, 0, 0, 1);
    glVertexAttrib3f(TurnAndBrightness, 0, 1, 1);
}

} // namespace

GlAssets::GlAssets() {
    const std::uint32_t white = 0xffffffff;
    glActiveTexture(GL_TEXTURE0 + GlProgram::TextureUnit);
    glBindTexture(GL_TEXTURE_2D, m_White);
    FillTexture(1, 1, false, &white);
}

void GlAssets::Draw(const Triangles& triangles) {
    BindMesh(*triangles.mesh);
    const auto indexCount = static_cast<GLsizei>(triangles.mesh->Data().indices.size());
    if (!triangles.scatter) {
        SetNeutralAttributes();
        glDrawElements(GL_TRIANGLES, indexCount, GL_UNSIGNED_INT, nullptr);
        return;
    }
    BindInstances(*triangles.scatter, triangles.firstInstance);
    glDrawElementsInstanced(GL_TRIANGLES, indexCount, GL_UNSIGNED_INT, nullptr,
                            static_cast<GLsizei>(triangles.instanceCount));
    glDisableVertexAttribArray(PlaceAndScale);
    glDisableVertexAttribArray(TurnAndBrightness);
}

void GlAssets::BindTexture(GLint unit, const Texture* texture) {
    if (texture) {
        BindCopy(unit, *texture);
    } else {
        glActiveTexture(GL_TEXTURE0 + unit);
        glBindTexture(GL_TEXTURE_2D, m_White);
    }
}

void GlAssets::BindForDrawing(const Texture& target) {
    TextureCopy& copy = BindCopy(GlProgram::TextureUnit, target);
    if (!copy.frame) {
        glBindRenderbuffer(GL_RENDERBUFFER, copy.depth.emplace());
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, target.Width(), target.Height());
        glBindFramebuffer(GL_FRAMEBUFFER, copy.frame.emplace());
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, copy.texture, 0);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, *copy.depth);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, *copy.frame);
}

void GlAssets::Sweep() {
    const auto isGone = [](const auto& entry) { return !entry.first; };
    std::erase_if(m_Meshes, isGone);
    std::erase_if(m_Scatters, isGone);
    std::erase_if(m_Textures, isGone);
}

void GlAssets::BindMesh(const Mesh& mesh) {
    MeshCopy& copy = m_Meshes[&mesh];
    glBindVertexArray(copy.array);
    if (copy.version == mesh.Version())
        return;
    const GLenum usage = copy.version == 0 ? GL_STATIC_DRAW : GL_DYNAMIC_DRAW;
    copy.version = mesh.Version();

    FillBuffer(GL_ELEMENT_ARRAY_BUFFER, copy.indices, mesh.Data().indices, usage);
    FillBuffer(GL_ARRAY_BUFFER, copy.vertices, mesh.Data().vertices, usage);
    FeedAttribute(Position, 3, GL_FLOAT, false, sizeof(MeshVertex), offsetof(MeshVertex, position));
    FeedAttribute(Normal, 3, GL_BYTE, true, sizeof(MeshVertex), offsetof(MeshVertex, normal));
    FeedAttribute(Shade, 1, GL_UNSIGNED_BYTE, false, sizeof(MeshVertex), offsetof(MeshVertex, shade));
    FeedAttribute(ColorAndSlot, 4, GL_UNSIGNED_BYTE, false, sizeof(MeshVertex), offsetof(MeshVertex, color));
    if (mesh.Blends().empty())
        return;
    FillBuffer(GL_ARRAY_BUFFER, copy.blends, mesh.Blends(), usage);
    FeedAttribute(Uv, 2, GL_FLOAT, false, sizeof(VertexBlend), offsetof(VertexBlend, uv));
    FeedAttribute(Blend, 4, GL_FLOAT, false, sizeof(VertexBlend), offsetof(VertexBlend, color));
}

void GlAssets::BindInstances(const Scatter& scatter, std::uint32_t first) {
    const auto [entry, isNew] = m_Scatters.try_emplace(&scatter);
    if (isNew)
        FillBuffer(GL_ARRAY_BUFFER, entry->second, scatter.Data().instances, GL_STATIC_DRAW);
    glBindBuffer(GL_ARRAY_BUFFER, entry->second);
    constexpr GLsizei k_Stride = sizeof(ScatterInstance);
    const std::size_t start = std::size_t{first} * k_Stride;
    FeedAttribute(PlaceAndScale, 4, GL_FLOAT, false, k_Stride, start + offsetof(ScatterInstance, position));
    FeedAttribute(TurnAndBrightness, 3, GL_FLOAT, false, k_Stride, start + offsetof(ScatterInstance, sinYaw));
    glVertexAttribDivisor(PlaceAndScale, 1);
    glVertexAttribDivisor(TurnAndBrightness, 1);
}

GlAssets::TextureCopy& GlAssets::BindCopy(GLint unit, const Texture& texture) {
    TextureCopy& copy = m_Textures[&texture];
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, copy.texture);
    if (std::exchange(copy.version, texture.Version()) != texture.Version())
        FillTexture(texture.Width(), texture.Height(), texture.Format() == TextureFormat::Alpha,
                    texture.Pixels().data());
    return copy;
}

} // namespace engine
