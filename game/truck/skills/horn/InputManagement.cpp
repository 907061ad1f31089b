/*
 * Asks the active truck afresh at each call, and answers false without a truck, while skill input
 * is suppressed or without a horn skill.
 */
#include "game/truck/skills/horn/InputManagement.h"

#include "game/truck/PlayerCar.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"

namespace game {

bool InputManagement::IsHornActive() {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    return truck && !PlayerCar::SkillInputSuppressed && truck->HasHornSkill() &&
           truck->Get<VehicleController>()->input->Horn();
}

} // namespace game
