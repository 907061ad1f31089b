/*
 * Times how long the pedals are pressed while the truck stays inside a circle. OnFrame feeds
 * position and pedals to three circles, and a circle moves and starts over once the truck is
 * outside it. The two small ones raise Stuck, the large one Astray. Without a truck or under the
 * handbrake nothing is timed.
 */
#include "game/truck/driving/StuckWatch.h"

#include "game/truck/PlayerCar.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"

namespace game {

DESCRIBE(StuckWatch) {
    BASE(Component);
    FIELD(Stuck);
    FIELD(Astray);
}

void StuckWatch::OnFrame() {
    constexpr float k_Creeping = 3; // m/s
    const Ref<VehicleController> truck = PlayerCar::ActiveVehicle();
    if (!truck || PlayerCar::ActiveInstance()->HandbrakeActive())
        return;
    const Vec3 position = truck->GetObject().Position();
    const float pedals = truck->input->Vertical();
    bool isStuck = false;
    // No short circuit here: both circles must keep counting even if the first one has already
    // reported.
    for (Spot& spot : m_Spots)
        isStuck |= spot.HoldsStuck(position, pedals);
    if (isStuck)
        Stuck.Raise();
    if (m_Surroundings.HoldsStuck(position, truck->Speed() < k_Creeping ? pedals : 0))
        Astray.Raise();
}

bool StuckWatch::Spot::HoldsStuck(const Vec3& position, float pedals) {
    constexpr float k_PedalDown = 0.5f, k_ShareEachWay = 1 / 6.0f;
    if (Distance(position, center) > radius) {
        center = position;
        secondsForward = secondsBack = 0;
    }
    if (std::abs(pedals) > k_PedalDown)
        (pedals > 0 ? secondsForward : secondsBack) += Clock::FrameTime();
    // With 6 s in all, at least 1 s must go each way: 4 s forward and 2 s back will do, 6 s
    // forward alone will not.
    if (std::min(secondsForward, secondsBack) < secondsInAll * k_ShareEachWay ||
        secondsForward + secondsBack < secondsInAll)
        return false;
    secondsForward = secondsBack = 0;
    return true;
}

} // namespace game
