// The skills fitted to a truck: three free slots, the horn and the lights.
#pragma once

#include "game/truck/parts/SkillSetting.h"

namespace game {

inline constexpr std::array k_SkillSlots{SkillSlot::Primary, SkillSlot::Secondary, SkillSlot::Tertiary};

struct SkillsSetup {
    DESCRIBED(SkillsSetup)

    Ref<SkillSetting> GetSkill(SkillSlot skillSlot) const;
    void SetSkill(SkillSlot skillSlot, Ref<SkillSetting> skill);
    void SetHorn(Ref<SkillSetting> skill) { Horn = skill; }
    void SetLights(Ref<SkillSetting> skill) { Lights = skill; }
    bool SkillExists(SkillType skillType) const; // in one of the three free slots

    Ref<SkillSetting> PrimarySkill, SecondarySkill, TertiarySkill, Horn, Lights;
};

} // namespace game
