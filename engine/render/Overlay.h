// Flat triangles laid over the finished picture, untouched by fog and exposure: the interface draws with them.
#pragma once

#include "engine/core/Event.h"
#include "engine/maths/Color.h"

#include <cstdint>
#include <span>
#include <vector>

namespace engine {

class Texture;

struct OverlayVertex {
    Vec2 position{}; // pixels from the lower left corner
    Vec2 uv{};       // (0, 0) is the first pixel of the texture
    Color color;     // as displayed, straight alpha
};

class Overlay {
public:
    struct Batch {
        const Texture* texture;
        std::uint32_t firstIndex, indexCount;
    };

    // Raised only when a picture is really drawn, at the screen's size. Handlers add their triangles, back to front.
    static inline Event<Overlay&> Drawing;

    // The indices count from the first of these vertices; winding is free. No texture is a white one.
    void Add(std::span<const OverlayVertex> vertices, std::span<const std::uint32_t> indices, const Texture* texture);
    void Clear();

    const std::vector<OverlayVertex>& Vertices() const { return m_Vertices; }
    const std::vector<std::uint32_t>& Indices() const { return m_Indices; }
    const std::vector<Batch>& Batches() const { return m_Batches; }

private:
    std::vector<OverlayVertex> m_Vertices;
    std::vector<std::uint32_t> m_Indices;
    std::vector<Batch> m_Batches;
};

} // namespace engine
