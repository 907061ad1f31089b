/*
 * Plays a random clip on the object's own sound source when something enters, and switches the
 * source off again once the clip has had time to end.
 */
#include "game/world/scripting/GenericCollisionAudioGenerator.h"

#include "engine/core/Random.h"
#include "engine/sound/SoundSource.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/VehicleController.h"

namespace game {

DESCRIBE(GenericCollisionAudioGenerator) {
    BASE(Component);
    FIELD(clips);
}

void GenericCollisionAudioGenerator::OnTriggerEnter(Collider&) {
    constexpr float k_MostSpeed = 3;
    const Ref<VehicleController> truck = PlayerCar::ActiveVehicle();
    // The speed of the active truck decides, whatever it was that entered: at 3 or above nothing
    // plays.
    if (!truck || truck->Speed() >= k_MostSpeed || clips.empty())
        return;
    if (!audioSource)
        audioSource = Get<SoundSource>();
    const Ref<SoundClip> clip = clips[Random::Range(0, int(clips.size()))];
    if (!audioSource || !clip)
        return;
    // Comes before Play, since the routine of the last clip leaves the source disabled.
    audioSource->SetEnabled(true);
    audioSource->SetClip(clip);
    audioSource->Play();
    m_Disabling.Stop(); // or an earlier clip's end would cut this one short
    m_Disabling = StartRoutine(DisableSourceAfter(clip->Length()));
}

Routine GenericCollisionAudioGenerator::DisableSourceAfter(float seconds) {
    co_await Seconds{seconds};
    // The source is checked again because it may have gone during the wait.
    if (audioSource)
        audioSource->SetEnabled(false);
}

} // namespace game
