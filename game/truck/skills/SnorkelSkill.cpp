/*
 * Switches the truck between two air intakes: fitting the snorkel turns its collider on and the
 * ordinary one off, and unfitting does the reverse. Both intakes are measured above the truck's
 * origin on the first frame and again at each change of fitting, and the results go into static
 * per-run state.
 */
#include "game/truck/skills/SnorkelSkill.h"

#include "engine/physics/Collider.h"
#include "engine/scene/Validation.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(SnorkelSkill) {
    BASE(BaseSkill);
    FIELD(m_BasicIntakeCollider);
    FIELD(m_SnorkelIntakeCollider);
    STATE(SnorkelIsActive);
    STATE(SnorkelIntakeHeight);
    STATE(BasicToSnorkelRatio);
}

void SnorkelSkill::OnFirstFrame() {
    BaseSkill::OnFirstFrame();
    UpdateIntakeHeights();
}

void SnorkelSkill::SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) {
    BaseSkill::SetActiveInSetup(isActiveInSetup, setting, skillInstance);
    // This static is a reference to CurrentRun::HasSnorkel, so the assignment writes the run's own
    // flag.
    SnorkelIsActive = isActiveInSetup;
    m_BasicIntakeCollider->GetObject().SetActive(!isActiveInSetup);
    m_SnorkelIntakeCollider->GetObject().SetActive(isActiveInSetup);
    UpdateIntakeHeights();
}

void SnorkelSkill::UpdateIntakeHeights() const {
    const Ref<PlayerCar> car = GetObject().FindInParents<PlayerCar>(Search::IncludeInactive);
    if (!car)
        return;
    const auto heightOf = [&](const Collider& intake) {
        return intake.GetObject().Position().y - car->GetObject().Position().y;
    };
    const float height = heightOf(*m_SnorkelIntakeCollider);
    // The height is the divisor below, so a snorkel intake at or under the origin leaves the
    // previous values standing.
    if (height <= 0)
        return;
    SnorkelIntakeHeight = height;
    // With intakes at 1.2 m and 2 m the ratio is 0.6; an ordinary intake above the snorkel's is
    // held at 1.
    BasicToSnorkelRatio = Clamp01(heightOf(*m_BasicIntakeCollider) / height);
}

void SnorkelSkill::Validate(Validation& validation) {
    if (!m_BasicIntakeCollider || !m_SnorkelIntakeCollider)
        validation.Error("the snorkel needs both air intakes");
}

} // namespace game
