// A button that leaves the settings, keeping the changes or undoing them.
#pragma once

#include "game/screens/settings/UISettingsElementBase.h"

namespace engine {
class Button;
}

namespace game {

class UISettingsActionButton : public UISettingsElementBase {
    DESCRIBED(UISettingsActionButton)

    void Initialize(UISettingsButtonsContainer& owner, int index) override;
    void Submit() override { Submitted.Raise(m_RevertChanges); }
    bool IsAvailableToClick() const override { return true; }

    Event<bool> Submitted; // whether to revert

private:
    bool m_RevertChanges = false;
    Ref<Button> m_Button;
};

} // namespace game
