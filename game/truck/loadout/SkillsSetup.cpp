/*
 * Maps a slot value to one of three skill fields, for reading and for writing, and searches those
 * fields for the skill type they grant. The horn and the lights have no slot value, so a skill
 * fitted there is not found by SkillExists.
 */
#include "game/truck/loadout/SkillsSetup.h"

namespace game {

DESCRIBE(SkillsSetup) {
    FIELD(PrimarySkill);
    FIELD(SecondarySkill);
    FIELD(TertiarySkill);
    FIELD(Horn);
    FIELD(Lights);
    OPERATION(SkillExists);
}

Ref<SkillSetting> SkillsSetup::GetSkill(SkillSlot skillSlot) const {
    switch (skillSlot) {
    case SkillSlot::Primary:
        return PrimarySkill;
    case SkillSlot::Secondary:
        return SecondarySkill;
    case SkillSlot::Tertiary:
        return TertiarySkill;
    }
    return nullptr;
}

void SkillsSetup::SetSkill(SkillSlot skillSlot, Ref<SkillSetting> skill) {
    switch (skillSlot) {
    case SkillSlot::Primary:
        PrimarySkill = skill;
        break;
    case SkillSlot::Secondary:
        SecondarySkill = skill;
        break;
    case SkillSlot::Tertiary:
        TertiarySkill = skill;
        break;
    }
}

bool SkillsSetup::SkillExists(SkillType skillType) const {
    return std::ranges::any_of(k_SkillSlots, [&](SkillSlot slot) {
        // An empty slot yields null, which must be ruled out before GrantedSkill is read.
        const Ref<SkillSetting> skill = GetSkill(slot);
        return skill && skill->GrantedSkill == skillType;
    });
}

} // namespace game
