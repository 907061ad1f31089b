/*
 * Joins the simulated vehicle to the game's rules: it adjusts the controls, publishes the
 * vehicle's state and turns input into skill requests. Setup has two stages, subscriptions in
 * OnCreate and the loadout in Initialization, which the initializer calls at its layer.
 * ModifyControllerInput runs as a callback of the vehicle's input and changes the controls in
 * place, whereas OnFrame reads the vehicle and sends events. Both share the handbrake latch, kept
 * in the vehicle's brakes and mirrored here for readers.
 */
#include "game/truck/PlayerCar.h"

#include "engine/render/particles/ParticleSystem.h"
#include "engine/scene/Validation.h"
#include "game/foundation/GameplayMediator.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/foundation/startup/GameInitializer.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/driving/CarBrain.h"
#include "game/truck/loadout/BasicWheelSettings.h"
#include "game/truck/skills/SkillPointerInput.h"
#include "game/vehicle/Brakes.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/effects/EffectManager.h"
#include "game/vehicle/ground/CarAffectors.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(PlayerCar) {
    BASE(Component);
    FIELD(CarRigidbody);
    FIELD(m_CargoControllerTransform);
    FIELD(AutoBrain);
    FIELD(IsEnemy);
    FIELD(m_ShowerRoot);
    FIELD(m_DirectionAssistant);
    FIELD(m_HeavyBrakingAngle);
    FIELD(m_SuspensionSwayCooldown);
    FIELD(m_SuspensionSwayStrength);
    FIELD(m_AirborneFlattenStrength);
    FIELD(m_AirborneFlattenMinSpeed);
    FIELD(m_AirborneFlattenFullSpeed);
    STATE(EngineRPM);
    STATE(EngineIsStarting);
    STATE(EngineIsRunning);
    STATE(VehicleSpeedms);
    STATE(GearNumber);
    STATE(BrakeLightsActive);
    STATE(FrontLightsActive);
    STATE(HornActive);
    STATE(IsModdedHornPressActive);
    STATE(UseFlyingStart);
    STATE(LastBigHornUseTime);
    OPERATION(CarParameters);
    OPERATION(IncludesComponentTag);
    OPERATION(HornRange);
    OPERATION(IsBigHornCurrentlyEffective);
    OPERATION(HandbrakeLocked);
    OPERATION(HandbrakeActive);
    OPERATION(ForceBraking);
    OPERATION(ReleaseForcedBraking);
    OPERATION(SetFreezeState);
    OPERATION(IntakeDistanceToWater);
    OPERATION(IntakeNormalizedWaterIndicator);
    OPERATION(StickyTiresFactor);
    OPERATION(PlayCarBodyFast);
}

namespace {
constexpr float k_HandbrakePulled = 0.5f, k_PedalPressed = 0.1f;
constexpr float k_Standstill = 0.3f; // m/s
} // namespace

// These subscriptions end with the component.
void PlayerCar::OnCreate() {
    // An enemy must not become the active car, since the rest of the game takes that one for the
    // player's. Of several that are no enemies, the last one created counts.
    if (!IsEnemy)
        s_ActiveInstance = this;
    m_VehicleController = Get<VehicleController>();
    m_PlayerSetup = Get<PlayerSetup>();
    if (m_PlayerSetup)
        m_PlayerSetup->OnConfigurationUpdated.Subscribe(this, &PlayerCar::OnCarConfigurationUpdated);
    CarAffectors::AverageStuckValueChanged.Subscribe(this, &PlayerCar::OnAverageStuckValueChanged);
    if (m_VehicleController)
        m_VehicleController->input->inputModifyCallback.Subscribe(this, &PlayerCar::ModifyControllerInput);
    // Gathered once; particle systems added under the root later are not in the list.
    if (m_ShowerRoot)
        m_ShowerParticleSystems = m_ShowerRoot->FindAllInChildren<ParticleSystem>();
    Core::GameInitializer::Register(Core::InitLayer::PlayerCar, {this, &PlayerCar::Initialization});
}

// Needs the PlayerSetup, which Validate demands. The setup is initialised before its loadout is
// applied, and the engine gets its flying start only after that. A repeated call does nothing, so
// neither step is done twice.
void PlayerCar::Initialization() {
    if (m_IsInitialized)
        return;
    m_PlayerSetup->Init("PlayerCar");
    ApplyCarCustomization();
    m_IsInitialized = true;
    if (UseFlyingStart && m_VehicleController)
        m_VehicleController->powertrain->engine.FlyingStart();
}

void PlayerCar::OnEnable() {
    GeneralMediator::DrivingAssistChanged.Subscribe(this, &PlayerCar::OnDrivingAssistChanged);
    // The event tells only of changes, so the current setting is taken over here. It may have
    // changed while the component was disabled and not subscribed.
    OnDrivingAssistChanged(Core::GameSetup::DrivingAssistEnabled());
}

