#include "game/screens/hud/meters/SpeedMeterBase.h"

#include "engine/canvas/OpacityGroup.h"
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
    FIELD(m_WaterGroup);
    STATE(m_LastSpeed);
}

void SpeedMeterBase::OnFrame() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck || !truck->CarRigidbody)
        return;
    const float kmh = Length(truck->CarRigidbody->Velocity()) * k_KmhPerMetrePerSecond;
    if (const int speed = RoundToInt(kmh); std::exchange(m_LastSpeed, speed) != speed && m_SpeedText)
        m_SpeedText->text = Format(m_SpeedFormat, speed);

    const float water = truck->IntakeNormalizedWaterIndicator();
    m_Water.Show(water);
    if (m_WaterGroup)
        m_WaterGroup->alpha = water > 0 ? 1 : 0;
    Show(*truck, kmh, SnorkelSkill::SnorkelIsActive ? 1 : float(SnorkelSkill::BasicToSnorkelRatio));
}

} // namespace game
