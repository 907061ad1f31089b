// What zones and the bands around them do with a bed, the looping source that they share.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game::Beds {

inline constexpr float k_InnerEdge = 5; // m: where a band begins to fade, unless it says otherwise
inline constexpr float k_AudibleVolume = 0.1f;

// The first source on the object's parent or below that.
Ref<SoundSource> FindBeside(const Object& object);
float SphereRadius(Ref<Object> object); // 0 without a sphere

void Start(SoundSource& bed);   // unless it plays
void Stop(SoundSource& bed);    // and disables it
void Silence(SoundSource& bed); // stops it, at volume 0

// A band's forward axis points away from its zone.
bool IsTruckOutside(const Object& band, bool isReverse);
bool IsTruckOnBandsSide(const Object& band);
// The point of a sphere that is nearest to the truck.
Vec3 NearestToTruck(const Vec3& centre, float radius);

} // namespace game::Beds
