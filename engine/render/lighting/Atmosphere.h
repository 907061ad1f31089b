// The light of sky and ground, and the fog, whose colour is also that of the far sky. The newest one counts.
#pragma once

#include "engine/maths/Color.h"
#include "engine/scene/Listed.h"

namespace engine {

// How fog thickens on the way to its end: evenly from its start, or from the eye on, at once or slowly at first.
enum class FogMode { Linear = 1, Exponential = 2, ExponentialSquared = 3 };
DESCRIBE_ENUM(FogMode, Linear, Exponential, ExponentialSquared)

struct FogSpan {
    Color color;
    float start = 0, end = 0;
};

class Atmosphere : public Listed<Atmosphere> {
    DESCRIBED(Atmosphere)

    // The oldest: a stage that is shown later brings its own. None without any.
    static Ref<Atmosphere> OfLand() { return AllEnabled().empty() ? nullptr : AllEnabled().front(); }

    FogSpan GetFog() const { return {fogColor, fogStart, fogEnd}; }
    void SetFog(const FogSpan& fog);

    // Intensities are factors on the linear colours.
    Color skyColor = Color::FromRgb(0x8fb4d0);
    float skyIntensity = 0.62f;
    Color groundColor = Color::FromRgb(0x5f6f5a);
    float groundIntensity = 0.35f;

    // Under the open sky clouds cast their shadows and distant land bends; see DistantLand.h and SurfaceShaders.h.
    bool isOpenAir = false;

    bool fogEnabled = true;
    FogMode fogMode = FogMode::Linear;
    Color fogColor = Color::FromRgb(0xb9d8d6);
    float fogStart = 66, fogEnd = 215; // metres from the camera
    float fogMost = 0.92f;
    // From so many metres below the camera the fog thickens, to twice as much that much lower still.
    float hollowStart = 30, hollowDepth = 14;
};

} // namespace engine
