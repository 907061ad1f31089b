// The pop-up window with a list of stops and their map. A mouse selects by pointing; a finger taps twice.
#pragma once

#include "game/screens/map/PopupListMap.h"
#include "game/ui/popups/UIPopupView.h"

namespace game {

class UIPopupListView final : public UIPopupView {
    DESCRIBED(UIPopupListView)

    // Answers with the row, or -1 for back. It begins at the last enabled row up to `selectedIndex`, else at the first.
    void ShowList(const LocalText& text, std::span<const PopupListEntry> entries, const LocalText& backLabel,
                  Chosen onChosen, Closed onClosed, int selectedIndex,
                  std::span<const std::string> sectionLabels) override;
    void LogMissingReferences(PopupLayout layout) const override;

private:
    void OnDetectedDeviceChanged(DeviceDetection::InputDeviceType device) override;
    void OnHidden() override { m_ListMap.Destroy(); }

    int RowCount() const { return int(m_Entries.size()); }
    bool IsEnabledRow(int index) const { return index >= 0 && index < RowCount() && m_Entries[index].Enabled; }
    void BindRows();
    PopupButton GetListRow(int index);
    void BuildListMap();

    void OnListRowHovered(int index);
    void OnListRowClicked(int index);
    void SelectListRow(int index);
    void MoveListSelection(int direction);
    void OnListSelected(int index);

    void RefreshTexts();
    void UnifyListFontSize();
    void RefreshListRows();
    LocalText GetListRowLabel(int index, bool selected) const;

    std::vector<PopupButton> m_ListRows; // from the top; more are copied when needed
    PopupButton m_ListBackButton;
    std::vector<Ref<Text>> m_ListSectionLabels;
    bool m_ListUniformFontSize = false;
    float m_ListSelectedScale = 1.06f;
    // For rows without an animator.
    Color m_ListIdleTint{0.78f, 0.78f, 0.78f, 1};
    float m_ListDisabledLabelAlpha = 0.5f;
    PopupListMap m_ListMap;

    std::vector<PopupListEntry> m_Entries;
    LocalText m_BackLabel;
    int m_ListSelected = -1;
    int m_ListHoverRows = 0; // that have their handler already
};

} // namespace game
