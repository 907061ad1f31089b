// Notices that the player has tried both pedals for a while and the truck has got nowhere, or only to and fro; and
// when it has crept about one place for long, as below a wall.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace game {

class StuckWatch final : public Component {
    DESCRIBED(StuckWatch)

    WiredEvent<> Stuck, Astray;

private:
    void OnFrame() override;

    struct Spot {
        float radius, secondsInAll; // m, and on the pedals before it is called stuck
        Vec3 center{0};
        float secondsForward = 0, secondsBack = 0;

        bool HoldsStuck(const Vec3& position, float pedals);
    };
    std::array<Spot, 2> m_Spots{{{1, 6}, {4, 20}}};
    Spot m_Surroundings{30, 25};
};

} // namespace game
