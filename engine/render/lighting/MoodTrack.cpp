/*
 * Late in each frame takes the point that lies focusDistance ahead of the main camera, blends the
 * two moods around its z and writes the result into the land's atmosphere and sun. MoodAt searches
 * by halving, so moods must be sorted by z.
 */
#include "engine/render/lighting/MoodTrack.h"

#include "engine/render/camera/Camera.h"
#include "engine/render/lighting/Atmosphere.h"
#include "engine/render/lighting/Light.h"

namespace engine {

DESCRIBE(Mood) {
    FIELD(z);
    FIELD(fogStart);
    FIELD(fogEnd);
    FIELD(fogMost);
    FIELD(fogColor);
    FIELD(sunIntensity);
    FIELD(skyIntensity);
}

DESCRIBE(MoodTrack) {
    BASE(Component);
    FIELD(moods);
    FIELD(focusDistance);
    STATE(isFogHeld);
}

void MoodTrack::OnLateFrame() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera || moods.empty())
        return;
    const Object& eye = camera->GetObject();
    // From z 10, looking straight along +z, 72 metres ahead gives 82; a slanted look gives less.
    const Mood mood = MoodAt(eye.Position().z + eye.Forward().z * focusDistance);
    m_Fog = {mood.fogColor, mood.fogStart, mood.fogEnd};
    // Only the land's own, which are the oldest: a stage that is shown later brings its own light.
    if (const Ref<Atmosphere> atmosphere = Atmosphere::OfLand()) {
        if (!isFogHeld)
            atmosphere->SetFog(m_Fog);
        // Not part of the span, so these two change even while the fog is held.
        atmosphere->fogMost = mood.fogMost;
        atmosphere->skyIntensity = mood.skyIntensity;
    }
    const auto& lights = Light::AllEnabled();
    // Takes the first sun, whereas Light::Sun returns the last.
    if (const auto sun = std::ranges::find(lights, LightKind::Sun, &Light::kind); sun != lights.end())
        (*sun)->intensity = mood.sunIntensity;
}

Mood MoodTrack::MoodAt(float z) const {
    // Before the first mood and from the last one on, that mood holds unchanged.
    const auto next = std::ranges::upper_bound(moods, z, {}, &Mood::z);
    if (next == moods.begin() || next == moods.end())
        return next == moods.begin() ? moods.front() : moods.back();
    // Here from.z <= z < to.z, so the divisor is never zero, even where moods share a z.
    const Mood &from = *(next - 1), &to = *next;
    const float t = SmoothStep(InverseLerp(from.z, to.z, z));
    return {z,
            Lerp(from.fogStart, to.fogStart, t),
            Lerp(from.fogEnd, to.fogEnd, t),
            Lerp(from.fogMost, to.fogMost, t),
            Lerp(from.fogColor, to.fogColor, t),
            Lerp(from.sunIntensity, to.sunIntensity, t),
            Lerp(from.skyIntensity, to.skyIntensity, t)};
}

} // namespace engine
