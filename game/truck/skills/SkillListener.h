// Lets an object of the scene answer one kind of the player's skills, in whichever slot that sits.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/foundation/kinds/SkillType.h"

namespace game {

class UISkillButtonController;

class SkillListener final : public Component {
    DESCRIBED(SkillListener)

    bool IsMySkill(SkillSlot slot) const;

    void OnEnable() override;
    void OnDisable() override;

    Ref<UISkillButtonController> LimitToButton; // if set, only while the skill is that button's
    game::SkillType SkillType = game::SkillType::None;
    WiredEvent<> OnSkillUsed; // accepted uses only
    WiredEvent<> OnSkillEffectStarted, OnSkillEffectFinished;

private:
    void HandleUse(SkillSlot slot, bool used);
    void HandleEffectStarted(SkillSlot slot);
    void HandleEffectFinished(SkillSlot slot);
};

} // namespace game
