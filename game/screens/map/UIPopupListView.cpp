/*
 * Shows a list of choices with a map and answers with the chosen row's index, or -1 for back.
 * ShowList copies the entries and picks the first selection, then binds the rows, builds the map
 * and fills in the texts, in that order, since the texts go into rows that BindRows may just have
 * copied. From then on mouse, touch, keys and map pins meet in SelectListRow, which moves the
 * selection, or in OnListSelected, which ends the showing. Between these calls m_ListSelected is
 * an enabled row or -1.
 */
#include "game/screens/map/UIPopupListView.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/pointer/PointerTrigger.h"
#include "engine/canvas/widgets/Button.h"
#include "game/audio/AudioManager.h"
#include "game/input/InputController.h"

namespace game {

DESCRIBE(UIPopupListView) {
    BASE(UIPopupView);
    FIELD(m_ListRows);
    FIELD(m_ListBackButton);
    FIELD(m_ListSectionLabels);
    FIELD(m_ListUniformFontSize);
    FIELD(m_ListSelectedScale);
    FIELD(m_ListIdleTint);
    FIELD(m_ListDisabledLabelAlpha);
    FIELD(m_ListMap);
    STATE(m_ListSelected);
}

namespace {

bool PlayListRowState(Button& button, std::string_view state) {
    const Ref<Animator> animator = button.Get<Animator>();
    if (!animator || !animator->IsActiveAndEnabled() || !animator->HasState(state))
        return false;
    // Takes the row's look away from the pointer once; triggers already set are cleared, or they
    // could still pull the animator out of the state played below.
    if (button.transition == ControlTransition::Animation) { // the list says how a row looks, not the pointer
        button.transition = ControlTransition::None;
        const Selectable::Triggers& triggers = button.triggers;
        for (const std::string& trigger :
             {triggers.normal, triggers.highlighted, triggers.pressed, triggers.selected, triggers.disabled})
            animator->ResetTrigger(trigger);
    }
    animator->Play(state);
    animator->Advance(0);
    return true;
}

} // namespace

void UIPopupListView::ShowList(const LocalText& text, std::span<const PopupListEntry> entries,
                               const LocalText& backLabel, Chosen onChosen, Closed onClosed, int selectedIndex,
                               std::span<const std::string> sectionLabels) {
    BeginShow(text, std::move(onClosed), std::move(onChosen), true);
    m_Entries.assign(entries.begin(), entries.end());
    m_BackLabel = backLabel;
    m_ListSelected = std::min(selectedIndex, RowCount() - 1);
    while (m_ListSelected >= 0 && !IsEnabledRow(m_ListSelected))
        --m_ListSelected;
    // With rows 0 and 1 disabled and 2 enabled, a selectedIndex of 1 walks down to -1 and this
    // picks 2. With no enabled row it stays -1, and accepting or moving does nothing.
    if (const auto first = std::ranges::find(m_Entries, true, &PopupListEntry::Enabled); m_ListSelected < 0)
        m_ListSelected = first == m_Entries.end() ? -1 : int(first - m_Entries.begin());

    BindRows();
    for (size_t index = 0; index < m_ListSectionLabels.size(); ++index)
        m_ListSectionLabels[index]->text = index < sectionLabels.size() ? sectionLabels[index] : "";
    BuildListMap();
    RefreshTexts();

    if (m_ListBackButton.Button)
        Listen(*m_ListBackButton.Button, [this] { OnListSelected(-1); });
    auto& input = InputController::PopupInput();
    Listen(input.Accept, [this] {
        if (m_ListSelected >= 0)
            OnListSelected(m_ListSelected);
    });
    Listen(input.ChooseEast, [this] { OnListSelected(-1); });
    Listen(input.SelectNorth, [this] { MoveListSelection(-1); });
    Listen(input.SelectSouth, [this] { MoveListSelection(1); });
}

void UIPopupListView::BindRows() {
    // Rows left over from a longer list stay hidden.
    for (const PopupButton& row : m_ListRows)
        row.Button->GetObject().SetActive(false);
    for (int index = 0; index < RowCount(); ++index) {
        Button& button = *GetListRow(index).Button;
        button.GetObject().SetActive(true);
        button.SetInteractable(m_Entries[index].Enabled);
        Listen(button, [this, index] { OnListRowClicked(index); });
        // The hover handler stays on its row from one showing to the next, so a row gets it once:
        // after a list of 3, one of 5 adds it to rows 3 and 4 only.
        if (index < m_ListHoverRows)
            continue;
        m_ListHoverRows = index + 1;
        const Ref<PointerTrigger> trigger =
            button.Get<PointerTrigger>() ? button.Get<PointerTrigger>() : button.GetObject().Add<PointerTrigger>();
        trigger->On(PointerTrigger::Moment::Enter).Subscribe(this, [this, index](const PointerEvent&) {
            OnListRowHovered(index);
        });
    }
}

// Copies the last row until the index exists, so at least one row must be there; the copies stay
// in m_ListRows for later lists. A copy goes one spacing further: after rows at -80 and -120 it
// lies at -160. With a single row there is no spacing to read, so none is added.
PopupButton UIPopupListView::GetListRow(int index) {
    while (std::ssize(m_ListRows) <= index) {
        const size_t count = m_ListRows.size();
        const Object& last = m_ListRows.back().Button->GetObject();
        const Ref<Object> row = last.Copy(last.Parent());
        row->SetName(Format("ListRow-{}", count + 1));
        if (count > 1)
            row->Get<Rectangle>()->anchoredPosition = 2.0f * last.Get<Rectangle>()->anchoredPosition -
                                                      m_ListRows[count - 2].Button->Get<Rectangle>()->anchoredPosition;
        Log::Warning("[Popup] {} needs list row {} but has {} rows in the prefab, cloned the last one", Name(),
                     index + 1, count);
        m_ListRows.push_back({row->Get<Button>(), row->FindInChildren<Text>(Search::IncludeInactive)});
    }
    return m_ListRows[index];
}

void UIPopupListView::BuildListMap() {
    m_ListMap.Build(*this, m_ContentRect->GetObject(), m_StartContentScale);
    m_Text->isPointerTarget = false;
    // One id for each entry, blank for a disabled one, so that a pin's index is also its row's.
    std::vector<std::string> poiIds;
    for (const PopupListEntry& entry : m_Entries)
        poiIds.push_back(entry.Enabled ? entry.MapPoiId : "");
    m_ListMap.BindPins(std::move(poiIds), {this, &UIPopupListView::OnListRowHovered},
                       {this, &UIPopupListView::OnListRowClicked});
}

void UIPopupListView::OnListRowHovered(int index) {
    // Only a mouse in use may select by hovering, so a pointer at rest does not take the selection
    // from another device.
    if (InputController::LastDetectedDevice() == DeviceDetection::InputDeviceType::Mouse &&
        !InputController::UseTouchLayout())
        SelectListRow(index);
}

void UIPopupListView::OnListRowClicked(int index) {
    // A tap on another row only selects it, and the next tap on it answers. A mouse click answers
    // at once.
    if (InputController::UseTouchLayout() && index != m_ListSelected)
        SelectListRow(index);
    else if (IsEnabledRow(index))
        OnListSelected(index);
}

void UIPopupListView::SelectListRow(int index) {
    // Hover handlers outlive the showing, hence the test for being open; staying on the same row
    // plays no sound.
    if (!IsOpen() || index == m_ListSelected || !IsEnabledRow(index))
        return;
    m_ListSelected = index;
    AudioManager::Play(&GameAudioSettings::UIFocusChanged);
    RefreshListRows();
}

void UIPopupListView::MoveListSelection(int direction) {
    if (m_ListSelected < 0)
        return;
    int index = m_ListSelected; // which is enabled, so the walk ends
    // Adding RowCount keeps the remainder from going negative: of 4 rows, up from 0 gives 3. If no
    // other row is enabled, the walk comes back to its start and SelectListRow ignores it.
    do
        index = (index + RowCount() + direction) % RowCount();
    while (!IsEnabledRow(index));
    SelectListRow(index);
}

void UIPopupListView::OnListSelected(int index) {
    Finish(index, index < 0 ? &GameAudioSettings::UICancelButton : &GameAudioSettings::UIConfirmButton);
}

void UIPopupListView::OnDetectedDeviceChanged(DeviceDetection::InputDeviceType) {
    if (IsOpen())
        RefreshTexts();
}

void UIPopupListView::RefreshTexts() {
    // The size comes first, because measuring leaves each label with its glyph; RefreshListRows
    // then writes the real texts.
    if (m_ListUniformFontSize)
        UnifyListFontSize();
    RefreshListRows();
    if (m_ListBackButton.Label)
        Option{m_BackLabel, PopupButtonSlot::B}.WithGlyph().ShowIn(*m_ListBackButton.Label);
}

// The size at which the longest row fits, glyph and all.
void UIPopupListView::UnifyListFontSize() {
    constexpr float k_Safety = 0.97f;
    float common = k_Infinity;
    for (int index = 0; index < RowCount(); ++index) {
        Text& label = *m_ListRows[index].Label;
        label.autoSize = true;
        // Measured as if selected, so the size need not change when the selection moves.
        GetListRowLabel(index, true).ShowIn(label);
        const float margins = label.margins.Sum().x;
        const float room = label.Get<Rectangle>()->Size().x - margins, wanted = label.PreferredWidth() - margins;
        // Takes the wanted width as that at the maximum size: room 200, wanted 250 and a maximum
        // of 40 give 31.04.
        const float size = wanted > room ? room * label.maxFontSize * k_Safety / wanted : label.maxFontSize;
        common = std::min(common, std::max(size, label.minFontSize));
    }
    for (int index = 0; index < RowCount(); ++index) {
        m_ListRows[index].Label->autoSize = false;
        m_ListRows[index].Label->fontSize = common;
    }
}

void UIPopupListView::RefreshListRows() {
    for (int index = 0; index < RowCount(); ++index) {
        const auto& [button, label] = m_ListRows[index];
        const bool isSelected = index == m_ListSelected, isEnabled = m_Entries[index].Enabled;
        button->GetObject().SetLocalScale(Vec3(isSelected ? m_ListSelectedScale : 1));
        // Tint and alpha are the fallback when no animator can show the state.
        if (!PlayListRowState(*button, isSelected ? "Selected" : isEnabled ? "Normal" : "Disabled")) {
            if (button->targetGraphic)
                button->targetGraphic->color = isSelected ? k_White : m_ListIdleTint;
            label->color.a = isEnabled ? 1 : m_ListDisabledLabelAlpha;
        }
        GetListRowLabel(index, isSelected).ShowIn(*label);
    }
    m_ListMap.Select(m_ListSelected < 0 ? "" : m_Entries[m_ListSelected].MapPoiId);
}

LocalText UIPopupListView::GetListRowLabel(int index, bool selected) const {
    const Option row{{m_Entries[index].Label}, PopupButtonSlot::A};
    return selected ? row.WithGlyph() : row.label;
}

// The last row is the pattern for copies and the labels of the rows in use are written to, so both
// are required. Without the back button ShowList still runs, and ChooseEast still answers -1.
void UIPopupListView::LogMissingReferences(PopupLayout layout) const {
    UIPopupView::LogMissingReferences(layout);
    if (m_ListRows.empty() || !std::ranges::all_of(m_ListRows, [](auto& row) { return bool(row.Button); }))
        LogMissing(layout, "m_ListRows (at least one row, each with a Button)");
    if (!std::ranges::all_of(m_ListRows, [](auto& row) { return bool(row.Label); }))
        LogMissing(layout, "m_ListRows (a Label for each row)");
    if (!m_ListBackButton.Button)
        LogMissing(layout, "m_ListBackButton (mouse and touch cannot leave the list)");
}

} // namespace game
