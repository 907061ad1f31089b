/*
 * Adds a dot to the loading text whenever more than one step of game time has passed.
 */
#include "game/screens/title/UILoaderView.h"

#include "engine/canvas/Text.h"

namespace game {

DESCRIBE(UILoaderView) {
    BASE(Component);
    FIELD(m_AnimationStep);
    FIELD(m_LoadingText);
}

namespace {
constexpr int k_MostDots = 3;
}

void UILoaderView::OnFrame() {
    if (Clock::GameTime() - m_LastStepTime <= m_AnimationStep)
        return;
    m_LastStepTime = Clock::GameTime();
    // The count stays at three and doesn't start over.
    m_Dots = std::min(m_Dots + 1, k_MostDots);
    Get<Text>()->text = m_LoadingText + std::string(m_Dots, '.');
}

} // namespace game
