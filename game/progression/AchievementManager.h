// Takes reports of what the player does, and unlocks the achievements that they earn.
#pragma once

#include "game/Game.h"

namespace game {

class AchievementManager : public Component {
public:
    // Callers skip their report when there is none.
    static Ref<AchievementManager> ActiveInstance() { return s_ActiveInstance; }

    void ReportWaterEntered() {}

private:
    static inline Ref<AchievementManager> s_ActiveInstance;
};

} // namespace game
