// Hands that press, click and touch at random. They keep to one device and one pace for a while, and then change.
#pragma once

#include "engine/input/ControlLayout.h"
#include "game/Game.h"
#include "tests/game/random/Dice.h"

namespace test {

using namespace game;

class RandomHands {
public:
    explicit RandomHands(Dice& dice) : m_Dice(dice) {}

    // Once a frame. True if they have begun something new.
    bool Work();
    // With the mouse or a finger, on anything that takes a press or a drag.
    void Tap(DeviceKind device, float seconds);
    void Swipe(DeviceKind device, float seconds);
    // Once a frame; Work does it too. Moves and lifts what is down.
    void FinishGestures();
    void LetGo();

private:
    struct Gesture {
        int finger; // or k_Mouse
        Vec2 from, to;
        double start, seconds;
    };
    static constexpr int k_Mouse = -1, k_Fingers = 4;

    void ChangeMood();
    void WorkControl(DeviceKind device);
    void WorkPointer(DeviceKind device);
    void Begin(DeviceKind device, Vec2 from, Vec2 to, float seconds);
    static void Move(const Gesture& gesture, float share);
    static void End(const Gesture& gesture);

    float HoldingSeconds();
    Vec2 Anywhere();
    Vec2 OnATarget();

    Dice& m_Dice;
    std::optional<DeviceKind> m_Device; // none: all at once
    float m_LongestPause = 0;           // seconds
    double m_NextMood = 0, m_NextMove = 0;
    std::vector<Gesture> m_Gestures;
};

} // namespace test
