/*
 * Builds and scrolls the grid of finds for its owner, whose list it reads in Init. Items are
 * matched to the list by index, so a click is turned back into an index and handed to the owner,
 * which then calls SelectItem here. The selected item works out how far it is out of view and
 * calls OnSnap.
 */
#include "game/screens/journal/collectibles/UIJournal_Extended_CollectiblesView.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/layout/Layout.h"
#include "game/progression/content/CollectibleConfig.h"
#include "game/screens/journal/collectibles/UIJournal_CollectibleItem.h"
#include "game/screens/journal/collectibles/UIJournal_CollectiblesView.h"

namespace game {

DESCRIBE(UIJournal_Extended_CollectiblesView) {
    BASE(UIJournalExtendedViewBase);
    FIELD(m_ButtonsContainer);
    FIELD(m_ItemPrefab);
    FIELD(m_ScrollContent);
}

namespace {
constexpr float k_ScrollSeconds = 0.2f;
}

void UIJournal_Extended_CollectiblesView::Init(Ref<UIJournal_CollectiblesView> owner) {
    m_Owner = owner;
    const auto& collectibles = owner->Collectibles();
    // Adds just the items that are lacking; those from earlier openings are filled anew below.
    while (m_InstantiatedItems.size() < collectibles.size())
        m_InstantiatedItems.push_back(m_ItemPrefab->Copy(m_ButtonsContainer)->Get<UIJournal_CollectibleItem>());
    for (size_t id = 0; id < collectibles.size(); ++id)
        m_InstantiatedItems[id]->Init(this, *collectibles[id]);
    // Items read their own position when selected, so the layout must be settled before that.
    Layout::Rebuild(m_ScrollContent->GetObject());
}

void UIJournal_Extended_CollectiblesView::SelectItem(int id) {
    for (const Ref<UIJournal_CollectibleItem> item : m_InstantiatedItems)
        item->SetSelected(item == m_InstantiatedItems.at(id));
}

void UIJournal_Extended_CollectiblesView::OnItemClicked(const UIJournal_CollectibleItem& item) {
    const auto found = std::ranges::find_if(m_InstantiatedItems, [&](AnyRef it) { return it == &item; });
    if (found == m_InstantiatedItems.end())
        Log::Warning("Couldn't locate desired item: {}", item.Name());
    else if (m_Owner->IsVisible())
        m_Owner->ApplySelectedItem(int(found - m_InstantiatedItems.begin()), false);
}

void UIJournal_Extended_CollectiblesView::OnSnap(float distance) {
    // Two tweens must not drive the same position. The new one starts from wherever the old one
    // got to, and as the distance was measured from there too, the target is still right: an item
    // at 1000 seen from 40 asks for 130, which leads to 170 and puts it at 830.
    if (m_Scroll)
        m_Scroll->Kill();
    m_Scroll = Tween::Start(*this, TweenClock::Unscaled)
                   .To(m_ScrollContent->anchoredPosition.y, ScrollPosition() + distance, k_ScrollSeconds);
}

float UIJournal_Extended_CollectiblesView::ScrollPosition() const {
    return m_ScrollContent->anchoredPosition.y;
}

} // namespace game
