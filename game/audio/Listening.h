// What the sounds of a valley ask about the truck, and the small ways in which all of them play a clip.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace game {

class CrashComponent;

// One collider of the player's truck carries the tag that sounds listen for.
bool IsPlayer(const Collider& collider);
// Zero and none while there is no truck.
Vec3 TruckPosition();
float TruckSpeed(); // m/s
CrashComponent* TruckCrashSound();
// Degrees between the object's forward axis and the way to the truck.
float AngleToTruck(const Object& object);

// No two plays sound alike.
void JitterPitch(SoundSource& source, float basePitch = 1);
// Makes it the source's clip, and starts it.
void PlayClip(SoundSource& source, Ref<SoundClip> clip);
// Enables the source and plays the clip over whatever it plays. Nothing if either is missing.
void EnableAndPlayOnce(Ref<SoundSource> source, Ref<SoundClip> clip, float volumeScale = 1);
// 0 without one.
float LengthOf(Ref<SoundClip> clip);

} // namespace game