void PlayerCar::OnDisable() {
    GeneralMediator::DrivingAssistChanged.Unsubscribe(this, &PlayerCar::OnDrivingAssistChanged);
}

void PlayerCar::Validate(Validation& validation) {
    if (!CarRigidbody || !Get<PlayerSetup>() || !Get<VehicleController>())
        validation.Error("a PlayerCar needs its CarRigidbody, and a PlayerSetup and a VehicleController beside it");
    // Inactive wheels are checked too, so that one switched on later isn't found lacking only
    // then.
    for (const auto& wheel : GetObject().FindAllInChildren<WheelInterface>(Search::IncludeInactive))
        if (!wheel->Get<BasicWheelSettings>())
            validation.Error("the wheel {} has no BasicWheelSettings", wheel->Name());
}

void PlayerCar::OnDrivingAssistChanged(bool isEnabled) {
    m_DirectionAssistant.ApplyDrivingAssistState(isEnabled, IsEnemy);
}

void PlayerCar::OnAverageStuckValueChanged(float averageStuckValue) {
    GameplayMediator::UpdateAverageStuckValue(averageStuckValue);
}

// Subscribed only if there is a vehicle controller, hence no test for null. The order matters: the
// latch judges the controls as they came in, forced braking then overwrites them, and the
// on-screen buttons are added last.
void PlayerCar::ModifyControllerInput() {
    VehicleController& vehicle = *m_VehicleController;
    VehicleInputStates& controls = vehicle.input->states;

    // Pulled at a standstill, the handbrake stays on until a pedal is pressed.
    bool& isLatched = vehicle.brakes->brakeWhileIdle;
    if (controls.handbrake > k_HandbrakePulled && controls.throttle < k_PedalPressed && vehicle.Speed() < k_Standstill)
        isLatched = true;
    // Comes second so that a pedal wins: with the handbrake at 1 and the brake at 0.2 at a
    // standstill, the latch is set and cleared again in the same call.
    if (controls.throttle > k_PedalPressed || controls.brakes > k_PedalPressed)
        isLatched = false;

    // A count and not a flag, so that overlapping holds don't release each other.
    if (m_ForcedBrake > 0) {
        // In reverse the pedals are swapped, and at a standstill either of them would put the box into gear.
        const int gear = vehicle.Speed() < k_Standstill ? 0 : vehicle.powertrain->transmission.Gear();
        // Gear 2 gives full brake and no throttle, gear -1 gives full throttle, which brakes in
        // reverse. Gear 0 leaves both at zero and pulls the handbrake instead.
        controls.brakes = gear > 0;
        controls.throttle = gear < 0;
        if (gear == 0)
            controls.handbrake = 1;
    }

    // The buttons below belong to the player; without this an enemy would obey them too.
    if (IsEnemy)
        return;
    // Combined by OR, so a button on the screen adds to the device's press and never cancels it.
    controls.primarySkill |= SkillPointerInput::IsPressed(SkillSlot::Primary);
    controls.secondarySkill |= SkillPointerInput::IsPressed(SkillSlot::Secondary);
    controls.tertiarySkill |= SkillPointerInput::IsPressed(SkillSlot::Tertiary);
    controls.horn |= SkillPointerInput::IsHornPressed();
    controls.lowBeamLights |= SkillPointerInput::ConsumeLightsToggle();
}

// The brain's input comes before the state is published, and the state before the skills, because
// OnSkillRequested tests the EngineIsRunning that PublishState has just written. Pending component
// updates come first, and need no vehicle controller to be attempted.
void PlayerCar::OnFrame() {
    if (m_ComponentUpdateRequired)
        UpdateCarComponents();
    if (!m_VehicleController)
        return;
    if (AutoBrain)
        AutoBrain->SimulateInput(*m_VehicleController);
    PublishState();
    m_DirectionAssistant.UpdateDirectionAssistant(*m_VehicleController);
    RequestSkills();
    FadePowerWithSpeed();
    SqueakUnderBraking();
}

