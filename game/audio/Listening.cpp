/*
 * Asks PlayerCar for the active truck anew at each call and keeps no reference, so a change of
 * truck needs no care here. Without a truck the position is the origin, and AngleToTruck then
 * measures the angle towards that point.
 */
#include "game/audio/Listening.h"

#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

bool IsPlayer(const Collider& collider) {
    return collider.GetObject().Tag() == "Player";
}

Vec3 TruckPosition() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    return truck ? truck->GetObject().Position() : Vec3();
}

float TruckSpeed() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    return truck && truck->CarRigidbody ? Length(truck->CarRigidbody->Velocity()) : 0;
}

CrashComponent* TruckCrashSound() {
    const Ref<VehicleController> truck = PlayerCar::ActiveVehicle();
    // Points into the truck's own sound manager, so it must not be kept longer than the truck
    // lives.
    return truck ? &truck->soundManager->crashComponent : nullptr;
}

float AngleToTruck(const Object& object) {
    return Angle(object.Forward(), TruckPosition() - object.Position());
}

void JitterPitch(SoundSource& source, float basePitch) {
    // Starts from basePitch and not from the source's present pitch, so repeated calls don't
    // drift: 1 gives 0.9 to 1.1.
    source.pitch = basePitch + Random::Range(-0.1f, 0.1f);
}

void PlayClip(SoundSource& source, Ref<SoundClip> clip) {
    source.SetClip(clip);
    source.Play();
}

void EnableAndPlayOnce(Ref<SoundSource> source, Ref<SoundClip> clip, float volumeScale) {
    if (!source || !clip)
        return;
    source->SetEnabled(true);
    source->PlayOnce(clip, volumeScale);
}

float LengthOf(Ref<SoundClip> clip) {
    return clip ? clip->Length() : 0;
}

} // namespace game
