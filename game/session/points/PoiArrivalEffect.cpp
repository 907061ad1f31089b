/*
 * Plays the animation and sound of an arrival once the screen's fade is over, and holds the load
 * for a while. Play starts the routine that waits and then does this.
 */
#include "game/session/points/PoiArrivalEffect.h"

#include "engine/animation/Animator.h"
#include "game/audio/AudioManager.h"
#include "game/input/InputController.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/skills/sticky/StickyCargoSkill.h"

namespace game {

DESCRIBE(PoiArrivalEffect) {
    BASE(Component);
    FIELD(m_Animator);
    FIELD(m_TriggerName);
    FIELD(m_StickyCargoDuration);
    OPERATION(Play);
}

void PoiArrivalEffect::Play() {
    if (!m_Animator)
        return Log::Warning("PoiArrivalEffect: no animator assigned.");
    // A second call replaces a routine that is still waiting, so one arrival isn't played twice.
    m_Routine.Stop();
    m_Routine = StartRoutine(PlayAfterFade());
}

Routine PoiArrivalEffect::PlayAfterFade() {
    // Waiting at least one frame catches a fade that starts in the same frame as Play.
    do
        co_await NextFrame{};
    while (InputController::IsFadeInProgress);
    if (!m_Animator)
        co_return;

    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance(); truck && m_StickyCargoDuration > 0)
        if (const auto sticky = truck->GetObject().FindInChildren<StickyCargoSkill>(Search::IncludeInactive))
            sticky->AddStickyCargoForExternalSkill(m_StickyCargoDuration);
    AudioManager::Play(&GameAudioSettings::UITeleportArrival);
    m_Animator->SetTrigger(m_TriggerName);
}

} // namespace game
