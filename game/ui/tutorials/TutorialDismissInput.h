// Hears the controls that dismiss a bubble while all other input is muted: a few fixed ones, and those that the
// bubble's text names.
#pragma once

#include "engine/input/ActionSet.h"
#include "game/ui/Turn.h"

namespace game {

class TutorialDismissInput {
public:
    TutorialDismissInput();

    void SetEnabled(bool isEnabled);
    // For a new bubble. What goes down before anybody can have read it counts only after it was let go.
    void Expect(std::string_view textId);
    // In every frame that finds it on the screen.
    void TellSeen() { m_DeafUntil = std::min(m_DeafUntil, Clock::UnscaledTime() + Turn::k_ReactionSeconds); }
    bool IsRequested() const { return m_DismissRequested; }

private:
    void HoldWhatIsDown();
    void AddControlsNamedIn(std::string_view textId);
    void OnPerformed(InputAction& action);

    ActionSet m_Actions;
    InputAction& m_DismissAction;
    std::vector<const Control*> m_Dismissing, m_Held;
    float m_DeafUntil = 0; // unscaled time
    bool m_HasFingerLanded = false;
    bool m_DismissRequested = false;
};

} // namespace game
