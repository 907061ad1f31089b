/*
 * Picks which of four groups of arrows shows, front or back and left or right, from the steering,
 * the pedals and the gear. ApplyDrivingAssistState turns the choosing on or off, and
 * UpdateDirectionAssistant chooses while it is on. Both go through Show, which speaks to the
 * animators only when the choice changes.
 */
#include "game/truck/driving/DirectionAssistant.h"

#include "engine/animation/Animator.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(DirectionAssistant) {
    FIELD(m_DirectionAssistantRoot);
    FIELD(m_DirectionAssistantFL);
    FIELD(m_DirectionAssistantFR);
    FIELD(m_DirectionAssistantBL);
    FIELD(m_DirectionAssistantBR);
    FIELD(m_DirectionAssistantSteeringThreshold);
    STATE(m_DirectionAssistantEnabled);
}

namespace {
constexpr float k_PedalThreshold = 0.05f;
}

void DirectionAssistant::ApplyDrivingAssistState(bool isEnabled, bool isEnemy) {
    if (!m_DirectionAssistantRoot)
        return;
    m_DirectionAssistantEnabled = isEnabled && !isEnemy;
    // Also when the truck wakes again after a teleport: its animators have then forgotten which arrows showed.
    Show(nullptr);
    // When the assist is merely switched off, the root is left as it is and Show alone puts the
    // arrows out. An enemy's root is switched off whatever isEnabled says.
    if (isEnemy || isEnabled)
        m_DirectionAssistantRoot->SetActive(!isEnemy);
}

void DirectionAssistant::UpdateDirectionAssistant(const VehicleController& vehicle) {
    if (!m_DirectionAssistantEnabled || !m_DirectionAssistantRoot || !m_DirectionAssistantRoot->IsActive())
        return;
    const float steering = vehicle.input->Steering();
    if (std::abs(steering) <= m_DirectionAssistantSteeringThreshold)
        Show(nullptr);
    else if (IsReverseIntended(vehicle))
        Show(steering < 0 ? &m_DirectionAssistantBL : &m_DirectionAssistantBR);
    else
        Show(steering < 0 ? &m_DirectionAssistantFL : &m_DirectionAssistantFR);
}

// In a reverse gear the answer stays yes until the throttle alone is pressed at a low enough
// speed. In other gears it stays no until the same holds for the brake, so braking at speed keeps
// the front arrows. Pressing both pedals counts as neither.
bool DirectionAssistant::IsReverseIntended(const VehicleController& vehicle) {
    const float throttle = vehicle.input->Throttle(), brakes = vehicle.input->Brakes();
    const bool wantsBrake = brakes > k_PedalThreshold && throttle < k_PedalThreshold;
    const bool wantsThrottle = throttle > k_PedalThreshold && brakes < k_PedalThreshold;
    const TransmissionComponent& gearbox = vehicle.powertrain->transmission;
    // Neutral passes at any speed.
    const bool slowEnough = gearbox.Gear() == 0 || vehicle.Speed() < gearbox.dnrSpeedThreshold;
    return gearbox.Gear() < 0 ? !(wantsThrottle && slowEnough) : wantsBrake && slowEnough;
}

void DirectionAssistant::Show(const Arrows* chosen) {
    // Groups are told apart by their address, and nullptr matches none of them, so it sets all
    // four to state 0.
    if (std::exchange(m_ActiveDirectionAssistant, chosen) == chosen)
        return;
    for (const Arrows* group :
         {&m_DirectionAssistantFL, &m_DirectionAssistantFR, &m_DirectionAssistantBL, &m_DirectionAssistantBR})
        for (const Ref<Animator>& arrow : *group)
            if (arrow)
                arrow->SetInteger("State", group == chosen ? 1 : 0);
}

} // namespace game
