// The horn: a loop, with a start and an end clip if it has them. Its first clip is the default loop.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class HornComponent : public SoundComponent {
    DESCRIBED(HornComponent)

    HornComponent();

    void PlayHorn();
    // With an end clip the loop plays on and the caller ends it; without, it fades and stops.
    void StopHorn();
    void PlayBigHorn();
    void SetFadeVolume(float fadePercentage, bool isFadeIn);

    void SetHornLoopClip(Ref<SoundClip> clip, float clipVolume);
    void SetHornStartClip(Ref<SoundClip> clip) { HornStart = clip; }
    void SetHornEndClip(Ref<SoundClip> clip) { HornEnd = clip; }
    void SetDefaultClip();

    Ref<SoundClip> HornStart, HornEnd;
    Ref<SoundClip> bigHornClip;

    Ref<SoundClip> m_HornLoop; // set by a horn skill
    bool isFadingOut = false;
};

} // namespace game
