/*
 * Shows one find in the grid and passes clicks on it to the owning view. Init must come first, for
 * it stores the owner that selecting and clicking rely on. Selecting also asks the owner to scroll
 * when the item lies too near an edge of the window.
 */
#include "game/screens/journal/collectibles/UIJournal_CollectibleItem.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/screens/journal/collectibles/UIJournal_Extended_CollectiblesView.h"

namespace game {

DESCRIBE(UIJournal_CollectibleItem) {
    BASE(Component);
    FIELD(m_EmptyIcon);
    FIELD(m_FoundLook);
    FIELD(m_Icon);
    FIELD(m_SelectedImage);
    FIELD(InitedFound);
    OPERATION(SelectAction);
}

namespace {
// The middle of the selected one stays between these, in units below the top of the window.
constexpr float k_HighestPlace = 65;
constexpr float k_LowestPlace = 830;
} // namespace

void UIJournal_CollectibleItem::Init(Ref<UIJournal_Extended_CollectiblesView> owner, const CollectibleConfig& config) {
    m_Owner = owner;
    GetObject().SetName(config.CollectibleId);
    const bool isFound = ContentManager::ProgressionLogic()->GetCollectible(config.CollectibleId)->IsFound();
    m_EmptyIcon->SetActive(!isFound);
    m_FoundLook->SetActive(isFound);
    m_Icon->sprite = config.JournalImage;
    SetSelected(false);
    if (isFound)
        InitedFound.Raise();
}

void UIJournal_CollectibleItem::SetSelected(bool isSelected) {
    m_SelectedImage->SetActive(isSelected);
    if (!isSelected)
        return;
    // Places count downwards, hence the minus. An item at y -900 with no scroll is at 900, so the
    // grid is asked to move by 900 - 830 = 70; one at 20 asks for 20 - 65 = -45.
    const float place = -Get<Rectangle>()->anchoredPosition.y - m_Owner->ScrollPosition();
    if (place < k_HighestPlace || place > k_LowestPlace)
        m_Owner->OnSnap(place - std::clamp(place, k_HighestPlace, k_LowestPlace));
}

void UIJournal_CollectibleItem::SelectAction() {
    m_Owner->OnItemClicked(*this);
}

} // namespace game
