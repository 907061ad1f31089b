#include "game/truck/driving/StuckWatch.h"

#include "game/truck/PlayerCar.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"

namespace game {

DESCRIBE(StuckWatch) {
    BASE(Component);
    FIELD(Stuck);
}

namespace {

constexpr float k_SpotRadius = 1; // m
constexpr float k_PedalDown = 0.5f;
constexpr float k_SecondsEachWay = 1, k_SecondsInAll = 6;

} // namespace

void StuckWatch::OnFrame() {
    const Ref<VehicleController> truck = PlayerCar::ActiveVehicle();
    if (!truck || PlayerCar::ActiveInstance()->HandbrakeActive())
        return;
    if (const Vec3 position = truck->GetObject().Position(); Distance(position, m_Spot) > k_SpotRadius) {
        m_Spot = position;
        m_SecondsForward = m_SecondsBack = 0;
    }
    if (const float pedals = truck->input->Vertical(); std::abs(pedals) > k_PedalDown)
        (pedals > 0 ? m_SecondsForward : m_SecondsBack) += Clock::FrameTime();
    if (std::min(m_SecondsForward, m_SecondsBack) > k_SecondsEachWay &&
        m_SecondsForward + m_SecondsBack > k_SecondsInAll) {
        m_SecondsForward = m_SecondsBack = 0;
        Stuck.Raise();
    }
}

} // namespace game
