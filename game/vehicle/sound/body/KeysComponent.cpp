/*
 * Plays one clip when a start of the engine is attempted and another when the engine stops.
 */
#include "game/vehicle/sound/body/KeysComponent.h"

#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(KeysComponent) {
    BASE(SoundComponent);
}

KeysComponent::KeysComponent() : SoundComponent({.priority = 200, .clipsNeeded = 2, .defaultClip = "Horn"}) {}

void KeysComponent::OnEnabled() {
    // The attempt is what counts, not its success, so the key is also heard when the engine fails
    // to start.
    Listen(Engine().onStartAttempt, &KeysComponent::PlayKeysIn);
    Listen(Engine().onStop, &KeysComponent::PlayKeysOut);
}

void KeysComponent::PlayKeysIn() {
    SetVolume(baseVolume);
    Play(k_In);
}

void KeysComponent::PlayKeysOut() {
    SetVolume(baseVolume);
    Play(k_Out);
}

} // namespace game
