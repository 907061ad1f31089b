// Lets a bridge that runs along its object's z give under the truck. Wheels roll on a floor that doesn't give, so the
// bridge is drawn arched above that floor, and is pressed down onto it where the truck is.
#pragma once

#include "engine/maths/Curve.h"
#include "game/Game.h"

namespace game {

class DynamicDeformer;

class SaggingDeck final : public Component {
    DESCRIBED(SaggingDeck)

    void Validate(Validation& validation) override;

    Ref<DynamicDeformer> Deformer; // its box is a child of this object, and its handle a child of the box
    Curve Camber;                  // metres above the floor, over z from end to end
    float LongestFade = 8;         // metres before and behind the box

private:
    void OnFrame() override;
};

} // namespace game
