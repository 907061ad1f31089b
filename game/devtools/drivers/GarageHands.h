// A player's hands in the garage: they leaf to a part, buy it unless it is owned, and fit it, by the virtual pad.
#pragma once

#include "game/Game.h"

namespace game {

class CarPart;

class GarageHands {
public:
    // A skill goes into that slot, counted from 0. Throws if there is no such part.
    GarageHands(const std::string& partName, int slot);

    // Every frame; true when the part is on the truck. Throws if it is locked or too dear.
    bool Work();

private:
    std::string_view NextPress();

    const CarPart* m_Part;
    int m_StepsToSlot;
    float m_StartTime = Clock::UnscaledTime(), m_NextMoveTime = 0;
};

} // namespace game
