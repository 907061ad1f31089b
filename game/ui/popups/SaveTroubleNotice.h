// Tells the player that nothing is being saved: on the road when a save fails, and why on the title. Also there, that
// the saves were damaged.
#pragma once

#include "engine/platform/Prefs.h"
#include "game/Game.h"

namespace game {

class SaveTroubleNotice final : public Component {
    DESCRIBED(SaveTroubleNotice)

private:
    void OnFrame() override;
    void LookOnTheTitle();
    void LookOnTheRoad();

    bool m_HasLooked = false, m_IsTold = false; // on this title
    static inline PerRun<Prefs::Trouble> s_ToldOnTheRoad = Prefs::Trouble::None;
};

} // namespace game
