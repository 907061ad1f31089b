// What both horns share: they lend their part's clips to the truck's horn, and their effect lasts as long as the press.
#pragma once

#include "game/truck/skills/BaseSkill.h"

namespace game {

class HornComponent;

class HornSkillBase : public BaseSkill {
    DESCRIBED(HornSkillBase)

protected:
    using BaseSkill::BaseSkill;

    static HornComponent* Horn(); // null without a truck
    static bool IsModdedHornFitted();
    // A part without a loop leaves the horn as it is.
    static void LendClips(Ref<SkillSetting> setting, float baseVolume);
    void AnnouncePress();

    float m_MinDuration = 0.1f; // s that the shortest press sounds

    bool m_HornIsPressed = false;
    bool isHoldingInput = false;
    float m_TimeToStop = -1; // unscaled time
};

} // namespace game
