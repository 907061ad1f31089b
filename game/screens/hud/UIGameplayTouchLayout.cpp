/*
 * Switches the driving display between its authored layout and one for touch. UpdateTouchLayout is
 * meant to be called repeatedly: it applies a layout when the mode changes, and in touch mode it
 * also makes parts follow anchors that sit under another parent. ApplyLayouts keeps the authored
 * layouts, so that leaving touch mode can restore them.
 */
#include "game/screens/hud/UIGameplayTouchLayout.h"

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Rectangle.h"

namespace game {

DESCRIBE(UIGameplayTouchLayout::Move) {
    FIELD(Part);
    FIELD(Anchor);
    FIELD(Target);
}

DESCRIBE(UIGameplayTouchLayout) {
    BASE(Component);
    FIELD(m_Moves);
    FIELD(m_DefaultSpeedMeter);
    FIELD(m_TouchSpeedMeter);
    FIELD(m_DefaultOnly);
    FIELD(m_TouchOnly);
}

UIGameplayTouchLayout::RectLayout UIGameplayTouchLayout::RectLayout::From(const Rectangle& rect) {
    return {rect.anchorMin,        rect.anchorMax, rect.pivot,
            rect.anchoredPosition, rect.sizeDelta, rect.GetObject().LocalScale()};
}

void UIGameplayTouchLayout::RectLayout::ApplyTo(Rectangle& rect) const {
    rect.anchorMin = AnchorMin;
    rect.anchorMax = AnchorMax;
    rect.pivot = Pivot;
    rect.sizeDelta = SizeDelta;
    rect.GetObject().SetLocalScale(LocalScale);
    rect.anchoredPosition = AnchoredPosition;
}

void UIGameplayTouchLayout::UpdateTouchLayout(bool useTouch, bool isCovered) {
    // The stored mode starts empty, which differs from both true and false, so the first call
    // applies a layout in either mode.
    if (std::exchange(m_TouchLayoutApplied, useTouch) != useTouch)
        ApplyLayouts(useTouch);
    if (m_TouchSpeedMeter)
        m_TouchSpeedMeter->SetActive(useTouch && !isCovered);
    if (!useTouch)
        return;
    // The clusters of touch controls move and shrink whenever something in the middle needs room.
    for (const auto& [part, anchor, target] : m_Moves) {
        // Under a shared parent the layout copied by ApplyLayouts already puts the part in place.
        // Under different parents the same numbers mean different places, so the position is taken
        // over in canvas terms.
        if (!anchor || anchor->GetObject().Parent() == part->GetObject().Parent())
            continue;
        part->GetObject().SetLocalScale(anchor->GetObject().Scale());
        part->SetCanvasPosition(anchor->CanvasPosition());
    }
}

void UIGameplayTouchLayout::ApplyLayouts(bool useTouch) {
    constexpr float k_HalfGap = 11; // between two neighbours
    // Saved once, before a part is first moved; saving later would record touch places as the
    // authored ones. The entries share their index with the moves.
    if (m_DefaultLayouts.empty())
        for (const Move& move : m_Moves)
            m_DefaultLayouts.push_back(RectLayout::From(*move.Part));
    for (size_t i = 0; i < m_Moves.size(); ++i) {
        const auto& [part, anchor, target] = m_Moves[i];
        (useTouch && anchor ? RectLayout::From(*anchor) : m_DefaultLayouts[i]).ApplyTo(*part);
        // Two neighbours grow by 11 each, so their touch areas meet in the middle of a gap of 22.
        // Leaving touch mode sets the padding back to the default.
        if (target)
            target->hitPadding = useTouch ? Sides{k_HalfGap, k_HalfGap, k_HalfGap, k_HalfGap} : Sides();
    }
    // Without a touch meter the default one stays on in touch mode, so there is still a speed to
    // read.
    m_DefaultSpeedMeter->SetActive(!useTouch || !m_TouchSpeedMeter);
    for (const Ref<Object>& object : m_DefaultOnly)
        object->SetActive(!useTouch);
    for (const Ref<Object>& object : m_TouchOnly)
        object->SetActive(useTouch);
}

} // namespace game
