// The packing session. Not built yet: there is no packing view: the grid is that of the bed which a new truck has.
#pragma once

#include "game/cargo/RegisteredPackage.h"

namespace game {

class CargoController;

class PackingViewManager : public Component {
    DESCRIBED(PackingViewManager)

    static Ref<PackingViewManager> ActiveInstance() { return s_ActiveInstance; }
    static Vec3i CargoSpace(); // cells; y is the nominal height
    static int CargoMaxHeight();

    void OnCreate() override { s_ActiveInstance = this; }

    Ref<game::CargoController> CargoController;        // of the truck's copy on the stage
    std::vector<RegisteredPackage> RegisteredPackages; // waiting to be packed

private:
    static inline Ref<PackingViewManager> s_ActiveInstance;
};

} // namespace game
