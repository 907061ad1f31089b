/*
 * Compares the listener's distance from the active truck with the scaled horn range, then checks
 * that a horn is sounding and picks its size. Without a truck nothing is heard.
 */
#include "game/world/creatures/Earshot.h"

#include "game/truck/PlayerCar.h"
#include "game/truck/skills/horn/InputManagement.h"

namespace game {

HeardHorn HornHeardAt(const Object& listener, float rangeFactor) {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    if (!truck || Distance(listener.Position(), truck->GetObject().Position()) > truck->HornRange() * rangeFactor ||
        !(InputManagement::IsHornActive() || truck->IsModdedHornPressActive))
        return HeardHorn::None;
    return truck->IsBigHornCurrentlyEffective() ? HeardHorn::Big : HeardHorn::Small;
}

} // namespace game
