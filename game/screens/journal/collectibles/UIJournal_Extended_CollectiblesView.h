// The right page of the finds: their grid, which scrolls to keep the selected one in view.
#pragma once

#include "game/screens/journal/UIJournalExtendedViewBase.h"

namespace engine {
class Rectangle;
class Tween;
} // namespace engine

namespace game {

class UIJournal_CollectibleItem;
class UIJournal_CollectiblesView;

class UIJournal_Extended_CollectiblesView final : public UIJournalExtendedViewBase {
    DESCRIBED(UIJournal_Extended_CollectiblesView)

    void Init(Ref<UIJournal_CollectiblesView> owner); // shows the owner's list
    void SelectItem(int id);
    void OnItemClicked(const UIJournal_CollectibleItem& item);
    void OnSnap(float distance);
    float ScrollPosition() const;

private:
    Ref<Object> m_ButtonsContainer;
    Ref<Object> m_ItemPrefab;
    Ref<Rectangle> m_ScrollContent;

    Ref<UIJournal_CollectiblesView> m_Owner;
    std::vector<Ref<UIJournal_CollectibleItem>> m_InstantiatedItems; // kept from one opening to the next
    Ref<Tween> m_Scroll;
};

} // namespace game
