/*
 * Turns skill events and polled state into animator triggers, a load meter, a pressed image and a
 * direction arrow. ValidateButton reads the slot's skill from the truck's setup and leaves its
 * first status in m_PendingStatus. The next OnFrame applies that status, and one that arrives
 * earlier takes its place. From then on the event handlers set triggers at once, while OnFrame
 * keeps the meter, the detector, the magic wave and the arrow up to date. Pointer presses only go
 * out through SkillPointerInput and change none of the button's looks here.
 */
#include "game/screens/hud/UISkillButtonController.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/pointer/Pointers.h"
#include "engine/console/Console.h"
#include "engine/render/camera/Camera.h"
#include "game/audio/AudioManager.h"
#include "game/foundation/GameplayMediator.h"
#include "game/input/DeviceDetection.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/truck/skills/SkillPointerInput.h"
#include "game/truck/skills/boss/SlowerBossSkill.h"
#include "game/truck/skills/signals/DetectorEmitter.h"
#include "game/truck/skills/signals/DetectorSkill.h"
#include "game/world/enemies/BossSpawner.h"

namespace game {

DESCRIBE(UISkillButtonController) {
    BASE(Component);
    FIELD(m_SkillType);
    FIELD(m_Animator);
    FIELD(m_Icon);
    FIELD(m_GamepadIcon);
    FIELD(m_IsSkillPressedImage);
    FIELD(m_LoadMeterRoot);
    FIELD(m_LoadMeter);
    FIELD(m_IconColor);
    FIELD(m_ActiveColor);
    FIELD(m_LoadMeterFullColor);
    FIELD(m_LoadMeterLoadingColor);
    FIELD(m_ShowSkillDirection);
    FIELD(m_SkillDirectionRoot);
    FIELD(m_SkillDirectionArrow);
    FIELD(m_SkillDirectionAngleOffset);
    FIELD(m_SkillDirectionTarget);
    STATE(m_LastAnimatorTriggerCalled);
    STATE(CurrentSkillSetting);
}

namespace {

using Self = UISkillButtonController;
using enum UISkillStatus;

constexpr float GpsOutOfRangeAlpha = 83.0f / 255;
constexpr float WinchReadySoundMinInterval = 1; // seconds
constexpr float RatioBossMagicWaveDuration = 2;
constexpr float k_LongAgo = 1000;

Ref<SkillSetting> SkillAt(Self::UISkillType place) {
    const Ref<PlayerSetup> setup = PlayerCar::ActiveSetup();
    if (!setup)
        return nullptr;
    const SkillsSetup& skills = setup->Configuration.SkillsSetup;
    // The array stands in the order of UISkillType, whose value is the index, so the two must
    // change together.
    return std::array{skills.PrimarySkill, skills.SecondarySkill, skills.TertiarySkill, skills.Horn,
                      skills.Lights}[size_t(place)];
}

bool DetectorHasSignal() {
    return DetectorEmitter::s_CurrentReceiver && DetectorEmitter::s_CurrentReceiver->HasSignal();
}

// Degrees on the screen from the right, anticlockwise, in which the target lies from the truck.
std::optional<float> BearingOf(const Vec3& target) {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    const Ref<CameraZoom> rig = CameraZoom::ActiveInstance();
    if (!truck || !rig || !rig->mainCamera)
        return std::nullopt;
    // Multiplying by this drops the height, so only directions along the ground count.
    constexpr Vec3 k_Ground{1, 0, 1};
    const Vec3 way = (target - truck->GetObject().Position()) * k_Ground;
    const Vec3 forward = rig->mainCamera->GetObject().Forward() * k_Ground;
    const Vec3 right = rig->mainCamera->GetObject().Right() * k_Ground;
    // A target at the truck itself, or a camera that looks straight down, leaves no ground
    // direction to normalise. UpdateGps then keeps the arrow's last angle.
    if (std::min({LengthSquared(way), LengthSquared(forward), LengthSquared(right)}) < 0.0001f)
        return std::nullopt;
    // A target straight ahead of the camera's view gives 90 degrees, one to the right 0 and one to
    // the left 180.
    return glm::degrees(std::atan2(Dot(way, Normalized(forward)), Dot(way, Normalized(right))));
}

} // namespace

CONSOLE_COMMAND("showarrow", "", "Toggles the GPS direction arrow (shown by default)") {
    Self::DebugHideSkillDirection = !Self::DebugHideSkillDirection;
    Log::Info("GPS direction arrow: {} (showarrow).", Self::IsSkillDirectionAllowed() ? "SHOWN" : "HIDDEN");
}

// Callers that also mean the tuned horn in a skill slot test IsHornModdedSlot beside this.
bool UISkillButtonController::IsFired(Ref<SkillSetting> skill) {
    return skill && skill->IsActiveSkill() && skill->GrantedSkill != SkillType::HornModded;
}

bool UISkillButtonController::Shows(SkillType type) const {
    return CurrentSkillSetting && CurrentSkillSetting->GrantedSkill == type;
}

void UISkillButtonController::OnEnable() {
    GameplayMediator::SkillUsed.Subscribe(this, &Self::OnSkillUsed);
    GameplayMediator::IsWinchUsed.Subscribe(this, &Self::OnWinchUsed);
    GameplayMediator::IsWinchReady.Subscribe(this, &Self::OnWinchReady);
    GameplayMediator::HornInputChanged.Subscribe(this, &Self::OnHornInputChanged);
    GameplayMediator::LightsActiveChanged.Subscribe(this, &Self::OnLightsActiveChanged);
    DeviceDetection::DetectedDeviceChanged.Subscribe(this,
                                                     [this](DeviceDetection::InputDeviceType) { RefreshPadGlyph(); });
    RefreshPadGlyph();

    // A skill that was at work or loading when the display went away is not ready when it comes back.
    const Ref<SkillSetting> skill = CurrentSkillSetting;
    // Has to be read before ValidateButton overwrites the pending status. One that still waits is
    // newer than the last one applied, so it wins.
    const UISkillStatus status = m_PendingStatus.value_or(m_LastAnimatorTriggerCalled);
    ValidateButton();
    // Only Ready gives way to the old status; another skill, or a first status of another kind,
    // starts afresh.
    if (skill == CurrentSkillSetting && m_PendingStatus == Ready && (status == InUse || status == Loading))
        m_PendingStatus = status;
}

void UISkillButtonController::OnDisable() {
    GameplayMediator::SkillUsed.UnsubscribeAllOf(this);
    GameplayMediator::IsWinchUsed.UnsubscribeAllOf(this);
    GameplayMediator::IsWinchReady.UnsubscribeAllOf(this);
    GameplayMediator::HornInputChanged.UnsubscribeAllOf(this);
    GameplayMediator::LightsActiveChanged.UnsubscribeAllOf(this);
    DeviceDetection::DetectedDeviceChanged.UnsubscribeAllOf(this);
    // Reports the release itself, or a press held while the button goes away would stay reported
    // as down.
    SetPointerPressed(std::nullopt);
}

void UISkillButtonController::Init() {
    // Puts the last use 1000 seconds back, so an effect of 5 and a cooldown of 20 count as long
    // over and the meter starts full.
    m_SkillLastUsed = Clock::GameTime() - k_LongAgo;
    ValidateButton();
}

void UISkillButtonController::ValidateButton() {
    CurrentSkillSetting = SkillAt(m_SkillType);
    GetObject().SetActive(!DebugForceHidden);
    UpdateGps();
    m_MagicWaveShown = false;
    // The winch and detector states come before InitialStatus, which reads them. Storing them also
    // keeps the next update from triggering again for a state that is already shown.
    m_WinchStatus = WinchStatus();
    m_DetectorSignalShown = Shows(SkillType::Detector) && DetectorHasSignal();
    m_PendingStatus = InitialStatus();

    const Ref<SkillSetting> skill = CurrentSkillSetting;
    // The winch shows its meter while it is in use, whatever its cooldown.
    const bool isTimed = skill && (Shows(SkillType::Winch) ? m_IsWinchActive : skill->HasCooldown());
    m_LoadMeterRoot->SetActive(isTimed && IsSlotSkill() && (IsFired(skill) || IsHornModdedSlot()));
    // Among the first statuses only lit front lights give Enabled, so no other button starts with
    // the pressed image.
    m_IsSkillPressedImage->SetActive(m_PendingStatus == Enabled);
    if (skill)
        m_Icon->sprite = skill->IconForUI();
}

UISkillStatus UISkillButtonController::InitialStatus() const {
    if (!CurrentSkillSetting)
        return Empty;
    if (m_SkillType == UISkillType::Lights)
        return PlayerCar::ActiveInstance()->FrontLightsActive ? Enabled : Disabled;
    if (m_SkillType == UISkillType::Horn || CurrentSkillSetting->IsPredefinedSkill())
        return Disabled;
    if (IsFired(CurrentSkillSetting) || IsHornModdedSlot())
        return Shows(SkillType::Winch) ? m_WinchStatus : Ready;
    // What is left has no button of its own. m_DetectorSignalShown is false for all but the
    // detector, so the others come out as passive.
    return m_DetectorSignalShown ? Detected : IsPassive;
}

// At most one status waits, so of several that arrive before the next frame only the last reaches
// the animator.
void UISkillButtonController::SetAnimatorTrigger(UISkillStatus status) {
    if (m_PendingStatus)
        m_PendingStatus = status;
    else
        ApplyStatus(status);
}

void UISkillButtonController::ApplyStatus(UISkillStatus status) {
    // Stored even without an animator, as OnEnable reads it back.
    const UISkillStatus last = std::exchange(m_LastAnimatorTriggerCalled, status);
    if (!m_Animator)
        return;
    // Reset goes before set: when a status repeats, both name the same trigger, and the other
    // order would leave it cleared.
    m_Animator->ResetTrigger(ToText(last));
    m_Animator->SetTrigger(ToText(status));
}

void UISkillButtonController::OnFrame() {
    if (m_PressedPointerId && !Pointers::IsAnyDown())
        SetPointerPressed(std::nullopt); // its release got lost
    // Emptied before it is applied, so a change found further down in this frame goes straight to
    // the animator.
    const std::optional<UISkillStatus> pending = std::exchange(m_PendingStatus, std::nullopt);
    if (pending)
        ApplyStatus(*pending);
    if (!CurrentSkillSetting)
        return;
    UpdateGps();
    if (Shows(SkillType::SlowerBoss) || Shows(SkillType::RatioBoss)) {
        // Waits a frame after a first status, because a second trigger in the same frame would
        // reset the first one.
        if (!pending)
            UpdateMagicWave();
    } else if (Shows(SkillType::Detector)) {
        UpdateDetector();
    } else if (IsFired(CurrentSkillSetting) || (IsHornModdedSlot() && CurrentSkillSetting->HasCooldown())) {
        // A passive skill reaches none of these branches, and its meter stays hidden as
        // ValidateButton left it.
        UpdateCooldown();
    }
}

void UISkillButtonController::UpdateMagicWave() {
    // A blocked spawn is a single event, so it counts as at work for a fixed time afterwards; the
    // slower skill is at work as long as its condition holds.
    const bool isAtWork = Shows(SkillType::RatioBoss)
                              ? BossSpawner::WasSpawnBlockedByAmuletWithin(RatioBossMagicWaveDuration)
                              : BossSpawner::HasActiveBoss() && SlowerBossSkill::EnemySpeedMultiplier < 1;
    // The exchange stores the new state and compares the old one, so a trigger goes out on a
    // change and not in every frame.
    if (std::exchange(m_MagicWaveShown, isAtWork) != isAtWork)
        SetAnimatorTrigger(isAtWork ? MagicWaveStart : MagicWaveEnd);
}

void UISkillButtonController::UpdateDetector() {
    const bool hasSignal = DetectorHasSignal();
    if (std::exchange(m_DetectorSignalShown, hasSignal) != hasSignal)
        SetAnimatorTrigger(hasSignal ? Detected : IsPassive);
    // Here the meter shows the strength of the signal instead of a cooldown, and stays visible at
    // 0 without one. A signal implies a receiver, so the pointer needs no second test.
    m_LoadMeter.Show(hasSignal ? DetectorEmitter::s_CurrentReceiver->StrongestSignalIndicator() : 0);
    m_LoadMeter.Fill->color = m_LoadMeterFullColor;
    m_LoadMeterRoot->SetActive(true);
}

// The meter drains while the effect lasts, and fills again during the cooldown.
void UISkillButtonController::UpdateCooldown() {
    const SkillSetting& skill = *CurrentSkillSetting;
    const float elapsed = Clock::GameTime() - m_SkillLastUsed, effect = skill.EffectDuration;
    // An effect of 0 has no draining phase, which also keeps the division by it from being
    // reached.
    const bool isAtWork = skill.HasCooldown() && effect > 0 && elapsed <= effect;
    float fill = 1;
    if (skill.HasCooldown()) {
        // With an effect of 4 and a cooldown of 10, 1 second after use gives 1 - 1/4 = 0.75, and 9
        // seconds after it (9 - 4) / 10 = 0.5. From 14 seconds on the clamp holds it at 1.
        fill = Clamp01(isAtWork ? 1 - elapsed / effect : (elapsed - effect) / skill.Cooldown);
        // Clears the flag along with the image, so later frames leave the image to OnSkillUsed.
        if (!isAtWork && std::exchange(m_IsSkillActivated, false))
            m_IsSkillPressedImage->SetActive(false);
    }
    // A full meter outranks the phase, so right after use it still has the full colour.
    m_LoadMeter.Fill->color = Near(fill, 1) ? m_LoadMeterFullColor : isAtWork ? m_ActiveColor : m_LoadMeterLoadingColor;
    m_LoadMeter.Show(fill);
    // The winch's meter is switched by OnWinchUsed and must not be turned on again here.
    if (!Shows(SkillType::Winch))
        m_LoadMeterRoot->SetActive(IsSlotSkill());
}

void UISkillButtonController::UpdateGps() {
    const bool guides = Shows(SkillType::Radio) && IsSkillDirectionAllowed();
    // The override outranks the fixed target and shows the arrow even where m_ShowSkillDirection
    // is off.
    const bool hasArrow = guides && (GpsDirectionTargetOverride || m_ShowSkillDirection);
    if (m_SkillDirectionRoot)
        m_SkillDirectionRoot->SetActive(hasArrow);
    if (hasArrow && m_SkillDirectionArrow)
        if (const std::optional<float> angle = BearingOf(GpsDirectionTargetOverride.value_or(m_SkillDirectionTarget)))
            m_SkillDirectionArrow->SetLocalEuler({0, 0, *angle + m_SkillDirectionAngleOffset});
    // Either range flag recolours the icon, but only being out of range makes it fainter as well,
    // at about a third. The whole colour is assigned first, so the alpha recovers by itself.
    m_Icon->color = guides && (GpsOutOfRange || GpsNearRangeLimit) ? m_ActiveColor : m_IconColor;
    if (guides && GpsOutOfRange)
        m_Icon->color.a = GpsOutOfRangeAlpha;
}

void UISkillButtonController::OnSkillUsed(SkillSlot slot, bool active) {
    // Compared as numbers, which works only while both enums begin with the same slots in the same
    // order.
    if (int(slot) != int(m_SkillType) || !CurrentSkillSetting)
        return;
    // Has to leave before the IsFired test, which is false for the tuned horn and would skip the
    // timing of its use.
    if (IsHornModdedSlot())
        return OnHornInputChanged(active);
    if (CurrentSkillSetting->IsToggleSkill())
        SetAnimatorTrigger(active ? Enabled : Disabled);
    if (!IsFired(CurrentSkillSetting))
        return;
    if (active) {
        m_IsSkillActivated = CurrentSkillSetting->HasCooldown(); // it ends the light; without one the release does
        m_SkillLastUsed = Clock::GameTime();
    }
    // With a cooldown the image outlasts the release: m_IsSkillActivated holds it until
    // UpdateCooldown sees the effect end.
    m_IsSkillPressedImage->SetActive(active || m_IsSkillActivated);
}

void UISkillButtonController::OnHornInputChanged(bool active) {
    if (IsHornModdedSlot()) {
        const SkillSetting& horn = *CurrentSkillSetting;
        // A honk during the cooldown does not restart it: with a cooldown of 10, one after 4
        // seconds changes nothing. Hearing of the same honk twice, through SkillUsed and
        // HornInputChanged, therefore does no harm.
        if (active && horn.HasCooldown() && Clock::GameTime() - m_SkillLastUsed >= horn.Cooldown)
            m_SkillLastUsed = Clock::GameTime();
    } else if (m_SkillType == UISkillType::Horn && CurrentSkillSetting) {
        m_IsSkillPressedImage->SetActive(active);
        SetAnimatorTrigger(active ? Enabled : Disabled);
    }
}

void UISkillButtonController::OnLightsActiveChanged(bool active) {
    if (m_SkillType != UISkillType::Lights || !CurrentSkillSetting)
        return;
    m_IsSkillPressedImage->SetActive(active);
    if (CurrentSkillSetting->IsToggleSkill())
        SetAnimatorTrigger(active ? Enabled : Disabled);
}

void UISkillButtonController::OnWinchUsed(bool used) {
    // The exchange stands first, so the state is stored even while another skill is shown, and
    // ValidateButton can use it later.
    if (std::exchange(m_IsWinchActive, used) == used || !Shows(SkillType::Winch))
        return;
    m_LoadMeterRoot->SetActive(used);
    UpdateWinchStatus();
}

void UISkillButtonController::OnWinchReady(bool ready) {
    m_IsWinchTargetExist = ready;
    if (Shows(SkillType::Winch))
        UpdateWinchStatus();
}

UISkillStatus UISkillButtonController::WinchStatus() const {
    return m_IsWinchActive ? WinchUsed : m_IsWinchTargetExist ? WinchReady : WinchNotReady;
}

void UISkillButtonController::UpdateWinchStatus() {
    const UISkillStatus status = WinchStatus();
    const UISkillStatus before = std::exchange(m_WinchStatus, status);
    if (status == before)
        return;
    SetAnimatorTrigger(status);
    const Ref<AudioManager> audio = AudioManager::Instance();
    // Sounds only when a target comes into reach. Going from WinchUsed back to WinchReady is
    // silent.
    if (before == WinchNotReady && status == WinchReady && audio && audio->Settings)
        audio->PlaySoundLimitedByTime(audio->Settings->UIWinchReady, WinchReadySoundMinInterval);
}

void UISkillButtonController::RefreshPadGlyph() {
    if (m_GamepadIcon)
        m_GamepadIcon->SetEnabled(!DeviceDetection::UseTouchHints());
}

void UISkillButtonController::OnPointerDown(const PointerEvent& event) {
    // The first pointer keeps the button. A second finger is ignored, and its release does not
    // match in OnPointerUp.
    if (m_PressedPointerId || !CurrentSkillSetting)
        return;
    // The lights toggle on the press and need no release, so no pointer is remembered.
    if (m_SkillType == UISkillType::Lights)
        SkillPointerInput::RequestLightsToggle();
    else
        SetPointerPressed(event.pointerId);
}

void UISkillButtonController::OnPointerUp(const PointerEvent& event) {
    if (m_PressedPointerId == event.pointerId)
        SetPointerPressed(std::nullopt);
}

void UISkillButtonController::SetPointerPressed(std::optional<int> pointerId) {
    // Returns when nothing changes, so OnDisable may ask for a release without a press to end.
    if (std::exchange(m_PressedPointerId, pointerId) == pointerId)
        return;
    // The lights never store a pointer, so what is not a slot skill here is the horn.
    if (IsSlotSkill())
        SkillPointerInput::SetPressed(SkillSlot(m_SkillType), this, pointerId.has_value());
    else
        SkillPointerInput::SetHornPressed(this, pointerId.has_value());
}

} // namespace game
