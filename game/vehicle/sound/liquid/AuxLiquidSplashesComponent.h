// Single splashes: on entering a liquid, sinking into it, and bumping along under it.
#pragma once

#include "game/foundation/kinds/WaterSurfaceType.h"
#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class AuxLiquidSplashesComponent : public SoundComponent {
    DESCRIBED(AuxLiquidSplashesComponent)

    AuxLiquidSplashesComponent();

    void PlaySplash(WaterSurfaceType surfaceType, float depthBelowSurface);
    void PlaySubmerge(WaterSurfaceType surfaceType); // the same in any liquid
    void PlayUnderwaterBump(WaterSurfaceType surfaceType, float volume);
    void PlayWaveSplash(WaterSurfaceType surfaceType, float volume);

    SoundClips waterSplashSmallClips, waterSplashBigClips, waterSplashGiantClips;
    SoundClips waterMediumSubmergeClips, waterUnderwaterBumpClips, waterShallowBigClips;
    SoundClips carWindowDropletsClips;
    SoundClips mudSplashSmallClips, mudSplashBigClips, mudUnderwaterBumpClips;
};

} // namespace game
