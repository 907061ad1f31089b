// A texture that is drawn into, by a camera or a command buffer. Its pixels exist only on the device.
#pragma once

#include "engine/render/Texture.h"

namespace engine {

enum class TargetFormat {
    None,
    R8G8B8A8_UNorm,
    R8_UNorm,
    R16G16B16A16_SFloat,
    D16_UNorm,
    D24_UNorm_S8_UInt,
    D32_SFloat_S8_UInt
};
DESCRIBE_ENUM(TargetFormat, None, R8G8B8A8_UNorm, R8_UNorm, R16G16B16A16_SFloat, D16_UNorm, D24_UNorm_S8_UInt,
              D32_SFloat_S8_UInt)

// Shaders develop their own colours, so a picture needs no more than these.
inline constexpr TargetFormat k_ColorFormat = TargetFormat::R8G8B8A8_UNorm;
inline constexpr TargetFormat k_DepthFormat = TargetFormat::D24_UNorm_S8_UInt;
inline constexpr TargetFormat k_ShadowFormat = TargetFormat::D16_UNorm;

struct TargetShape {
    DESCRIBED(TargetShape)

    int width = 1, height = 1, samples = 1;
    TargetFormat color = k_ColorFormat, depth = k_DepthFormat; // without colour, shaders read the depth
    bool comparesDepth = false;                                // they read it as a shadow map

    bool operator==(const TargetShape&) const = default;
};

class RenderTexture : public Texture {
    DESCRIBED(RenderTexture)

    RenderTexture() : RenderTexture(TargetShape{}) {}
    explicit RenderTexture(const TargetShape& shape) { Reshape(shape); }
    // With the samples of the quality level, a camera that draws into it needs no shaders compiled anew.
    RenderTexture(int width, int height, int samples = 1) : RenderTexture(TargetShape{width, height, samples}) {}

    const TargetShape& Shape() const { return shape; }
    // If that changes anything, what was drawn is lost. It begins as transparent black.
    void Reshape(const TargetShape& wanted);
    void Resize(int width, int height);

    void OnLoaded() override { Reshape(shape); }

private:
    TargetShape shape;
};

} // namespace engine
