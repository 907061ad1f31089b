#include "game/session/points/POIStateHandler.h"

#include "game/session/points/OnScenePOI.h"

namespace game {

DESCRIBE(POIStateHandler) {
    OPERATION(IsChainActive);
}

POIStateHandler::POIStateHandler(std::shared_ptr<POIState> poiState, Ref<OnScenePOI> onScenePoi)
    : m_POIState(std::move(poiState)), m_OnScenePOI(onScenePoi) {}

} // namespace game
