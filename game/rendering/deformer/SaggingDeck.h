// Lets a level bridge that runs along z give under the truck. Wheels roll on a floor that doesn't give, so the bridge
// is drawn arched above that floor, and is pressed down onto it where the truck is. Under any other load, such as a
// lost package, it settles onto the floor from end to end, so that nothing stands sunk in its planks.
#pragma once

#include "game/Game.h"

namespace game {

class DynamicDeformer;

class SaggingDeck final : public Component {
    DESCRIBED(SaggingDeck)

    // Of the arch above the floor, at a distance from its middle, before the truck presses it down.
    float RiseAt(float z) const;

    void Validate(Validation& validation) override;

    Ref<DynamicDeformer> Deformer; // its box is a child of this object, and its handle a child of the box
    float Length = 0, Camber = 0;  // metres; the camber is the rise of its middle without a load
    float LongestFade = 8;         // metres before and behind the box

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisable() override;
    bool IsOnDeck(const Vec3& place) const;
    bool BearsMoreThan(const Vec3& truck) const;
    void Shape(const Vec3& truck) const;

    float m_Rise = 0;
};

} // namespace game
