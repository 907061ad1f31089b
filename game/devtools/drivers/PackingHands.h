// A player's hands at the packing screen. They look at it, and work nothing but a virtual pad or keyboard.
#pragma once

#include "engine/input/ControlLayout.h"
#include "game/Game.h"

namespace game {

class UIPackingPanelView;

class PackingHands {
public:
    PackingHands(DeviceKind device, bool turnsOne) : m_Device(device), m_MustTurn(turnsOne) {}

    // Every frame; true when the load is accepted and the screen has gone. Throws if that can't be done.
    bool Work();

private:
    void Pack(const UIPackingPanelView& screen);
    void Press(std::string_view action);
    void Tilt(std::string_view action, Vec2 direction);

    DeviceKind m_Device;
    bool m_MustTurn;

    std::string_view m_TiltedAction; // to be let go of
    float m_StartTime = Clock::UnscaledTime(), m_NextMoveTime = 0;
    int m_LastTaken = -1;
    bool m_HasAccepted = false;
};

} // namespace game
