// PlayerCar: what the fitted parts do to the vehicle.
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/loadout/BasicWheelSettings.h"
#include "game/vehicle/Brakes.h"
#include "game/vehicle/Steering.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

namespace {
// What a parameter of 1 comes to.
constexpr float k_PowerPerHorsePower = 1.36f;
constexpr float k_LongitudinalGrip = 0.969f, k_LateralGrip = 0.977f;
constexpr float k_SteeringRate = 100;  // degrees a second
constexpr float k_BrakeTorque = 25000; // N m

constexpr float k_SlowestBrakes = 0.5f, k_QuickestBrakes = 0.1f; // s
} // namespace

// The settings come from m_PlayerSetup, which must be set by now. They are refreshed first because
// ApplyCarCustomization works from m_CarParameters. The tags are only marked stale, and are
// gathered when IncludesComponentTag next asks.
void PlayerCar::OnCarConfigurationUpdated(const CarSettingsSetup&) {
    RefreshParameters(m_PlayerSetup->Configuration);
    ApplyCarCustomization();
    m_ComponentUpdateRequired = true;
}

void PlayerCar::RefreshParameters(const CarSettingsSetup& carSettings) {
    m_CarParameters = carSettings.GetParameters();
}

void PlayerCar::ApplyCarCustomization() {
    if (IsEnemy || !m_VehicleController || !m_CarParameters)
        return;
    const CarParametersSetup& parameters = *m_CarParameters;
    VehicleController& vehicle = *m_VehicleController;

    vehicle.OverallUpgradeLevel = parameters.OverallLevel();
    // 100 horsepower comes to 136 here. FadePowerWithSpeed later replaces this value with a share
    // of the same full power.
    vehicle.powertrain->engine.maxPower = parameters.EngineHorsePower() * k_PowerPerHorsePower;
    if (CarRigidbody)
        CarRigidbody->SetMass(parameters.Mass());
    for (const auto& wheel : vehicle.powertrain->wheels)
        CustomizeWheel(*wheel);
    // Must follow the loop: CustomizeWheel sets the plain loadout length, which would undo the
    // stretch of the sticky tyres.
    ApplyStickyTiresReach(); // sets the springs' length
    ApplyStickyTiresSteering();
    vehicle.steering->degreesPerSecondLimit = parameters.WheelTurningAngle() * k_SteeringRate;
    vehicle.brakes->maxTorque = parameters.BrakingPower() * k_BrakeTorque;
    // More braking power also means a quicker response: 0.5 gives 12500 N m after 0.3 s.
    vehicle.brakes->actuationTime = Lerp(k_SlowestBrakes, k_QuickestBrakes, parameters.BrakingPower());
}

void PlayerCar::CustomizeWheel(const WheelComponent& wheel) {
    const CarParametersSetup& parameters = *m_CarParameters;
    WheelInterface& target = *wheel.wheelInterface;
    const BasicWheelSettings& basic = *target.Get<BasicWheelSettings>();
    // The force is stored only when a wheel is first seen. Later calls scale that initial force,
    // not one that has been scaled already.
    const float baseForce = m_WheelToInitialSpringForce.try_emplace(&wheel, target.SpringMaxForce()).first->second;

    // A higher level softens the dampers, so a level of 2 halves both rates; it must not be 0.
    target.SetDamperBumpRate(basic.DamperBumpRate / parameters.SuspensionLevel());
    target.SetDamperReboundRate(basic.DamperReboundRate / parameters.SuspensionLevel());
    target.SetSpringMaxLength(LoadoutSpringLength(target));
    // Half of the change in weight reaches the springs: a modifier of 1.5 multiplies the force by
    // 1.25.
    target.SetSpringMaxForce(baseForce * (parameters.WeightModifier() + 1) / 2);
    target.SetLongitudinalFrictionGrip(parameters.TireGrip() * k_LongitudinalGrip);
    target.SetLateralFrictionGrip(parameters.TireGrip() * k_LateralGrip);
    target.SlipModifier = parameters.WheelSlipModifier();
}

// The length without any stretch. ApplyStickyTiresReach scales it, and the skyhook measures from
// it how far a wheel overreaches.
float PlayerCar::LoadoutSpringLength(const WheelInterface& wheel) const {
    return wheel.Get<BasicWheelSettings>()->SpringLength * m_CarParameters->SuspensionHeight();
}

float PlayerCar::GetBaseSpringMaxForce(const WheelComponent& wheel) const {
    const auto found = m_WheelToInitialSpringForce.find(&wheel);
    // A wheel that CustomizeWheel hasn't met has no stored force, so its present one is used.
    return found == m_WheelToInitialSpringForce.end() ? wheel.wheelInterface->SpringMaxForce() : found->second;
}

void PlayerCar::FadePowerWithSpeed() {
    if (IsEnemy || !m_CarParameters)
        return;
    // Worked out afresh from the parameters, not from maxPower, so that the fading doesn't build
    // up from call to call.
    const float fullPower = m_CarParameters->EngineHorsePower() * k_PowerPerHorsePower;
    m_VehicleController->powertrain->engine.maxPower = fullPower * m_CarParameters->PowerShareAt(VehicleSpeedms);
}

void PlayerCar::UpdateCarComponents() {
    // Reset before the early return, so that without a setup the list stays empty and isn't
    // gathered again on each question.
    m_ComponentUpdateRequired = false;
    m_CarTags.clear();
    if (!m_PlayerSetup)
        return;
    const SkillsSetup& skills = m_PlayerSetup->Configuration.SkillsSetup;
    // Empty slots are skipped. A tag that two parts add is listed twice, which makes no difference
    // to the search.
    for (const auto& skill :
         {skills.PrimarySkill, skills.SecondarySkill, skills.TertiarySkill, skills.Lights, skills.Horn})
        if (skill)
            std::ranges::copy(skill->AddedModifierTags, std::back_inserter(m_CarTags));
}

bool PlayerCar::IncludesComponentTag(std::string_view tag) {
    if (m_ComponentUpdateRequired)
        UpdateCarComponents();
    return std::ranges::find(m_CarTags, tag) != m_CarTags.end();
}

} // namespace game
