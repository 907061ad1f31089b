// Switches a particle system between two rates over time, as a surface detector's events tell it.
#pragma once

#include "game/Game.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class SurfaceController;

class ParticlesForSurface : public Component {
    DESCRIBED(ParticlesForSurface)

    void OnStaysInSurface(Ref<SurfaceController>) { m_InSurface = true; }
    void OnExitsFromSurface(Ref<SurfaceController>) { m_InSurface = false; }

    void OnLateFrame() override;

    Ref<ParticleSystem> Particles;
    int m_EmissionOverTimeInSurface = 10, m_EmissionOverTimeOutsideSurface = 0;

private:
    bool m_InSurface = false;
};

} // namespace game
