/*
 * Measures each frame how far the water lies below the engine's air intake and passes that to the
 * truck, together with the water's height as a share of the snorkel's. The same share decides
 * whether the achievement for driving with the engine line under water is reported. Apart from
 * this, a trigger that touches the intake is searched for a drowning volume, which then decides
 * whether the truck is lost.
 */
#include "game/truck/drowning/AirIntakeController.h"

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsQuery.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/drowning/DrowningController.h"
#include "game/truck/skills/SnorkelSkill.h"

namespace game {

DESCRIBE(AirIntakeController) {
    BASE(Component);
    FIELD(IntakeCollider);
}

void AirIntakeController::OnCreate() {
    if (!IntakeCollider)
        IntakeCollider = Get<Collider>();
    m_ParentCar = GetObject().FindInParents<PlayerCar>();
}

void AirIntakeController::OnFrame() {
    if (!m_ParentCar)
        return;
    const float bottom = IntakeCollider ? IntakeCollider->WorldBounds().min.y : GetObject().Position().y;
    const float distance = DistanceToWater(bottom);
    // The water's height above the truck's origin: with the intake at 2.5, the water 1.5 below it
    // and the truck at 0.4, that is 0.6. Once the intake is under, the distance stays 0 and the
    // height stops at the intake's own.
    const float waterHeight = bottom - distance - m_ParentCar->GetObject().Position().y;
    const float indicator = Clamp01(waterHeight / SnorkelSkill::SnorkelIntakeHeight);
    m_ParentCar->SetIntakeDistanceToWater(distance, indicator);

    const float engineLine = SnorkelSkill::BasicToSnorkelRatio;
    if (SnorkelSkill::SnorkelIsActive && engineLine < 1 && indicator >= engineLine)
        if (const Ref<AchievementManager> achievements = AchievementManager::ActiveInstance())
            achievements->ReportSubmergedBelowEngineLine();
}

// The ray starts above the intake, so that it also finds a surface which has closed over it.
float AirIntakeController::DistanceToWater(float bottom) const {
    constexpr float k_Above = 2, k_Reach = 20; // m
    constexpr QueryFilter k_Water{.layers = LayerMask::Of(Layer::WaterReflections), .hitTriggers = true};
    const Vec3 position = GetObject().Position();
    const auto hit = PhysicsQuery::Ray({position.x, bottom + k_Above, position.z}, -k_Up, k_Reach, k_Water);
    // The lead is taken off again: a hit after 5 m means 3 m of air, one after 1.5 m means the
    // intake is under and gives 0. No hit counts as 20 m.
    return hit ? std::max(hit->distance - k_Above, 0.0f) : k_Reach;
}

void AirIntakeController::OnTriggerEnter(Collider& other) {
    if (const Ref<DrowningController> volume = other.GetObject().FindInChildren<DrowningController>())
        volume->ReportAirIntakeDrown(*this);
}

} // namespace game
