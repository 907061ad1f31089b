#include "engine/canvas/Photo.h"

#include "engine/content/PhotoData.h"

namespace engine {

DESCRIBE(Photo) {
    BASE(Sprite);
}

ASSET_FILE(".photo", Photo);

void Photo::LoadFile(std::string bytes) {
    const auto size = PhotoData::ReadSize(bytes);
    if (!size)
        throw std::runtime_error("it is no photo");
    m_Size = {(*size)[0], (*size)[1]};
    m_Packed = std::move(bytes);
}

const Texture* Photo::OwnTexture(float pixelHeight) const {
    constexpr int k_SmallestLevel = 64; // pixels
    if (m_Levels.empty()) {
        for (PhotoData photo = PhotoData::Read(m_Packed).value();; photo = photo.Halved()) {
            m_Levels.push_back(std::make_unique<Texture>(photo.width, photo.height, TextureFormat::Rgba));
            const std::span<uint8_t> bytes = m_Levels.back()->EditPixels();
            std::memcpy(bytes.data(), photo.pixels.data(), bytes.size());
            if (photo.height <= k_SmallestLevel)
                break;
        }
    }
    // Filtering looks at two pixels each way, so a picture shown at less than half its size would be jagged.
    size_t level = 0;
    while (level + 1 < m_Levels.size() && float(m_Levels[level + 1]->Height()) >= pixelHeight)
        ++level;
    return m_Levels[level].get();
}

} // namespace engine
