/*
 * Runs the boss from creation to removal and picks the music by its distance from the player.
 * OnCreate finds the vehicle, and OnFirstFrame fits speed and power to the player's engine. Each
 * frame then updates the music and the base handler before it drives, looks for a chance to charge
 * and reports the end of a cooldown. Nothing of this runs while the vehicle is frozen or there is
 * no player.
 */
#include "game/world/enemies/truck/AICarController.h"

#include "game/audio/AudioManager.h"
#include "game/audio/emitters/Aux3dAmbientTrigger.h"
#include "game/audio/music/Music.h"
#include "game/session/CommonObjectReferences.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/BaseCarSettings.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"
#include "game/world/enemies/BossSpawner.h"

namespace game {

DESCRIBE(AICarController::SettingsPerEngine) {
    FIELD(DesiredSpeed);
    FIELD(PowerModifier);
}

DESCRIBE(AICarController) {
    BASE(AIEnemyController);
    FIELD(DesiredSpeedKMH);
    FIELD(MinVelocityToReverse);
    FIELD(ReversingTime);
    FIELD(ReversingMaxDistance);
    FIELD(ReversingCooldown);
    FIELD(Oversteering);
    FIELD(PowerOnReverse);
    FIELD(HelperWaypointMaxDist);
    FIELD(HelperWaypointDuration);
    FIELD(HelperWaypointReachedDist);
    FIELD(m_EngineDependentSettings);
    FIELD(m_ExplosionForceOnCrash);
    FIELD(DistanceFromPlayerToReposition);
    FIELD(MinimumConservedSpeedOnImpact);
    FIELD(SpeedReductionFactorOnImpact);
    FIELD(EnableCharge);
    FIELD(ChargeDegrees);
    FIELD(ChargeMinDist);
    FIELD(ChargeMaxDist);
    FIELD(ChargeMinSpeed);
    FIELD(ChargeDesiredSpeedMultiplier);
    FIELD(ChargeDuration);
    FIELD(ChargeBoostPower);
    FIELD(ChargeTurningLimit);
    FIELD(ChargeBoostDelay);
    FIELD(ChargeCooldown);
    FIELD(ChargeRocketBrake);
    FIELD(ChargeCooldownEnginePower);
    FIELD(OnChargeStarted);
    FIELD(OnChargeEnded);
    FIELD(OnChargeCooldownEnded);
    FIELD(fadeoutMixerCopy);
    FIELD(bossSpawner);
    FIELD(exposedParameters);
    FIELD(closeProximityThreshold);
    FIELD(mediumProximityThreshold);
    FIELD(farProximityThreshold);
    FIELD(veryFarProximityThreshold);
    STATE(isCharging);
    STATE(chargeSuccesfull);
    STATE(isFirstSpawn);
    STATE(m_IsReversing);
    STATE(m_CurrentSightIsClear);
    OPERATION(InChargingSequence);
    OPERATION(InCooldown);
    OPERATION(EffectiveDesiredSpeedKMH);
    OPERATION(EnterChargeCooldown);
    OPERATION(ChaseEnd);
    OPERATION(PlayKillzone);
}

SoundManager& AICarController::Sounds() const {
    // Usable only after OnCreate has found the vehicle, and only if that has a sound manager.
    return *m_VehicleController->soundManager;
}

void AICarController::OnCreate() {
    m_VehicleController = Get<VehicleController>();
    // On an object that is itself a PlayerCar, the pedals and the wheel are not simulated.
    m_IsStandaloneController = !Get<PlayerCar>();
}

void AICarController::OnFirstFrame() {
    StartHandler();
    float& power = m_VehicleController->powertrain->engine.maxPower;
    // Kept because SimulateInput overwrites maxPower every frame; scaling the current value
    // instead would pile the factors up. It must be read before the early return below.
    m_BasePower = power;
    const Ref<PlayerSetup> setup = PlayerCar::ActiveSetup();
    if (!setup || !setup->Configuration.Engine || m_EngineDependentSettings.empty())
        return;
    // Levels count from 1 and the list from 0. With three entries, level 1 gives 0, level 5 gives
    // 2, and level 0 is raised to 0. If this is not reached, the -1 that remains means a power
    // factor of 1.
    m_PlayerEngineLevel =
        Clamp(setup->Configuration.Engine->LevelForBoost - 1, 0, int(m_EngineDependentSettings.size()) - 1);
    DesiredSpeedKMH = m_EngineDependentSettings[m_PlayerEngineLevel].DesiredSpeed;
    power = ComputeEffectiveEnginePower();
}

void AICarController::OnFrame() {
    const Ref<PlayerCar> player = PlayerCar::ActiveInstance();
    if (m_VehicleController->isFrozenInPlace || !player)
        return;
    const Vec3 truck = player->GetObject().Position();
    FollowDistanceWithMusic(Distance(GetObject().Position(), truck));
    UpdateHandler();
    // UpdateHandler can end the boss's life, and the rest must not run on a destroyed object.
    if (IsDestroyed())
        return;
    if (m_IsStandaloneController)
        SimulateInput();
    ChargeIfInLine(truck);
    // The flag makes each cooldown report its end once, not in every frame after it.
    if (m_CooldownEndNeedsReporting && !InCooldown())
        ReportCooldownEnd();
}

bool AICarController::IsDeadlyFogPossible() const {
    return AIEnemyController::IsDeadlyFogPossible() && !InChargingSequence() && !InCooldown();
}

void AICarController::DestroyGracefully(bool immediate) {
    // The spawner takes the sounds over before the base class removes the boss.
    if (bossSpawner)
        bossSpawner->ReparentAudioSources(*this, immediate);
    AIEnemyController::DestroyGracefully(false);
}

void AICarController::OnFirstSpawnInScene() {
    if (MusicObject) {
        AudioManager::SetMusicObject(MusicObject);
        // Music that is already running keeps its start time.
        if (const Ref<Music> music = AudioManager::_Music(); music && !music->_running())
            music->SetStartTime();
        AudioManager::ForceSequence("Intro", true, true);
    }
    StartRoutine(FadeInAmbient());
    if (const HornComponent& horn = Sounds().hornComponent; horn.source && horn.Clip())
        horn.source->PlayOnce(horn.Clip());
}

void AICarController::OnTeleportedSpawn() {
    // Lets the distance choose the music even while the Intro is playing.
    isFirstSpawn = false;
    StartRoutine(FadeInAmbient());
}

// Raises the ambient sound in three steps, at 1/3, 2/3 and the full input of the curve, over about
// 0.3 s.
Routine AICarController::FadeInAmbient() {
    constexpr int k_Steps = 3;
    const Ref<Object> parent = GetObject().Parent();
    const Ref<Aux3dAmbientTrigger> emitter = parent ? parent->FindInChildren<Aux3dAmbientTrigger>() : nullptr;
    if (!emitter)
        co_return;
    // The emitter's lower volume limit is put out of the way during the fade and restored after
    // it; otherwise it could keep the first steps from being quiet.
    const float least = std::exchange(emitter->minMovingElementVolume, k_SilentDecibels);
    for (int step = 1; step <= k_Steps; ++step) {
        emitter->auxVolumeScalar = AudioManager::Expo01(float(step) / k_Steps, 4);
        co_await Seconds{0.1f};
    }
    emitter->minMovingElementVolume = least;
}

void AICarController::FollowDistanceWithMusic(float distance) {
    const Ref<Music> music = AudioManager::_Music();
    if (!music || !MusicObject || CommonObjectReferences::IsKillPending())
        return;
    using Band = std::pair<float, std::string_view>;
    // Each band is known by its threshold: at the defaults a distance of 30 is above 15 but within
    // 40, so it gives 40 and InterludeHard. The last threshold is only a marker, as that band has
    // no outer limit. It must differ from the far one, or a move between the two would go
    // unnoticed.
    const auto [marker, sequence] =
        distance <= closeProximityThreshold    ? Band(closeProximityThreshold, "Main1")
        : distance <= mediumProximityThreshold ? Band(mediumProximityThreshold, "InterludeHard")
        : distance <= farProximityThreshold    ? Band(farProximityThreshold, "InterludeSoft")
                                               : Band(veryFarProximityThreshold, "InterludeFakeout");
    // The marker is not stored during the Intro, so the band is still chosen as soon as that is
    // over.
    if (marker == currentMusicPlaybackDistance || (isFirstSpawn && music->CurrentSequenceName() == "Intro"))
        return;
    currentMusicPlaybackDistance = marker;
    AudioManager::ForceSequence(sequence, false, false);
}

void AICarController::ChaseEnd() const {
    if (MusicObject)
        AudioManager::ForceSequence("End", true, false);
}

void AICarController::PlayKillzone() const {
    // Unlike ChaseEnd, this does not ask whether the boss has music of its own.
    AudioManager::ForceSequence("Killzone", true, false);
}

} // namespace game
