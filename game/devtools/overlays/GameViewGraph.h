// A chart at the top of the screen of the strongest knocks that the package on its object took in the last ten seconds.
#pragma once

#include "game/Game.h"

namespace game {

class GameViewGraph final : public Component {
    DESCRIBED(GameViewGraph)

    void AddSample(float sampleVal);
    void SetScale(float scale) { m_Scale = scale; } // units of the canvas for 1 g
    float Newest() const { return m_PrintValues[m_CurIndex]; }

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    void Redraw() const;

    static inline PerRun<int> s_ChartsCount = 0;
    Ref<Object> m_Chart;
    std::array<float, 50> m_PrintValues{}; // a ring of the periods' highest
    size_t m_CurIndex = 0;
    std::optional<float> m_PeriodMax;
    float m_MaxValue = 0, m_Scale = 1, m_NextUpdateTime = 0;
};

} // namespace game
