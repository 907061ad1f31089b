/*
 * Plays a launch clip over the winding loop, then a release clip once the loop is stopped.
 * isActive pairs the two calls: a repeated start doesn't restart the loop.
 */
#include "game/vehicle/sound/skills/SoundWinchComponent.h"

namespace game {

DESCRIBE(SoundWinchComponent) {
    BASE(SoundComponent);
    FIELD(windingClips);
    FIELD(latchClips);
    FIELD(hardLunchClips);
    FIELD(releaseClips);
    STATE(isActive);
}

SoundWinchComponent::SoundWinchComponent()
    : SoundComponent({.priority = 100, .loop = true, .defaultClip = "EngineFan"}) {}

void SoundWinchComponent::PlayWinch() {
    if (!source || hardLunchClips.empty() || windingClips.empty() || isActive)
        return;
    isActive = true;
    SetVolume(baseVolume);
    PlayOnce(PickRandom(hardLunchClips), 2);
    Restart(windingClips.front());
}

void SoundWinchComponent::StopWinch() {
    // Reads and clears the flag in one step, so a stop without a start plays no release clip.
    if (!std::exchange(isActive, false))
        return;
    Stop();
    PlayOnce(PickRandom(releaseClips), 1);
}

} // namespace game
