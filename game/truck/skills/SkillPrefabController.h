// Stands on the model of a skill's part, and lets its lights, animations and particles answer the skill.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace game {

class SkillPrefabController final : public Component {
    DESCRIBED(SkillPrefabController)

    void RaiseOnSkillUsed() const { OnSkillUsed.Raise(); }
    void RaiseOnSkillEffectStarted() const { OnSkillEffectStarted.Raise(); }
    void RaiseOnSkillEffectFinished() const { OnSkillEffectFinished.Raise(); }
    void RaiseOnSkillEffectRestored() const { OnSkillEffectRestored.Raise(); }

    WiredEvent<> OnSkillUsed, OnSkillEffectStarted, OnSkillEffectFinished, OnSkillEffectRestored;
};

} // namespace game
