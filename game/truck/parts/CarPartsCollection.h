// The catalogue: every part there is, in the order of the shop.
#pragma once

#include "game/truck/parts/CarPart.h"

namespace game {

class CarPartsCollection final : public Asset {
    DESCRIBED(CarPartsCollection)

    CarPart* GetCarPart(std::string_view partName); // null if there is none
    std::vector<CarPart*> GetCarPartsInCategory(CarPartType category);

    void Validate(Validation& validation) override;

    std::vector<CarPart> CarParts;
};

// A whole loadout, kept as the text of its record.
class CarPreset final : public Asset {
    DESCRIBED(CarPreset)
    std::string JsonSettings;
};

} // namespace game
