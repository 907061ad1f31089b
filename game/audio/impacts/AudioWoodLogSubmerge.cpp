/*
 * Contact tests the roll: the first reading over angleThreshold plays a splash and sets
 * spawnSplash, which blocks another until ResetLog finds the roll back within the threshold. Stay
 * events look for that while contact lasts; after an exit a routine goes on looking. Knocks are
 * drawn by chance on entry and exit, apart from that state.
 */
#include "game/audio/impacts/AudioWoodLogSubmerge.h"

#include "engine/core/Random.h"
#include "engine/physics/BoxCollider.h"
#include "game/vehicle/sound/PlacedSound.h"

namespace game {

DESCRIBE(AudioWoodLogSubmerge) {
    BASE(Component);
    FIELD(volume);
    FIELD(audioMixer);
    FIELD(clipsList);
    FIELD(clipsHitList);
    FIELD(angleThreshold);
}

void AudioWoodLogSubmerge::OnCollisionEnter(const Collision&) {
    CheckIfSubmerged();
    LogHit();
}

void AudioWoodLogSubmerge::OnCollisionStay(const Collision&) {
    CheckIfSubmerged();
    ResetLog();
}

void AudioWoodLogSubmerge::OnCollisionExit(const Collision&) {
    LogHit();
    if (spawnSplash)
        StartRoutine(AwaitResetLog());
}

float AudioWoodLogSubmerge::FoldedRoll() const {
    const float roll = GetObject().Euler().z;
    // A roll of 350 folds to 10, so a small tip counts alike to either side.
    return roll > 90 ? 360 - roll : roll;
}

void AudioWoodLogSubmerge::CheckIfSubmerged() {
    // The roll is tested first, so a level log leaves the flag alone; past that it is set even
    // when there is no clip to play.
    if (FoldedRoll() <= angleThreshold || std::exchange(spawnSplash, true) || clipsList.empty())
        return;
    if (const Ref<BoxCollider> box = Get<BoxCollider>())
        PlayAtPoint(PickRandom(clipsList), GetObject().Position() + k_Right * box->WorldBounds().Size().x / 2.0f, 1);
    else
        Log::Warning("No box collider for: {}", Name());
}

void AudioWoodLogSubmerge::LogHit() {
    if (Random::Value() > 0.8f)
        PlayAtPoint(PickRandom(clipsHitList), GetObject().Position(), 1.5f);
}

void AudioWoodLogSubmerge::ResetLog() {
    if (FoldedRoll() <= angleThreshold)
        spawnSplash = false;
}

// The further it is tipped, the longer it may take to roll back.
Routine AudioWoodLogSubmerge::AwaitResetLog() {
    // 12 degrees give 4 s of checks. If the log is still tipped then, the flag stays for later
    // contacts to clear.
    constexpr float k_Interval = 0.1f, k_DegreesPerSecond = 3;
    for (float left = FoldedRoll() / k_DegreesPerSecond; left > 0; left -= k_Interval) {
        ResetLog();
        if (!spawnSplash)
            co_return;
        co_await Seconds{k_Interval};
    }
}

void AudioWoodLogSubmerge::PlayAtPoint(Ref<SoundClip> clip, const Vec3& position, float scaleVolume) {
    if (!clip)
        return;
    if (!audioMixer)
        Log::Warning("No audio mixer selected for: {}", Name());
    // A volume of 0.5 drawn up to 0.6 makes 0.9 for a knock, which is scaled by 1.5.
    const PlacedSound sound{.name = "One shot audio",
                            .clip = clip,
                            .group = audioMixer,
                            .position = position,
                            .volume = Clamp01((volume + Random::Range(-0.1f, 0.1f)) * scaleVolume),
                            .pitch = Random::Range(0.95f, 1.05f)};
    sound.Play()->maxDistance = 50;
}

} // namespace game
