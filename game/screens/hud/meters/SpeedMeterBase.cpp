/*
 * Turns the truck's velocity into km/h and hands the exact figure, with the water's state, on to
 * the subclass in every frame. Without an active truck that has a body, nothing is refreshed.
 */
#include "game/screens/hud/meters/SpeedMeterBase.h"

#include "engine/canvas/Text.h"
#include "engine/physics/RigidBody.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/skills/SnorkelSkill.h"

namespace game {

DESCRIBE(SpeedMeterBase) {
    BASE(Component);
    FIELD(m_SpeedText);
    FIELD(m_SpeedFormat);
    FIELD(m_Water);
    STATE(m_LastSpeed);
}

void SpeedMeterBase::OnFrame() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck || !truck->CarRigidbody)
        return;
    const float kmh = Length(truck->CarRigidbody->Velocity()) * k_KmhPerMetrePerSecond;
    // The text is made only when the rounded number changes, so 49.6 and 50.4 share one.
    if (const int speed = RoundToInt(kmh); std::exchange(m_LastSpeed, speed) != speed && m_SpeedText)
        m_SpeedText->text = Format(m_SpeedFormat, speed);

    m_Water.Show(truck->IntakeNormalizedWaterIndicator());
    Show(*truck, kmh, SnorkelSkill::SnorkelIsActive ? 1 : float(SnorkelSkill::BasicToSnorkelRatio));
}

} // namespace game
