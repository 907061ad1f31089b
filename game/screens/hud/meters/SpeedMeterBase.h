// What both speed meters show: the speed as a number, and how near the water is to the engine's air intake.
#pragma once

#include "game/screens/hud/meters/Gauge.h"

namespace engine {
class Text;
} // namespace engine

namespace game {

class PlayerCar;

class SpeedMeterBase : public Component {
    DESCRIBED(SpeedMeterBase)

protected:
    explicit SpeedMeterBase(std::string speedFormat) : m_SpeedFormat(std::move(speedFormat)) {}

    // `drowningLevel` is where on the water's scale the engine drowns.
    virtual void Show(const PlayerCar& truck, float kmh, float drowningLevel) = 0;

    Ref<Text> m_SpeedText;
    Gauge m_Water;

private:
    void OnFrame() override;

    std::string m_SpeedFormat;

    int m_LastSpeed = std::numeric_limits<int>::min();
};

} // namespace game
