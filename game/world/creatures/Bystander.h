// Somebody by the road whom the truck all but runs into: cries out, leaps aside and comes back when it has gone. Those
// that don't leap make room for good once a truck has waited before them or honked.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace engine {
class SoundSource;
}

namespace game {

class Bystander final : public Component {
    DESCRIBED(Bystander)

    // The truck would touch them in so many seconds.
    void Startle(Object& truck, float secondsLeft);

    float Leap = 1.8f, LeapHeight = 0.6f, LeapSeconds = 0.4f; // m; who doesn't leap aside stays in the way
    float Patience = 2;                                       // s that they bear a truck before them
    AudioClipsWithVolume Cries;
    Ref<SoundSource> Voice;
    Ref<Object> Word; // shown over their head meanwhile

private:
    void OnFrame() override;
    Routine BeStartled(Ref<Object> truck, float secondsLeft);
    Routine MakeRoom(Ref<Object> truck, float afterSeconds);
    bool IsInTheWayOf(const Object& truck) const;
    Routine JumpTo(Vec3 target);
    void CryOut();
    void SetSolid(bool isSolid) const;

    bool m_IsStartled = false, m_IsMakingRoom = false;
};

} // namespace game
