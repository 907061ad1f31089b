/*
 * Sorts missions into sections by their state, fills these with rows and scrolls a chosen row into
 * the window. AddRow takes rows from a pool shared by all sections and copies the prefab only when
 * the pool is empty; Close puts them back. A row's number is worked out anew from the sections at
 * each lookup, so it holds only until the rows change.
 */
#include "game/screens/journal/missions/UIJournal_MissionListView.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/layout/Layout.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/missions/UIJournal_MissionRow.h"

namespace game {

DESCRIBE(UIJournal_MissionListView::MissionSection) {
    FIELD(Content);
    FIELD(Container);
}

DESCRIBE(UIJournal_MissionListView) {
    BASE(UIJournalViewBase);
    FIELD(m_Sections);
    FIELD(m_MissionButtonPrefab);
    FIELD(m_ScrollContent);
    FIELD(m_TopSnapBorder);
    FIELD(m_BotSnapBorder);
    OPERATION(RowCount);
}

namespace {
constexpr float k_ScrollSeconds = 0.2f;
}

// None means that the mission gets no row. A hidden mission already counts as revealed while its
// start dialog is awaited.
auto UIJournal_MissionListView::GetSectionType(const MissionKeeper& keeper, const ProgressionLogic& progression)
    -> SectionType {
    const SectionType revealed = keeper.Config()->IsSideMission ? SectionType::RevealedSide : SectionType::Revealed;
    switch (keeper.State()) {
    case MissionKeeperState::Hidden:
        return progression.IsMissionAwaitingStartDialog(&keeper) ? revealed : SectionType::None;
    case MissionKeeperState::RevealedInJournal:
        return progression.IsMissionInvalidated(&keeper) || progression.IsMaskedByProgression(&keeper)
                   ? SectionType::None
                   : revealed;
    case MissionKeeperState::Active:
        return SectionType::Ongoing;
    case MissionKeeperState::Complete:
    case MissionKeeperState::CompleteAndReplayed:
        return SectionType::Completed;
    }
    return SectionType::None;
}

void UIJournal_MissionListView::Close() {
    m_Input.Clear();
    for (MissionSection& section : m_Sections) {
        // The section's list is emptied before the loop starts, so no row is both listed and in
        // the pool.
        for (const Ref<UIJournal_MissionRow> row : std::exchange(section.Buttons, {})) {
            row->Clear();
            m_ButtonsPool.push_back(row);
        }
        section.Content->SetActive(false);
    }
}

Ref<UIJournal_MissionRow> UIJournal_MissionListView::AddRow(MissionSection& section, const MissionKeeper& keeper,
                                                            RowPlace place) {
    if (m_ButtonsPool.empty())
        m_ButtonsPool.push_back(m_MissionButtonPrefab->Copy(section.Container)->Get<UIJournal_MissionRow>());
    const Ref<UIJournal_MissionRow> row = m_ButtonsPool.back();
    m_ButtonsPool.pop_back();
    // A row from the pool may last have stood in another section.
    row->GetObject().SetParent(section.Container, KeepPose::Local);
    // The row is already a child by now, so the last index is the size less one: 2 for the third
    // child.
    row->GetObject().SetSiblingIndex(place == RowPlace::Top ? 0 : int(section.Container->Children().size()) - 1);
    row->Init(this, keeper);
    // Goes to the end even for RowPlace::Top, so the numbers follow the order of adding, not the
    // order on screen.
    section.Buttons.push_back(row);
    section.Content->SetActive(true);
    return row;
}

void UIJournal_MissionListView::AddRowsInJournalOrder(Ref<MissionKeeper> first) {
    // None has no section, so Ongoing (1) is section 0 and Completed (4) is section 3.
    const auto sectionOf = [this](SectionType type) -> MissionSection& { return m_Sections.at(int(type) - 1); };
    if (first)
        AddRow(sectionOf(SectionType::Ongoing), *first);
    const ProgressionLogic& progression = *ContentManager::ProgressionLogic();
    for (const Ref<MissionKeeper> keeper : progression.GetRevealedMissionsInJournalOrder(true))
        if (const SectionType type = GetSectionType(*keeper, progression); keeper != first && type != SectionType::None)
            AddRow(sectionOf(type), *keeper);
}

int UIJournal_MissionListView::RowCount() const {
    int count = 0;
    for (const MissionSection& section : m_Sections)
        count += int(section.Buttons.size());
    return count;
}

// Takes each section's size off the number until it fits: with sections of 2 and 3 rows, 3 becomes
// 1 in the second. A number that is negative or too high ends as null.
Ref<UIJournal_MissionRow> UIJournal_MissionListView::GetButton(int id) const {
    for (const MissionSection& section : m_Sections) {
        if (id >= 0 && id < int(section.Buttons.size()))
            return section.Buttons[id];
        id -= int(section.Buttons.size());
    }
    return nullptr;
}

std::optional<int> UIJournal_MissionListView::GetButtonId(const Component& row) const {
    for (int id = 0; id < RowCount(); ++id)
        if (GetButton(id) == &row)
            return id;
    return std::nullopt;
}

void UIJournal_MissionListView::ScrollIntoView(const UIJournal_MissionRow& row) {
    if (!row.GetObject().IsActive())
        return;
    // Rows may have just been added, and their rectangles are read below.
    Layout::Rebuild(m_ScrollContent->GetObject());
    const Rect window = m_ScrollContent->GetObject().Parent()->Get<Rectangle>()->CanvasRect();
    const Rect area = row.Get<Rectangle>()->CanvasRect();
    // With a window from 0 to 100 and borders of 10, a row from -20 to 0 is 30 too low, so the
    // content moves up by 30.
    const float tooLow = std::max(window.min.y + m_BotSnapBorder - area.min.y, 0.0f);
    const float tooHigh = std::max(area.max.y - (window.max.y - m_TopSnapBorder), 0.0f);
    ScrollTo(std::max(m_ScrollContent->anchoredPosition.y + tooLow - tooHigh, 0.0f));
}

void UIJournal_MissionListView::ScrollTo(float y) {
    // Stopped even when no new scroll is needed, or the old one would carry the list away from y.
    if (m_Scroll)
        m_Scroll->Kill();
    if (!Near(y, m_ScrollContent->anchoredPosition.y))
        m_Scroll =
            Tween::Start(*this, TweenClock::Unscaled).To(m_ScrollContent->anchoredPosition.y, y, k_ScrollSeconds);
}

void UIJournal_MissionListView::JumpToTop() {
    // Already at 0, ScrollToTop starts no tween and only stops one that is still running.
    m_ScrollContent->anchoredPosition.y = 0;
    ScrollToTop();
}

} // namespace game
