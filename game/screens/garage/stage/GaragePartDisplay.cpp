/*
 * Slides a model out from its hiding place and back again by moving a progress value between 0 and
 * 1. OnCreate must run first, since it records the authored position and scale that OnFrame works
 * from.
 */
#include "game/screens/garage/stage/GaragePartDisplay.h"

#include "engine/animation/Ease.h"
#include "game/screens/garage/GarageManager.h"

namespace game {

DESCRIBE(GaragePartDisplay) {
    BASE(Component);
    FIELD(m_Category);
    FIELD(m_Way);
    FIELD(m_Seconds);
}

void GaragePartDisplay::OnCreate() {
    m_ShownPosition = GetObject().LocalPosition();
    m_ShownScale = GetObject().LocalScale();
    GetObject().SetLocalScale(Vec3(0));
}

void GaragePartDisplay::OnFrame() {
    const Ref<GarageManager> garage = GarageManager::Instance();
    const bool isShown = garage && garage->ShownCategory() == m_Category;
    // With 0.35 seconds, a frame of 0.035 moves the progress by 0.1; a change of category midway
    // turns it back from where it is.
    m_Progress = MoveTowards(m_Progress, isShown ? 1 : 0, Clock::UnscaledFrameTime() / m_Seconds);
    const float share = Eased(Ease::OutBack, m_Progress);
    // OutBack runs a little past 1, so the part overshoots its place before it settles.
    GetObject().SetLocalPosition(m_ShownPosition - m_Way * (1 - share));
    GetObject().SetLocalScale(m_Progress > 0 ? m_ShownScale : Vec3(0));
}

} // namespace game
