/*
 * Picks a passenger's cry from phonemeSettings by the name of the reaction, or from its own clip
 * lists when it has none. PlayReaction plays it on the object's source, save for a voiced hurt
 * cry, which goes through the DestructionAudioController. OnPhysicsStep detects a fall; _isEjected
 * remembers it, holds back g-force reactions, and is cleared by LandsInTrunk.
 */
#include "game/audio/impacts/CargoNpcAudioController.h"

#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "game/audio/Listening.h"
#include "game/audio/impacts/DestructionAudioController.h"
#include "game/audio/music/NpcMusicController.h"
#include "game/audio/voice/PhonemeSettings.h"

namespace game {

namespace {

constexpr float k_FallingSpeed = 1, k_ExcitingSpeed = 4; // m/s
constexpr float k_GroundReach = 2;                       // m

} // namespace

DESCRIBE(CargoNpcAudioController) {
    BASE(Component);
    FIELD(phonemeSettings);
    FIELD(fallingClips);
    FIELD(excitedClips);
    FIELD(hurtClips);
    OPERATION(isEjected);
    OPERATION(PlayExcited);
    OPERATION(PlayTired);
    OPERATION(PlayScared);
    OPERATION(GForceReaction);
}

void CargoNpcAudioController::OnCreate() {
    m_MyRigid = Get<RigidBody>();
}

void CargoNpcAudioController::OnPhysicsStep() {
    // A fall needs both speed and 2 m of nothing beneath: at 3 m/s with the ground 1.5 m below, it
    // isn't one. The passenger's own body is left out, or the ray could hit that.
    if (!_isEjected && m_MyRigid && Length(m_MyRigid->Velocity()) > k_FallingSpeed &&
        !PhysicsQuery::Ray(GetObject().Position(), -GetObject().Up(), k_GroundReach, {.leaveOutBody = m_MyRigid.Get()}))
        EjectedFromTrunk();
}

void CargoNpcAudioController::EjectedFromTrunk() {
    if (std::exchange(_isEjected, true))
        return;
    NpcStopMusic();
    PlayFalling();
}

void CargoNpcAudioController::LandsInTrunk() {
    // The whoop comes only after a fall; landing without one is silent.
    if (std::exchange(_isEjected, false))
        PlayExcited();
}

void CargoNpcAudioController::NpcStopMusic() {
    if (const Ref<NpcMusicController> music = GetObject().FindInChildren<NpcMusicController>()) {
        music->canPlay = false;
        music->StopNPCMusic();
    }
}

void CargoNpcAudioController::NpcPlayMusic() {
    if (const Ref<NpcMusicController> music = GetObject().FindInChildren<NpcMusicController>())
        music->canPlay = true;
}

void CargoNpcAudioController::GForceReaction() {
    if (!_isEjected)
        TruckSpeed() >= k_ExcitingSpeed ? PlayExcited() : PlayTired();
}

void CargoNpcAudioController::React(std::string_view reaction, const SoundClips& fallback) {
    // A voice without an entry for the reaction stays silent; the fallback is for passengers with
    // no phonemeSettings at all.
    if (!phonemeSettings)
        PlayReaction(PickRandom(fallback), 1);
    else if (const auto* entry = phonemeSettings->FindReaction(reaction))
        PlayReaction(PickRandom(entry->Sounds), 1);
}

void CargoNpcAudioController::PlayHurt(float volume) {
    const Ref<DestructionAudioController> body = Get<DestructionAudioController>();
    // With a voice, its hurt sounds stand in for the destruction clips, and without a hurt entry
    // nothing plays. Without a voice the body uses its own clips, and one of hurtClips follows.
    const auto* cries = phonemeSettings ? phonemeSettings->FindReaction("hurt") : nullptr;
    if (body && (cries || !phonemeSettings))
        body->PlayImpactAndDestructionSound(volume, cries ? cries->Sounds : SoundClips());
    if (!phonemeSettings)
        PlayReaction(PickRandom(hurtClips), volume);
}

void CargoNpcAudioController::PlayReaction(Ref<SoundClip> clip, float volume) {
    const Ref<SoundSource> source = Get<SoundSource>();
    const Ref<DestructionAudioController> body = Get<DestructionAudioController>();
    if (!source || !clip || !GetObject().IsActive())
        return;
    source->SetEnabled(true);
    source->volume = volume;
    JitterPitch(*source, body ? body->basePitch : 1);
    PlayClip(*source, clip);
    // Pitch shortens the clip: 3 s at 1.5 are over in 2 s.
    if (body) {
        body->StopCoroutines(); // the end of an earlier knock would cut the cry off
        body->RemoteDisableAudioSource(clip->Length() / source->pitch);
    }
}

} // namespace game
