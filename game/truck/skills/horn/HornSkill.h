// The ordinary horn. It keeps quiet while the modded one is fitted.
#pragma once

#include "game/truck/skills/horn/HornSkillBase.h"

namespace game {

class HornSkill final : public HornSkillBase {
    DESCRIBED(HornSkill)

    HornSkill() : HornSkillBase(SkillType::Horn) {}

    void SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) override;

private:
    void OnFrame() override;
    void Sound(HornComponent& horn);
};

} // namespace game
