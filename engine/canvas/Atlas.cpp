/*
 * Packs pictures from left to right in shelves on the last page and remembers where each went. A
 * full page is followed by a new one, and the space left on earlier pages isn't used again. Clear
 * drops pages and entries together, so entries obtained before it must not be used afterwards.
 */
#include "engine/canvas/Atlas.h"

namespace engine {

namespace {
constexpr int k_Gap = 1; // keeps filtering from reaching into a neighbour
constexpr int k_SolidSize = 4;
} // namespace

Atlas::Atlas(int pageSide) : m_PageSide(pageSide) {
    Clear();
}

const Atlas::Entry* Atlas::Find(const Key& key) const {
    const auto found = m_Entries.find(key);
    return found == m_Entries.end() ? nullptr : &found->second;
}

const Atlas::Entry* Atlas::Add(const Key& key, const Coverage& picture) {
    const Vec2i size(picture.width, picture.height);
    if (std::max(size.x, size.y) > m_PageSide)
        return nullptr;
    // After a shelf of height 20 at 0, the next starts at 21.
    if (m_NextFree.x + size.x > m_PageSide) {
        m_NextFree = {0, m_NextFree.y + m_ShelfHeight + k_Gap};
        m_ShelfHeight = 0;
    }
    if (m_NextFree.y + size.y > m_PageSide)
        AddPage();
    const Vec2i corner = m_NextFree;
    m_NextFree.x += size.x + k_Gap;
    // The tallest picture decides where the next shelf begins.
    m_ShelfHeight = std::max(m_ShelfHeight, size.y);

    Texture& page = *m_Pages.back();
    const std::span<uint8_t> pixels = page.EditPixels();
    // Picture rows follow each other without padding, while page rows are a page side apart.
    for (int row = 0; row < size.y; ++row)
        std::copy_n(picture.pixels.begin() + row * size.x, size.x,
                    pixels.begin() + (corner.y + row) * m_PageSide + corner.x);
    const Vec2 origin(picture.left, picture.bottom);
    // Entries in a map don't move, so the pointer survives later additions.
    return &(m_Entries[key] = {{origin, origin + Vec2(size)},
                               {Vec2(corner) / float(m_PageSide), Vec2(corner + size) / float(m_PageSide)},
                               &page});
}

void Atlas::Clear() {
    m_Entries.clear();
    m_Pages.clear();
    AddPage();
    // Has to come first: SolidUv counts on this square being in the corner of the first page.
    Add({}, {k_SolidSize, k_SolidSize, 0, 0, std::vector<uint8_t>(k_SolidSize * k_SolidSize, 255)});
}

Vec2 Atlas::SolidUv() const {
    // The middle of the square, 2 pixels in, so that filtering meets only covered pixels.
    return Vec2(k_SolidSize / 2.0f / m_PageSide);
}

void Atlas::AddPage() {
    m_Pages.push_back(std::make_unique<Texture>(m_PageSide, m_PageSide, TextureFormat::Alpha));
    m_NextFree = Vec2i(0);
    m_ShelfHeight = 0;
}

} // namespace engine
