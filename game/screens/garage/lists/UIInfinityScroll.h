// The base of the garage's endless carousels. Dragged or flicked, one coasts until it is slow and then snaps to the
// nearest element. What leaves at one end comes back at the other, while the layout's margins keep the rest in place.
#pragma once

#include "game/screens/garage/lists/UIScrollButton.h"

namespace engine {
class LayoutGroup;
} // namespace engine

namespace game {

struct UIInfinityScrollParameters {
    float Pitch() const { return ButtonHeight + Spacing; }

    int BaseTopContentSpace = 2500, BaseBotContentSpace = 2500; // margins along the axis
    float ButtonHeight = 222.5f, Spacing = 20;
    float VelocitySnapBorder = 500; // units a second
    int OverloadTopBorder = 400, OverloadBotBorder = 400;
};

class UIInfinityScroll : public Component, public IScrollOwner {
    DESCRIBED(UIInfinityScroll)

    virtual void SelectElement(int id, bool skipSnap, bool firstOpen) = 0;
    void SnapToCurrentButton(bool instant);
    void FindClosestElement();
    void StopCoasting(); // and goes back to the current element
    int ElementsCount() const { return int(m_Buttons.size()); }
    // Nothing moves it, and the current element lies on the selected point.
    bool IsAtRest() const;

    void OnDragStarted() override;
    void OnDragEnded() override;

protected:
    static constexpr float k_HalfScreenHeight = 540;

    explicit UIInfinityScroll(const UIInfinityScrollParameters& parameters) : m_Parameters(parameters) {}

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    virtual float MidScrollPos() const = 0;
    void Adopt(UIScrollButton& button) { button.Init(*this, m_ScrollRect, m_SelectedElementPoint); }
    // For when the elements have been put in their order anew.
    void ForgetWrapping();

    Ref<Rectangle> m_ScrollContent;

    const UIInfinityScrollParameters m_Parameters;
    std::vector<Ref<UIScrollButton>> m_Buttons;
    int m_CurrentElementIndex = 0;
    bool m_IsDragging = false, m_IsSnapping = false;

private:
    void OnFrame() override;
    Routine SettleAtEndOfFrame(bool snaps);
    void StopSnapping();
    Vec2 GetSnapDelta() const;

    void OverrideBorders();
    void OverloadTop();
    void OverloadBot();
    void AdjustScrollToOverloadItems();
    void RefreshPadding();
    void ApplyMargins();

    Ref<ScrollView> m_ScrollRect;
    Ref<LayoutGroup> m_ContentLayoutGroup;
    Ref<Rectangle> m_SelectedElementPoint;
    bool m_IsVertical = false;
    bool m_IsMoving = false; // in the last frame, by a drag or by itself

    int m_OverloadItems = 0; // wrapped to the front, less those wrapped to the back, since the margins were even
    int FirstElementId = 0;
    Ref<Tween> m_SnapTween;
};

} // namespace game
