/*
 * Covers the sounds around an enemy's charge. PlayAuxCharge starts the roar and mutes the engine's
 * mixer group; AuxChargeEnd, or disabling the component, brings the group back to the remembered
 * volume. Roar and stalling share this component's source, while the cries go to the horn's.
 */
#include "game/vehicle/sound/enemy/ChargeAuxComponent.h"

#include "game/vehicle/sound/SoundManager.h"

namespace game {

namespace {

constexpr std::string_view k_EngineVolume = "engineVolume";

} // namespace

DESCRIBE(ChargeAuxComponent) {
    BASE(SoundComponent);
    FIELD(laughterClips);
    FIELD(hurtingClips);
    FIELD(disabledClips);
    FIELD(chargeEngineStallingClip);
    STATE(isLaughing);
    STATE(isHurting);
    STATE(isDisabled);
}

ChargeAuxComponent::ChargeAuxComponent() : SoundComponent({.priority = 100, .forEnemy = true, .defaultClip = "Horn"}) {}

void ChargeAuxComponent::PlayAuxCharge() {
    if (!IsActive() || !Clip())
        return;
    Restart(Clip());
    const SoundBus& group = Hub().engineMixerGroup;
    // Only the first call before a restore reads the volume. A second would read the muted level,
    // and RestoreEngine would then put silence back.
    if (!std::exchange(_mutesEngine, true))
        engineVolume = group.Parameter(k_EngineVolume).value_or(engineVolume);
    group.SetParameter(k_EngineVolume, k_SilentDecibels);
}

void ChargeAuxComponent::StopAuxCharge() {
    if (!IsPlaying() || !Hub().chargeComponent.chargeStopClip)
        return;
    Stop();
    PlayOnce(Hub().chargeComponent.chargeStopClip, 1);
}

void ChargeAuxComponent::AuxChargeEnd() {
    if (!source)
        return;
    // PlayChargeHorn raised this flag; lowering it lets the enemy's random growls sound again.
    Hub().chargeComponent.isCharging = false;
    RestoreEngine();
}

void ChargeAuxComponent::OnDisabled() {
    // The mixer outlives the vehicle: left muted, it would silence every engine that uses it for the rest of the run.
    if (_mutesEngine)
        RestoreEngine();
    // The pending switch must go as well: SwitchGate toggles, so after the reset it would turn
    // isLaughing on.
    _laugh.Stop();
    isLaughing = false;
}

void ChargeAuxComponent::RestoreEngine() {
    _mutesEngine = false;
    Hub().engineMixerGroup.SetParameter(k_EngineVolume, engineVolume);
}

void ChargeAuxComponent::PlayEngineStalling() {
    if (!source || !chargeEngineStallingClip)
        return;
    // The roar uses the same source, so StopEngineStalling puts loop, pitch and volume back.
    source->loop = true;
    SetVolume(0.7f * baseVolume);
    SetPitch(0.9f);
    Restart(chargeEngineStallingClip);
}

void ChargeAuxComponent::StopEngineStalling() {
    if (!IsPlaying())
        return;
    Stop();
    SetPitch(1);
    SetVolume(baseVolume);
    source->loop = false;
}

void ChargeAuxComponent::PlayLaughter() {
    const Ref<SoundClip> laugh = PickRandom(laughterClips);
    // Cry comes last because it plays the clip. It fails without one, so `laugh` is set once this
    // check is passed.
    if (!IsActive() || isLaughing || !Cry(laugh))
        return;
    isLaughing = true;
    _laugh = StartRoutine(SwitchAfterDelay(laugh->Length()));
}

bool ChargeAuxComponent::Cry(Ref<SoundClip> clip) {
    if (!source || !clip || !Hub().hornComponent.source)
        return false;
    Hub().hornComponent.source->PlayOnce(clip, 0.55f);
    return true;
}

} // namespace game
