/*
 * Runs the category of finds: it holds the ordered list and the selected index, and keeps the
 * details here in step with the grid on the extended view. Opening binds the input, loads the
 * list, lets the grid build its items and then selects the latest find. Moves by input and clicks
 * in the grid both end in ApplySelectedItem, which updates the two pages together. An index means
 * the same place in the list and in the grid's items.
 */
#include "game/screens/journal/collectibles/UIJournal_CollectiblesView.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "game/audio/AudioManager.h"
#include "game/input/InputController.h"
#include "game/localisation/TranslatedText.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/collectibles/UIJournal_Extended_CollectiblesView.h"

namespace game {

DESCRIBE(UIJournal_CollectiblesView) {
    BASE(UIJournalViewBase);
    FIELD(TotalCollectiblesText);
    FIELD(SelectedCollectibleText);
    FIELD(DescriptionText);
    FIELD(m_CollectableImage);
    FIELD(m_EmptyIcon);
    FIELD(m_DescriptionScroll);
    FIELD(m_DescriptionScrollSpeed);
    STATE(m_SelectedItemId);
}

// Wraps round at the edges and expects a position from 0 to count - 1. The last row may be short:
// with 10 items, south from 7 would be 11, so it goes to the top of its column, 3.
int UIJournal_CollectiblesView::Neighbour(int position, Direction direction, int count) {
    const int column = position % k_Columns;
    const int rowStart = position - column;
    switch (direction) {
    case Direction::South:
        return position + k_Columns < count ? position + k_Columns : column;
    case Direction::North:
        // Finds the last row that has this column. With 10 items, north from 1 gives (9 - 1) / 4 *
        // 4 + 1 = 9, but from 3 it gives (9 - 3) / 4 * 4 + 3 = 7, as 11 doesn't exist.
        return position >= k_Columns ? position - k_Columns : (count - 1 - column) / k_Columns * k_Columns + column;
    case Direction::East:
        // The cap matters in a short last row: with 10 items, east from 9 stays at 9, and west
        // from 8 goes to 9 and not to 11.
        return std::min(rowStart + (column + 1) % k_Columns, count - 1);
    case Direction::West:
        return std::min(rowStart + (column + k_Columns - 1) % k_Columns, count - 1);
    }
    return position;
}

void UIJournal_CollectiblesView::Open() {
    // Clears the handlers of an earlier opening, which would otherwise make each press move twice.
    Close();
    auto& menu = InputController::MenuInput();
    m_Input.Add(menu.SelectNorth, this, [](auto* view) { view->Move(Direction::North); });
    m_Input.Add(menu.SelectSouth, this, [](auto* view) { view->Move(Direction::South); });
    m_Input.Add(menu.SelectWest, this, [](auto* view) { view->Move(Direction::West); });
    m_Input.Add(menu.SelectEast, this, [](auto* view) { view->Move(Direction::East); });
    GenerateContent();
}

// The icons stay until the next opening, for their page is still on its way out.
void UIJournal_CollectiblesView::Close() {
    m_Input.Clear();
}

void UIJournal_CollectiblesView::GenerateContent() {
    const ProgressionLogic& progression = *ContentManager::ProgressionLogic();
    m_Collectibles = progression.GetCollectiblesInJournalOrder();
    TotalCollectiblesText->text = Format("{}/{}", progression.CountFoundCollectibles(), m_Collectibles.size());
    // Has to follow the loading of the list, which it reads, and precede the selection, which
    // needs its items.
    ExtendedView().Init(this);
    if (m_Collectibles.empty())
        return;
    // Falls back to the first item if the last find isn't in the list.
    const auto latest = std::ranges::find(m_Collectibles, progression.GetLastFoundCollectible());
    ApplySelectedItem(latest == m_Collectibles.end() ? 0 : int(latest - m_Collectibles.begin()), true);
}

void UIJournal_CollectiblesView::Move(Direction direction) {
    if (!m_Collectibles.empty())
        ApplySelectedItem(Neighbour(m_SelectedItemId, direction, int(m_Collectibles.size())), false);
}

void UIJournal_CollectiblesView::ApplySelectedItem(int itemId, bool firstOpen) {
    m_SelectedItemId = itemId;
    ShowDetails(*m_Collectibles.at(itemId));
    ExtendedView().SelectItem(itemId);
    if (!firstOpen)
        AudioManager::Play(&GameAudioSettings::UIFocusChanged);
}

void UIJournal_CollectiblesView::ShowDetails(const CollectibleConfig& config) {
    const bool isFound = ContentManager::ProgressionLogic()->GetCollectible(config.CollectibleId)->IsFound();
    SelectedCollectibleText->UpdateKeys(isFound ? config.Title : "");
    DescriptionText->UpdateKeys(isFound ? config.Description : "");
    m_CollectableImage->sprite = isFound ? config.JournalImage : nullptr;
    m_CollectableImage->color = isFound ? Color(1, 1, 1, 1) : Color(0, 0, 0, 0);
    m_EmptyIcon->SetActive(!isFound);
    // A new text starts at its top, and a scroll still under way must not carry on into it.
    m_DescriptionScroll->StopMovement();
    m_DescriptionScroll->content->anchoredPosition.y = 0;
}

void UIJournal_CollectiblesView::OnFrame() {
    auto& menu = InputController::MenuInput();
    const float upwards = menu.RightSelectNorth.Value() - menu.RightSelectSouth.Value();
    if (Near(upwards, 0.0f))
        return;
    Rectangle& content = *m_DescriptionScroll->content;
    // How far the text can scroll: 300 for a text of 900 in a window of 600. It is kept from going
    // below 0 for a short text, since clamp needs its lower bound to be no greater than its upper
    // one.
    const float hidden = std::max(content.Size().y - m_DescriptionScroll->viewport->Size().y, 0.0f);
    const float step = upwards * m_DescriptionScrollSpeed * Clock::UnscaledFrameTime();
    content.anchoredPosition.y = std::clamp(content.anchoredPosition.y - step, 0.0f, hidden);
}

UIJournal_Extended_CollectiblesView& UIJournal_CollectiblesView::ExtendedView() const {
    return *m_AssignedExtendedView.As<UIJournal_Extended_CollectiblesView>();
}

} // namespace game
