// What the garage says of a skill, in place of the bars.
#pragma once

#include "game/localisation/LocalText.h"

namespace game {

class CarPart;

class UIGarageSkillDescriptionPanel final : public Component {
    DESCRIBED(UIGarageSkillDescriptionPanel)

    // Shown only if there is a description.
    void Refresh(const CarPart* carPart);
    // None for what is no skill, is locked, or has no text.
    static std::optional<LocalText> TryGetDescription(const CarPart* carPart);

private:
    Ref<Text> m_SkillNameText, m_DescriptionText;
};

} // namespace game
