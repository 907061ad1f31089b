#include "game/truck/dirt/DirtCoat.h"

#include "game/truck/PlayerSetup.h"

namespace game {

DESCRIBE(DirtCoat) {
    BASE(TruckCoat);
    OPERATION(IsDirty);
}

// The garage's truck and the packing view's stand in a light of their own, whatever tints the scene's dirt.
void DirtCoat::OnFirstFrame() {
    TruckCoat::OnFirstFrame();
    if (!Setup() || Setup()->ForceBrightBodyColor())
        Properties().Set("_DirtTint", k_White);
}

} // namespace game
