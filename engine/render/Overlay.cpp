/*
 * Gathers triangles in shared vertex and index lists, cut into batches by texture; successive
 * calls with the same texture extend one batch, which preserves the drawing order.
 */
#include "engine/render/Overlay.h"

namespace engine {

void Overlay::Add(std::span<const OverlayVertex> vertices, std::span<const std::uint32_t> indices,
                  const Texture* texture) {
    if (m_Batches.empty() || m_Batches.back().texture != texture)
        m_Batches.push_back({texture, static_cast<std::uint32_t>(m_Indices.size()), 0});
    m_Batches.back().indexCount += static_cast<std::uint32_t>(indices.size());

    // Taken before the insertion: with 4 vertices held, the caller's index 0 becomes 4.
    const auto base = static_cast<std::uint32_t>(m_Vertices.size());
    m_Vertices.insert(m_Vertices.end(), vertices.begin(), vertices.end());
    for (const std::uint32_t index : indices)
        m_Indices.push_back(base + index);
}

void Overlay::Clear() {
    m_Vertices.clear();
    m_Indices.clear();
    m_Batches.clear();
}

} // namespace engine
