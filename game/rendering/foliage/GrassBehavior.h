// A bush that leans away from the truck or an enemy in its trigger, and swings back. It is enabled only while it moves.
#pragma once

#include "game/Game.h"

namespace game {

class GrassBehavior final : public Component {
    DESCRIBED(GrassBehavior)

    void WakeUp();

    void OnFirstFrame() override;
    void OnTriggerEnter(Collider& other) override { OnTriggerStay(other); }
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    float FallSpeed = 1, BendBackSpeed = 1; // degrees a second
    int OvershootTimes = 3;
    float BendBackOvershoot = 1.4f; // a swing ends at so many times the way to its rest
    Vec3 RotationLimit{};           // degrees, away from what is beside it along x, and along z

    Quat m_OriginalRotation; // local, at rest

private:
    // Those above count the swings, up to OvershootToIdle.
    enum BendPhase { Idle, Bending, BentToOvershoot };

    void OnFrame() override;
    int OvershootToIdle() const { return OvershootTimes + BentToOvershoot; }
    void BeginNextSwing();
    Quat Overshot() const;
    void RotateTowardsTarget(float speed);
    float DistanceTo(const Collider& collider) const;

    std::vector<Ref<Collider>> m_ActiveColliders;
    Quat m_TargetRotation;
    Ref<Collider> m_LastExitCollider;
    float m_DistanceToColliderOnExit = 0;
    float m_TimeToBendback = -1; // runs out if what touched it vanishes without leaving
    int m_BendPhase = Idle;
    bool m_Started = false;
};

} // namespace game
