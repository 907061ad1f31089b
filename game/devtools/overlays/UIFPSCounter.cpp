/*
 * Counts frames and their true length, and about once a second writes the average rate. The
 * console's switch is a static flag, which ForceVisibility passes to all counters and which a
 * counter also applies on its first frame.
 */
#include "game/devtools/overlays/UIFPSCounter.h"

#include "engine/canvas/Text.h"
#include "engine/scene/World.h"

namespace game {

DESCRIBE(UIFPSCounter) {
    BASE(Component);
    FIELD(m_FpsText);
}

void UIFPSCounter::ForceVisibility(bool visible) {
    s_ForcedVisibility = visible;
    for (const Ref<UIFPSCounter>& counter : World::FindAll<UIFPSCounter>(Search::IncludeInactive))
        counter->ApplyVisibility();
}

void UIFPSCounter::OnFirstFrame() {
    if (m_FpsText)
        m_FpsText->text = "-";
    ApplyVisibility();
}

void UIFPSCounter::ApplyVisibility() {
    if (!m_FpsText)
        return;
    // Hiding disables just the text, while showing must also wake the objects and this component,
    // any of which may be off.
    m_FpsText->SetEnabled(s_ForcedVisibility);
    if (!s_ForcedVisibility)
        return;
    m_FpsText->GetObject().SetActive(true);
    GetObject().SetActive(true);
    SetEnabled(true);
}

void UIFPSCounter::OnFrame() {
    ++m_Frames;
    m_Timer += Clock::TrueFrameLength();
    // Divides by the time that really passed and restarts both counts: 61 frames in 1.02 seconds
    // show as 60.
    if (m_FpsText && m_Timer >= 1)
        m_FpsText->text = Format("{0}", RoundToInt(float(std::exchange(m_Frames, 0)) / std::exchange(m_Timer, 0)));
}

} // namespace game
