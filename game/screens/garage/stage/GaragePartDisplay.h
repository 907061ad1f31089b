// On the model of a part that lies hidden in the truck: it slides out while the garage shows the part's category.
#pragma once

#include "game/truck/parts/CarPartType.h"

namespace game {

class GaragePartDisplay final : public Component {
    DESCRIBED(GaragePartDisplay)

private:
    void OnCreate() override;
    void OnFrame() override;

    CarPartType m_Category = CarPartType::Engine;
    Vec3 m_Way{0}; // from where it is hidden to where it is authored
    float m_Seconds = 0.35f;

    Vec3 m_ShownPosition{0}, m_ShownScale{1};
    float m_Progress = 0;
};

} // namespace game
