#include "game/audio/ambience/Beds.h"

#include "engine/physics/SphereCollider.h"
#include "game/audio/Listening.h"

namespace game::Beds {

Ref<SoundSource> FindBeside(const Object& object) {
    return (object.Parent() ? *object.Parent() : object).FindInChildren<SoundSource>();
}

float SphereRadius(Ref<Object> object) {
    const Ref<SphereCollider> sphere = object ? object->Get<SphereCollider>() : nullptr;
    return sphere ? sphere->Radius() : 0;
}

void Start(SoundSource& bed) {
    bed.SetEnabled(true);
    if (!bed.IsPlaying())
        bed.Play();
}

void Stop(SoundSource& bed) {
    bed.SetEnabled(false);
}

void Silence(SoundSource& bed) {
    Stop(bed);
    bed.volume = 0;
}

bool IsTruckOutside(const Object& band, bool isReverse) {
    return (AngleToTruck(band) < 90) != isReverse;
}

bool IsTruckOnBandsSide(const Object& band) {
    return AngleToTruck(band) < 95;
}

Vec3 NearestToTruck(const Vec3& centre, float radius) {
    return centre + radius * Normalized(TruckPosition() - centre);
}

} // namespace game::Beds
