// Rearranges the driving display for fingers: its buttons move to places among the touch controls, and the meters for
// pad and keys give way to smaller ones.
#pragma once

#include "game/Game.h"

namespace engine {
class Graphic;
class Rectangle;
} // namespace engine

namespace game {

class UIGameplayTouchLayout final : public Component {
    DESCRIBED(UIGameplayTouchLayout)

    // Where a rectangle stands.
    struct RectLayout {
        static RectLayout From(const Rectangle& rect);
        void ApplyTo(Rectangle& rect) const;

        Vec2 AnchorMin, AnchorMax, Pivot, AnchoredPosition, SizeDelta;
        Vec3 LocalScale;
    };
    struct Move {
        DESCRIBED(Move)
        Ref<Rectangle> Part;
        Ref<Rectangle> Anchor; // without one the part stays
        Ref<Graphic> Target;   // takes the space up to its neighbours for fingers
    };

    // `isCovered`: a pop-up needs the room of the touch meter.
    void UpdateTouchLayout(bool useTouch, bool isCovered);

private:
    void ApplyLayouts(bool useTouch);

    std::vector<Move> m_Moves;
    Ref<Object> m_DefaultSpeedMeter, m_TouchSpeedMeter;
    std::vector<Ref<Object>> m_DefaultOnly, m_TouchOnly;

    std::vector<RectLayout> m_DefaultLayouts; // of the moves' parts
    std::optional<bool> m_TouchLayoutApplied;
};

} // namespace game
