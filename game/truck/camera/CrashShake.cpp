/*
 * Turns the vehicle's collisions into camera shake: a hit raises the strength held by the
 * AnimatedCameraShake on the same object, and the frame update lets it run down evenly.
 */
#include "game/truck/camera/CrashShake.h"

#include "engine/physics/Collision.h"
#include "engine/physics/RigidBody.h"
#include "game/truck/camera/AnimatedCameraShake.h"
#include "game/vehicle/VehicleController.h"

namespace game {

DESCRIBE(CrashShake) {
    BASE(Component);
    FIELD(LeastLoss);
    FIELD(FullLoss);
    FIELD(Duration);
}

void CrashShake::OnFirstFrame() {
    m_Shake = Get<AnimatedCameraShake>();
    if (const Ref<VehicleController> vehicle = GetObject().FindInParents<VehicleController>())
        vehicle->onCollision.Subscribe(this, &CrashShake::Feel);
}

void CrashShake::OnFrame() {
    if (m_Shake && m_Shake->Strength > 0)
        m_Shake->Strength = std::max(0.0f, m_Shake->Strength - Clock::FrameTime() / Duration);
}

void CrashShake::Feel(const Collision& collision) {
    const float loss = Length(collision.impulse) / GetObject().FindInParents<RigidBody>()->Mass();
    // Impulse over mass is the change of speed, so with the defaults a loss of 4 m/s asks for 4 /
    // 8 = 0.5. The maximum keeps a light knock from cutting a stronger shake short.
    if (m_Shake && loss > LeastLoss)
        m_Shake->Strength = std::max(m_Shake->Strength, Clamp01(loss / FullLoss));
}

} // namespace game