void PlayerCar::PublishState() {
    const VehicleController& vehicle = *m_VehicleController;
    const EngineComponent& motor = vehicle.powertrain->engine;
    EngineRPM = motor.OutputRPM();

    const LightsMananger& lights = vehicle.effectsManager->lightsManager;
    BrakeLightsActive = lights.brakeLights.On();
    const bool front = lights.lowBeamLights.On() || lights.highBeamLights.On();
    // Raised only on a change, and before the field is written, so a listener that reads
    // FrontLightsActive still sees the old value. The horn below works the same way.
    if (front != FrontLightsActive)
        GameplayMediator::UpdateLightsActiveChanged(front);
    FrontLightsActive = front;

    GearNumber = vehicle.powertrain->transmission.Gear();
    // The length of the velocity, vertical part included, so it is never negative; the gear tells
    // the direction.
    VehicleSpeedms = Length(CarRigidbody->Velocity());

    // Suppression counts as letting go: a horn that is sounding when it sets in is reported as
    // off.
    const bool horn = !SkillInputSuppressed && vehicle.input->Horn();
    if (horn != HornActive)
        GameplayMediator::UpdateHornInputChanged(horn);
    HornActive = horn;

    EngineIsStarting = motor.IsStartAttempt;
    EngineIsRunning = motor.IsRunning();
    m_HandbrakeLocked = vehicle.brakes->brakeWhileIdle;
}

void PlayerCar::RequestSkills() {
    const VehicleInputHandler& input = *m_VehicleController->input;

    // A press that began as an interaction stays one until it ends. Controls arrive a frame late, hence the memory.
    const bool isSuppressed = PrimarySkillSuppressor && PrimarySkillSuppressor();
    // If the suppressor is true in frame 1 and false in frame 2, the memory keeps frame 2 from
    // clearing the hold, even when the button still reads as up. From frame 3 on, the hold lasts
    // while the button is down and ends at the first frame in which it is up.
    if (isSuppressed)
        m_PrimarySkillHeldForInteraction = true;
    else if (!input.PrimarySkill() && !m_PrimarySkillSuppressedLastFrame)
        m_PrimarySkillHeldForInteraction = false;
    m_PrimarySkillSuppressedLastFrame = isSuppressed;

    const bool isAllowed = !SkillInputSuppressed;
    // Sent for all three slots in each frame, pressed or not, so a listener has to find the edges
    // of a press itself.
    OnSkillRequested(SkillSlot::Primary, isAllowed && input.PrimarySkill() && !m_PrimarySkillHeldForInteraction);
    OnSkillRequested(SkillSlot::Secondary, isAllowed && input.SecondarySkill());
    OnSkillRequested(SkillSlot::Tertiary, isAllowed && input.TertiarySkill());
}

// With the engine off nothing is sent, neither a press nor its end.
void PlayerCar::OnSkillRequested(SkillSlot skillSlot, bool isActive) const {
    if (EngineIsRunning)
        GameplayMediator::TriggerSkillInput(skillSlot, isActive);
}

void PlayerCar::SqueakUnderBraking() {
    const VehicleController& vehicle = *m_VehicleController;
    // The leading negation bars two frames in a row: heavy braking over three frames gives true,
    // false, true, and so starts the sounds in the first and third. Only a positive turn about x
    // counts, not one the other way.
    m_IsSqueaking = !m_IsSqueaking && vehicle.brakes->IsBraking() && vehicle.AngularVelocity().x > m_HeavyBrakingAngle;
    if (m_IsSqueaking) {
        vehicle.soundManager->squeakComponent.PlaySqueakSoundOnBrake();
        vehicle.soundManager->rattleComponent.PlayRattleSoundOnbrake();
    }
}

// Needs the vehicle controller; CarAnimator calls it through the active instance.
void PlayerCar::PlayCarBodyFast() const {
    m_VehicleController->soundManager->squeakComponent.PlayCarBodySqueakSound();
    m_VehicleController->soundManager->rattleComponent.PlayCarBodyRattleSound();
}

bool PlayerCar::HasHornSkill() const {
    return m_PlayerSetup && m_PlayerSetup->Configuration.SkillsSetup.Horn;
}

float PlayerCar::HornRange() const {
    return m_PlayerSetup->HornRange();
}

// The flag is stored first because the test below reads it. Letting go therefore leaves the time
// as it was, and so does a press without a fitted large horn.
void PlayerCar::SetBigHornChargedPressActive(bool isActive) {
    m_BigHornChargedPressActive = isActive;
    if (IsBigHornCurrentlyEffective())
        LastBigHornUseTime = Clock::GameTime();
}

// The latch is the one seen at the last published frame, while the lever is read directly. Without
// a vehicle controller only the latch counts.
bool PlayerCar::HandbrakeActive() const {
    return m_HandbrakeLocked || (m_VehicleController && m_VehicleController->input->Handbrake() > k_HandbrakePulled);
}

// Unfreezing clears all constraints; it doesn't bring back those that were set before.
void PlayerCar::SetFreezeState(bool isFrozen) {
    CarRigidbody->SetConstraints(isFrozen ? Freeze::All : Freeze::None);
}

void PlayerCar::SetIntakeDistanceToWater(float intakeDistanceToWater, float intakeNormalizedWaterIndicator) {
    m_IntakeDistanceToWater = intakeDistanceToWater;
    m_IntakeNormalizedWaterIndicator = intakeNormalizedWaterIndicator;
}

} // namespace game
