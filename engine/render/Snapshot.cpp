/*
 * Converts pictures to PNG bytes and back. Writing filters the rows, packs them with zlib and
 * wraps them in chunks; reading leaves the decoding to stb_image. PNG stores the top row first and
 * a Snapshot the bottom one, so both ways turn the rows over.
 */
#include "engine/render/Snapshot.h"

#include <stb/stb_image.h>
#include <zlib.h>

namespace engine {
namespace {

// The highest byte comes first, as PNG wants it: 300 gives 0, 0, 1, 44.
std::string BigEndian(std::size_t value) {
    return {static_cast<char>(value >> 24), static_cast<char>(value >> 16), static_cast<char>(value >> 8),
            static_cast<char>(value)};
}

std::string Chunk(const char* type, const std::string& data) {
    const std::string body = type + data;
    // The length counts the data alone, while the checksum covers the type as well.
    return BigEndian(data.size()) + body +
           BigEndian(crc32_z(0, reinterpret_cast<const Bytef*>(body.data()), body.size()));
}

// Flat colours shrink well with the "sub" filter, even at the quickest level of compression.
std::vector<Bytef> FilteredRows(const Snapshot& picture, int channels) {
    constexpr Bytef k_SubFilter = 1;
    std::vector<Bytef> rows;
    // Each row needs one byte more than its pixels, for the number of its filter.
    rows.reserve(picture.pixels.size() * channels + picture.height);
    for (int y = picture.height - 1; y >= 0; --y) {
        rows.push_back(k_SubFilter);
        // The filter takes the pixel before a row's first as zero, so this must start afresh in
        // each row.
        Snapshot::Pixel left{};
        for (int x = 0; x < picture.width; ++x) {
            const Snapshot::Pixel& pixel = picture.At(x, y);
            // Differences wrap at 256: 10 after 250 is stored as 16, and 250 + 16 gives 10 again
            // when read.
            for (int channel = 0; channel < channels; ++channel)
                rows.push_back(static_cast<Bytef>(pixel[channel] - left[channel]));
            left = pixel;
        }
    }
    return rows;
}

} // namespace

std::string Snapshot::ToPng(bool withAlpha) const {
    const std::vector<Bytef> rows = FilteredRows(*this, withAlpha ? 4 : 3);
    // The bound is large enough for the worst case; compress2 then sets the size to what it really
    // wrote.
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, rows.data(), rows.size(), Z_BEST_SPEED);
    packed.resize(size);

    constexpr char k_BitsPerChannel = 8, k_Rgb = 2, k_Rgba = 6;
    const std::string format{k_BitsPerChannel, withAlpha ? k_Rgba : k_Rgb, 0, 0, 0};
    return "\x89PNG\r\n\x1a\n" + Chunk("IHDR", BigEndian(width) + BigEndian(height) + format) + Chunk("IDAT", packed) +
           Chunk("IEND", "");
}

std::optional<Snapshot> Snapshot::FromPng(std::span<const std::uint8_t> bytes) {
    Snapshot picture;
    // Asking for four channels makes stb_image expand other layouts, so that its rows fit Pixel
    // byte for byte.
    const std::unique_ptr<stbi_uc, decltype(&stbi_image_free)> fromTop(
        stbi_load_from_memory(bytes.data(), int(bytes.size()), &picture.width, &picture.height, nullptr, sizeof(Pixel)),
        stbi_image_free);
    if (!fromTop)
        return std::nullopt;
    const std::size_t width = picture.width, rowBytes = width * sizeof(Pixel);
    picture.pixels.resize(width * picture.height);
    for (int y = 0; y < picture.height; ++y)
        std::memcpy(&picture.pixels[y * width], fromTop.get() + (picture.height - 1 - y) * rowBytes, rowBytes);
    return picture;
}

} // namespace engine
