/*
 * Runs a mine from its trigger to its blast. Explode starts the fuse sound and a tween that calls
 * Detonate after the delay. Detonate pushes the truck, stores the mine as used up, spawns the
 * explosion with its camera shake and destroys the mine. A mine stored as used up is switched off
 * on its first frame.
 */
#include "game/world/enemies/hazards/AntitruckMineController.h"

#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "engine/physics/RigidBody.h"
#include "engine/sound/SoundSource.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/session/GameplayAssets.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraShakeEffect.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/vehicle/VehicleController.h"
#include "game/world/enemies/hazards/Blast.h"

namespace game {

DESCRIBE(AntitruckMineController) {
    BASE(PotentialStoredId);
    FIELD(ExplosionForce);
    FIELD(ExplosionRadius);
    FIELD(ExplosionDelay);
    FIELD(ArmingSpeedThreshold);
    FIELD(m_ShakeEffect);
    FIELD(m_ExplosionPrefab);
    STATE(m_ExplosionTriggered);
    OPERATION(Explode);
}

void AntitruckMineController::OnFirstFrame() {
    if (IsUsedUp())
        GetObject().SetActive(false);
}

void AntitruckMineController::Explode() {
    // The exchange sets the flag and returns its old value, so further calls neither restart the
    // fuse nor double the delay again.
    if (std::exchange(m_ExplosionTriggered, true))
        return;
    if (const Ref<SoundSource> fuse = Get<SoundSource>()) {
        fuse->SetEnabled(true);
        fuse->pitch = Random::Range(0.9f, 1.1f);
        fuse->Play();
    }
    // Below 4 m/s the default 1.5 s becomes 3 s. Without an active vehicle the delay stays as it
    // is.
    if (const auto truck = PlayerCar::ActiveVehicle(); truck && truck->VelocityMagnitude() < ArmingSpeedThreshold)
        ExplosionDelay *= 2;
    Tween::Start(*this).Wait(ExplosionDelay).Call([this] { Detonate(); });
}

void AntitruckMineController::Detonate() {
    constexpr float k_Lift = 0.75f;
    Object& mine = GetObject();
    if (const auto achievements = AchievementManager::ActiveInstance())
        achievements->ReportMineDetonated();
    // The distance is taken now, not when the fuse was lit, so a truck that has got beyond the
    // radius feels nothing. Multiplying by mass gives light and heavy trucks the same
    // acceleration: 300 N/kg on 2000 kg is 600000 N at the centre.
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        Blast{mine.Position(), ExplosionForce * truck->CarRigidbody->Mass(), ExplosionRadius, k_Lift}.Push(
            *truck->CarRigidbody);
    StoreUsedUp();

    const Ref<GameplayAssets> assets = GameplayAssets::ActiveInstance();
    // The explosion gets the assets object as its parent, or none, but not the mine, so it
    // outlives the mine's destruction below.
    const Ref<Object> explosion = m_ExplosionPrefab ? m_ExplosionPrefab->Copy(mine.Position(), mine.Rotation(),
                                                                              assets ? &assets->GetObject() : nullptr)
                                                    : nullptr;
    // The shake asks for its source's place as long as it lasts, and the mine doesn't.
    if (const Ref<CameraZoom> camera = CameraZoom::ActiveInstance(); camera && m_ShakeEffect)
        camera->RequestCameraShake(m_ShakeEffect, explosion ? explosion : &mine);
    mine.Destroy();
}

} // namespace game
