// The frames of the last second, when the console has asked for them.
#pragma once

#include "game/Game.h"

namespace engine {
class Text;
} // namespace engine

namespace game {

class UIFPSCounter final : public Component {
    DESCRIBED(UIFPSCounter)

    static void ForceVisibility(bool visible);
    static void ResetStatics() { RunStatic::ResetAllOf<UIFPSCounter>(); }

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void ApplyVisibility();

    Ref<Text> m_FpsText;

    static inline PerRun<bool, UIFPSCounter> s_ForcedVisibility = false;
    int m_Frames = 0;
    float m_Timer = 0;
};

} // namespace game
