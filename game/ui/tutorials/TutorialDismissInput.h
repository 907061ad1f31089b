// Hears the controls that dismiss a bubble while all other input is muted: a few fixed ones, and those that the
// bubble's text names.
#pragma once

#include "engine/input/ActionSet.h"
#include "game/Game.h"

namespace game {

class TutorialDismissInput {
public:
    TutorialDismissInput();

    void SetEnabled(bool isEnabled);
    // For a new bubble. What is down now counts only after it was let go.
    void Expect(std::string_view textId);
    bool IsRequested() const { return m_DismissRequested; }

private:
    void AddControlsNamedIn(std::string_view textId);
    void OnPerformed(InputAction& action);

    ActionSet m_Actions;
    InputAction& m_DismissAction;
    std::vector<const Control*> m_Dismissing, m_Held;
    bool m_HasFingerLanded = false;
    bool m_DismissRequested = false;
};

} // namespace game
