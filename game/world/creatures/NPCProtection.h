// A trigger on a vehicle that brakes it for the creatures and people in it: the harder, the nearer they are.
// Their colliders have the tag "Creature".
#pragma once

#include "game/Game.h"

namespace game {

class VehicleController;

class NPCProtection final : public Component {
    DESCRIBED(NPCProtection)

    void OnTriggerEnter(Collider& other) override { OnSeesNPC(other); }
    void OnTriggerStay(Collider& other) override { OnSeesNPC(other); }

    float BrakingForce = 1000;
    float CloseDistance = 0.35f;
    float CloseBrakingFactor = 10; // m/s; any nearer, it brakes as if it went at least this fast

private:
    void OnCreate() override;
    void OnSeesNPC(const Collider& other) const;

    Ref<VehicleController> m_VehicleController;

    // Together, all of them take no more in one step than the vehicle has.
    static inline PerRun<double> s_BudgetStepTime = -1;
    static inline PerRun<float> s_AppliedBraking = 0; // m/s
};

} // namespace game
