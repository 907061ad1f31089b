// The cooked form of a photo: a coloured picture of a model on a clear ground, for the interface.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct PhotoData {
    using Pixel = std::array<std::uint8_t, 4>; // as displayed, straight alpha

    int width = 0, height = 0;
    std::vector<Pixel> pixels; // the lowest row first

    // Half as wide and high.
    PhotoData Halved() const;
    // Gives the clear pixels along the outline a neighbour's colour, which filtering would otherwise darken.
    void Bleed();

    // Flat faces make long runs of one colour, and are written as such.
    std::string Write() const;
    // None if the bytes are not a whole photo.
    static std::optional<PhotoData> Read(std::string_view bytes);
    // Without unpacking it.
    static std::optional<std::array<int, 2>> ReadSize(std::string_view bytes);
};

} // namespace engine
