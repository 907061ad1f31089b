// An image in memory. It reaches a device when first drawn there.
#pragma once

#include "engine/scene/Asset.h"

#include <cstdint>
#include <span>
#include <vector>

namespace engine {

enum class TextureFormat {
    Rgba,     // four bytes a pixel, as displayed, straight alpha
    Alpha,    // one byte a pixel: the alpha of white
    RgbaFloat // four floats a pixel, never filtered: a table for shaders
};

enum class TextureFilter { Bilinear, Point };
DESCRIBE_ENUM(TextureFilter, Bilinear, Point)

enum class TextureWrap { Clamp, Repeat };
DESCRIBE_ENUM(TextureWrap, Clamp, Repeat)

struct Sampling {
    DESCRIBED(Sampling)

    TextureFilter filter = TextureFilter::Bilinear;
    TextureWrap wrapU = TextureWrap::Clamp, wrapV = TextureWrap::Clamp;

    bool operator==(const Sampling&) const = default;
};

class Texture : public Asset {
    DESCRIBED(Texture)

    Texture() : Texture(1, 1, TextureFormat::Alpha) {}
    Texture(int width, int height, TextureFormat format) { Reset(width, height, format); }

    // All bytes become 0.
    void Reset(int width, int height, TextureFormat format);

    int Width() const { return m_Width; }
    int Height() const { return m_Height; }
    TextureFormat Format() const { return m_Format; }
    // Row by row; the first lies at v = 0.
    std::span<const std::uint8_t> Pixels() const { return m_Pixels; }
    // The same, to be written before the next picture is drawn.
    std::span<std::uint8_t> EditPixels();
    std::uint32_t Version() const { return m_Version; }

    // A software rasteriser compiles a shader anew for each way of sampling that it meets.
    Sampling sampling;

protected:
    void SetSizeWithoutPixels(int width, int height);

private:
    int m_Width = 0, m_Height = 0;
    TextureFormat m_Format = TextureFormat::Alpha;
    std::vector<std::uint8_t> m_Pixels;
    std::uint32_t m_Version = 0;
};

} // namespace engine
