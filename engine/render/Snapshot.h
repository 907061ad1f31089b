// A finished picture in memory, and its PNG form.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine {

struct Snapshot {
    using Pixel = std::array<std::uint8_t, 4>; // red, green, blue, alpha

    int width = 0, height = 0;
    std::vector<Pixel> pixels; // row by row, from the bottom

    const Pixel& At(int x, int y) const { return pixels[static_cast<std::size_t>(y) * width + x]; }
    // To and from the bytes of a PNG file; none if they are no picture.
    std::string ToPng(bool withAlpha = false) const;
    static std::optional<Snapshot> FromPng(std::span<const std::uint8_t> bytes);
};

} // namespace engine
