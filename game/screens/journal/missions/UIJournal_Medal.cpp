/*
 * Picks icon, ground and stroke for one goal from the mission's keeper, then colours them. Tint
 * reads which parts are active, so Show has to switch them first, while SetLineColor can recolour
 * them later without a keeper.
 */
#include "game/screens/journal/missions/UIJournal_Medal.h"

#include "engine/canvas/Image.h"
#include "game/progression/MedalsDatabase.h"
#include "game/progression/state/MissionKeeper.h"
#include "game/session/StoryMode.h"

namespace game {

DESCRIBE(UIJournal_Medal) {
    BASE(Component);
    FIELD(m_IsBasicGoal);
    FIELD(m_Icon);
    FIELD(m_EarnedGround);
    FIELD(m_MissedStroke);
    FIELD(m_LineColor);
    FIELD(m_EarnedColor);
}

namespace {
constexpr float k_MissedOpacity = 0.45f;
}

void UIJournal_Medal::Show(const MissionKeeper& keeper) {
    const MissionGoal& goal = m_IsBasicGoal ? keeper.Config()->BasicGoal : keeper.Config()->MedalGoal;
    const bool isSecured = m_IsBasicGoal ? keeper.BasicGoalIsSecured() : keeper.MedalGoalIsSecured();
    // The untouched log of a mission that was never driven breaks no goal.
    const bool isEarned = isSecured && (keeper.IsRunning() || keeper.IsProgressionComplete());
    m_Icon->sprite = MedalsDatabase::GetMedalIcon(goal.Type, isEarned, keeper.State());
    m_EarnedGround->SetActive(isEarned);
    // Neither a goal still open in a running mission nor a miss in story mode is struck through.
    m_MissedStroke->GetObject().SetActive(!isEarned && keeper.IsProgressionComplete() && !StoryMode::IsEnabled());
    Tint();
}

void UIJournal_Medal::SetLineColor(const Color& color) {
    m_LineColor = color;
    Tint();
}

void UIJournal_Medal::Tint() {
    m_MissedStroke->color = m_LineColor;
    // Sets the alpha afresh too, so repeated calls don't fade the icon further: 1 becomes 0.45
    // each time, not 0.2.
    m_Icon->color = m_EarnedGround->IsActiveSelf() ? m_EarnedColor : m_LineColor;
    if (m_MissedStroke->GetObject().IsActiveSelf())
        m_Icon->color.a *= k_MissedOpacity;
}

} // namespace game
