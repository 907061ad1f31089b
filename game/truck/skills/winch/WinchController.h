// The winch. While its button is held and a target is in reach, it turns the truck to the target and pulls it there.
#pragma once

#include "game/truck/skills/BaseSkill.h"

namespace game {

class SplineDrawer;
class StickyCargoSkill;
class WinchTarget;
class WinchTargetsDetector;

class WinchController final : public BaseSkill {
    DESCRIBED(WinchController)

    WinchController() : BaseSkill(SkillType::Winch) {}

    void SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) override;
    // Must be accepted anew in every frame, or the winch lets go. Refused without a target.
    bool SkillUsed(Ref<SkillSetting> skillSetting) override;
    void Init(Ref<SkillSetting> setting);

    bool HasTarget() const { return bool(m_Target); }
    bool IsPulling() const { return m_isWinchEnabled; }

    void OnCreate() override;
    void OnDisable() override;
    void OnDestroy() override;
    void Validate(Validation& validation) override;

private:
    void OnAverageStuckValueChanged(float averageStuckValue) { m_AverageStuckValue = averageStuckValue; }
    void OnLateFrame() override;
    void Release();
    void OnPhysicsStep() override;
    void MeasureProgress(float cableLength);
    void Pull(RigidBody& truck, const Vec3& hook) const;

    Ref<SplineDrawer> m_DrawerPrefab;
    Ref<Object> m_WinchPivot; // where the cable leaves the truck
    Ref<WinchTargetsDetector> m_Detector;
    Ref<StickyCargoSkill> m_StickyCargo;
    float m_StickyCargoDuration = 0.05f; // s, renewed in every step

    std::optional<WinchSetup> m_setup; // none until it is first fitted
    bool m_isWinchEnabled = false;
    bool m_inputValidation = false; // it was used in this frame
    Ref<WinchTarget> m_Target, m_PullTarget;
    float m_PullStartDistance = 0; // m
    float m_AverageStuckValue = 0;
    Ref<SplineDrawer> m_Drawer;
};

} // namespace game
