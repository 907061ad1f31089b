/*
 * Reports from the volumes only edit a list, and the late frame compares that list with what was
 * last announced and raises the events. A first stay wakes the detector, and a late frame that
 * finds the list empty puts it back to sleep. Announcements also go to the TerrainDetector of the
 * same object, if there is one, which decides what surface the wheel gets.
 */
#include "game/truck/surface/SurfaceDetector.h"

#include "engine/core/Lists.h"
#include "engine/render/particles/ParticleSystem.h"
#include "engine/scene/Validation.h"
#include "game/truck/particles/ParticleFxController.h"
#include "game/truck/surface/SurfaceController.h"
#include "game/truck/surface/TerrainDetector.h"
#include "game/truck/surface/TerrainSettings.h"
#include "game/truck/surface/TerrainThemeSettings.h"

namespace game {

DESCRIBE(SurfaceDetector) {
    BASE(Component);
    FIELD(DetectedSurface);
    FIELD(OnStaysInSurface);
    FIELD(OnExitsSurface);
    FIELD(ReportSurfacesSeparately);
    FIELD(CloudParticles);
    FIELD(GravelParticles);
    FIELD(ExtraCloudParticles);
    OPERATION(InSurface);
}

void SurfaceDetector::OnCreate() {
    m_TerrainDetector = Get<TerrainDetector>();
    m_InSurfaces.reserve(4);
    // A detector that is disabled from the start doesn't count as sleeping, so no stay report will
    // switch it on.
    if (IsEnabled())
        SetSleeping(true);
}

void SurfaceDetector::ReportStayingInSurface(SurfaceController& surface) {
    if (ReportSurfacesSeparately)
        return OnStaysInSurface.Raise(&surface);
    // Set by every stay, not just the first, so in overlapping volumes it is the one that reported
    // last.
    m_LastEnteredSurface = &surface;
    AddOnce(m_InSurfaces, &surface);
    if (m_Sleeping)
        SetSleeping(false);
}

void SurfaceDetector::ReportExitFromSurface(SurfaceController& surface) {
    if (ReportSurfacesSeparately)
        return OnExitsSurface.Raise(&surface);
    m_LastExitedSurface = &surface;
    // Raises nothing yet. Leaving one of two overlapping volumes keeps the list filled, and
    // swapping one volume for another between two late frames shows no change at all.
    std::erase(m_InSurfaces, m_LastExitedSurface);
}

void SurfaceDetector::ResetSurfaceState() {
    m_InSurfaces.clear();
    // Raised at once; with the flag cleared, the next late frame doesn't announce the exit again.
    // The terrain detector isn't told, as it has a reset of its own.
    if (std::exchange(m_WasInSurface, false))
        OnExitsSurface.Raise(m_LastEnteredSurface);
}

void SurfaceDetector::OnLateFrame() {
    if (ReportSurfacesSeparately)
        return;
    const bool isInside = InSurface();
    // Frame 40 gives 8 and repeats the entry; frame 50 gives 18 and stays quiet unless something
    // changed.
    const bool echoes = isInside && Clock::FrameNumber() % 32 < 16;
    if (isInside != m_WasInSurface || echoes)
        Announce(isInside);
    // Comes after the announcement, because a disabled detector would have no late frame left in
    // which to raise the exit.
    if (!isInside)
        SetSleeping(true);
}

void SurfaceDetector::Announce(bool isInside) {
    if (isInside)
        OnStaysInSurface.Raise(m_LastEnteredSurface);
    else
        OnExitsSurface.Raise(m_LastExitedSurface);
    m_WasInSurface = isInside;
    if (!m_TerrainDetector)
        return;
    // After an exit, the terrain detector recolours for a surface that the wheel is still in, if
    // there is one.
    if (isInside)
        ApplyCurrentTerrainSettings();
    m_TerrainDetector->OnSurfaceDetectorChanged(*this);
}

void SurfaceDetector::SetSleeping(bool isSleeping) {
    m_Sleeping = isSleeping;
    SetEnabled(!isSleeping);
}

void SurfaceDetector::ApplyCurrentTerrainSettings() {
    // If any link from the terrain detector to the theme is missing, the particles keep the
    // colours they have.
    const TerrainSettings* terrain = m_TerrainDetector ? m_TerrainDetector->CurrentTerrain.Get() : nullptr;
    const SurfaceSettings* settings = terrain ? terrain->GetSettingsForSurface(DetectedSurface) : nullptr;
    const TerrainThemeSettings* theme = settings ? settings->ThemeSettings.Get() : nullptr;
    if (!theme)
        return;
    const auto recolour = [&](const Ref<ParticleSystem>& particles, const std::array<Color, 2>& colors) {
        if (particles)
            SetSurfaceSettings(*particles, theme->ParticlesRODMultiplier, colors[0], colors[1]);
    };
    recolour(CloudParticles, theme->DustCloudColors);
    for (const Ref<ParticleSystem>& particles : ExtraCloudParticles)
        recolour(particles, theme->DustCloudColors);
    recolour(GravelParticles, theme->GravelColors);
}

void SurfaceDetector::SetSurfaceSettings(ParticleSystem& particles, float rodMultiplier, const Color& startColor,
                                         const Color& endColor) {
    particles.startColor = {startColor, endColor};
    if (const auto controller = particles.Get<ParticleFxController>())
        controller->CurrentRodMultiplier = rodMultiplier;
}

void SurfaceDetector::Validate(Validation& validation) {
    // Gives one error however many entries are empty; recolouring skips them.
    if (std::ranges::any_of(ExtraCloudParticles, [](const auto& particles) { return !particles; }))
        validation.Error("an entry of the extra cloud particles of \"{}\" is missing", Name());
}

} // namespace game
