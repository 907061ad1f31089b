// How a draw's pixels meet what is in the target already. The numbers of the enumerations stand in content files.
#pragma once

#include "engine/core/Describe.h"

namespace engine {

// Since files hold the numbers, the order is fixed: SrcAlpha is 5, and a factor put in before it
// would change what existing content means. The same goes for the enumerations below.
enum class BlendFactor : uint8_t {
    Zero,
    One,
    DstColor,
    SrcColor,
    OneMinusDstColor,
    SrcAlpha,
    OneMinusSrcColor,
    DstAlpha,
    OneMinusDstAlpha,
    SrcAlphaSaturate,
    OneMinusSrcAlpha
};
DESCRIBE_ENUM(BlendFactor, Zero, One, DstColor, SrcColor, OneMinusDstColor, SrcAlpha, OneMinusSrcColor, DstAlpha,
              OneMinusDstAlpha, SrcAlphaSaturate, OneMinusSrcAlpha)

enum class BlendOperation : uint8_t { Add, Subtract, ReverseSubtract, Min, Max };
DESCRIBE_ENUM(BlendOperation, Add, Subtract, ReverseSubtract, Min, Max)

// Disabled always passes.
enum class Comparison : uint8_t { Disabled, Never, Less, Equal, LessEqual, Greater, NotEqual, GreaterEqual, Always };
DESCRIBE_ENUM(Comparison, Disabled, Never, Less, Equal, LessEqual, Greater, NotEqual, GreaterEqual, Always)

enum class CullMode : uint8_t { Off, Front, Back };
DESCRIBE_ENUM(CullMode, Off, Front, Back)

enum class StencilOperation : uint8_t {
    // The two kinds of counting differ at the ends of the eight bits: from 255, IncrementSaturate
    // stays at 255 while IncrementWrap goes to 0.
    Keep,
    Zero,
    Replace,
    IncrementSaturate,
    DecrementSaturate,
    Invert,
    IncrementWrap,
    DecrementWrap
};
DESCRIBE_ENUM(StencilOperation, Keep, Zero, Replace, IncrementSaturate, DecrementSaturate, Invert, IncrementWrap,
              DecrementWrap)

struct BlendState {
    DESCRIBED(BlendState)

    enum Channel : uint8_t { Alpha = 1, Blue = 2, Green = 4, Red = 8, All = 15 };

    // By default the source counts whole and the target not at all, so a draw replaces what was
    // there.
    BlendFactor source = BlendFactor::One, destination = BlendFactor::Zero;
    BlendFactor sourceAlpha = BlendFactor::One, destinationAlpha = BlendFactor::Zero;
    BlendOperation operation = BlendOperation::Add;
    uint8_t writeMask = All;

    // The other side takes over this writeMask, so a mask alone does not count as blending:
    // writing only Alpha with default factors gives false.
    bool Blends() const { return *this != BlendState{.writeMask = writeMask}; }
    bool operator==(const BlendState&) const = default;
};

// Both leave in the target's alpha how much of it is covered.
inline constexpr BlendState k_BlendByAlpha{BlendFactor::SrcAlpha, BlendFactor::OneMinusSrcAlpha, BlendFactor::One,
                                           BlendFactor::OneMinusSrcAlpha};
inline constexpr BlendState k_BlendPremultiplied{BlendFactor::One, BlendFactor::OneMinusSrcAlpha, BlendFactor::One,
                                                 BlendFactor::OneMinusSrcAlpha};

struct DepthState {
    DESCRIBED(DepthState)

    bool writes = true;
    // Less rejects a surface at the very depth that is already stored, so what is laid exactly
    // over another needs LessEqual.
    Comparison comparison = Comparison::Less;

    bool operator==(const DepthState&) const = default;
};

struct RasterState {
    DESCRIBED(RasterState)

    CullMode cull = CullMode::Back;
    // Negative values pull a surface towards the viewer.
    float offsetFactor = 0, offsetUnits = 0; // of the depth, by slope and constant

    bool operator==(const RasterState&) const = default;
};

// The same for both faces.
struct StencilState {
    DESCRIBED(StencilState)

    bool enabled = false;
    uint8_t reference = 0, readMask = 255, writeMask = 255;
    Comparison comparison = Comparison::Always;
    // pass applies when both tests succeed, fail when the stencil test does not, and depthFail
    // when only the depth test does not.
    StencilOperation pass = StencilOperation::Keep, fail = StencilOperation::Keep, depthFail = StencilOperation::Keep;

    bool operator==(const StencilState&) const = default;
};

struct RenderState {
    DESCRIBED(RenderState)

    BlendState blend;
    DepthState depth;
    RasterState raster;
    StencilState stencil;

    // Compares all four parts with every field, so states that differ only in a disabled stencil's
    // reference are unequal.
    bool operator==(const RenderState&) const = default;
};

} // namespace engine
