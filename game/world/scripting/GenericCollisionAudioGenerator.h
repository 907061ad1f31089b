// Plays one of its clips for whatever enters while the truck is creeping. Its source is off in between.
#pragma once

#include "game/Game.h"

namespace engine {
class SoundClip;
class SoundSource;
} // namespace engine

namespace game {

class GenericCollisionAudioGenerator final : public Component {
    DESCRIBED(GenericCollisionAudioGenerator)

    void OnTriggerEnter(Collider& other) override;

    std::vector<Ref<SoundClip>> clips;

private:
    Routine DisableSourceAfter(float seconds);

    Ref<SoundSource> audioSource;
    RoutineHandle m_Disabling;
};

} // namespace game
