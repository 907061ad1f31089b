/*
 * The loop plays at its base volume in updates where the owning module reports nitrous in use, and
 * stops in the others, also while it has no owner.
 */
#include "game/vehicle/modules/NOSSoundComponent.h"

#include "game/vehicle/modules/NOSModule.h"

namespace game {

DESCRIBE(NOSSoundComponent) {
    BASE(SoundComponent);
}

NOSSoundComponent::NOSSoundComponent()
    : SoundComponent({.container = SoundContainer::Engine, .group = SoundGroup::Engine, .priority = 90, .loop = true}) {
    baseVolume = 0.2f;
}

void NOSSoundComponent::VC_Update() {
    if (!nosModule || !nosModule->IsUsingNOS())
        return Stop();
    SetVolume(baseVolume);
    Play();
}

} // namespace game
