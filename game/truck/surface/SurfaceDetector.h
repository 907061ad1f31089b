// Notices, on a wheel's collider, whether the wheel is in one kind of surface. It announces changes once a frame, and
// sleeps while it is in none.
#pragma once

#include "engine/maths/Color.h"
#include "engine/scene/WiredEvent.h"
#include "game/Game.h"
#include "game/truck/surface/SurfaceType.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class SurfaceController;
class TerrainDetector;

class SurfaceDetector final : public Component {
    DESCRIBED(SurfaceDetector)

    bool InSurface() const { return !m_InSurfaces.empty(); }

    void ReportStayingInSurface(SurfaceController& surface);
    void ReportExitFromSurface(SurfaceController& surface);
    // Forgets every volume, for a teleport. Listeners that heard of an entry hear of the exit.
    void ResetSurfaceState();

    // Gives the wheel's particles the colours that the current terrain has for this kind of surface.
    void ApplyCurrentTerrainSettings();
    static void SetSurfaceSettings(ParticleSystem& particles, float rodMultiplier, const Color& startColor,
                                   const Color& endColor);

    void OnCreate() override;
    void OnLateFrame() override;
    void Validate(Validation& validation) override;

    SurfaceType DetectedSurface = SurfaceType::Roadside;
    // While inside, the first is repeated in 16 frames of every 32.
    WiredEvent<Ref<SurfaceController>> OnStaysInSurface, OnExitsSurface;
    bool ReportSurfacesSeparately = false; // every report goes straight to the events, and no state is kept
    Ref<ParticleSystem> CloudParticles, GravelParticles;
    std::vector<Ref<ParticleSystem>> ExtraCloudParticles;

private:
    void Announce(bool isInside);
    void SetSleeping(bool isSleeping);

    std::vector<Ref<SurfaceController>> m_InSurfaces;
    Ref<SurfaceController> m_LastEnteredSurface, m_LastExitedSurface;
    Ref<TerrainDetector> m_TerrainDetector;
    bool m_WasInSurface = false;
    bool m_Sleeping = false;
};

} // namespace game
