/*
 * Lists the fields of the effects and their profile, merges one set of effects over another value
 * by value, for which callers go from the lowest priority to the highest, and works out how far a
 * lens blurs the far distance.
 */
#include "engine/render/effects/PostProfile.h"

namespace engine {

DESCRIBE(Bloom) {
    FIELD(intensity);
    FIELD(threshold);
    FIELD(fastMode);
}

DESCRIBE(ChromaticAberration) {
    FIELD(intensity);
    FIELD(fastMode);
}

DESCRIBE(ColorGrading) {
    FIELD(temperature);
    FIELD(saturation);
    FIELD(contrast);
    FIELD(toneCurveGamma);
    FIELD(gamma);
}

DESCRIBE(DepthOfField) {
    FIELD(focusDistance);
    FIELD(aperture);
    FIELD(focalLength);
}

DESCRIBE(PostProfile) {
    BASE(Asset);
    FIELD(bloom);
    FIELD(chromaticAberration);
    FIELD(colorGrading);
    FIELD(depthOfField);
}

namespace {

template <class Effect, class... Values>
void Override(std::optional<Effect>& effect, const std::optional<Effect>& stronger, Values Effect::*... values) {
    if (!stronger)
        return;
    // A value counts as given if it is present, even as 0 or false, so a stronger intensity of 0
    // switches an effect off.
    Effect& held = effect ? *effect : effect.emplace();
    ((held.*values = *stronger.*values ? *stronger.*values : held.*values), ...);
}

} // namespace

float DepthOfField::FarBlur() const {
    constexpr float k_FilmHeight = 0.024f;
    const float lens = focalLength.value_or(0) / 1000, beyondLens = focusDistance.value_or(0) - lens;
    // A missing aperture compares as less than any number, and a focus within the focal length
    // gives 0 too, so nothing divides by zero. For 50 mm at f/2 focused at 5.05 m, 0.0025 / (2 * 5
    // * 0.024) is about 0.0104, or 11 lines of 1080.
    return aperture > 0 && beyondLens > 0 ? lens * lens / (*aperture * beyondLens * k_FilmHeight) : 0;
}

void PostEffects::OverrideWith(const PostEffects& stronger) {
    Override(bloom, stronger.bloom, &Bloom::intensity, &Bloom::threshold, &Bloom::fastMode);
    Override(chromaticAberration, stronger.chromaticAberration, &ChromaticAberration::intensity,
             &ChromaticAberration::fastMode);
    Override(colorGrading, stronger.colorGrading, &ColorGrading::temperature, &ColorGrading::saturation,
             &ColorGrading::contrast, &ColorGrading::toneCurveGamma, &ColorGrading::gamma);
    Override(depthOfField, stronger.depthOfField, &DepthOfField::focusDistance, &DepthOfField::aperture,
             &DepthOfField::focalLength);
}

} // namespace engine
