// Somebody beside the road whom the truck all but runs into: cries out, leaps aside and comes back when it has gone.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace engine {
class SoundSource;
}

namespace game {

class Bystander final : public Component {
    DESCRIBED(Bystander)

    void Startle(Object& truck);

    float Leap = 1.8f, LeapHeight = 0.6f, LeapSeconds = 0.4f; // m; who doesn't leap aside stays in the way
    float Patience = 3;                                       // s that they then bear a truck before them
    AudioClipsWithVolume Cries;
    Ref<SoundSource> Voice;
    Ref<Object> Word; // shown over their head meanwhile
    WiredEvent<> OnPatienceLost;

private:
    Routine BeStartled(Ref<Object> truck);
    Routine JumpTo(Vec3 target);
    void CryOut();
    void SetSolid(bool isSolid) const;

    bool m_IsStartled = false;
};

} // namespace game
