// The device's copies of meshes, scatters and textures: made when first drawn, renewed when the asset has changed.
#pragma once

#include "engine/core/Ref.h"
#include "engine/render/gl/GlName.h"

#include <cstdint>
#include <optional>
#include <unordered_map>

namespace engine {

class Mesh;
class Scatter;
class Texture;
struct Triangles;

class GlAssets {
public:
    GlAssets();

    void Draw(const Triangles& triangles);
    // No texture is a white one.
    void BindTexture(GLint unit, const Texture* texture);
    void BindForDrawing(const Texture& target);
    // Frees the copies of assets that are gone.
    void Sweep();

private:
    struct MeshCopy {
        GlVertexArray array;
        GlBuffer vertices, blends, indices;
        std::uint32_t version = 0;
    };
    struct TextureCopy {
        GlTexture texture;
        std::uint32_t version = 0;
        std::optional<GlFramebuffer> frame; // of those that are drawn into
        std::optional<GlRenderbuffer> depth;
    };

    void BindMesh(const Mesh& mesh);
    void BindInstances(const Scatter& scatter, std::uint32_t first);
    TextureCopy& BindCopy(GLint unit, const Texture& texture);

    std::unordered_map<Ref<const Mesh>, MeshCopy> m_Meshes;
    std::unordered_map<Ref<const Scatter>, GlBuffer> m_Scatters;
    std::unordered_map<Ref<const Texture>, TextureCopy> m_Textures;
    GlTexture m_White;
};

} // namespace engine
