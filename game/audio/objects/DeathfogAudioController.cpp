/*
 * Plays a clip through the truck's crash sound at this object's position, then moves the resulting
 * sound object towards the truck for the length of the clip. Without a crash component or a clip
 * nothing happens.
 */
#include "game/audio/objects/DeathfogAudioController.h"

#include "game/audio/Listening.h"
#include "game/vehicle/sound/ground/CrashComponent.h"

namespace game {

DESCRIBE(DeathfogAudioController) {
    BASE(Component);
    FIELD(killzoneExpansionClip);
    FIELD(audioMixer);
    OPERATION(PlayDeathfogExpansion);
}

void DeathfogAudioController::PlayDeathfogExpansion() {
    constexpr float k_Volume = 0.77f;
    CrashComponent* crash = TruckCrashSound();
    const Vec3 here = GetObject().Position();
    if (crash && killzoneExpansionClip)
        StartRoutine(ExpandKillzone(
            crash->PlayAtPointMovable(killzoneExpansionClip, here, k_Volume, 1, audioMixer, false, false), here));
}

Routine DeathfogAudioController::ExpandKillzone(Ref<Object> sound, Vec3 spawnPosition) {
    constexpr float k_Interval = 0.1f;
    const float length = killzoneExpansionClip->Length();
    // The truck's position is read anew at each step, so the sound follows a moving truck: with a
    // 4 s clip it is a quarter of the way there at 1 s. The sound is tested each time because it
    // may vanish during a wait. A clip of length zero skips the loop, and with it the division.
    for (float elapsed = 0; sound && elapsed < length; elapsed += k_Interval) {
        sound->SetPosition(Lerp(spawnPosition, TruckPosition(), elapsed / length));
        co_await Seconds{k_Interval};
    }
    if (sound)
        sound->Destroy();
}

} // namespace game
