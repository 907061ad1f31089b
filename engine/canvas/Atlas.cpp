#include "engine/canvas/Atlas.h"

namespace engine {

namespace {
constexpr int k_Gap = 1; // keeps filtering from reaching into a neighbour
constexpr int k_SolidSize = 4;
} // namespace

Atlas::Atlas(int size) : m_Texture(size, size, TextureFormat::Alpha) {
    Clear();
}

const Atlas::Entry* Atlas::Find(const Key& key) const {
    const auto found = m_Entries.find(key);
    return found == m_Entries.end() ? nullptr : &found->second;
}

const Atlas::Entry* Atlas::Add(const Key& key, const Coverage& picture) {
    const int side = m_Texture.Width();
    const Vec2i size(picture.width, picture.height);
    const bool needsShelf = m_NextFree.x + size.x > side;
    const Vec2i corner = needsShelf ? Vec2i(0, m_NextFree.y + m_ShelfHeight + k_Gap) : m_NextFree;
    if (corner.x + size.x > side || corner.y + size.y > side)
        return nullptr;
    m_NextFree = corner + Vec2i(size.x + k_Gap, 0);
    m_ShelfHeight = std::max(needsShelf ? 0 : m_ShelfHeight, size.y);

    const std::span<uint8_t> pixels = m_Texture.EditPixels();
    for (int row = 0; row < size.y; ++row)
        std::copy_n(picture.pixels.begin() + row * size.x, size.x, pixels.begin() + (corner.y + row) * side + corner.x);
    const Vec2 origin(picture.left, picture.bottom);
    return &(m_Entries[key] = {{origin, origin + Vec2(size)},
                               {Vec2(corner) / float(side), Vec2(corner + size) / float(side)}});
}

void Atlas::Clear() {
    std::ranges::fill(m_Texture.EditPixels(), 0);
    m_Entries.clear();
    m_NextFree = Vec2i(0);
    m_ShelfHeight = 0;
    Add({}, {k_SolidSize, k_SolidSize, 0, 0, std::vector<uint8_t>(k_SolidSize * k_SolidSize, 255)});
}

Vec2 Atlas::SolidUv() const {
    return Vec2(k_SolidSize / 2.0f / m_Texture.Width());
}

} // namespace engine
