/*
 * Turns an accepted use of the boost into one push of the truck, with the nitro sound, the
 * camera's reaction and, if wired, a spell of sticky cargo. BaseSkill decides first, so a refused
 * use has none of these effects. The strength follows the fitted engine's level and is changed at
 * low speed.
 */
#include "game/truck/skills/BoostSkill.h"

#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/truck/skills/sticky/StickyCargoSkill.h"
#include "game/vehicle/Steering.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(BoostSkill) {
    BASE(BaseSkill);
    FIELD(m_StickyCargo);
    FIELD(m_StickyCargoDuration);
    FIELD(m_LowSpeedThreshold);
    FIELD(m_LowSpeedBoostMultiplier);
}

namespace {

float PowerWith(const SkillSetting& boost, Ref<EngineSettings> engine) { // m/s² for one physics step
    // No engine counts as level 1, and so does a level outside 2 to 4.
    switch (engine ? engine->LevelForBoost : 1) {
    case 2:
        return boost.BoostPowerLevel2;
    case 3:
        return boost.BoostPowerLevel3;
    case 4:
        return boost.BoostPowerLevel4;
    default:
        return boost.BoostPowerLevel1;
    }
}

} // namespace

bool BoostSkill::SkillUsed(Ref<SkillSetting> skillSetting) {
    if (!BaseSkill::SkillUsed(skillSetting))
        return false;
    if (m_StickyCargo)
        m_StickyCargo->AddStickyCargoForExternalSkill(m_StickyCargoDuration);
    // From here on there must be an active truck, as its setup, sounds, body and steering are used
    // directly.
    Push(PowerWith(*skillSetting, PlayerCar::ActiveSetup()->Configuration.Engine));
    CarSounds()->nitroComponent.PlayNitro();
    if (const Ref<CameraZoom> camera = CameraZoom::ActiveInstance())
        camera->NotifyNitroUsed(skillSetting->EffectDuration);
    return true;
}

void BoostSkill::Push(float power) const {
    RigidBody& body = *CarRigidbody();
    const float steerAngle = PlayerCar::ActiveVehicle()->steering->angle;
    const Vec3 axis = body.Rotation() * AngleAxis(steerAngle, k_Up) * k_Forward;
    // Takes away only the motion against the push, so that none of the push is spent on stopping.
    // Sideways motion stays.
    if (const float along = Dot(body.Velocity(), axis); along < 0)
        body.SetVelocity(body.Velocity() - axis * along);

    // With the default values, 2.5 m/s is half the threshold and gives a factor of 1.1. The speed
    // is read after the backward part is gone.
    const float factor = Lerp(m_LowSpeedBoostMultiplier, 1, Length(body.Velocity()) / m_LowSpeedThreshold);
    body.AddForce(axis * power * factor, ForceKind::Acceleration);
}

} // namespace game
