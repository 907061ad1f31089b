/*
 * Creates a scene object with a 3D source at the given position and starts it; the clip must not
 * be null.
 */
#include "game/vehicle/sound/PlacedSound.h"

#include "engine/core/Random.h"

namespace game {

Ref<SoundSource> PlacedSound::Play() const {
    const float length = clip->Length();
    const Ref<Object> object = Object::Create(name);
    object->SetPosition(position);

    const Ref<SoundSource> source = object->Add<SoundSource>();
    source->SetClip(clip);
    source->bus = group;
    source->volume = volume;
    source->pitch = pitch;
    source->loop = isLoop;
    source->spatialBlend = 1;
    source->minDistance = 30; // m
    // A 2 s clip at a time scale of 0.5 still needs 2 real seconds, in which 1 s of game time
    // passes, hence the product.
    if (isLoop)
        source->SetTime(Random::Range(0.0f, length));
    else // The clip plays in real time, the delay counts game time.
        object->DestroyAfter(length * std::max(Clock::TimeScale(), 0.01f));
    source->Play();
    return source;
}

} // namespace game
