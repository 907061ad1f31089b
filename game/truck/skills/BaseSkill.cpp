/*
 * Accepts or refuses a use of a skill and times what follows. An accepted use raises its first
 * events at once and leaves the end of the effect and the restoring to delayed calls. Each event
 * goes to the skill's own listeners and then to the controller on the part's model, if there is
 * one.
 */
#include "game/truck/skills/BaseSkill.h"

#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/skills/SkillPrefabController.h"
#include "game/vehicle/VehicleController.h"

namespace game {

DESCRIBE(BaseSkill) {
    BASE(Component);
    FIELD(OnSkillUsed);
    FIELD(OnSkillEffectStarted);
    FIELD(OnSkillEffectFinished);
    FIELD(OnSkillRestored);
    STATE(SkillType);
    STATE(m_LastTimeSkillUsed);
    OPERATION(IsActiveInSetup);
}

void BaseSkill::OnFirstFrame() {
    // Puts the last use so far back that the first real one passes the cooldown check.
    m_LastTimeSkillUsed = Clock::ExactGameTime() - k_LongAgo;
}

void BaseSkill::SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) {
    m_IsActiveInSetup = isActiveInSetup;
    // Without an instance both references are cleared, so later events no longer reach the model
    // of a part that was taken off.
    m_InstantiatedSkill = skillInstance ? skillInstance->Get<SkillPrefabController>() : nullptr;
    m_CurrentSkillSetting = skillInstance ? setting : nullptr;
}

bool BaseSkill::SkillUsed(Ref<SkillSetting> skillSetting) {
    if (!skillSetting || skillSetting->GrantedSkill == SkillType::HornModded) // that one has a charge instead
        return false;
    const double now = Clock::ExactGameTime();
    const float duration = skillSetting->EffectDuration, untilRestored = duration + skillSetting->Cooldown;
    // With an effect of 3 s and a cooldown of 10 s, a use at 100 s blocks further ones until 113
    // s. A skill without a cooldown skips this check, even while its effect is running.
    if (skillSetting->HasCooldown() && !Clock::HasCome(m_LastTimeSkillUsed + untilRestored, now))
        return false;

    RestoreIfDue(); // a held button fires before the delayed calls of its frame
    m_LastTimeSkillUsed = now;
    InvokeOnSkillUsed();
    // A skill that lasts 0 s raises OnSkillUsed alone, though its cooldown still holds.
    if (duration > std::numeric_limits<float>::denorm_min()) {
        InvokeOnSkillEffectStarted();
        CallLater(duration, {this, &BaseSkill::InvokeOnSkillEffectFinished});
        m_TimeOfRestore = now + untilRestored;
        CallLater(untilRestored, {this, &BaseSkill::RestoreIfDue});
    }
    return true;
}

void BaseSkill::RestoreIfDue() {
    // One restoring can be asked for twice, by the delayed call and by the next use. Clearing the
    // time before raising the event lets only the first of them through, and a call that comes
    // before the stored time does nothing.
    if (m_TimeOfRestore && Clock::HasCome(*m_TimeOfRestore, Clock::ExactGameTime())) {
        m_TimeOfRestore.reset();
        InvokeOnSkillRestored();
    }
}

void BaseSkill::InvokeOnSkillUsed() {
    OnSkillUsed.Raise();
    if (m_InstantiatedSkill)
        m_InstantiatedSkill->RaiseOnSkillUsed();
}

void BaseSkill::InvokeOnSkillEffectStarted() {
    OnSkillEffectStarted.Raise();
    if (m_InstantiatedSkill)
        m_InstantiatedSkill->RaiseOnSkillEffectStarted();
}

void BaseSkill::InvokeOnSkillEffectFinished() {
    OnSkillEffectFinished.Raise();
    if (m_InstantiatedSkill)
        m_InstantiatedSkill->RaiseOnSkillEffectFinished();
}

void BaseSkill::InvokeOnSkillRestored() {
    OnSkillRestored.Raise();
    if (m_InstantiatedSkill)
        m_InstantiatedSkill->RaiseOnSkillEffectRestored();
}

Ref<RigidBody> BaseSkill::CarRigidbody() {
    const Ref<PlayerCar> car = PlayerCar::ActiveInstance();
    return car ? car->CarRigidbody : nullptr;
}

SoundManager* BaseSkill::CarSounds() {
    const Ref<VehicleController> vehicle = PlayerCar::ActiveVehicle();
    return vehicle ? vehicle->soundManager.get() : nullptr;
}

bool BaseSkill::SpeaksForThePlayer() const {
    // With no active truck the answer is true. Otherwise the setup above this skill has to be the
    // active truck's own.
    return !PlayerCar::ActiveInstance() ||
           PlayerCar::ActiveSetup() == GetObject().FindInParents<PlayerSetup>(Search::IncludeInactive);
}

} // namespace game
