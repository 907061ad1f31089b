// While it is enabled, lamps light solid things in three bands of colour, as in a print.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace game {

class CustomShaderLights final : public Component {
    DESCRIBED(CustomShaderLights)

    void UpdateCommandBuffer() const;

    float DistanceMultiplier = 1;   // widens the bands
    float ColorMultiplier = 1;      // strengthens them
    float EngineLightsStrength = 0; // how much of the lamps' smooth light stays
    Vec3 IntensityThresholds{1};    // from each, a band adds its colour, as strong as that colour's alpha
    Color ColorForThreshold1, ColorForThreshold2, ColorForThreshold3;

private:
    void OnFirstFrame() override { UpdateCommandBuffer(); }
    void OnFrame() override { UpdateCommandBuffer(); }
    void OnDisable() override;
};

} // namespace game
