#include "game/world/story/Escort.h"

#include "engine/scene/SplineContainer.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(Escort) {
    BASE(Component);
    FIELD(Route);
    FIELD(Figure);
    FIELD(FromZ);
    FIELD(ToZ);
    FIELD(Distance);
}

namespace {

constexpr float k_CatchUpSpeed = 5; // m/s faster than the truck
constexpr float k_HalfWheelbase = 2;

} // namespace

void Escort::OnLateFrame() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck || !Route || !Figure)
        return;
    const Vec3 ahead = truck->GetObject().Position();
    const bool escorts = ahead.z >= FromZ && ahead.z <= ToZ;
    m_Gap = MoveTowards(m_Gap, escorts ? Distance : k_OutOfSight, k_CatchUpSpeed * Clock::FrameTime());
    Figure->SetActive(m_Gap < k_OutOfSight);
    if (!Figure->IsActive())
        return;
    const float rear = Route->Advance(Route->NearestT(ahead), -m_Gap - k_HalfWheelbase);
    const Vec3 back = Route->Point(rear), front = Route->Point(Route->Advance(rear, 2 * k_HalfWheelbase));
    Figure->SetPose((back + front) / 2.0f, LookRotation(front - back));
}

} // namespace game
