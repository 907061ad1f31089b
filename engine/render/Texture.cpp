/*
 * Holds an image's size, format and bytes, with a version that rises at each reset or request to
 * write.
 */
#include "engine/render/Texture.h"

namespace engine {

DESCRIBE(Sampling) {
    FIELD(filter);
    FIELD(wrapU);
    FIELD(wrapV);
}

DESCRIBE(Texture) {
    BASE(Asset);
    FIELD(sampling);
}

void Texture::Reset(int width, int height, TextureFormat format) {
    m_Width = width;
    m_Height = height;
    m_Format = format;
    // Indexed by TextureFormat, so it must keep that enum's order.
    constexpr std::size_t k_PixelBytes[] = {4, 1, 4 * sizeof(float)};
    m_Pixels.assign(k_PixelBytes[int(format)] * width * height, 0);
    ++m_Version;
}

void Texture::SetSizeWithoutPixels(int width, int height) {
    // Drops the bytes and raises the version; the size is set afterwards because this zeroes it.
    Reset(0, 0, TextureFormat::Rgba);
    m_Width = width;
    m_Height = height;
}

std::span<std::uint8_t> Texture::EditPixels() {
    ++m_Version;
    return m_Pixels;
}

} // namespace engine
