// Drawing that is recorded once, and done whenever a camera that holds it draws, or when Rendering executes it.
#pragma once

#include "engine/content/ScatterData.h"
#include "engine/render/PropertyBlock.h"

#include <span>

namespace engine {

class Material;
class Mesh;
class MeshRenderer;
class RenderTexture;

class CommandBuffer : public Entity {
public:
    struct Target {
        Ref<RenderTexture> texture;
        bool isCameras = false;
    };
    struct Clearing {
        Color color;
    };
    struct Projection {
        Mat4 worldToClip;
    };
    struct Global {
        std::string_view name;
        PropertyBlock::Value value;
    };
    struct Keyword {
        std::string_view name;
        bool on;
    };
    struct MeshDraw {
        Ref<Mesh> mesh;
        Mat4 toWorld;
        Ref<Material> material;
        int pass;
        std::uint32_t firstInstance, instanceCount;
        int block = -1; // among the buffer's copies
    };
    struct Copying {
        Ref<RenderTexture> source, destination;
    };
    using Command = std::variant<Target, Clearing, Projection, Global, Keyword, MeshDraw, Copying>;

    explicit CommandBuffer(std::string name) : m_Name(std::move(name)) {}

    const std::string& Name() const { return m_Name; }
    // Keeps its memory.
    void Clear();

    // A camera's buffer begins with the camera's target and projection, and the camera goes on with them after it.
    void SetTarget(Ref<RenderTexture> target) { m_Commands.push_back(Target{target}); }
    void SetCameraTarget() { m_Commands.push_back(Target{.isCameras = true}); }
    void ClearTarget(const Color& color) { m_Commands.push_back(Clearing{color}); } // and its depth
    void SetViewProjection(const Mat4& worldToView, const Mat4& viewToClip) {
        m_Commands.push_back(Projection{viewToClip * worldToView});
    }
    // Both hold on after the buffer. The names aren't copied: give literals.
    void SetGlobal(std::string_view name, const PropertyBlock::Value& value) {
        m_Commands.push_back(Global{name, value});
    }
    void SetKeyword(std::string_view name, bool on) { m_Commands.push_back(Keyword{name, on}); }

    // Without instances, once.
    void DrawMesh(Ref<Mesh> mesh, const Mat4& toWorld, Ref<Material> material, int pass = 0,
                  std::span<const ScatterInstance> instances = {});
    // The block is copied, and beats the material.
    void DrawMesh(Ref<Mesh> mesh, const Mat4& toWorld, Ref<Material> material, int pass, const PropertyBlock& block);
    // With the mesh, the pose and the block that it has now.
    void DrawRenderer(const MeshRenderer& renderer, Ref<Material> material, int pass = 0);
    // Stretched to fit.
    void Copy(Ref<RenderTexture> source, Ref<RenderTexture> destination) {
        m_Commands.push_back(Copying{source, destination});
    }

    const std::vector<Command>& Commands() const { return m_Commands; }
    std::span<const ScatterInstance> InstancesOf(const MeshDraw& draw) const {
        return std::span(m_Instances).subspan(draw.firstInstance, draw.instanceCount);
    }
    const PropertyBlock* BlockOf(const MeshDraw& draw) const {
        return draw.block < 0 ? nullptr : &m_Blocks[draw.block];
    }

private:
    std::string m_Name;
    std::vector<Command> m_Commands;
    std::vector<ScatterInstance> m_Instances;
    std::vector<PropertyBlock> m_Blocks; // those beyond the count are kept for their memory
    int m_BlockCount = 0;
};

} // namespace engine
