// The effects that a post-processing volume asks for. A value that is left out stays as volumes of lower priority have
// it.
#pragma once

#include "engine/maths/Maths.h"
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
    std::optional<float> toneCurveGamma;                    // above 1 it darkens the middle tones; 0 counts as 1
    std::optional<Vec4> gamma;                              // they lean to its colour, and brighten by its w
};

// What is nearer or farther than the focus blurs, as with that lens.
struct DepthOfField {
    DESCRIBED(DepthOfField)

    std::optional<float> focusDistance; // metres
    std::optional<float> aperture;      // the f-number; 0 is off
    std::optional<float> focalLength;   // millimetres; 0 is off

    // The circle that the far distance blurs to, in heights of the screen; 0 if it is off.
    float FarBlur() const;
};

struct PostEffects {
    void OverrideWith(const PostEffects& stronger);

    std::optional<Bloom> bloom;
    std::optional<ChromaticAberration> chromaticAberration;
    std::optional<ColorGrading> colorGrading;
    std::optional<DepthOfField> depthOfField;
};

class PostProfile : public Asset, public PostEffects {
    DESCRIBED(PostProfile)
};

} // namespace engine
