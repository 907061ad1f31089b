/*
 * Sets up a source that needs no clips, as callers pass them.
 */
#include "game/vehicle/sound/skills/AuxHornComponent.h"

namespace game {

DESCRIBE(AuxHornComponent) {
    BASE(SoundComponent);
}

AuxHornComponent::AuxHornComponent() : SoundComponent({.priority = 200, .clipsNeeded = 0}) {}

} // namespace game
