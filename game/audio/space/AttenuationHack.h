// Hands the box that has come over its trigger to the AttenuationaHackCalculator beside it.
#pragma once

#include "game/Game.h"

namespace game {

class AttenuationHack : public Component {
    DESCRIBED(AttenuationHack)

    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    float baseVolume = 1; // the source's, as it was authored
};

} // namespace game
