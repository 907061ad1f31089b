/*
 * The events only set a flag; the rate is written from it every late frame, so a value that other
 * code gave rateOverTime earlier in the frame does not last.
 */
#include "game/truck/particles/ParticlesForSurface.h"

#include "engine/render/particles/ParticleSystem.h"
#include "game/truck/surface/SurfaceController.h"

namespace game {

DESCRIBE(ParticlesForSurface) {
    BASE(Component);
    FIELD(Particles);
    FIELD(m_EmissionOverTimeInSurface);
    FIELD(m_EmissionOverTimeOutsideSurface);
    OPERATION(OnStaysInSurface);
    OPERATION(OnExitsFromSurface);
}

void ParticlesForSurface::OnLateFrame() {
    if (Particles)
        Particles->rateOverTime = float(m_InSurface ? m_EmissionOverTimeInSurface : m_EmissionOverTimeOutsideSurface);
}

} // namespace game
