/*
 * Keeps the cards in the order they were added, along with the index of the selected one.
 * Selecting a card moves the highlight, then updates the arrows and the counter and scrolls to it.
 * The index stays valid because SetSelectedItem clamps it and Clear resets it, so Current needs to
 * check only for an empty list.
 */
#include "game/cargo/packing/screen/PackingCardList.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/canvas/widgets/Button.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/canvas/widgets/Selection.h"
#include "game/cargo/packing/screen/UIPackagedItem.h"
#include "game/cargo/packing/screen/UIPackingSpace.h"

namespace game {

DESCRIBE(PackingCardList) {
    BASE(Component);
    FIELD(m_PackagedItemUI);
    FIELD(m_PackagesScrollView);
    FIELD(m_ScrollSpaceTop);
    FIELD(m_ScrollSpaceBot);
    FIELD(m_UpDownScrollArrows);
    FIELD(m_ItemOrderText);
    OPERATION(Cards);
    OPERATION(Current);
    OPERATION(CurrentIndex);
}

UIPackagedItem& PackingCardList::AddCard() {
    const Ref<Object> card = m_PackagedItemUI->Copy(&m_PackagesScrollView->content->GetObject());
    m_PackagedItems.push_back(card->Get<UIPackagedItem>());
    // Named after the push, so numbering starts at Card1.
    card->SetName(Format("Card{}", m_PackagedItems.size()));
    m_ScrollSpaceTop->Init();
    m_ScrollSpaceBot->Init();
    return *m_PackagedItems.back();
}

void PackingCardList::Clear() {
    // The list is emptied before the cards are destroyed, so Current can't return a dying card in
    // the meantime.
    for (const Ref<UIPackagedItem>& card : std::exchange(m_PackagedItems, {}))
        card->GetObject().Destroy();
    m_CurrentlySelectedItem = 0;
}

Ref<UIPackagedItem> PackingCardList::Current() const {
    return m_PackagedItems.empty() ? nullptr : m_PackagedItems[size_t(m_CurrentlySelectedItem)];
}

void PackingCardList::SetSelectedItem(int id) {
    if (!Current())
        return;
    // The old card is released before the new one is marked. In the other order, selecting the
    // same card again would leave it unmarked.
    Current()->SetSelected(false);
    Current()->SetAnimationState(false);
    m_CurrentlySelectedItem = Clamp(id, 0, int(m_PackagedItems.size()) - 1);
    Current()->SetSelected(true);
    Current()->SetAnimationState(true);
    SnapTo(m_CurrentlySelectedItem);
}

void PackingCardList::SnapTo(int index) {
    constexpr float k_SnapTime = 0.2f;
    ScrollView& view = *m_PackagesScrollView;
    // The sizes read below must already include cards that were just added.
    Layout::Rebuild(view.GetObject());
    const int count = int(m_PackagedItems.size());
    const bool isShort = view.content->Size().y < view.Get<Rectangle>()->Size().y;
    // Cards that don't fill the view are centred. Otherwise the share runs from 0 at the first
    // card to 1 at the last: the second of five gives 0.25.
    const float share = isShort ? 0.5f : InverseLerp(0, float(count - 1), float(index));
    m_UpDownScrollArrows[0]->SetEnabled(share > 0);
    m_UpDownScrollArrows[1]->SetEnabled(share < 1 && count > 1);
    m_ItemOrderText->text = Format("{}/{}", index + 1, count);

    view.StopMovement();
    // An earlier scroll that is still running would pull the view towards its own target.
    if (m_Snap)
        m_Snap->Kill();
    // The scroll position counts from the bottom, so a share of 0.25 becomes 0.75. Unscaled time
    // keeps the scroll moving while the game stands still.
    m_Snap = Tween::Start(view, TweenClock::Unscaled)
                 .To<float>([&view] { return view.VerticalPosition(); },
                            [&view](float position) { view.SetVerticalPosition(position); }, 1 - share, k_SnapTime);
}

void PackingCardList::SetInteractable(bool isInteractable) const {
    for (const Ref<UIPackagedItem>& card : m_PackagedItems)
        card->ButtonTarget->SetInteractable(isInteractable);
    // Pad and keys need a selected widget to start from. An existing selection is left alone, even
    // if it is outside the list.
    if (!Selection::Current() && Current())
        Current()->ButtonTarget->Select();
}

} // namespace game
