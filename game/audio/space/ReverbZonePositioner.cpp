/*
 * Shifts a reverb zone sideways once, on creation, by the listener's distance from the truck, then
 * slides it along z in late frames by the camera's lerp. The same step sets the echo's send level
 * from the truck's distance. A flag remembers whether this zone switched the echo on, so that its
 * destruction ends the echo only in that case.
 */
#include "game/audio/space/ReverbZonePositioner.h"

#include "engine/sound/SoundReverbZone.h"
#include "game/audio/AudioManager.h"
#include "game/audio/Listening.h"
#include "game/audio/space/EchoSettings.h"
#include "game/audio/space/MainAudioListener.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(ReverbZonePositioner) {
    BASE(Component);
    FIELD(echoSetting);
    FIELD(forwardsPosition);
    FIELD(backwardsPosition);
    OPERATION(ActivateEcho);
    OPERATION(DisableEcho);
}

void ReverbZonePositioner::OnCreate() {
    audioReverbZone = Get<SoundReverbZone>();
    const Vec3 position = GetObject().Position();
    const Ref<MainAudioListener> listener = MainAudioListener::ActiveInstance();
    // The z before any shift is the base for later frames; adding to the current z would pile the
    // offset up.
    initPostionZ = position.z;
    GetObject().SetPosition(position + Vec3(listener ? listener->distanceFromCar : 0, 0, forwardsPosition));
}

// A scene that ends while the truck is inside raises no exit, and the hub outlives it.
void ReverbZonePositioner::OnDestroy() {
    if (m_HasActivatedEcho)
        DisableEcho();
}

void ReverbZonePositioner::OnLateFrame() {
    const Ref<CameraZoom> camera = CameraZoom::ActiveInstance();
    Vec3 position = GetObject().Position();
    position.z = initPostionZ + Lerp(forwardsPosition, backwardsPosition, camera ? camera->cameraLerp : 0);
    GetObject().SetPosition(position);

    if (echoSetting && audioReverbZone && GetObject().Parent()) {
        // Measured from the parent, since the zone itself stands off to the side. The send is 1 at
        // minDistance and 0 at maxDistance.
        const float distance = Distance(GetObject().Parent()->Position(), TruckPosition());
        AudioManager::SetEchoSendVolume(
            1 - AudioManager::scale(audioReverbZone->minDistance, audioReverbZone->maxDistance, 0, 1, distance));
    }
}

void ReverbZonePositioner::ActivateEcho() {
    // Stays false without settings, so a zone with reverb alone leaves the echo untouched when
    // destroyed.
    m_HasActivatedEcho = bool(echoSetting);
    if (echoSetting)
        AudioManager::ActivateEcho(*echoSetting);
}

void ReverbZonePositioner::DisableEcho() {
    m_HasActivatedEcho = false;
    AudioManager::DisableEcho();
}

} // namespace game
