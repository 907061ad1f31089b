// An animal on or beside the road. Its animations say what it does; it calls by itself now and then.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace game {

class Aux3dAmbient;

class ObstacleWildlifeAudioController : public Component {
    DESCRIBED(ObstacleWildlifeAudioController)

    void PlayCall() { StartRoutine(Call(0)); }
    void PlayWalk();
    void PlayRun();
    void PlayJump();
    void PlayIdle();
    void PlayDizzy();
    void PlayExcited();
    void WillCallCheck();

    void OnCreate() override;

    AudioClipsWithVolume IdleCall, IdleSmallCall, Jump, Running, Excited;
    AudioClipsWithVolume Walking;       // two clips for each kind of gait
    int CallChance = 5, AuxChance = 30; // one more than the per cent: of a call; of a noise beside a step
    float timerCheck = 1;               // s between two chances of a call
    bool randomizeSize = false;         // one in 25 is small
    bool randomizeRun = false;          // single clips in place of a loop
    bool isSmall = false;

private:
    void OnFrame() override;
    Routine Call(float delay);
    Routine PlayWalkAux(float delay);
    Routine PlayRunAux(float delay);
    void PlayOnceHeld(Ref<SoundClip> clip, float volume);
    void StartClip(const AudioClipsWithVolume& sound, bool loops);
    void HoldEmitter(float seconds);
    Routine DisableAux3dAmbient();

    Ref<SoundSource> audioSource;
    Ref<Aux3dAmbient> aux3dAmbient;
    float timer = 0;
    float auxTimer = 0; // s for which the emitter stays on
    int wildlifeKind = 0;
    bool isRunning = false, isIdle = false;
};

} // namespace game
