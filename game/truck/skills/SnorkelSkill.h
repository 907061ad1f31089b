// The snorkel, which moves the engine's air intake up to the roof.
#pragma once

#include "game/foundation/CurrentRun.h"
#include "game/truck/skills/BaseSkill.h"

namespace game {

class SnorkelSkill final : public BaseSkill {
    DESCRIBED(SnorkelSkill)

    SnorkelSkill() : BaseSkill(SkillType::Snorkel) {}

    void SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) override;

    void OnCreate() override { SnorkelIsActive = false; }
    void OnFirstFrame() override;
    void Validate(Validation& validation) override;

    static inline auto& SnorkelIsActive = CurrentRun::HasSnorkel;
    static inline PerRun<float> SnorkelIntakeHeight = 1; // m above the truck's origin
    static inline PerRun<float> BasicToSnorkelRatio = 1; // the ordinary intake's share of that height

private:
    void UpdateIntakeHeights() const;

    Ref<Collider> m_BasicIntakeCollider, m_SnorkelIntakeCollider;
};

} // namespace game
