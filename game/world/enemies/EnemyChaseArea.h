// A trigger that lets a chaser on a spline catch up, once.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace game {

class LookVectorSteering;

class EnemyChaseArea final : public Component {
    DESCRIBED(EnemyChaseArea)

    void OnTriggerEnter(Collider& other) override;

    Ref<LookVectorSteering> ObjectToTeleport;
    float TargetSplinePos = 0;
    WiredEvent<> OnFirstEnter, OnRealTeleportation;

private:
    bool m_AlreadyTriggered = false;
};

} // namespace game
