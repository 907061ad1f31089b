#include "engine/render/effects/CommandBuffer.h"

namespace engine {

void CommandBuffer::Clear() {
    m_Commands.clear();
    m_Instances.clear();
}

void CommandBuffer::DrawMesh(Ref<Mesh> mesh, const Mat4& toWorld, Ref<Material> material, int pass,
                             std::span<const ScatterInstance> instances) {
    m_Commands.push_back(
        MeshDraw{mesh, toWorld, material, pass, std::uint32_t(m_Instances.size()), std::uint32_t(instances.size())});
    m_Instances.insert(m_Instances.end(), instances.begin(), instances.end());
}

} // namespace engine
