// Turns what a point offers into play: it checks that the offer can be taken, may ask first, and then runs a chain of
// actions, each of which asks for the next when what it waits for has ended.
#pragma once

#include "game/progression/points/POIState.h"

namespace game {

class OnScenePOI;

class POIStateHandler final : public Entity {
    DESCRIBED(POIStateHandler)

    POIStateHandler(std::shared_ptr<POIState> poiState, Ref<OnScenePOI> onScenePoi);

    // True when a chain was started, or there is no offer; false when it was refused or a question came first.
    // Not built yet: there are no actions, so every offer is refused.
    bool OnPlayerTriesToExecute(bool missionConfirmed, bool endgameAccepted, bool cargoVolumeAccepted) { return false; }
    bool IsChainActive() const { return m_ChainDepth > 0; }
    const POIState& State() const { return *m_POIState; }

private:
    std::shared_ptr<POIState> m_POIState;
    Ref<OnScenePOI> m_OnScenePOI;
    int m_ChainDepth = 0;
};

} // namespace game
