// The device's copies of meshes, textures and targets: made when first drawn, renewed when the asset has changed.
#pragma once

#include "engine/core/Ref.h"
#include "engine/render/gl/GlTarget.h"

#include <unordered_map>

namespace engine {

class Mesh;
struct ListRange;
struct ScatterInstance;

class GlAssets {
public:
    // For the draws of one picture. Also frees the copies of assets that are gone.
    void BeginPicture(std::span<const ScatterInstance> instances);

    // Returns the vertex array to draw with, which is bound.
    GLuint Bind(const Mesh& mesh, const ListRange& instances);
    // To the active unit. A target must have been resolved.
    GLuint Bind(const Texture& texture);
    GlTarget& TargetOf(const RenderTexture& texture);

private:
    struct MeshCopy {
        GlVertexArray array;
        GlBuffer vertices, blends, indices;
        std::uint32_t version = 0, firstInstance = 0;
    };
    struct TextureCopy {
        GlTexture texture;
        std::uint32_t version = 0;
        Sampling sampling;
    };

    void Upload(const Mesh& mesh, MeshCopy& copy);
    void FeedInstances(MeshCopy& copy, std::uint32_t first);

    std::unordered_map<Ref<const Mesh>, MeshCopy> m_Meshes;
    std::unordered_map<Ref<const Texture>, TextureCopy> m_Textures;
    std::unordered_map<Ref<const Texture>, GlTarget> m_Targets;
    GlBuffer m_Instances;
};

} // namespace engine
