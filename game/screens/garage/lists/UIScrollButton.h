// An element of a carousel. It grows as it nears the selected point, and hands drags on to the list.
#pragma once

#include "engine/canvas/pointer/PointerHandler.h"
#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Graphic;
class Rectangle;
class ScrollView;
class Tween;
} // namespace engine

namespace game {

class IScrollOwner {
public:
    virtual void OnDragStarted() = 0;
    virtual void OnDragEnded() = 0;

protected:
    ~IScrollOwner() = default;
};

class UIScrollButton : public Component, public PointerHandler {
    DESCRIBED(UIScrollButton)

    void Init(IScrollOwner& owner, Ref<ScrollView> scroll, Ref<Rectangle> selectedPoint);
    // The list alone decides who looks chosen, whatever the pointer has pressed last.
    void SetSelected(bool isSelected);
    void ShowUp();
    void HideDown(Delegate<void()> onComplete);
    float CurrentScaleMultiplier() const { return m_DistanceScale * m_ShowUpScale; }
    Vec2 OffsetToSelectedPoint() const; // in canvas units
    virtual void Refresh() {}

protected:
    virtual void OnButtonClicked() {} // never at the end of a drag

private:
    void OnCreate() override;
    void OnLateFrame() override { ApplyScale(); }
    void OnDisable() override { m_IsDragDetected = false; }
    void ApplyScale();
    Tween& ScaleTo(float showUpScale);

    bool Takes(PointerGesture gesture) const override { return gesture == PointerGesture::Drag && Scroll; }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

    Ref<Object> m_Icon, m_IconOutline; // what grows
    float m_ScaleUpValue = 1.2f, m_ScaleUpDistance = 200;
    std::vector<Ref<Object>> m_ShownWhenSelected, m_HiddenWhenSelected;
    std::vector<Ref<Graphic>> m_Tinted;
    Color m_SelectedColor, m_DefaultColor;

    IScrollOwner* ScrollOwner = nullptr; // an ancestor
    Ref<ScrollView> Scroll;
    Ref<Rectangle> m_SelectedPoint, RectTr;
    float m_BaseScale = 1, m_DistanceScale = 1, m_ShowUpScale = 1;
    Ref<Tween> m_ShowUpTween;
    bool m_IsDragDetected = false;
};

} // namespace game
