// Shows its object only on some platforms. Every build of this game counts as the mobile one, also on a PC.
#pragma once

#include "game/Game.h"

namespace game {

class PlatformVisibilityController : public Component {
    DESCRIBED(PlatformVisibilityController)

    bool IsStandaloneVisible() const { return m_StandaloneIsVisible; }
    bool IsSwitchVisible() const { return m_SwitchIsVisible; }
    bool IsAndroidVisible() const { return m_AndroidIsVisible; }
    void UpdateVisibility() { GetObject().SetActive(m_AndroidIsVisible); }

private:
    void OnCreate() override { UpdateVisibility(); }

    bool m_StandaloneIsVisible = true;
    bool m_SwitchIsVisible = true;
    bool m_AndroidIsVisible = true;
};

} // namespace game
