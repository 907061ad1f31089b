// The packing screen's column of cards. The selected one is kept in the middle.
#pragma once

#include "game/Game.h"

namespace engine {
class Image;
class ScrollView;
class Text;
class Tween;
} // namespace engine

namespace game {

class UIPackagedItem;
class UIPackingSpace;

class PackingCardList final : public Component {
    DESCRIBED(PackingCardList)

    UIPackagedItem& AddCard();
    void Clear();
    const std::vector<Ref<UIPackagedItem>>& Cards() const { return m_PackagedItems; }

    Ref<UIPackagedItem> Current() const; // none without cards
    int CurrentIndex() const { return m_CurrentlySelectedItem; }
    void SetSelectedItem(int id); // clamped

    void SetInteractable(bool isInteractable) const;

private:
    void SnapTo(int index);

    Ref<Object> m_PackagedItemUI; // a template
    Ref<ScrollView> m_PackagesScrollView;
    Ref<UIPackingSpace> m_ScrollSpaceTop, m_ScrollSpaceBot;
    std::array<Ref<Image>, 2> m_UpDownScrollArrows;
    Ref<Text> m_ItemOrderText;

    std::vector<Ref<UIPackagedItem>> m_PackagedItems;
    int m_CurrentlySelectedItem = 0;
    Ref<Tween> m_Snap;
};

} // namespace game
