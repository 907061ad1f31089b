#include "game/world/creatures/NPCProtection.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/sound/SoundSource.h"
#include "game/vehicle/Brakes.h"
#include "game/vehicle/VehicleController.h"
#include "game/world/creatures/Bystander.h"

namespace game {

DESCRIBE(NPCProtection) {
    BASE(Component);
    FIELD(m_VehicleController);
    FIELD(BrakingForce);
    FIELD(CloseDistance);
    FIELD(CloseBrakingFactor);
    FIELD(Squeal);
}

namespace {
constexpr float k_NearMissSeconds = 0.8f; // before it would touch them
constexpr float k_TooNear = 2.5f;         // m, at any speed
constexpr float k_Squealing = 4;          // m/s
constexpr float k_BrakingDepth = 0.35f;   // m below the centre of mass, so that the nose dips
} // namespace

void NPCProtection::OnCreate() {
    if (!m_VehicleController)
        m_VehicleController = GetObject().FindInParents<VehicleController>();
}

void NPCProtection::OnSeesNPC(const Collider& other) const {
    if (!m_VehicleController || other.GetObject().Tag() != "Creature")
        return;
    RigidBody& body = *m_VehicleController->Get<RigidBody>();
    const Vec3 forward = GetObject().Forward(), here = GetObject().Position();
    float speed = Dot(body.Velocity(), forward);
    if (speed <= 0)
        return;
    if (std::exchange<double>(s_BudgetStepTime, Clock::ExactGameTime()) != Clock::ExactGameTime())
        s_AppliedBraking = 0;
    const float remaining = speed - s_AppliedBraking;
    if (remaining <= 0)
        return;

    const float distance = Distance(here, other.ClosestPoint(here));
    ShowBraking(speed);
    if (distance < std::max(speed * k_NearMissSeconds, k_TooNear))
        if (const Ref<Bystander> bystander = other.GetObject().Get<Bystander>())
            bystander->Startle(m_VehicleController->GetObject(), distance / speed);
    if (distance < CloseDistance)
        speed = std::max(2 * speed, CloseBrakingFactor);
    const float applied = std::min(remaining, speed * Clock::StepLength() * BrakingForce / std::max(distance, 0.01f));
    s_AppliedBraking += applied;
    body.AddForceAtPoint(-forward * applied, body.WorldCenterOfMass() - k_Up * k_BrakingDepth,
                         ForceKind::VelocityChange);
}

void NPCProtection::ShowBraking(float speed) const {
    m_VehicleController->brakes->SetIsBraking(true);
    if (Squeal && speed > k_Squealing && !Squeal->IsPlaying())
        Squeal->Play();
}

} // namespace game
