// Hears the horn once for the whole herd below it.
#pragma once

#include "engine/scene/Listed.h"
#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace game {

class NPCHornReceiver final : public Listed<NPCHornReceiver> {
    DESCRIBED(NPCHornReceiver)

    bool SmallHornActivated = false, BigHornActivated = false; // the big horn sets both; they stay set
    WiredEvent<> OnFirstHorn;

private:
    int ExecutionOrder() const override { return -50; } // before its creatures
    void OnCreate() override;
    void OnFrame() override;

    bool m_IsSheepHerd = false;
};

} // namespace game
