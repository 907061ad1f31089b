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
}

DESCRIBE(PostProfile) {
    BASE(Asset);
    FIELD(bloom);
    FIELD(chromaticAberration);
    FIELD(colorGrading);
}

namespace {

template <class Effect, class... Values>
void Override(std::optional<Effect>& effect, const std::optional<Effect>& stronger, Values Effect::*... values) {
    if (!stronger)
        return;
    Effect& held = effect ? *effect : effect.emplace();
    ((held.*values = *stronger.*values ? *stronger.*values : held.*values), ...);
}

} // namespace

void PostEffects::OverrideWith(const PostEffects& stronger) {
    Override(bloom, stronger.bloom, &Bloom::intensity, &Bloom::threshold, &Bloom::fastMode);
    Override(chromaticAberration, stronger.chromaticAberration, &ChromaticAberration::intensity,
             &ChromaticAberration::fastMode);
    Override(colorGrading, stronger.colorGrading, &ColorGrading::temperature, &ColorGrading::saturation,
             &ColorGrading::contrast);
}

} // namespace engine
