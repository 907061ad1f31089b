/*
 * Records draws as commands, with their instances and property blocks in side lists. Commands
 * refer to these by index, not by pointer, so the lists can grow while recording goes on.
 */
#include "engine/render/effects/CommandBuffer.h"

#include "engine/render/MeshRenderer.h"

namespace engine {

void CommandBuffer::Clear() {
    m_Commands.clear();
    m_Instances.clear();
    m_BlockCount = 0;
}

void CommandBuffer::DrawMesh(Ref<Mesh> mesh, const Mat4& toWorld, Ref<Material> material, int pass,
                             std::span<const ScatterInstance> instances) {
    // The offset is the size before the insertion below: with 3 instances stored and 5 given, the
    // draw gets first 3 and count 5.
    m_Commands.push_back(
        MeshDraw{mesh, toWorld, material, pass, std::uint32_t(m_Instances.size()), std::uint32_t(instances.size())});
    m_Instances.insert(m_Instances.end(), instances.begin(), instances.end());
}

void CommandBuffer::DrawMesh(Ref<Mesh> mesh, const Mat4& toWorld, Ref<Material> material, int pass,
                             const PropertyBlock& block) {
    // After Clear the old blocks are still there and are overwritten first.
    if (m_BlockCount == std::ssize(m_Blocks))
        m_Blocks.emplace_back();
    m_Blocks[m_BlockCount] = block;
    m_Commands.push_back(MeshDraw{mesh, toWorld, material, pass, 0, 0, m_BlockCount++});
}

void CommandBuffer::DrawRenderer(const MeshRenderer& renderer, Ref<Material> material, int pass) {
    DrawMesh(renderer.mesh, renderer.GetObject().WorldMatrix(), material, pass, renderer.Properties());
}

} // namespace engine
