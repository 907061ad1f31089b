// The developers' short cuts to the garage: a button that opens it, and two that edit the stored loadout.
#pragma once

#include "game/Game.h"

namespace game {

class GarageCheats final : public Component {
    DESCRIBED(GarageCheats)

    static bool IsGarageButtonVisible() { return m_Instance && m_Instance->m_IsGarageButtonVisible; }

    void ClearAllBoughtItems() const;
    void AddMoneyCheat() const;

private:
    void OnCreate() override { m_Instance = this; }

    bool m_IsGarageButtonVisible = false;
    int m_MoneyValue = 0;

    static inline Ref<GarageCheats> m_Instance;
};

} // namespace game
