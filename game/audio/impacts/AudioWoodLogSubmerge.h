// A floating log: it splashes once each time that it is tipped, and a knock is sometimes heard.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class AudioWoodLogSubmerge : public Component {
    DESCRIBED(AudioWoodLogSubmerge)

    void OnCollisionEnter(const Collision&) override;
    void OnCollisionStay(const Collision&) override;
    void OnCollisionExit(const Collision&) override;

    float volume = 1;
    SoundBus audioMixer;
    SoundClips clipsList, clipsHitList; // splashes; knocks
    float angleThreshold = 5;           // degrees of roll

private:
    float FoldedRoll() const;
    void CheckIfSubmerged();
    void LogHit();
    void ResetLog();
    Routine AwaitResetLog();
    void PlayAtPoint(Ref<SoundClip> clip, const Vec3& position, float scaleVolume);

    bool spawnSplash = false; // it has splashed, and has not rolled back since
};

} // namespace game
