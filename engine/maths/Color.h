// A colour as it is authored and seen (gamma 2.2), with straight alpha. In files: "e8523a", "e8523a80" or [r, g, b, a].
#pragma once

#include "engine/maths/Maths.h"

#include <optional>
#include <string_view>

namespace engine {

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Color FromRgb(uint32_t rgb, float alpha = 1) {
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
    }
    static std::optional<Color> FromHex(std::string_view hex); // 6 or 8 digits, with or without "#"

    Vec3 Linear() const { return glm::pow(glm::max(Vec3(r, g, b), 0.0f), Vec3(2.2f)); }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    bool operator==(const Color&) const = default;
    constexpr Color operator+(const Color& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color operator-(const Color& o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float k) const { return {r * k, g * k, b * k, a * k}; }
};

inline constexpr Color k_White{1, 1, 1, 1};
inline constexpr Color k_Black{0, 0, 0, 1};

} // namespace engine
