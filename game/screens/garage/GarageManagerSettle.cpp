// GarageManager: the car show, and the truck's drop onto its springs. No physics runs; the wheels are stepped by hand.
#include "engine/animation/Tween.h"
#include "engine/physics/Collider.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/stage/SuspensionRest.h"
#include "game/truck/PlayerSetup.h"
#include "game/vehicle/Brakes.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/wheel/CamberController.h"
#include "game/vehicle/wheel/WheelController.h"

namespace game {

namespace {
constexpr float k_LongestCarShow = 1;          // s
constexpr float k_SettleMinAmplitude = 0.002f; // m
// This share is a square root of height: 0.1 stands for 0.1 * 0.1 * 0.12 = 0.0012 m. Closer to
// rest than that, the truck is set down without a swing.
constexpr float k_SmallestDrop = 0.1f;         // of a full one
} // namespace

void GarageManager::OnEnable() {
    m_CarShowFinished = false;
    m_AnimatedBaseHeight.reset();
    m_QueuedSettleLift.reset();
    m_HeightOffset = 0;

    if (const Ref<RigidBody> body = CarRigidbody()) {
        body->SetKinematic(true);
        m_GarageVehicle = body->Get<VehicleController>();
        m_CamberControllers = body->GetObject().FindAllInChildren<CamberController>(Search::IncludeInactive);
    }
    if (m_GarageVehicle) {
        m_GarageVehicle->input->autoSetInput = false;
        m_GarageVehicle->brakes->brakeWhileDisabled = false;
        for (const auto& part : m_GarageVehicle->powertrain->wheels) {
            if (part->wheelInterface) {
                part->wheelInterface->SetBrakeTorque(0);
                part->wheelInterface->SetMotorTorque(0);
            }
        }
    }
    UseUnscaledTime(GetObject());
    StartRoutine(EndCarShowAtTheLatest());
}

void GarageManager::OnDisable() {
    if (m_SettleTween)
        m_SettleTween->Kill();
}

// Ends the show even if nothing else calls OnCarShowAnimationFinished. The wait is unscaled
// because game time stands still during a visit.
Routine GarageManager::EndCarShowAtTheLatest() {
    co_await UnscaledSeconds{k_LongestCarShow};
    OnCarShowAnimationFinished();
}

// The first call in a visit counts and later ones return. The flag has to be set before SettleCar,
// which ignores requests made while the show still runs.
void GarageManager::OnCarShowAnimationFinished() {
    if (!CarRigidbody() || std::exchange(m_CarShowFinished, true))
        return;
    CarRigidbody()->GetObject().SetLocalScale(Vec3(1));
    SettleCar(false);
}

// This only queues; the next OnLateFrame starts the settle, so several changes in one frame make
// one drop. A lift asked for by one of them is kept: true and then false still lifts.
void GarageManager::SettleCar(bool liftForEffect) {
    if (m_CarShowFinished && CarRigidbody() && IsActiveAndEnabled())
        m_QueuedSettleLift = m_QueuedSettleLift.value_or(false) || liftForEffect;
}

void GarageManager::OnLateFrame() {
    if (!m_CarShowFinished || !CarRigidbody())
        return;
    Object& body = CarRigidbody()->GetObject();
    if (!m_AnimatedBaseHeight) {
        m_AnimatedBaseHeight = body.Position().y;
        m_FloorHeight = FindFloorHeight();
    }
    if (const std::optional<bool> lift = std::exchange(m_QueuedSettleLift, std::nullopt))
        StartSettle(*lift);
    body.SetPosition({body.Position().x, *m_AnimatedBaseHeight + m_HeightOffset, body.Position().z});
    StepWheels();
}

// Takes the top of the first solid collider that has no body and lies outside the truck. The truck
// is the body's parent, unless that is the stage itself: the floor would then count as part of the
// truck, so the body alone is left out. With no match, the stage's own height serves.
float GarageManager::FindFloorHeight() const {
    Object& body = CarRigidbody()->GetObject();
    const Object& truck = body.Parent() && body.Parent().Get() != &GetObject() ? *body.Parent() : body;
    for (const Ref<Collider>& collider : GetObject().FindAllInChildren<Collider>())
        if (collider->IsEnabled() && !collider->IsTrigger() && !collider->Body() &&
            !collider->GetObject().IsInside(truck))
            return collider->WorldBounds().max.y;
    return GetObject().Position().y;
}

void GarageManager::StartSettle(bool liftForEffect) {
    // A tween still running would go on writing m_HeightOffset. The new one starts from the height
    // the truck has reached by now.
    if (m_SettleTween)
        m_SettleTween->Kill();
    const SuspensionRest rest =
        SuspensionRest::ComputeSuspension(*CarRigidbody(), PlayerSetup->Configuration.GetParameters(), m_FloorHeight);
    const float restOffset = rest.height - *m_AnimatedBaseHeight;
    if (liftForEffect)
        m_HeightOffset = restOffset + m_SettleLiftHeight;
    // With 0.03 m left of a 0.12 m lift this is sqrt(0.25) = 0.5, so the fall takes 0.09 s instead
    // of 0.18 s and the dip is half as deep. At or below its rest height the truck gets 0 and is
    // put there at once.
    const float drop = std::sqrt(Clamp01((m_HeightOffset - restOffset) / m_SettleLiftHeight));
    if (drop < k_SmallestDrop) {
        m_HeightOffset = restOffset;
        return;
    }

    // A damped swing, so large at first that its first trough is as deep as the drop asks for.
    const float damping = Clamp(rest.dampingRatio * m_SettleDampingScale, 0.02f, 0.95f);
    const float frequency = std::max(rest.frequency * m_SettleFrequencyScale, 0.05f);
    const float decay = 2 * k_Pi * frequency * damping;
    const float period = 1 / (frequency * std::sqrt(1 - Square(damping)));
    // The exponent makes up for what damping takes away in the first quarter period. With damping
    // 0.25 and 3.9 Hz, decay is 6.13 and the period 0.265 s, so a full drop gives 0.03 * 1.5 =
    // 0.045 m, which has shrunk to 0.03 m by the trough.
    const float amplitude = drop * m_SettleCompression * std::exp(decay * period / 4);
    // Lasts until the swing has faded to 2 mm, here ln(0.045 / 0.002) / 6.13 = 0.51 s, but no less
    // than half a period.
    const float duration = std::max(period / 2, std::log(amplitude / k_SettleMinAmplitude) / decay);
    const auto swing = [=, this](float share) {
        const float time = share * duration;
        m_HeightOffset = restOffset - std::sin(2 * k_Pi * time / period) * amplitude * std::exp(-decay * time);
    };
    m_SettleTween = Tween::Start(*this, TweenClock::Unscaled)
                        .To(m_HeightOffset, restOffset, drop * m_SettleDropDuration, Ease::InQuad)
                        .Drive(swing, duration, Ease::Linear)
                        .OnComplete([=, this] { m_HeightOffset = restOffset; });
}

// Called after the body has been placed for this frame, so the wheels are stepped at its new
// height.
void GarageManager::StepWheels() {
    if (m_GarageVehicle) {
        for (const auto& part : m_GarageVehicle->powertrain->wheels)
            if (part->wheelInterface)
                part->wheelInterface->Step();
        for (WheelGroup& axle : m_GarageVehicle->powertrain->wheelGroups)
            axle.Update();
    }
    for (const Ref<CamberController>& camber : m_CamberControllers)
        if (camber && !camber->camberCurve.keys.empty())
            camber->OnPhysicsStep();
}

} // namespace game
