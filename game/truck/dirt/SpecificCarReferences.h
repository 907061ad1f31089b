// What others look for on the player's truck.
#pragma once

#include "game/Game.h"

namespace game {

class UVDecalPainter;

class SpecificCarReferences final : public Component {
    DESCRIBED(SpecificCarReferences)

    static Ref<SpecificCarReferences> ActiveInstance(); // none without a truck

    Ref<UVDecalPainter> MainDecalPainter;
};

} // namespace game
