// Stands above a truck's packages and chooses those that may rattle: one of each material, and every person.
#pragma once

#include "game/cargo/PackageInfo.h"

namespace game {

class CargoWobble final : public Component {
    DESCRIBED(CargoWobble)

    bool IsAudibleCargoWobble(Ref<Object> package) const { return std::ranges::count(audibleCargos, package) > 0; }
    bool HasChosenAny() const { return !audibleCargos.empty(); }
    void UpdateAudibleCargoWobble();

    void OnFirstFrame() override { UpdateAudibleCargoWobble(); }

private:
    std::vector<Ref<Object>> audibleCargos;
    std::vector<PackageInfo::MaterialType> uniqueMaterialTypes;
};

} // namespace game
