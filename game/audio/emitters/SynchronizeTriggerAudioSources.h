// When the truck enters its trigger, its loop falls into step with those of its neighbours that already play.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class SynchronizeTriggerAudioSources : public Component {
    DESCRIBED(SynchronizeTriggerAudioSources)

    void OnTriggerEnter(Collider& other) override;

    Ref<SoundSource> audioSource; // none: its object's
    std::vector<Ref<SoundSource>> syncAudiosources;
    Ref<Object> audioSourcesParent; // without a list, all sources beside this object, or beside its own, count
};

} // namespace game
