// Plays one of its clips now and then, while anything is inside its trigger.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class RandomStaticAmbientAudioController : public Component {
    DESCRIBED(RandomStaticAmbientAudioController)

    void OnCreate() override;
    void OnTriggerEnter(Collider&) override { Switch(true); }
    void OnTriggerExit(Collider&) override { Switch(false); }

    SoundClips audioClips;
    int spawnPerMinuteRate = 1; // at least

private:
    void Switch(bool isOn);
    void OnFrame() override;

    Ref<SoundSource> audioSource;
    float timeSinceLastSpawn = 0; // 0: the next frame plays
};

} // namespace game
