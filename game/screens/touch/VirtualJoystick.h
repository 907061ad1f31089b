// A stick on the screen. The pointer that comes into its circle holds it until it lifts, wherever it moves.
#pragma once

#include "game/Game.h"

namespace engine {
class Rectangle;
}

namespace game {

enum class JoystickAxes { Both, Horizontal, Vertical };
DESCRIBE_ENUM(JoystickAxes, Both, Horizontal, Vertical)

class VirtualJoystick : public Component {
    DESCRIBED(VirtualJoystick)

    using Axes = JoystickAxes;
    static constexpr int NoPointer = std::numeric_limits<int>::min();

    bool IsCaptured() const { return m_OwnerId != NoPointer; }
    int OwnerId() const { return m_OwnerId; }
    Vec2 Value() const { return m_Value; } // no longer than 1
    float Horizontal() const { return m_Value.x; }
    float Vertical() const { return m_Value.y; }
    Ref<Rectangle> Rect() const;
    float Radius() const;

    // Both answer whether the stick took the pointer. Positions are pixels.
    bool TryCapture(int pointerId, Vec2 screenPos);
    bool Drag(int pointerId, Vec2 screenPos);
    void Release();
    void Release(int pointerId);
    // Between these two the owner must drag, or the stick is let go.
    void BeginFrame() { m_OwnerSeenThisFrame = false; }
    void EndFrame();

private:
    void OnDisable() override { Release(); }
    // From the middle of its rectangle.
    std::optional<Vec2> OffsetOf(Vec2 screenPos) const;
    float OuterRadius() const;

    Ref<Rectangle> m_Knob;
    float m_Radius = 0;      // of the travel; 0 or less: half the smaller side
    float m_DeadZone = 0.1f; // of the radius
    Axes m_Axes = Axes::Both;
    Ref<Rectangle> m_Rect; // none: its own

    int m_OwnerId = NoPointer;
    bool m_OwnerSeenThisFrame = false;
    Vec2 m_Value{0.0f};
};

} // namespace game
