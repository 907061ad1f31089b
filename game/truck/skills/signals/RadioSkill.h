// The radio, which plays what senders nearby send.
#pragma once

#include "game/truck/skills/BaseSkill.h"

namespace engine {
class SoundSource;
}

namespace game {

class RadioEmissionType;

class RadioSkill final : public BaseSkill {
    DESCRIBED(RadioSkill)

    RadioSkill() : BaseSkill(SkillType::Radio) {}

    void SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) override;
    bool SkillUsed(Ref<SkillSetting> skillSetting) override; // switches it off and on

    bool RadioIsWorking() const { return m_IsActiveInSetup && m_RadioSoundsEnabled; }
    void PlayBeep(const RadioEmissionType& emission) const;

private:
    bool m_RadioSoundsEnabled = true;
    Ref<SoundSource> m_RadioSource;
};

} // namespace game
