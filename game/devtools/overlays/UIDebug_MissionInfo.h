// The metres and the time of the running mission, or of a measurement begun from the console.
#pragma once

#include "game/Game.h"

namespace engine {
class Text;
} // namespace engine

namespace game {

class UIDebug_MissionInfo final : public Component {
    DESCRIBED(UIDebug_MissionInfo)

    static bool IsVisible() { return s_ShowDebugUI; }
    static void SetVisible(bool isVisible);
    static void Measure(); // from 0, and for the rest of the run
    static void ResetStatics() { RunStatic::ResetAllOf<UIDebug_MissionInfo>(); }

private:
    struct Reading {
        float metres, seconds;
    };

    void OnCreate() override { GetObject().SetActive(s_ShowDebugUI); }
    void OnFrame() override;
    static std::optional<Reading> Read();

    Ref<Text> m_Text;

    static inline PerRun<bool, UIDebug_MissionInfo> s_ShowDebugUI = false;
    static inline PerRun<std::optional<Reading>, UIDebug_MissionInfo> s_Measured;
    std::optional<std::pair<int, int>> m_Shown;
};

} // namespace game
