// The project's one table of layers. Name and number never change independently.
#pragma once

#include "engine/core/Describe.h"

namespace engine {

enum class Layer : uint8_t {
    Default = 0,
    Effects = 1,
    IgnoreCasts = 2,
    Ground = 3,
    UI = 5,
    Vehicle = 8,
    Scenery = 10,
    Packages = 11,
    HidesTruck = 13,
    WaterReflections = 14,
    Trunk = 15,
    DroppedPackage = 16,
    Packing3D = 17,
    UnderDialogUI = 18,
    SoundLevel = 19,
    Obstacles = 20,
    ReflectionOnly = 24,
    Enemy = 25,
};
DESCRIBE_ENUM(Layer, Default, Effects, IgnoreCasts, Ground, UI, Vehicle, Scenery, Packages, HidesTruck,
              WaterReflections, Trunk, DroppedPackage, Packing3D, UnderDialogUI, SoundLevel, Obstacles, ReflectionOnly,
              Enemy)

// A set of layers. In files: a list of names, or the bits as a number (-1 for all).
struct LayerMask {
    uint32_t bits = 0;

    template <std::same_as<Layer>... Layers>
    static constexpr LayerMask Of(Layers... layers) {
        return {(0u | ... | (1u << int(layers)))};
    }
    static constexpr LayerMask All() { return {~0u}; }

    constexpr bool Has(Layer layer) const { return bits >> int(layer) & 1; }
    constexpr LayerMask With(Layer layer) const { return {bits | Of(layer).bits}; }
    constexpr LayerMask Without(Layer layer) const { return {bits & ~Of(layer).bits}; }
    bool operator==(const LayerMask&) const = default;

    void ReadJson(const Json& json, Reading& reading);
    Json WriteJson() const { return bits; }
};

} // namespace engine
