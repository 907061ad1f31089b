// The effects that a post-processing volume asks for. A value that is left out stays as volumes of lower priority have
// it.
#pragma once

#include "engine/scene/Asset.h"

namespace engine {

// Bright parts of the picture glow.
struct Bloom {
    DESCRIBED(Bloom)

    std::optional<float> intensity; // 0 is off
    std::optional<float> threshold; // the brightness, as displayed, from which they do
    std::optional<bool> fastMode;   // at half the resolution
};

// Colours part towards the corners.
struct ChromaticAberration {
    DESCRIBED(ChromaticAberration)

    std::optional<float> intensity; // 0 is off, 1 strong
    std::optional<bool> fastMode;   // three reads in place of five
};

struct ColorGrading {
    DESCRIBED(ColorGrading)

    std::optional<float> temperature, saturation, contrast; // -100 to 100
};

struct PostEffects {
    void OverrideWith(const PostEffects& stronger);

    std::optional<Bloom> bloom;
    std::optional<ChromaticAberration> chromaticAberration;
    std::optional<ColorGrading> colorGrading;
};

class PostProfile : public Asset, public PostEffects {
    DESCRIBED(PostProfile)
};

} // namespace engine
