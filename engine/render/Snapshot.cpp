#include "engine/render/Snapshot.h"

#include <zlib.h>

namespace engine {
namespace {

std::string BigEndian(std::size_t value) {
    return {static_cast<char>(value >> 24), static_cast<char>(value >> 16), static_cast<char>(value >> 8),
            static_cast<char>(value)};
}

std::string Chunk(const char* type, const std::string& data) {
    const std::string body = type + data;
    return BigEndian(data.size()) + body +
           BigEndian(crc32_z(0, reinterpret_cast<const Bytef*>(body.data()), body.size()));
}

// Flat colours shrink well with the "sub" filter, even at the quickest level of compression.
std::vector<Bytef> FilteredRows(const Snapshot& picture) {
    constexpr Bytef k_SubFilter = 1;
    std::vector<Bytef> rows;
    rows.reserve(picture.pixels.size() * 3 + picture.height);
    for (int y = picture.height - 1; y >= 0; --y) {
        rows.push_back(k_SubFilter);
        Snapshot::Pixel left{};
        for (int x = 0; x < picture.width; ++x) {
            const Snapshot::Pixel& pixel = picture.At(x, y);
            for (int channel = 0; channel < 3; ++channel)
                rows.push_back(static_cast<Bytef>(pixel[channel] - left[channel]));
            left = pixel;
        }
    }
    return rows;
}

} // namespace

std::string Snapshot::ToPng() const {
    const std::vector<Bytef> rows = FilteredRows(*this);
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, rows.data(), rows.size(), Z_BEST_SPEED);
    packed.resize(size);

    const std::string eightBitRgb{8, 2, 0, 0, 0};
    return "\x89PNG\r\n\x1a\n" + Chunk("IHDR", BigEndian(width) + BigEndian(height) + eightBitRgb) +
           Chunk("IDAT", packed) + Chunk("IEND", "");
}

} // namespace engine
