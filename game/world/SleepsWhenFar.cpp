/*
 * Gathers the enabled animators and wildlife voices once, then looks four times a second whether
 * the truck is within range, and switches them to match.
 */
#include "game/world/SleepsWhenFar.h"

#include "engine/animation/Animator.h"
#include "game/audio/objects/ObstacleWildlifeAudioController.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(SleepsWhenFar) {
    BASE(Component);
    FIELD(range);
}

namespace {
constexpr float k_Interval = 0.25f;
}

void SleepsWhenFar::OnCreate() {
    // One that starts disabled is left out, or coming near would switch it on.
    for (const Ref<Component>& it : GetObject().FindAllInChildren<Component>(Search::IncludeInactive))
        if (it->IsEnabled() && (it.As<Animator>() || it.As<ObstacleWildlifeAudioController>()))
            m_Sleepers.push_back(it);
    CallRepeatedly(0, k_Interval, [this] { Look(); });
}

// Others may switch an animator on, so while it is far they are switched off each time.
void SleepsWhenFar::Look() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    // No truck counts as far.
    const bool isNear = truck && LengthSquared(truck->GetObject().Position() - GetObject().Position()) < Square(range);
    // Returns only if it was near already, so arriving switches them on just once.
    if (std::exchange(m_IsAwake, isNear) && isNear)
        return;
    for (const Ref<Component>& sleeper : m_Sleepers)
        if (sleeper)
            sleeper->SetEnabled(isNear);
}

} // namespace game
