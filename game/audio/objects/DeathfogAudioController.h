// The sound of a deadly fog as it rolls from here to the truck.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class DeathfogAudioController : public Component {
    DESCRIBED(DeathfogAudioController)

    void PlayDeathfogExpansion();

    Ref<SoundClip> killzoneExpansionClip;
    SoundBus audioMixer;

private:
    Routine ExpandKillzone(Ref<Object> sound, Vec3 spawnPosition);
};

} // namespace game
