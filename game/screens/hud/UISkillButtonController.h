// The button of a skill slot, the horn or the lights. The display has none yet.
#pragma once

#include "game/Game.h"

namespace game {

class SkillSetting;

class UISkillButtonController : public Component {
public:
    enum class UISkillType { Primary, Secondary, Tertiary, Horn, Lights }; // begins like SkillSlot

    UISkillType m_SkillType = UISkillType::Primary;
    Ref<SkillSetting> CurrentSkillSetting; // that it shows
};

} // namespace game
