// Raises wired events for what enters, stays in and leaves its trigger, if that passes its filters.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace game {

class GeneralVolumeTrigger final : public Component {
    DESCRIBED(GeneralVolumeTrigger)

    void EnterFakeTrigger(); // entry and stay, without any check
    bool ShouldDiscardByConditions(const Collider& other) const;

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override { Accept(other, TriggerStay); }
    void OnTriggerExit(Collider& other) override;

    WiredEvent<> TriggerEnter, TriggerStay, TriggerExit;
    bool InvokeStayOnEnter = false;
    bool InvokeOnceOnly = false, ResetAfterExit = false;
    bool RequireSimilarAngle = false;
    float MaxAngle = 30;
    bool RequireVelocityLimit = false;
    Vec2 MinMaxVelocity{0, 2}; // in units of 3.6 m/s
    bool LimitedToMainCollider = false;
    bool IgnoreKinematicBodies = true;

private:
    bool Counts(const Collider& other) const;
    void Accept(const Collider& other, const WiredEvent<>& event);

    bool m_EnterOrStayWasInvoked = false, m_ExitWasInvoked = false, m_LastEnterWasKinematic = false;
};

} // namespace game
