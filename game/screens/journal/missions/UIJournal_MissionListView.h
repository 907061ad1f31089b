// The base of the views that list missions in sections. It keeps rows for the next opening, and scrolls the list.
#pragma once

#include "game/input/ActionHandlers.h"
#include "game/screens/journal/UIJournalViewBase.h"
#include "game/screens/journal/missions/IUIJournal_MissionListHandler.h"

namespace engine {
class Rectangle;
class Tween;
} // namespace engine

namespace game {

class MissionKeeper;
class ProgressionLogic;
class UIJournal_MissionRow;

class UIJournal_MissionListView : public UIJournalViewBase, public IUIJournal_MissionListHandler {
    DESCRIBED(UIJournal_MissionListView)

    // It is shown only while it has rows.
    struct MissionSection {
        DESCRIBED(MissionSection)
        Ref<Object> Content;
        Ref<Object> Container; // the parent of the rows
        std::vector<Ref<UIJournal_MissionRow>> Buttons;
    };

    enum class SectionType { None, Ongoing, Revealed, RevealedSide, Completed };
    static SectionType GetSectionType(const MissionKeeper& keeper, const ProgressionLogic& progression);

    void Close() override;
    void ScrollIntoView(const UIJournal_MissionRow& row);
    void ScrollToTop() { ScrollTo(0); }

protected:
    enum class RowPlace { Top, Bottom };

    Ref<UIJournal_MissionRow> AddRow(MissionSection& section, const MissionKeeper& keeper,
                                     RowPlace place = RowPlace::Bottom);
    // For a list with a section of each type, in their order. `first`, if any, leads the ongoing ones.
    void AddRowsInJournalOrder(Ref<MissionKeeper> first);
    void JumpToTop();

    // Rows are numbered from 0 over all sections, in the order in which each got them.
    int RowCount() const;
    Ref<UIJournal_MissionRow> GetButton(int id) const;
    std::optional<int> GetButtonId(const Component& row) const;

    std::vector<MissionSection> m_Sections;
    ActionHandlers m_Input;

private:
    void ScrollTo(float y);

    Ref<Object> m_MissionButtonPrefab;
    Ref<Rectangle> m_ScrollContent; // its parent is the window
    // A selected row keeps this far inside the window's edges.
    float m_TopSnapBorder = 0, m_BotSnapBorder = 0;

    std::vector<Ref<UIJournal_MissionRow>> m_ButtonsPool;
    Ref<Tween> m_Scroll;
};

} // namespace game
