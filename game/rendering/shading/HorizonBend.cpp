/*
 * Moves its own object and stretches the distant land in each frame, by where the truck is.
 */
#include "game/rendering/shading/HorizonBend.h"

#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(HorizonBend) {
    BASE(Component);
    FIELD(DistantLandFull);
    FIELD(FallAlongZ);
    FIELD(Clearance);
}

void HorizonBend::OnFrame() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck || !DistantLandFull)
        return;
    const Vec3 at = truck->GetObject().Position(), scale = DistantLandFull->LocalScale();
    // With a home at 0 and a Clearance of 12, a truck at x = 5 puts it at -7.
    GetObject().SetPosition({std::min(m_HomeX, at.x - Clearance), 0, 0});
    DistantLandFull->SetLocalScale({FallAlongZ.Evaluate(at.z), scale.y, scale.z});
}

} // namespace game
