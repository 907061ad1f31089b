// For developers: ten quick taps in the journal offer coins or scrap.
#pragma once

#include "game/Game.h"

namespace game {

class UIJournal_CurrencyPanel;

class UIJournalCheat {
public:
    static constexpr int CheatTapsRequired = 10;
    static constexpr float CheatTapMaxInterval = 0.8f; // seconds
    static constexpr int CheatCoinsAmount = 100;
    static constexpr int CheatScrapAmount = 100;

    // The key X or any pad's west button. Ask once in every frame.
    bool WasButtonPressed();
    void Tap(Ref<UIJournal_CurrencyPanel> wallet);
    void Reset() { m_CheatTapCount = 0; }

private:
    int m_CheatTapCount = 0;
    float m_LastCheatTapTime = 0;
    int m_ButtonsDown = 0;
};

} // namespace game
