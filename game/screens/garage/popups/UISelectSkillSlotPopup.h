// Asks into which slot a skill goes, or whether it comes out again. Its buttons are the three slots, then the way out.
#pragma once

#include "game/screens/garage/popups/UIBasePopup.h"

namespace engine {
class Image;
} // namespace engine

namespace game {

class CarPart;

class UISelectSkillSlotPopup final : public UIBasePopup {
    DESCRIBED(UISelectSkillSlotPopup)

    // Not for the horn or the lights, which have slots of their own.
    void Show(const std::string& skillName);

    Event<> ButtonSelected;                 // a slot was looked at, or filled
    Event<const CarPart*> SkillUninstalled; // the last button was applied

private:
    void Show() override;
    void OnButtonSelected(bool firstOpen) override;
    void Apply() override;
    void OnBack() override;
    bool ShrinksAway() const override { return true; }
    bool CurrentSkillAlreadySetup() const;

    Ref<Image> m_SkillIcon;

    const CarPart* m_SelectedCarPart = nullptr;
};

} // namespace game
