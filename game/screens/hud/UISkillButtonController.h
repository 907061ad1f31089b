// The button of a skill slot, the horn or the lights. It uses no skill itself: it follows the skills' events, and
// reports presses of mouse and fingers.
#pragma once

#include "engine/canvas/pointer/PointerHandler.h"
#include "engine/maths/Color.h"
#include "game/foundation/kinds/SkillType.h"
#include "game/screens/hud/meters/Gauge.h"

namespace engine {
class Animator;
}

namespace game {

class SkillSetting;

// Each is also the name of a trigger of the button's animator.
enum class UISkillStatus {
    Empty,
    Ready,
    InUse,
    Loading,
    IsPassive,
    Enabled,
    Disabled,
    WinchNotReady,
    WinchReady,
    WinchUsed,
    Detected,
    MagicWaveStart,
    MagicWaveEnd
};
DESCRIBE_ENUM(UISkillStatus, Empty, Ready, InUse, Loading, IsPassive, Enabled, Disabled, WinchNotReady, WinchReady,
              WinchUsed, Detected, MagicWaveStart, MagicWaveEnd)

class UISkillButtonController final : public Component, public PointerHandler {
    DESCRIBED(UISkillButtonController)

    enum class UISkillType { Primary, Secondary, Tertiary, Horn, Lights }; // begins like SkillSlot

    static inline PerRun<bool> DebugForceHidden = false;
    static inline PerRun<bool> DebugHideSkillDirection = false;
    // Written by the route guidance.
    static inline PerRun<std::optional<Vec3>> GpsDirectionTargetOverride;
    static inline PerRun<bool> GpsOutOfRange = false, GpsNearRangeLimit = false;

    static bool IsSkillDirectionAllowed() { return !DebugHideSkillDirection; }
    // Whether a button of its own sets the skill off; the tuned horn goes with the horn's.
    static bool IsFired(Ref<SkillSetting> skill);

    // After the truck was changed.
    void Init();
    // At once, unless an earlier status still waits for the next frame: then in its place.
    void SetAnimatorTrigger(UISkillStatus status);
    bool IsSlotSkill() const { return m_SkillType < UISkillType::Horn; }

    bool Takes(PointerGesture gesture) const override { return gesture == PointerGesture::Press; }
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

    UISkillType m_SkillType = UISkillType::Primary;
    Ref<SkillSetting> CurrentSkillSetting; // that it shows

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    void ValidateButton();
    UISkillStatus InitialStatus() const;
    void ApplyStatus(UISkillStatus status);
    bool Shows(SkillType type) const;
    bool IsHornModdedSlot() const { return IsSlotSkill() && Shows(SkillType::HornModded); }

    void UpdateMagicWave();
    void UpdateDetector();
    void UpdateCooldown();
    void UpdateGps();
    UISkillStatus WinchStatus() const;
    void UpdateWinchStatus();

    void OnSkillUsed(SkillSlot slot, bool active);
    void OnHornInputChanged(bool active);
    void OnLightsActiveChanged(bool active);
    void OnWinchUsed(bool used);
    void OnWinchReady(bool ready);
    void RefreshPadGlyph();
    void SetPointerPressed(std::optional<int> pointerId);

    Ref<Animator> m_Animator;
    Ref<Image> m_Icon;
    Ref<Image> m_GamepadIcon;
    Ref<Object> m_IsSkillPressedImage;
    Ref<Object> m_LoadMeterRoot;
    Gauge m_LoadMeter;
    Color m_IconColor, m_ActiveColor, m_LoadMeterFullColor, m_LoadMeterLoadingColor;
    bool m_ShowSkillDirection = false; // also without a route
    Ref<Object> m_SkillDirectionRoot, m_SkillDirectionArrow;
    float m_SkillDirectionAngleOffset = 0; // degrees; at 0 the arrow is drawn pointing right
    Vec3 m_SkillDirectionTarget{0};        // without a route

    std::optional<UISkillStatus> m_PendingStatus;
    UISkillStatus m_LastAnimatorTriggerCalled = UISkillStatus::Empty;
    UISkillStatus m_WinchStatus = UISkillStatus::WinchNotReady;
    float m_SkillLastUsed = -1000; // game time
    bool m_IsSkillActivated = false;
    bool m_IsWinchActive = false, m_IsWinchTargetExist = false;
    bool m_DetectorSignalShown = false, m_MagicWaveShown = false;
    std::optional<int> m_PressedPointerId;
};

DESCRIBE_ENUM(UISkillButtonController::UISkillType, Primary, Secondary, Tertiary, Horn, Lights)

} // namespace game
