// Notices that the player has tried both pedals for a while and the truck has got nowhere.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace game {

class StuckWatch final : public Component {
    DESCRIBED(StuckWatch)

    WiredEvent<> Stuck;

private:
    void OnFrame() override;

    Vec3 m_Spot{0};
    float m_SecondsForward = 0, m_SecondsBack = 0; // on the pedals, at that spot
};

} // namespace game
