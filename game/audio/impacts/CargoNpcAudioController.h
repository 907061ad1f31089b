// What a passenger has to say about the driving. It is enabled only off the bed, where it watches for a fall.
#pragma once

#include "engine/sound/SoundClip.h"
#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

class PhonemeSettings;

class CargoNpcAudioController : public Component {
    DESCRIBED(CargoNpcAudioController)

    bool isEjected() const { return _isEjected; }
    void EjectedFromTrunk(); // once, until the next landing
    void LandsInTrunk();
    void NpcStopMusic();
    void NpcPlayMusic();

    void PlayFalling() { React("falling", fallingClips); }
    void PlayExcited() { React("excited", excitedClips); }
    void PlayTired() { React("tired", {}); }
    void PlayScared() { React("scared", {}); }
    void GForceReaction(); // to a crest or a bump: a whoop at speed, else a sigh
    void PlayHurt(float volume);
    void PlayReaction(Ref<SoundClip> clip, float volume);

    void OnCreate() override;

    Ref<PhonemeSettings> phonemeSettings;
    SoundClips fallingClips, excitedClips, hurtClips; // for a passenger without a voice

private:
    void OnPhysicsStep() override;
    void React(std::string_view reaction, const SoundClips& fallback);

    Ref<RigidBody> m_MyRigid;
    bool _isEjected = false;
};

} // namespace game
