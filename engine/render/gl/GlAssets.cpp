/*
 * Keeps the copies of meshes and textures on the GPU in step with the assets, by comparing the
 * version a copy was made from with the asset's own. BeginPicture comes first in a picture: it
 * drops the copies of gone assets and fills the one instance buffer that the vertex arrays of all
 * meshes read. The Bind calls then upload what is out of date. Render textures have targets in
 * place of copies, and a texture is looked for among those first.
 */
#include "engine/render/gl/GlAssets.h"

#include "engine/render/Mesh.h"
#include "engine/render/device/Picture.h"

namespace engine {
namespace {

// As the shader library numbers them.
enum Attribute : GLuint { Position, Normal, Shade, ColorAndSlot, Uv, Blend, PlaceAndScale, TurnAndBrightness, Ground };

// Of the bound texture.
void Resample(Sampling& held, const Sampling& wanted) {
    if (std::exchange(held, wanted) == wanted)
        return;
    // SetSampling clamps both directions, so only a repeating one has to be set after it.
    SetSampling(wanted.filter == TextureFilter::Point ? GL_NEAREST : GL_LINEAR);
    if (wanted.wrapU == TextureWrap::Repeat)
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_REPEAT);
    if (wanted.wrapV == TextureWrap::Repeat)
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_REPEAT);
}

void FillTexture(const Texture& texture) {
    const bool alphaOnly = texture.Format() == TextureFormat::Alpha;
    // Rows are packed without padding: at the default of 4, an alpha texture 5 wide would be read
    // as 8 bytes a row.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const bool isFloat = texture.Format() == TextureFormat::RgbaFloat;
    constexpr GLint k_Formats[] = {GL_RGBA8, GL_R8, GL_RGBA32F};
    glTexImage2D(GL_TEXTURE_2D, 0, k_Formats[int(texture.Format())], texture.Width(), texture.Height(), 0,
                 alphaOnly ? GL_RED : GL_RGBA, isFloat ? GL_FLOAT : GL_UNSIGNED_BYTE, texture.Pixels().data());
    // OpenGL ES 3 can't filter 32-bit float textures linearly without an extension.
    SetSampling(isFloat ? GL_NEAREST : GL_LINEAR);
    // The single channel reads as white with that alpha. Other formats set the swizzle back, as
    // the same texture may have been alpha before.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R, alphaOnly ? GL_ONE : GL_RED);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_G, alphaOnly ? GL_ONE : GL_GREEN);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, alphaOnly ? GL_ONE : GL_BLUE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, alphaOnly ? GL_RED : GL_ALPHA);
}

} // namespace

void GlAssets::BeginPicture(std::span<const ScatterInstance> instances) {
    const auto isGone = [](const auto& entry) { return !entry.first; };
    std::erase_if(m_Meshes, isGone);
    std::erase_if(m_Textures, isGone);
    std::erase_if(m_Targets, isGone);

    FillBuffer(GL_ARRAY_BUFFER, m_Instances, instances, GL_STREAM_DRAW);
    // What a mesh without blend values is drawn with.
    glVertexAttrib2f(Uv, 0.5f, 0.5f);
    glVertexAttrib4f(Blend, 1, 1, 1, 1);
}

GLuint GlAssets::Bind(const Mesh& mesh, const ListRange& instances) {
    MeshCopy& copy = m_Meshes[&mesh];
    glBindVertexArray(copy.array);
    // Version 0 is a copy that was never filled. Its vertex array needs the instances even if they
    // begin at 0, and this must be asked before Upload sets the version.
    if (copy.version == 0 || copy.firstInstance != instances.first)
        FeedInstances(copy, instances.first);
    if (copy.version != mesh.Version())
        Upload(mesh, copy);
    return copy.array;
}

GLuint GlAssets::Bind(const Texture& texture) {
    if (const auto target = m_Targets.find(&texture); target != m_Targets.end()) {
        glBindTexture(GL_TEXTURE_2D, target->second.Texture());
        Resample(target->second.sampling, texture.sampling);
        return target->second.Texture();
    }
    TextureCopy& copy = m_Textures[&texture];
    glBindTexture(GL_TEXTURE_2D, copy.texture);
    if (std::exchange(copy.version, texture.Version()) != texture.Version()) {
        FillTexture(texture);
        // FillTexture has set the parameters anew, so what was held no longer applies.
        copy.sampling = {};
    }
    Resample(copy.sampling, texture.sampling);
    return copy.texture;
}

GlTarget& GlAssets::TargetOf(const RenderTexture& texture) {
    // The reference holds while other targets are added, until BeginPicture drops the entry.
    GlTarget& target = m_Targets.try_emplace(&texture, texture.Shape()).first->second;
    if (target.Shape() != texture.Shape())
        target = GlTarget(texture.Shape());
    return target;
}

// The vertex array must be bound, as it records the index buffer and the attributes. A mesh that
// is uploaded a second time is taken to change often.
void GlAssets::Upload(const Mesh& mesh, MeshCopy& copy) {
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

// OpenGL ES 3.0 has no draw that starts at a later instance, so the start goes into the
// attributes' offsets: with first 3, the draw's instance 0 is read from 3 *
// sizeof(ScatterInstance). The vertex array must be bound.
void GlAssets::FeedInstances(MeshCopy& copy, std::uint32_t first) {
    copy.firstInstance = first;
    glBindBuffer(GL_ARRAY_BUFFER, m_Instances);
    constexpr GLsizei k_Stride = sizeof(ScatterInstance);
    const std::size_t start = std::size_t{first} * k_Stride;
    FeedAttribute(PlaceAndScale, 4, GL_FLOAT, false, k_Stride, start + offsetof(ScatterInstance, position));
    FeedAttribute(TurnAndBrightness, 3, GL_FLOAT, false, k_Stride, start + offsetof(ScatterInstance, sinYaw));
    FeedAttribute(Ground, 3, GL_UNSIGNED_BYTE, true, k_Stride, start + offsetof(ScatterInstance, ground));
    for (const Attribute attribute : {PlaceAndScale, TurnAndBrightness, Ground})
        glVertexAttribDivisor(attribute, 1);
}

} // namespace engine
