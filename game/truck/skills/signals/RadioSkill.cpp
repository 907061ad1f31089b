/*
 * While fitted, makes itself the receiver that the radio emitters look for, and plays the beeps
 * they send through its own source. Each use that the base skill accepts switches the radio sounds
 * on or off.
 */
#include "game/truck/skills/signals/RadioSkill.h"

#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"
#include "game/truck/skills/signals/RadioEmissionType.h"
#include "game/truck/skills/signals/RadioEmitter.h"

namespace game {

DESCRIBE(RadioSkill) {
    BASE(BaseSkill);
    FIELD(m_RadioSoundsEnabled);
    FIELD(m_RadioSource);
    OPERATION(RadioIsWorking);
}

void RadioSkill::SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) {
    BaseSkill::SetActiveInSetup(isActiveInSetup, setting, skillInstance);
    // With no receiver the emitters return at once, and their timers stand still.
    RadioEmitter::s_CurrentReceiver = isActiveInSetup ? this : nullptr;
}

bool RadioSkill::SkillUsed(Ref<SkillSetting> skillSetting) {
    if (!BaseSkill::SkillUsed(skillSetting))
        return false;
    m_RadioSoundsEnabled = !m_RadioSoundsEnabled;
    return true;
}

void RadioSkill::PlayBeep(const RadioEmissionType& emission) const {
    const auto& clips = emission.AudioBeep.Clips;
    // PickRandom needs at least one clip, so an empty list is ruled out first; a beep that cannot
    // play is dropped.
    if (RadioIsWorking() && m_RadioSource && !clips.empty())
        m_RadioSource->PlayOnce(PickRandom(clips), emission.AudioBeep.Volume);
}

} // namespace game
