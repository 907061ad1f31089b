/*
 * Shows or hides its object by a progression condition, as it stands when Refresh is called.
 */
#include "game/screens/map/MapProgressionOverlay.h"

#include "game/progression/ProgressionLogic.h"

namespace game {

DESCRIBE(MapProgressionOverlay) {
    BASE(Component);
    FIELD(m_ShowWhen);
}

// Without progression, or if the condition isn't registered there, the object is hidden.
void MapProgressionOverlay::Refresh(Ref<ProgressionLogic> progression) {
    GetObject().SetActive(progression && m_ShowWhen.IsRegisteredInProgression(*progression) &&
                          m_ShowWhen.IsTrueInProgression(*progression));
}

} // namespace game
