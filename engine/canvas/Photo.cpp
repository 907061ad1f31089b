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

const Texture* Photo::OwnTexture(int pixelHeight) const {
    // Filtering looks at two pixels each way, so a picture shown at less than half its size would be jagged.
    size_t level = 0;
    while ((m_Size.y >> (level + 1)) >= std::max(pixelHeight, 1))
        ++level;
    m_Levels.resize(std::max(m_Levels.size(), level + 1));
    if (!m_Levels[level]) {
        PhotoData photo = PhotoData::Read(m_Packed).value();
        for (size_t i = 0; i < level; ++i)
            photo = photo.Halved();
        m_Levels[level] = std::make_unique<Texture>(photo.width, photo.height, TextureFormat::Rgba);
        const std::span<uint8_t> bytes = m_Levels[level]->EditPixels();
        std::memcpy(bytes.data(), photo.pixels.data(), bytes.size());
    }
    return m_Levels[level].get();
}

} // namespace engine
