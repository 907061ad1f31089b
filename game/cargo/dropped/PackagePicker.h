// The truck's reach: a trigger that tells dropped packages and scrap piles when they are within it.
#pragma once

#include "game/Game.h"

namespace game {

class PackagePicker final : public Component {
    DESCRIBED(PackagePicker)

    void OnTriggerEnter(Collider& other) override { ValidateCollisionWithCar(other, true); }
    void OnTriggerStay(Collider& other) override { ValidateCollisionWithCar(other, true); }
    void OnTriggerExit(Collider& other) override { ValidateCollisionWithCar(other, false); }

private:
    static void ValidateCollisionWithCar(const Collider& other, bool isColliding);
};

} // namespace game
