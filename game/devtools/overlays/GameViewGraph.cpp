/*
 * Gathers samples into periods of 0.2 seconds and draws the highest of each as a line of joined
 * segments. AddSample raises the running maximum; OnFrame closes the period, stores its maximum in
 * the ring and calls Redraw. The charts share s_ChartsCount, which sets them side by side.
 */
#include "game/devtools/overlays/GameViewGraph.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"

namespace game {

DESCRIBE(GameViewGraph) {
    BASE(Component);
    STATE(m_MaxValue);
    OPERATION(AddSample);
    OPERATION(SetScale);
    OPERATION(Newest);
}

namespace {

constexpr float k_Period = 0.2f;                // seconds
constexpr float k_ChartPitch = 310, k_Step = 6; // units of the canvas

} // namespace

void GameViewGraph::OnCreate() {
    m_Chart = Assets::Load<Template>("tools/Chart")->Root()->Copy();
    const Ref<Object> box = m_Chart->FindChild("Box"), line = box->FindChild("Line");
    box->Get<Rectangle>()->anchoredPosition.x += k_ChartPitch * float(s_ChartsCount++);
    box->FindChild("Name")->Get<Text>()->text = Name();
    // 50 values are joined by 49 segments, so the template's first segment is copied until there
    // are 49.
    while (line->Children().size() + 1 < m_PrintValues.size())
        line->Children().front()->Copy(line);
    m_NextUpdateTime = Clock::GameTime();
}

void GameViewGraph::OnDestroy() {
    s_ChartsCount = 0;
    if (m_Chart)
        m_Chart->Destroy();
}

void GameViewGraph::AddSample(float sampleVal) {
    m_MaxValue = std::max(m_MaxValue, sampleVal);
    m_PeriodMax = std::max(m_PeriodMax.value_or(sampleVal), sampleVal);
}

void GameViewGraph::OnFrame() {
    if (Clock::GameTime() < m_NextUpdateTime)
        return;
    // Adding to the planned time, not to the current one, keeps the periods even; after a long
    // frame the missed periods are closed one per frame.
    m_NextUpdateTime += k_Period;
    m_CurIndex = (m_CurIndex + 1) % m_PrintValues.size();
    // Taking the maximum also empties it for the next period. A period without samples is stored
    // as 0.
    m_PrintValues[m_CurIndex] = std::exchange(m_PeriodMax, std::nullopt).value_or(0);
    Redraw();
}

void GameViewGraph::Redraw() const {
    m_Chart->FindChild("Box/Newest")->Get<Text>()->text = Format("{0:F1}g", Newest());
    m_Chart->FindChild("Box/Highest")->Get<Text>()->text = Format("{0:F1}g", m_MaxValue);
    // Segments follow the order of the array, not of age, so the newest value wanders across the
    // chart.
    for (size_t index = 0; const Ref<Object>& segment : m_Chart->FindChild("Box/Line")->Children()) {
        const Vec2 from(k_Step * float(index), m_PrintValues[index] * m_Scale);
        // The index moves on here, after from has used it. Values 0 and 8 at scale 1 give the way
        // (6, 8): a segment 10 long, turned by about 53 degrees.
        const Vec2 way(k_Step, m_PrintValues[++index] * m_Scale - from.y);
        segment->Get<Rectangle>()->anchoredPosition = from;
        segment->Get<Rectangle>()->sizeDelta.x = Length(way);
        segment->SetLocalEuler({0, 0, std::atan2(way.y, way.x) * k_RadiansToDegrees});
    }
}

} // namespace game
