#include "game/vehicle/input/VehicleInputStates.h"

namespace game {

DESCRIBE(VehicleInputStates) {
    STATE(steering);
    STATE(throttle);
    STATE(brakes);
    STATE(clutch);
    STATE(engineStartStop);
    STATE(extraLights);
    STATE(highBeamLights);
    STATE(handbrake);
    STATE(hazardLights);
    STATE(horn);
    STATE(leftBlinker);
    STATE(lowBeamLights);
    STATE(rightBlinker);
    STATE(shiftDown);
    STATE(shiftInto);
    STATE(shiftUp);
    STATE(trailerAttachDetach);
    STATE(cruiseControl);
    STATE(primarySkill);
    STATE(secondarySkill);
    STATE(tertiarySkill);
    STATE(flipOver);
}

} // namespace game
