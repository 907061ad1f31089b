/*
 * Pulls the truck to a target for as long as the skill is used anew in each frame. SkillUsed
 * switches the pull on, OnPhysicsStep draws the cable and moves the truck, and OnLateFrame lets go
 * if no use came and then asks the detector for the next target. A use therefore works with the
 * target found at the end of an earlier frame. None of this runs before Init has stored a setup.
 */
#include "game/truck/skills/winch/WinchController.h"

#include "engine/physics/RigidBody.h"
#include "engine/scene/Validation.h"
#include "game/foundation/GameplayMediator.h"
#include "game/progression/achievements/AchievementManager.h"
#include "game/truck/skills/sticky/StickyCargoSkill.h"
#include "game/truck/skills/winch/SplineDrawer.h"
#include "game/truck/skills/winch/WinchTarget.h"
#include "game/truck/skills/winch/WinchTargetsDetector.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(WinchController) {
    BASE(BaseSkill);
    FIELD(m_DrawerPrefab);
    FIELD(m_WinchPivot);
    FIELD(m_Detector);
    FIELD(m_StickyCargo);
    FIELD(m_StickyCargoDuration);
    OPERATION(HasTarget);
    OPERATION(IsPulling);
}

void WinchController::OnCreate() {
    GameplayMediator::AverageStuckValueChanged.Subscribe(this, &WinchController::OnAverageStuckValueChanged);
    m_Drawer = m_DrawerPrefab->GetObject().Copy()->Get<SplineDrawer>();
}

// After a teleport it would pull once more, towards a target that is far away by then.
void WinchController::OnDisable() {
    // Release takes the head off the target, so it has to come before the target is forgotten.
    Release();
    m_Target = nullptr;
    m_inputValidation = false;
}

void WinchController::OnDestroy() {
    GameplayMediator::AverageStuckValueChanged.UnsubscribeAllOf(this);
    if (m_Drawer)
        m_Drawer->GetObject().Destroy();
}

void WinchController::SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) {
    BaseSkill::SetActiveInSetup(isActiveInSetup, setting, skillInstance);
    // When the skill is taken off, the last setup stays.
    if (isActiveInSetup && setting)
        Init(setting);
}

void WinchController::Init(Ref<SkillSetting> setting) {
    m_setup = setting->WinchSetup;
    m_Detector->Init(*m_setup, m_WinchPivot);
    m_Drawer->Init(*m_setup);
    m_isWinchEnabled = false;
}

bool WinchController::SkillUsed(Ref<SkillSetting> skillSetting) {
    if (!BaseSkill::SkillUsed(skillSetting))
        return false;
    // Catches a use that comes before SetActiveInSetup has supplied a setting.
    if (!m_setup)
        Init(skillSetting);
    if (!m_Target)
        return false;
    m_isWinchEnabled = m_inputValidation = true;
    if (SoundManager* sounds = CarSounds())
        sounds->winchComponent.PlayWinch();
    return true;
}

void WinchController::OnLateFrame() {
    if (!m_setup)
        return GameplayMediator::UpdateWinchUsed(false);
    // The mark is used up here, so one accepted use lasts until the next late frame without a new
    // one.
    if (!std::exchange(m_inputValidation, false))
        Release();
    GameplayMediator::UpdateWinchUsed(m_isWinchEnabled);
    // Replaced only after Release, which still has to clear the old target.
    m_Target = m_Detector->GetTarget();
    GameplayMediator::UpdateWinchTargetReady(HasTarget());
}

void WinchController::Release() {
    // Forgotten so that the next pull, even at the same target, measures its distance afresh.
    m_PullTarget = nullptr;
    m_isWinchEnabled = false;
    if (m_Target)
        m_Target->UpdateTarget(nullptr);
    if (m_Drawer)
        m_Drawer->Clear();
    if (SoundManager* sounds = CarSounds())
        sounds->winchComponent.StopWinch();
}

void WinchController::OnPhysicsStep() {
    if (!m_isWinchEnabled || !m_Target)
        return;
    if (m_StickyCargo)
        m_StickyCargo->AddStickyCargoForExternalSkill(m_StickyCargoDuration);

    Object& hook = *m_Target->HitPivot();
    // Points from the hook to the winch: its length is the cable's, and its direction turns the
    // hook towards the truck.
    const Vec3 cable = m_WinchPivot->Position() - hook.Position();
    m_Target->UpdateTarget(m_setup->Drawer_WinchTargetHeadPrefab);
    m_Drawer->Draw(*m_WinchPivot, hook);
    MeasureProgress(Length(cable));
    Pull(*CarRigidbody(), hook.Position());
    hook.SetRotation(LookRotation(cable));
}

void WinchController::MeasureProgress(float cableLength) {
    constexpr float k_EffectivePull = 2; // m
    // A new target sets the starting distance. If it was 12 m, the pull counts as effective from
    // 10 m on, and is then reported in every further step.
    if (std::exchange(m_PullTarget, m_Target) != m_Target)
        m_PullStartDistance = cableLength;
    else if (m_PullStartDistance - cableLength >= k_EffectivePull && AchievementManager::ActiveInstance())
        AchievementManager::ActiveInstance()->ReportWinchUsedEffectively();
}

void WinchController::Pull(RigidBody& truck, const Vec3& hook) const {
    constexpr float k_TorqueUnit = 10000; // N m
    const Vec3 forward = GetObject().Forward(), toHook = Normalized(hook - GetObject().Position());
    // 0 when the truck faces the hook, 0.5 when it stands sideways, 1 when the hook is right
    // behind. Both curves are read at this value.
    const float turnedAway = Angle(toHook, forward) / 180;

    // The sign of the cross product's upward part tells to which side the hook lies, so the torque
    // turns the truck the shorter way.
    const float sense = Cross(forward, toHook).y > 0 ? 1 : -1;
    truck.AddTorque(k_Up * sense * k_TorqueUnit * m_setup->TorquePower * m_setup->TorqueCurve.Evaluate(turnedAway));

    const Vec3 direction = Lerp(forward, toHook, m_setup->MoveIfFacedTargetCurve.Evaluate(turnedAway));
    const float power = m_setup->PullPower + m_AverageStuckValue * m_setup->PullMultiplierIfStuck; // m/s
    // Sideways on, this is (0.5 - 0.2) * 30 + 1 = 10, and facing away it is 25, so the truck
    // mostly turns before it is pulled.
    const float slowdown = Clamp01(turnedAway - 0.2f) * 30 + 1;                                    // from 36 degrees on
    // The step length serves as the share of the gap to close: with steps of 0.02 s, 2 % of the
    // difference in each.
    truck.SetVelocity(Lerp(truck.Velocity(), direction * power / slowdown, Clock::StepLength()));
}

void WinchController::Validate(Validation& validation) {
    if (!m_DrawerPrefab || !m_WinchPivot || !m_Detector)
        validation.Error("the winch needs a cable, a pivot and a detector");
}

} // namespace game
